import { clamp } from '#framework/core/helpers/numbers';
import { secondsUntil as secondsOnDevice } from '#framework/core/helpers/secondsUntil';
import { eachProgram } from '#framework/core/program';

/** How long a push may be on its way. */
const LONGEST_WAY_MS = 10_000;

/** How far the device's clock is ahead of the server's; undefined until the server has named a time. */
let aheadMs: number | undefined;
eachProgram(() => {
  aheadMs = undefined;
});

/** The server's time, against which all times that it names are held. */
export const serverNow = (): number => Date.now() - (aheadMs ?? 0);

/** Whole seconds until a time of the server, rounded up; 0 once it has passed. */
export const secondsUntil = (endMs: number): number => secondsOnDevice(endMs + (aheadMs ?? 0));

/**
 * Learns from the time in an answer, which was taken between the question and now. Given in seconds, it is up to a second
 * old.
 */
export function learnServerTime(stampMs: number, askedAtMs: number): void {
  aheadMs = clamp(aheadMs ?? 0, askedAtMs - stampMs - 1000, Date.now() - stampMs);
}

/** Learns from a time that may be old, as that of a push: it only tells how far ahead the clock is at most. */
export function learnFromLateStamp(stampMs: number): void {
  const most = Date.now() - stampMs;
  // The first one on a slow line must not make a right clock seem ahead.
  aheadMs = Math.min(aheadMs ?? (most > LONGEST_WAY_MS ? most : 0), most);
}
