/*
 * Checks how the server's catches become each player's result: which source gives a catch its
 * kind, name and icon, which catches count as duplicates, and when totals replace sums. The
 * harvest helper fills in empty ids and zero numbers, so each case names only the fields it
 * depends on.
 */
import { expect, test } from 'vitest';
import { buildMiningPlayerResults, type MiningSettledHarvest } from './MiningPlayerResults';

const harvest = (fields: Partial<MiningSettledHarvest>): MiningSettledHarvest => ({
  captureId: '',
  oreId: '',
  memberId: 'a',
  mineralId: '',
  coin: 100,
  silver: 0,
  name: '',
  icon: '',
  kind: 'normal',
  category: 0,
  spec: 0,
  ...fields,
});

const ores = [
  { oreId: 'o1', mineralId: 'm1', kind: 'normal', category: 5, spec: 0, radius: 42, name: '', icon: ' u1 ' },
  { oreId: 'o2', mineralId: 'm2', kind: 'chest', category: 0, spec: 0, radius: 0, name: 'Box', icon: '' },
];

// The first row has no category of its own, so the ore's category 5 and radius 42 make it a large
// diamond. The second finds its ore by mineral id. In the third the catch's own category wins, and
// as the ore's radius is then not used, spec 0 means small. A reward name that no catalogue chest
// has gives the unknown chest.
test.each<[Partial<MiningSettledHarvest>, object]>([
  [{ oreId: 'o1' }, { kind: 'diamond_large', name: '大钻石', icon: 'u1', rare: true }],
  [
    { oreId: 'lost', mineralId: 'm2' },
    { kind: 'chest_unknown', name: 'Box', mineralId: 'm2' },
  ],
  [
    { oreId: 'o1', category: 1, icon: 'own' },
    { kind: 'stone_small', name: '小石头', icon: 'own', rare: false },
  ],
  [
    { kind: 'chest', chestReward: { chestId: '', name: 'New' } },
    { kind: 'chest_unknown', name: 'New' },
  ],
  [{ oreId: 'lost' }, { kind: undefined, name: '矿物', icon: '', rare: false }],
])('the catch %o is shown as %o', (fields, shown) => {
  const [player] = buildMiningPlayerResults({
    players: ['a'],
    harvests: [harvest(fields)],
    totals: [],
    ores,
  });
  expect(player?.ores).toMatchObject([shown]);
});

test('players keep their order, and totals win over sums', () => {
  // A catch is known by its captureId, or else its oreId. Both catches of 'b' have neither, so
  // they share one key and only the first, with 100 coins, is kept.
  const harvests = [
    harvest({ captureId: 'c1', silver: 5 }),
    harvest({ captureId: 'c2' }),
    harvest({ memberId: 'b' }),
    harvest({ memberId: 'b', coin: 50 }),
  ];
  const totals = [{ memberId: 'b', coin: 1, silver: 2, count: 3 }];
  const results = buildMiningPlayerResults({ players: ['b', 'a'], harvests, totals, ores: [] });
  // 'b' shows the totals although its one ore is worth 100; 'a' has no entry there and gets the
  // sums of its two catches.
  expect(results).toMatchObject([
    { memberId: 'b', coin: 1, silver: 2, count: 3, ores: [{ order: 1, coin: 100 }] },
    { memberId: 'a', coin: 200, silver: 5, count: 2, ores: [{ order: 1 }, { order: 2 }] },
  ]);
});
