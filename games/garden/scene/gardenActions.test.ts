import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { slowly } from '#framework/core/gameFixture';
import { GardenContext } from '#games/garden/data/model/GardenContext';
import {
  type GardenBuildingRecord,
  GardenBuildingStatus,
  type GardenPlot,
  GardenPlotStatus,
} from '#games/garden/data/records/GardenTypes';
import { createMockGardenHomeData } from '#games/garden/data/samples/GardenMockData';
import { type GardenFixture, ok, startGarden } from '#games/garden/data/samples/gardenFixture';
import { dataCenter } from '#games/garden/models';
import * as actions from './gardenActions';

const FRIEND = { userId: '9', memberInfoId: '', avatar: '', gardenName: '', level: 1 };
const { Built, Empty } = GardenBuildingStatus;

let fixture: GardenFixture;
beforeEach(() => {
  const windmill = (level: number) => ({ category_id: 1, level, name: `风车${level}`, display_status: 1 });
  const lists = { items: [windmill(1), windmill(2)], limited_items: [], user_level: 9, growth_direction: 2 };
  fixture = startGarden({ 'building/list': ok(lists) });
  const landConfig = [{ id: 3, unlock_level: 1, unlock_cost_coins: 80 }];
  dataCenter().garden.updateFromServer({ ...createMockGardenHomeData(), landConfig });
});
afterEach(() => fixture.game.dispose());

const screens = () => fixture.opened.map(([screen]) => screen);

test.each([
  [GardenPlotStatus.Purchased, 'GardenPlantRecommendPopup', undefined],
  [GardenPlotStatus.Planted, 'GardenPlantDetailPopup', undefined],
  [GardenPlotStatus.Unlockable, 'GardenPlantUnlockConfirmPopup', 80],
])('a plot that is %s opens the %s', async (status, screen, cost) => {
  const plot = { index: 2, status } as GardenPlot;
  await actions.openPlot(plot);
  expect(fixture.opened).toEqual([[screen, cost === undefined ? { plot } : { plot, cost }]]);
});

test.each([
  ['2', '花园等级达到2级可购买土地'],
  // An earlier plot must be bought first.
  ['1', '这块土地暂时不能购买'],
  [undefined, '这块土地暂时不能购买'],
])('at level 1, a locked plot for level %s only says what it takes', (unlockLevel, toast) => {
  actions.openPlot({ index: 9, status: GardenPlotStatus.Locked, unlockLevel } as GardenPlot);
  expect(fixture.toasts).toEqual([toast]);
  expect(fixture.opened).toEqual([]);
});

const building = (more: Partial<GardenBuildingRecord>) =>
  ({ id: 'windmill', status: Built, level: 1, ...more }) as GardenBuildingRecord;

test.each([
  ['an empty place', { status: Empty, level: 0 }, false, 2, 'GardenBuildingDetailPopup'],
  ['a dusty building', {}, true, 2, 'GardenBuildReminderPopup'],
  ['one that can be raised', {}, false, 2, 'GardenBuildingDetailPopup'],
  ['one at its highest level', { level: 2 }, false, 2, 'GardenBuildingDescPopup'],
  [
    'a core building at its highest level',
    { level: 2, isCoreBuilding: true },
    false,
    2,
    'GardenGrowthDirectionInfoPopup',
  ],
  [
    'a core building without a direction',
    { isCoreBuilding: true },
    false,
    0,
    'GardenBuildingGrowthDirectionV2Popup',
  ],
] as const)('%s opens its popup', async (_, more, isDusty, direction, screen) => {
  GardenContext.growthDirection = direction;
  await actions.openBuilding(building(more), isDusty);
  expect(screens()).toEqual([screen]);
});

test('of two buildings whose dialogs wait for the catalogue, the one tapped last opens', async () => {
  fixture.answers['building/list'] = slowly(ok({}));
  const [first, last] = [building({}), building({ id: 'pavilion' })];
  const opening = [first, last].map((tapped) => actions.openBuilding(tapped, false));
  await Promise.all([...opening, fixture.game.play(1)]);
  expect(fixture.opened).toEqual([['GardenBuildingDescPopup', { building: last }]]);
});

test('the love tree leads to the house of its couple, also when the catalogue had lost them', async () => {
  const tree = building({ id: 'love_tree' });
  await actions.openBuilding(tree, false);
  expect(fixture.toHost).toEqual([]);
  const related_members = [{ id: '7' }, { id: '8' }];
  fixture.answers['building/list'] = ok({
    limited_items: [{ category_id: 11, building_id: 1, related_members }],
  });
  // An impatient second tap leads there no second time.
  await Promise.all([actions.openBuilding(tree, false), actions.openBuilding(tree, false)]);
  await actions.openBuilding(tree, false);
  const request = { event: 'qz_garden_open_cp_house', user_ids: ['7', '8'] };
  expect(fixture.toHost.map(({ data }) => data)).toEqual([request, request]);
  expect(fixture.asked).toHaveLength(3);
});

test("in a friend's garden the owner's entries lead nowhere", async () => {
  await actions.openEntry('ShopEntry');
  await actions.openEntry('no such entry');
  expect(screens()).toEqual(['GardenFlowerCoinShopPopup']);
  vi.spyOn(console, 'warn').mockReturnValue();
  dataCenter().gardenSceneMode.enterVisitorMode(createMockGardenHomeData(), FRIEND);
  for (const entry of ['ShopEntry', 'WarehouseEntry', 'BuildEntry', 'FriendEntry', 'ButlerEntry'])
    await actions.openEntry(entry);
  await actions.openMailbox();
  await actions.openFlowerCoins();
  await actions.openHostPage();
  expect(screens()).toHaveLength(1);
});
