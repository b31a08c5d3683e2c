/*
 * Measures made-up tones against a reference tone through `loudness`, then sends a very short tick
 * through `balanced` to reach its peak limit.
 */
import { expect, test } from 'vitest';
import { balanced, loudness } from './loudness';
import { RATE } from './sound';

const tone = (pitch: number, seconds: number, volume: number) =>
  Float32Array.from(
    { length: seconds * RATE },
    (_, i) => volume * Math.sin((i / RATE) * pitch * 2 * Math.PI),
  );

// Beside a tone of 1000 hertz at full volume.
test.each([
  ['half the volume', tone(1000, 1, 0.5), false, -6],
  ['half the time in which the ear sums up', tone(1000, 0.2, 1), false, -3],
  ['a short loop, which goes on', tone(1000, 0.1, 1), true, 0],
  ['a moment in a long silence', Float32Array.of(...tone(1000, 1, 0), ...tone(1000, 0.4, 1)), false, 0],
  ['bass, which a phone hardly gives', tone(60, 1, 1), false, -18],
  ['a high tone', tone(4000, 1, 1), false, 2],
])('%s', (_, samples, loops, decibels) => {
  // The difference cancels what the filters take from the reference itself. With 0 digits,
  // `toBeCloseTo` allows less than half a decibel either way.
  expect(loudness(samples, loops) - loudness(tone(1000, 1, 1))).toBeCloseTo(decibels, 0);
});

test('a sound that is all peak is never made so loud that it crackles', () => {
  // A peak of 0.1 limits the factor to 0.98 / 0.1 = 9.8, which is less than the loudness of so
  // short a sound asks for.
  const tick = new Float32Array(100).fill(0.1, 50, 52);
  expect(Math.max(...balanced({ kind: 'effect', volume: 0.5, make: () => tick }))).toBeCloseTo(0.98);
});
