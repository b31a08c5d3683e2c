import { clamp } from '#framework/core/helpers/numbers';
import { MATCH_COUNTDOWN_SECONDS } from '#games/mining/match/MiningChallengePolicy';

/** Whole seconds to count down; the full length when the deadline is unknown or has only just passed. */
export function countdownSeconds(deadlineMs: number, nowMs: number): number {
  const seconds = deadlineMs > 0 ? Math.ceil((deadlineMs - nowMs) / 1000) : 0;
  return clamp(seconds || MATCH_COUNTDOWN_SECONDS, 1, MATCH_COUNTDOWN_SECONDS);
}
