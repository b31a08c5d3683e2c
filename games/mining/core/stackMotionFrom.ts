import type { StackBlock, StackMotion } from '#games/mining/stack/StackTypes';
import type { StackMoving } from './StackingMessages';

/** Keeps a motion without length or speed from being divided by. */
const TINY = 1e-6;

/**
 * The server's sliding block as the local game would have it, where every block sets off at the low end of its
 * way. `gameStartMs` is the local time at which the server's game time was 0.
 */
export function stackMotionFrom(moving: StackMoving, block: StackBlock, gameStartMs: number): StackMotion {
  const from = Math.min(moving.from, moving.limit);
  const limit = Math.max(moving.from, moving.limit);
  const distance = Math.max(TINY, (limit - from) / 2);
  const speed = Math.max(TINY, moving.speed);
  // A block that sets off at the high end is one that set off at the low end one way earlier.
  const setsOffAt = moving.direction < 0 ? moving.limit : moving.from;
  const headStartMs = setsOffAt > from ? ((2 * distance) / speed) * 1000 : 0;
  const startedAtMs = gameStartMs + moving.startedElapsedNs / 1e6 - headStartMs;
  return { axis: moving.axis, anchor: (from + limit) / 2, distance, speed, startedAtMs, from, limit, block };
}

export function isSameWay(a: StackMotion, b: StackMotion): boolean {
  return a.axis === b.axis && a.from === b.from && a.limit === b.limit && a.speed === b.speed;
}
