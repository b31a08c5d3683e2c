/*
 * These tests run raw server answers through `GardenDataMapper` and compare the garden records
 * that come out. Most of them go through `map`, which lays the given fields over one fixed
 * profile, and `plots`, which shortens each mapped plot to a short text. They cover the sale of
 * locked plots, the fallbacks for missing or odd fields, and the merging of buildings by category.
 * The last one checks the sample garden for visits instead of the mapper.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { GFM } from '#framework/core/GFM';
import { GardenVisitorMockData } from '#games/garden/data/samples/GardenVisitorMockData';
import { GardenDataMapper } from './GardenDataMapper';
import { GardenPlotStatus } from './GardenTypes';

// Runs before each test, so that what one test leaves in `GFM` doesn't carry over to the next.
beforeEach(() => GFM.reset());

const profile = { user_id: 7, level: 3, exp: 120, flower_coins: 80, red_packet_balance: 188 };
/**
 * A test that passes its own `profile` replaces this one whole, so it spreads `profile` again to
 * keep the other fields.
 */
const map = (info: object = {}) => GardenDataMapper.toHomeData({ profile, ...info });
/**
 * Gives "unlockable 3" for a plot with an unlock level and the bare status for one without, so a
 * missing rule shows in the comparison too.
 */
const plots = (info: object) =>
  map(info).plots.map(({ status, unlockLevel }) => (unlockLevel ? `${status} ${unlockLevel}` : status));

/** Four open plots, one growing, two locked. */
const lands = ['idle', 'idle', 'idle', 'idle', 'planted', 'locked', 'locked'].map((status, index) => ({
  index,
  id: 500 + index,
  status,
  unlock_level: index < 5 ? null : index - 2,
}));

test('only the first locked plot is for sale, once the garden has its level', () => {
  const open = [...Array(4).fill('purchased'), 'planted'];
  expect(plots({ lands })).toEqual([...open, 'unlockable 3', 'locked 4']);
  // Level 9 would be enough for both locked plots, yet the second stays locked because its turn
  // hasn't come.
  expect(plots({ lands, profile: { ...profile, level: 9 } })).toEqual([...open, 'unlockable 3', 'locked 4']);
  // Level 2 is below the 3 that the sixth plot takes, so nothing is for sale.
  expect(plots({ lands, profile: { ...profile, level: 2 } })).toEqual([...open, 'locked 3', 'locked 4']);
});

test('a plot of unknown state shows locked, but the next one is for sale all the same', () => {
  // The mapper counts lands whose raw status isn't "locked". "resting" makes that six, so position
  // 6 is the one for sale, and level 9 covers its 4.
  const odd = lands.map((land, i) => (i === 5 ? { index: 5, status: 'resting', unlock_level: 3 } : land));
  expect(plots({ lands: odd, profile: { ...profile, level: 9 } }).slice(5)).toEqual([
    'locked 3',
    'unlockable 4',
  ]);
});

test('takes the general rules where the lands bring none but those of the first four plots', () => {
  // The only rule left on the lands belongs to index 0, thus id 1, which is outside the ids 5 to
  // 16 that count.
  const bare = lands.map((land) => ({ ...land, unlock_level: land.index === 0 ? 1 : undefined }));
  const land_config = [{ id: 6, unlock_level: 2, unlock_cost_coins: 50 }];
  expect(map({ lands: bare, land_config }).landConfig).toEqual(land_config);
  // Rule 6 belongs to index 5. Index 6 has no rule, so it stays locked and carries no level.
  expect(plots({ lands: bare, land_config }).slice(5)).toEqual(['unlockable 2', 'locked']);
  expect(map({ lands: bare }).landConfig).toBeUndefined();
  // The land at index 4 has a null level and yields no rule, so the list begins with id 6. The
  // missing cost becomes 0.
  expect(map({ lands }).landConfig?.[0]).toEqual({ id: 6, unlock_level: 3, unlock_cost_coins: 0 });
});

test('a growing flower says how long it takes', () => {
  // The remaining time is worked out while mapping, so the clock must stand still first: 1,000,000
  // ms is second 1000, and 1090 - 1000 leaves 90 seconds.
  vi.useFakeTimers({ now: 1_000_000 });
  const land = {
    id: 501,
    status: 'planted',
    seed_type: 1003,
    flower_name: '',
    image_mature_url: 'rose.png',
    planted_at: 900,
    mature_at: 1090,
  };
  // Neither land has an `index`, so their positions 0 and 1 stand in. The ripe one has no
  // remaining time although its `mature_at` is still ahead.
  expect(map({ lands: [land, { ...land, status: 'mature' }] }).plots).toMatchObject([
    {
      index: 0,
      cropId: '501',
      flowerId: 1003,
      cropName: undefined,
      flowerMatureUrl: 'rose.png',
      remainingTime: '00:01:30',
      plantedAt: 900,
      matureAt: 1090,
    },
    { index: 1, status: GardenPlotStatus.CanHarvest, remainingTime: undefined },
  ]);
  vi.useRealTimers();
});

