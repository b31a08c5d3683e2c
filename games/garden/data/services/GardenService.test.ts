import { beforeEach, expect, test, vi } from 'vitest';
import { GardenContext } from '#games/garden/data/model/GardenContext';
import type { GardenBuildingListItem } from '#games/garden/data/records/GardenBuildingListItem';
import { type GardenFixture, ok, startGarden } from '#games/garden/data/samples/gardenFixture';
import { GardenService } from './GardenService';

const items: GardenBuildingListItem[] = [
  { category_id: 4, level: 2, display_status: 4 },
  { category_id: 4, level: 1, display_status: 1, redpacket_amount: 188 },
  { category_id: 4, display_status: 2 },
];
const members = (...ids: string[]) => ids.map((id) => ({ id, member_id: 1, avatar_url: 'a.png' }));
const trees: GardenBuildingListItem[] = [
  { category_id: 11, level: 1, display_status: 4, related_members: members('x', 'y') },
  { category_id: 11, level: 2, building_id: 9, related_members: members('a', 'b', 'c') },
];
const catalogue = (fields = {}) =>
  ok({ items, limited_items: trees, user_level: 3, growth_direction: 1, ...fields });

let garden: GardenFixture;
beforeEach(() => {
  garden = startGarden({ 'building/list': catalogue() });
});

test('keeps the last good catalogue', async () => {
  const listener = vi.fn();
  GardenContext.addBuildingListListener(listener);
  GardenContext.addBuildingListListener(listener);
  expect(await GardenContext.refreshBuildingConfig()).toBe(3);
  for (const answer of [ok(null), { code: 5100 }]) {
    garden.answers['building/list'] = answer;
    expect(await GardenContext.refreshBuildingConfig()).toBe(3);
  }
  expect(listener).toHaveBeenCalledOnce();
  expect(garden.toasts).toEqual([]);
  expect(GardenContext.buildingListItems).toHaveLength(3);
  expect([...GardenContext.buildingConfig.keys()]).toEqual(['4_2', '4_1']);

  garden.answers['building/list'] = ok({ items: 'none', growth_direction: null });
  expect(await GardenContext.refreshBuildingConfig()).toBe(0);
  expect([GardenContext.buildingListItems, GardenContext.growthDirection]).toEqual([[], 1]);
});

test('a listener that fails leaves the others alone', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const listener = vi.fn();
  GardenContext.addBuildingListListener(() => {
    throw new Error('closed');
  });
  GardenContext.addBuildingListListener(listener);
  expect(await GardenContext.refreshBuildingConfig()).toBe(3);
  expect(listener).toHaveBeenCalledOnce();
});

test.each([
  ['love_tree', { focusCategoryId: 11, focusTab: 'limited' }],
  ['4', { focusCategoryId: 4, focusTab: 'permanent' }],
  [4, { focusCategoryId: 4, focusTab: 'permanent' }],
  ['castle', { focusCategoryId: 4, focusTab: 'permanent' }],
  [undefined, { focusCategoryId: 4, focusTab: 'permanent' }],
])('the building list opened for %j shows %j', async (category, focus) => {
  await GardenService.openBuildingList(category);
  expect(garden.opened).toEqual([['GardenBuildingExchangePopup', focus]]);
});

test('with nothing to build the list opens without a focus', async () => {
  garden.answers['building/list'] = catalogue({ items: [], limited_items: [] });
  await GardenService.openBuildingList();
  expect(garden.opened).toEqual([['GardenBuildingExchangePopup', undefined]]);
});

test('opens the dialog of a building or a category, if there is one', async () => {
  expect(await GardenService.openBuildingDetail('castle')).toBe(false);
  expect(await GardenService.openBuildingDetail('swing')).toBe(true);
  expect(
    await GardenService.openBuildingDetail(4, null, { mapUpgradeMode: true, upgradeRewardCents: 66 }),
  ).toBe(true);
  expect(garden.opened.map(([, data]) => data)).toEqual([
    { categoryId: 8, preferCanBuild: true, mapUpgradeMode: false },
    { building: null, categoryId: 4, preferCanBuild: false, mapUpgradeMode: true, upgradeRewardCents: 66 },
  ]);
});

test('finds the card of a level and of the next higher one', async () => {
  const levels = await Promise.all([
    GardenService.findBuildingAtLevel('fountain', 2),
    GardenService.findBuildingAtLevel('fountain', 0),
    GardenService.findBuildingAtLevel('castle', 1),
    GardenService.findNextHigherLevelBuilding(4, 0),
    GardenService.findNextHigherLevelBuilding(4, 2),
    GardenService.findNextHigherLevelBuilding(11, 1),
  ]);
  expect(levels.map((card) => card?.id)).toEqual([
    'fountain_lv2',
    undefined,
    undefined,
    'fountain_lv1',
    undefined,
    'love_tree_lv2',
  ]);
});

test("the love tree leads to its couple's house", async () => {
  await GardenContext.refreshBuildingConfig();
  expect(GardenService.openLoveTreeCpHouse()).toBe(true);
  expect(garden.toHost).toEqual([
    { type: 'DaDuzaru_Business_Event', data: { event: 'qz_garden_open_cp_house', user_ids: ['a', 'b'] } },
  ]);
});

test.each([
  ['one member', members('a')],
  ['a member without an id', members('a', '', 'c')],
  ['a gap', [null, ...members('a')]],
  ['nobody', false],
])('a love tree with %s leads nowhere', async (_, related_members) => {
  garden.answers['building/list'] = catalogue({
    limited_items: [{ category_id: 11, level: 1, related_members }],
  });
  await GardenContext.refreshBuildingConfig();
  expect(GardenService.openLoveTreeCpHouse()).toBe(false);
  expect(garden.toHost).toEqual([]);
});
