/*
 * Checks the two views of the same grouping: card rows sorted by value, and grid cells in the
 * order of the catches.
 */
import { expect, test } from 'vitest';
import { aggregateMiningDrops, buildSettleRows } from './MiningSettleRows';

const gold = { kind: 'gold_mini', name: '金矿', coin: 100, icon: 'g' };

test('rows count and sort the kinds', () => {
  const items = [gold, gold, { name: '钻石', coin: 250 }, gold, { kind: 'stone_large', coin: -5 }];
  // Three golds at 100 beat one diamond at 250, and only the top row is mint. Negative coins count
  // as 0, and a nameless stone gets its name from its kind.
  expect(buildSettleRows(items)).toEqual([
    { name: '金矿 x3', coin: 300, icon: 'g', mint: true },
    { name: '钻石 x1', coin: 250, icon: undefined, mint: false },
    { name: '大石头 x1', coin: 0, icon: undefined, mint: false },
  ]);
  expect(buildSettleRows(items, 1)).toHaveLength(1);
});

test('the ore grid keeps the order of the catches', () => {
  const items = [
    { mineralId: '5', kind: 'stone_mini', coin: 5 },
    { ...gold, count: 2 },
    { mineralId: '5', name: 'ignored', coin: 70, totalCoin: 0 },
    null as never,
  ];
  const drops = aggregateMiningDrops(items);
  // Both items with mineral id '5' share a cell led by the first. The second adds nothing, as its
  // totalCoin of 0 wins over its coin of 70. The null entry is skipped.
  expect(drops).toEqual([
    { mineralId: '5', kind: 'stone_mini', coin: 5, name: '矿物', count: 2, totalCoin: 5 },
    { ...gold, count: 2, totalCoin: 200 },
  ]);
  expect(aggregateMiningDrops(drops)).toEqual(drops);
});
