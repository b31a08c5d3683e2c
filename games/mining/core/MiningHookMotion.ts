import {
  directionOf,
  FIELD_HEIGHT,
  FIELD_WIDTH,
  HOOK_MAX_ROPE,
  HOOK_RETURN_SPEED_EMPTY,
  type Point,
  swingAngleAt,
} from '#games/mining/match/MiningMath';
import type { MiningHook } from './MiningMessages';

/** Where the two players' hooks hang. */
export const SWING_ANCHORS: readonly [Readonly<Point>, Readonly<Point>] = Object.freeze([
  Object.freeze({ x: 250, y: 0 }),
  Object.freeze({ x: 750, y: 0 }),
] as const);

interface Hook {
  memberId: string;
  slot: number;
  anchor: Point;
  state: MiningHook['state'];
  angle: number;
  direction: Point;
  speed: number;
  position: Point;
  /** "" when there is none, as in `captureId`. */
  targetOreId: string;
  captureId: string;
}

/** A hook as last heard of. */
export interface MiningRemoteHook extends Hook {
  /** When the hook was at its `position`. */
  positionElapsedNs: number;
  /** 0 when the swing has gone on since the round began. */
  swingStartedNs: number;
  /** When it turns back if it catches nothing; 0 when not known. */
  segmentEndsNs: number;
  /** When the local player shot it, until the server has confirmed the shot. */
  predictedAtElapsedMs?: number;
}

/** A hook at one moment. */
export interface MiningHookView extends Hook {
  /** Of the rope. */
  length: number;
}

/** The length and direction from one point to another. Points that are the same leave it to the caller. */
export function ropeBetween(from: Point, to: Point, otherwise: Point): { length: number; direction: Point } {
  const [dx, dy] = [to.x - from.x, to.y - from.y];
  const length = Math.hypot(dx, dy);
  return { length, direction: length > 1e-9 ? { x: dx / length, y: dy / length } : otherwise };
}

export function alongRope(anchor: Point, direction: Point, length: number): Point {
  return { x: anchor.x + direction.x * length, y: anchor.y + direction.y * length };
}

/** How far a hook gets before the rope ends or it reaches the edge of the field. */
export function ropeLimit(anchor: Point, direction: Point): number {
  const reach = (from: number, step: number, size: number) => {
    if (step === 0) return Number.POSITIVE_INFINITY;
    return (step > 0 ? size - from : -from) / step;
  };
  const across = reach(anchor.x, direction.x, FIELD_WIDTH);
  const down = reach(anchor.y, direction.y, FIELD_HEIGHT);
  return Math.max(0, Math.min(HOOK_MAX_ROPE, across, down));
}

/** The two hooks swing half a period apart. */
export function hookSwingAngle(slot: number, elapsedMs: number, swingStartedNs: number, periodMs: number) {
  return swingAngleAt(elapsedMs * 1e6, swingStartedNs, slot === 0 ? 0 : periodMs / 2, periodMs);
}

export function swingingHookView({ memberId, slot, anchor }: Hook, angle: number): MiningHookView {
  return {
    memberId,
    slot,
    anchor,
    state: 'swing',
    angle,
    direction: directionOf(angle),
    speed: 0,
    position: anchor,
    targetOreId: '',
    captureId: '',
    length: 0,
  };
}

/** A hook on its way out or back, moved on from where it was last heard of. */
export function movingHookView(hook: MiningRemoteHook, elapsedMs: number): MiningHookView {
  const { memberId, slot, anchor, angle, targetOreId, captureId } = hook;
  const motion = hook.state === 'extend' ? extending(hook, elapsedMs) : retracting(hook, elapsedMs);
  const position = alongRope(anchor, motion.direction, motion.length);
  return { memberId, slot, anchor, angle, targetOreId, captureId, ...motion, position };
}

type Motion = Pick<MiningHookView, 'state' | 'direction' | 'length' | 'speed'>;

function extending(hook: MiningRemoteHook, elapsedMs: number): Motion {
  const { anchor, speed } = hook;
  const endsMs = hook.segmentEndsNs / 1e6;
  const turned = endsMs > 0 && elapsedMs > endsMs;
  const head = alongRope(hook.position, hook.direction, movedSince(hook, turned ? endsMs : elapsedMs));
  const rope = ropeBetween(anchor, head, hook.direction);
  const { direction } = rope;
  const length = Math.min(rope.length, ropeLimit(anchor, direction));
  if (!turned) return { state: 'extend', direction, length, speed };

  const back = ((elapsedMs - endsMs) / 1000) * HOOK_RETURN_SPEED_EMPTY;
  return { state: 'retract', direction, length: Math.max(0, length - back), speed: HOOK_RETURN_SPEED_EMPTY };
}

/** At its anchor it waits for the server to say that it is back. */
function retracting(hook: MiningRemoteHook, elapsedMs: number): Motion {
  const { direction, speed } = hook;
  const { length } = ropeBetween(hook.anchor, hook.position, direction);
  return { state: 'retract', direction, length: Math.max(0, length - movedSince(hook, elapsedMs)), speed };
}

function movedSince(hook: MiningRemoteHook, elapsedMs: number): number {
  return (Math.max(0, elapsedMs - hook.positionElapsedNs / 1e6) / 1000) * hook.speed;
}
