/*
 * Checks that a round is cleared only with the map placed, no ores left and no hooks out; a NaN
 * ore count doesn't clear it.
 */
import { expect, test } from 'vitest';
import { shouldEndMiningRound } from './MiningRoundRule';

test.each([
  [true, 0, 0, true],
  [false, 0, 0, false],
  [true, 1, 0, false],
  [true, 0, 1, false],
  [true, Number.NaN, 0, false],
])('map placed %s, %d ores left, %d hooks out: cleared %s', (mapPlaced, aliveOres, busyHooks, cleared) => {
  expect(shouldEndMiningRound({ mapPlaced, aliveOres, busyHooks })).toBe(cleared);
});
