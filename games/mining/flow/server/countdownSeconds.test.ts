import { expect, test } from 'vitest';
import { countdownSeconds } from './countdownSeconds';

const NOW = 50_000;

test.each([
  [NOW + 3200, 4],
  [NOW + 12_000, 5],
  [NOW - 2000, 1],
  [NOW - 400, 5],
  [0, 5],
])('a countdown to %i lasts %i seconds', (deadlineMs, seconds) => {
  expect(countdownSeconds(deadlineMs, NOW)).toBe(seconds);
});
