import { eachProgram } from '#framework/core/program';

/** How far the device's clock is ahead of the server's. */
let aheadMs: number;
eachProgram(() => {
  aheadMs = 0;
});

/** The server's time, against which all times that it names are held. */
export const serverNow = (): number => Date.now() - aheadMs;

/** Whole seconds until a time of the server, rounded up; 0 once it has passed. */
export const secondsUntil = (endMs: number): number => Math.max(0, Math.ceil((endMs - serverNow()) / 1000));

/**
 * Learns from an answer's `server_ts`, which was taken between the question and now. Given in seconds, it is up to a
 * second old.
 */
export function learnServerTime(stampMs: number, askedAtMs: number): void {
  const [least, most] = [askedAtMs - stampMs - 1000, Date.now() - stampMs];
  aheadMs = Math.min(most, Math.max(least, aheadMs));
}
