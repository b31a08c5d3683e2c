import { expect, test } from 'vitest';
import { levelUpItems } from './levelUpItems';

test('what a level brings is told by its lists when the server has nothing ready to show', () => {
  const items = levelUpItems({
    display_items: [],
    unlocked_lands: [10],
    unlocked_seeds: [1006],
    unlocked_buildings: [
      { category_id: 4, level: 2 },
      { category_id: 42, level: 2 },
    ],
    rewards: [
      { type: 'flower_coin', amount: 100 },
      { type: 'flower', flower_id: 1001, count: 3 },
      { type: 'fragment', count: 2 },
      { type: 'prop', item_id: 5, count: 1 },
      { type: 'seed_unlocked', flower_id: 1002 },
      { type: 'surprise' },
    ],
  });
  expect(items.map(({ type, name, count }) => [type, name, count].join(' ').trim())).toEqual([
    'land 土地',
    'seed 花种#1006',
    'building Lv.2 喷泉',
    'building Lv.2 建筑#42',
    'flower_coin 花朵币 100',
    'flower 花种#1001 3',
    'fragment 碎片 2',
    'item 道具#5 1',
    'seed 花种#1002',
    'unknown ?',
  ]);
  const ready = [{ type: 'land', id: 1, name: '土地1' }];
  expect(levelUpItems({ display_items: ready, unlocked_lands: [2] })).toBe(ready);
});
