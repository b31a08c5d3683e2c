import { SWING_MAX_ANGLE, SWING_PERIOD_MS } from '#games/mining/match/MiningMath';

export interface HookSwing {
  /** Radians to either side of straight down. */
  maxAngle: number;
  /** There and back. */
  periodMs: number;
}

/** The swing of a round that is played on this device. */
export const DEFAULT_HOOK_SWING: Readonly<HookSwing> = { maxAngle: Math.PI / 3, periodMs: 9000 };

/** The server's swing, for a hook of which it has sent no pose. */
export const SERVER_HOOK_SWING: Readonly<HookSwing> = {
  maxAngle: SWING_MAX_ANGLE,
  periodMs: SWING_PERIOD_MS,
};

/** A triangle wave: from the left at time 0 evenly to the right at half the period, and back. */
export function hookSwingAngleAt(
  timeMs: number,
  { maxAngle, periodMs }: HookSwing = DEFAULT_HOOK_SWING,
): number {
  if (!Number.isFinite(timeMs) || maxAngle <= 0) return 0;
  const period = Math.max(2, periodMs);
  const halves = (((timeMs % period) + period) % period) / (period / 2);
  return maxAngle * (2 * Math.min(halves, 2 - halves) - 1);
}
