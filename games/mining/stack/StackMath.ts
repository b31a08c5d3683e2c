import { clamp } from '#framework/core/helpers/numbers';
import type { StackAxis, StackBlock, StackMotion } from './StackTypes';

/** An overlap this small is a miss. */
export const STACK_MISS_EPSILON = 0.000001;
/** Keeps the tolerance of a perfect drop in proportion once the tower has become narrow. */
export const STACK_PERFECT_SIZE_RATIO = 0.15;

export interface StackCut {
  kept: StackBlock | null;
  offcut: StackBlock | null;
  perfect: boolean;
}

/** What stays of a dropped block and what falls. */
export function intersectStackBlock(
  moving: StackBlock,
  top: StackBlock,
  axis: StackAxis,
  tolerance: number,
): StackCut {
  const size = axis === 'x' ? 'width' : 'depth';
  const length = moving[size];
  const centre = moving[axis];
  const low = Math.max(centre - length / 2, top[axis] - top[size] / 2);
  const high = Math.min(centre + length / 2, top[axis] + top[size] / 2);
  if (high - low <= STACK_MISS_EPSILON) return { kept: null, offcut: { ...moving }, perfect: false };
  if (Math.abs(centre - top[axis]) <= Math.min(tolerance, length * STACK_PERFECT_SIZE_RATIO)) {
    return { kept: { ...moving, x: top.x, z: top.z }, offcut: null, perfect: true };
  }
  const cut = length - (high - low);
  const side = centre < top[axis] ? -1 : 1;
  return {
    kept: { ...moving, [axis]: (low + high) / 2, [size]: high - low },
    offcut: { ...moving, [axis]: centre + side * (length / 2 - cut / 2), [size]: cut },
    perfect: false,
  };
}

/** The moving block where it stands at the given time: to and fro between the ends, starting at the low one. */
export function sampleStackMotion(motion: StackMotion, atMs: number): StackBlock {
  const { axis, anchor, distance, speed, startedAtMs, block } = motion;
  const low = Number.isFinite(motion.from) ? motion.from : anchor - distance;
  const high = Number.isFinite(motion.limit) ? motion.limit : anchor + distance;
  const span = high > low ? high - low : 2 * distance;
  const travelled = ((Math.max(0, atMs - startedAtMs) / 1000) * speed) % (2 * span);
  // A mirrored server state may lack numbers; the block then waits at its low end.
  const way = Number.isFinite(travelled) && span > 0 ? Math.min(travelled, 2 * span - travelled) : 0;
  return { ...block, [axis]: Number.isFinite(low) ? low + way : block[axis] };
}

/** Milliseconds since a drop, from 0 to the cap; the cap when they can't be told. */
export function stackPlacementAgeMs(nowMs: number, atMs: number, capMs = 1000): number {
  const cap = Number.isFinite(capMs) && capMs > 0 ? capMs : 1000;
  const age = nowMs - atMs;
  return Number.isFinite(age) ? clamp(age, 0, cap) : cap;
}
