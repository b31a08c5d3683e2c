/*
 * Checks the ore catalogue, the reading of the server's numbers into kinds, the opening counts of
 * the mine sites and the weighted random pick. Several checks rest on the order of the catalogue,
 * since the site counts are matched to it by position.
 */
import { expect, test } from 'vitest';
import {
  MINE_SITE_COUNTS,
  MINING_ORE_COUNT,
  mineSiteOpening,
  ORE_DEFS,
  oreDefOf,
  oreKindFromWire,
  pickOreDef,
} from './MiningOreConfig';

test('lists the kinds by category and size, then the chests', () => {
  // Five categories of four sizes make 20 kinds, and six chests follow. Index 5 is therefore the
  // second size of the second category, and index 24 the fifth chest.
  expect(ORE_DEFS).toHaveLength(26);
  expect(ORE_DEFS[5]).toMatchObject({ kind: 'copper_small', radius: 25, coin: 200, weight: 2, rare: false });
  expect(oreDefOf('diamond_large')).toMatchObject({ name: '钻石', coin: 3600, silver: 100, rare: true });
  expect(ORE_DEFS[24]).toMatchObject({ kind: 'chest_diamond', name: '晶钻宝箱', coin: 9500, chest: true });
  expect(oreDefOf('granite')).toBeUndefined();
});

// Categories and specs count from 1, and too high ones are clamped to the last. With spec 0 the
// radius decides: 21.5 is still mini, 30 is medium, 38 is large, and no radius means small. A
// given spec beats the radius, and a chest ignores all the numbers.
test.each([
  [[0, 0, false, 0], 'stone_small'],
  [[3, 0, false, 30], 'silver_medium'],
  [[2, 0, false, 21.5], 'copper_mini'],
  [[2, 0, false, 38], 'copper_large'],
  [[9, 9, false, 0], 'diamond_large'],
  [[4, 1, false, 42], 'gold_mini'],
  [[4, 2, true, 0], 'chest_unknown'],
] as const)('reads %j as %s', ([category, spec, isChest, radius], kind) => {
  expect(oreKindFromWire(category, spec, isChest, radius)).toBe(kind);
});

test('every site opens with the same number of ores', () => {
  const sums = MINE_SITE_COUNTS.map((counts) => counts.reduce((sum, count) => sum + count, 0));
  // mineSiteOpening doesn't check the sums, so an edited row that no longer adds up to
  // MINING_ORE_COUNT shows up here.
  expect(sums).toEqual(MINE_SITE_COUNTS.map(() => MINING_ORE_COUNT));
});

test('a site that does not exist gives the nearest one', () => {
  expect(mineSiteOpening(7)).toEqual(mineSiteOpening(4));
  expect(mineSiteOpening(2.9)).toEqual(mineSiteOpening(2));
  // Infinity gives the first site, not the last, because only finite numbers reach the clamping.
  for (const site of [-2, Number.NaN, Number.POSITIVE_INFINITY]) {
    expect(mineSiteOpening(site)).toEqual(mineSiteOpening(0));
  }
  // Kinds with a count of 0 are left out, so copper follows directly on the two smallest stones.
  expect(mineSiteOpening(4).slice(0, 3)).toEqual([
    { kind: 'stone_mini', count: 1 },
    { kind: 'stone_small', count: 1 },
    { kind: 'copper_mini', count: 2 },
  ]);
});

test('common kinds are picked more often', () => {
  // All weights add up to 224.45, of which the first kind has 42 and the last 1.05.
  const picks = [0, 41.9 / 224.45, 42.1 / 224.45, 223.3 / 224.45, 223.5 / 224.45, 0.999999];
  // Each kind owns a stretch of the total as long as its weight: 41.9 falls within the first 42,
  // 42.1 just beyond. The last stretch starts at 224.45 - 1.05 = 223.4, between the 223.3 and
  // 223.5 tried here.
  expect(picks.map((random) => pickOreDef(() => random).kind)).toEqual([
    'stone_mini',
    'stone_mini',
    'stone_small',
    'diamond_medium',
    'diamond_large',
    'diamond_large',
  ]);
});
