/*
 * Feeds made-up display times to a pacer and checks which frames it takes and what seconds it
 * returns.
 */
import { expect, test } from 'vitest';
import { FramePacer } from './FramePacer';

// At 75 Hz capped to 30, frames come 40 ms and 27 ms apart by turns: the first is 6.7 ms late, so
// the next is due that much earlier.
test.each([
  [60, 30, 30],
  [75, 30, 30],
  [90, 30, 30],
  [120, 30, 30],
  [144, 30, 30],
  [61, 60, 61],
  [90, 60, 60],
  [120, 60, 60],
  [25, 60, 25],
])(
  'a display of %d Hz with a cap of %d runs about %d frames a second, and loses no time',
  (hertz, cap, rate) => {
    const pacer = new FramePacer(0);
    // Ten seconds, stamped in whole milliseconds as some browsers do.
    const stamps = Array.from({ length: 10 * hertz }, (_, i) => Math.round(((i + 1) * 1000) / hertz));
    const frames = stamps.flatMap((now) => pacer.take(now, cap) ?? []);
    expect(Math.abs(frames.length / 10 - rate)).toBeLessThan(1.5);
    expect(frames.reduce((sum, seconds) => sum + seconds)).toBeCloseTo(10, 1);
  },
);

test('a stall is not made up for by frames in a hurry', () => {
  const pacer = new FramePacer(0);
  // The first frame is 467 ms late, more than one interval, so no lateness is carried over and the
  // next waits until 533.
  expect([500, 511, 522, 533].map((now) => pacer.take(now, 30))).toEqual([0.5, null, null, 0.033]);
});
