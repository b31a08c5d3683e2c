/*
 * Checks how a stack score picks its mine tier and how the following tier is found, with the
 * built-in list and with lists handed in.
 */
import { expect, test } from 'vitest';
import {
  MINING_CHALLENGE_TIERS,
  type MineTier,
  miningTierForScore,
  nextMiningTier,
} from './MiningChallengePolicy';

test.each([
  [-5, 'stone'],
  [Number.NaN, 'stone'],
  [9, 'stone'],
  [10, 'copper'],
  [27.5, 'copper'],
  [28, 'silver'],
  [54, 'silver'],
  [55, 'gold'],
  [104, 'gold'],
  [105, 'diamond'],
  [1000, 'diamond'],
])('score %d unlocks %s', (score, id) => {
  // Bounds are inclusive, so 10 is already copper while 27.5 is still short of silver at 28;
  // negative and NaN scores count as 0.
  expect(miningTierForScore(score)?.id).toBe(id);
});

test("the server's list is taken as it comes", () => {
  const tier = (id: string, minScore: number): MineTier => ({ id, mineId: 1, name: id, minScore });
  expect(miningTierForScore(50, [])).toBeUndefined();
  // A score of 4 reaches neither 5 nor 9, so the first tier is the fallback.
  expect(miningTierForScore(4, [tier('7', 5), tier('8', 9)])?.id).toBe('7');
  // List position decides, not the highest bound: 50 reaches all three, and 'c' stands last
  // although 'b' asks for more.
  expect(miningTierForScore(50, [tier('a', 0), tier('b', 40), tier('c', 20)])?.id).toBe('c');
});

test('the next tier', () => {
  const [, , , gold, diamond] = MINING_CHALLENGE_TIERS;
  expect(nextMiningTier(gold)).toBe(diamond);
  expect(nextMiningTier(diamond)).toBeUndefined();
  expect(nextMiningTier(undefined)).toBeUndefined();
  expect(nextMiningTier(gold, [])).toBeUndefined();
});
