/*
 * Checks the default swing at its ends, middle, way back, negative time and not-a-number input.
 */
import { expect, test } from 'vitest';
import { hookSwingAngleAt } from './HookSwing';

test.each([
  [0, -60],
  [2250, 0],
  [4500, 60],
  [7875, -30],
  [-1125, -30],
  [Number.NaN, 0],
])('at %d ms the hook points to %d degrees', (ms, degrees) => {
  expect((hookSwingAngleAt(ms) * 180) / Math.PI).toBeCloseTo(degrees);
});