test.each([[undefined], [null], [[]]])('a garden without lands (%j) shows the sample plots', (none) => {
  const sample = map({ lands: none, land_config: [{ id: 6, unlock_level: 1, unlock_cost_coins: 1 }] }).plots;
  expect(sample.map(({ status }) => status)).toEqual([
    ...Array(4).fill('purchased'),
    'planted',
    'unlockable',
    ...Array(10).fill('locked'),
  ]);
  // The rule for id 6 is not applied to the sample plots, so none of them carries a level.
  expect(sample.every(({ unlockLevel }) => unlockLevel === undefined)).toBe(true);
  // Changing one sample must not show in the next, which would happen if the plots were shared
  // between calls.
  sample[0]!.status = GardenPlotStatus.Planted;
  expect(map({}).plots[0]!.status).toBe('purchased');
});

// A missing value falls back to 100, while a sent 0 is raised to 1, the lowest that the mapper
// lets through.
test.each([
  [undefined, 100],
  [0, 1],
  [250, 250],
])('the next level begins at %j: %d', (next_level_exp, expected) => {
  expect(map({ profile: { ...profile, next_level_exp } }).level.nextLevelExp).toBe(expected);
});

test('names the owner as well as it can', () => {
  // Without `user_info` the id comes from the profile, as text, and the name is the fixed
  // fallback.
  expect(map().user).toEqual({ userId: '7', avatar: '', nickname: '花园主人' });
  expect(map({ user_info: { user_id: 8, avatar: 'a.png', nickname: '小满' } }).user).toEqual({
    userId: '8',
    avatar: 'a.png',
    nickname: '小满',
  });
});

test('has one building of each category: the first placed one', () => {
  const buildings = GardenDataMapper.toBuildings([
    { category_id: 4, level: 3 },
    { category_id: 4, level: 1, state: 'placed', is_core_building: true, core_bonus_percent: 10 },
    { category_id: 4, level: 2, state: 'placed' },
    { category_id: 4, level: 3 },
    { category_id: 99, level: 1, state: 'placed' },
    null as never,
  ]);
  // One record for each of the eleven categories: the unknown number 99 and the null entry add
  // nothing.
  expect(buildings).toHaveLength(11);
  // The level is that of the first placed entry, not the highest. `builtLevels` gathers 3, 1, 2
  // and 3 from placed and unplaced entries, without the double and in order.
  expect(buildings.filter(({ status }) => status === 'built')).toMatchObject([
    { id: 'fountain', sort: 4, level: 1, isCoreBuilding: true, coreBonusPercent: 10, builtLevels: [1, 2, 3] },
  ]);
  expect(buildings[10]).toMatchObject({
    id: 'love_tree',
    status: 'empty',
    level: 0,
    placedAt: 0,
    builtLevels: [],
  });
});

// "constructor" is here because looking it up in a plain object would find an inherited member; it
// has to end up locked like any unknown status.
test.each([
  ['unlocked', 'owned'],
  ['level_locked', 'needUpgrade'],
  ['synthesizable', 'canSynthesize'],
  ['fragment_lacking', 'needFragment'],
  ['offline', 'locked'],
  ['constructor', 'locked'],
])('a flower that is %s for the server is %s here', (status, expected) => {
  const item = { flower_id: 1001, status, my_fragment_count: 2, fragment_count: 5 };
  expect(GardenDataMapper.toShowcase([item])).toMatchObject([
    { id: '1001', status: expected, current: 2, target: 5 },
  ]);
});

test('the garden for trying out visits has no locked plot', () => {
  const { plots: visited, buildings } = GardenVisitorMockData.createMockVisitorHomeData();
  expect(visited.map(({ status }) => status)).toEqual([
    ...Array(2).fill('canHarvest'),
    ...Array(4).fill('planted'),
    ...Array(10).fill('purchased'),
  ]);
  expect(buildings.map(({ level }) => level)).toEqual([2, 2, 2, 0, 0, 0, 0, 0, 0, 0]);
});
