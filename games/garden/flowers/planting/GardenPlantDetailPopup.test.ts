import { beforeEach, expect, test, vi } from 'vitest';
import { GardenPlotStatus } from '#games/garden/data/records/GardenTypes';
import { ok } from '#games/garden/data/samples/gardenFixture';
import { dataCenter } from '#games/garden/models';
import { type PopupGarden, popupGarden, slowly } from '#games/garden/ui/popupFixture';
import { GardenPlantDetailPopup } from './GardenPlantDetailPopup';
import { prefabs } from './GardenPlantDetailPopup.prefab';

let garden: PopupGarden;
const plot = () => dataCenter().garden.homeData!.plots[4]!;
const inSeconds = (seconds: number) => Math.floor(Date.now() / 1000) + seconds;
const openFor = async (seconds: number) => {
  dataCenter().garden.updatePlotByIndex(4, { cropId: '505', matureAt: inSeconds(seconds) });
  return garden.open(GardenPlantDetailPopup, { plot: plot() });
};
beforeEach(() => {
  const items = [{ shop_id: 4, name: '快快长', count: 2, image_url: '' }];
  garden = popupGarden({ 'bag/prop_all': ok({ items }) }, prefabs);
});

test('counts down, and closes once when the flower is ripe', async () => {
  const popup = await openFor(5);
  expect(garden.labels()).toMatchObject({
    TitleLabel: '郁金香',
    TimeLabel: expect.stringMatching(/^00:00:0[45]$/),
  });
  const closed = vi.spyOn(popup, 'onClose');
  const announced = vi.fn();
  dataCenter().garden.on('garden:plotUpdated', announced);
  await garden.game.play(6);
  expect([popup.isValid, plot().status]).toEqual([false, GardenPlotStatus.CanHarvest]);
  expect([closed.mock.calls.length, announced.mock.calls.length]).toEqual([1, 1]);
});

test('a tap uses one card, however quick the next; the time follows', async () => {
  await openFor(1000);
  expect(garden.labels(garden.game.root.find('SpeedItem5Min'))).toEqual({
    CardNameLabel: '快快长',
    CardCountLabel: '×2',
  });
  garden.answers['bag/use_prop'] = slowly(ok({ new_mature_at: inSeconds(700) }));
  garden.answers['bag/prop_all'] = ok({ items: [{ shop_id: 4, name: '快快长', count: 1 }] });
  await garden.tap('SpeedItem5Min');
  await garden.tap('SpeedItem5Min');
  await garden.game.play(0.6);
  const used = garden.asked.filter(({ path }) => path === 'bag/use_prop');
  expect(used).toMatchObject([{ sent: { land_id: 505, prop_id: 4 } }]);
  expect(garden.labels()).toMatchObject({
    TimeLabel: expect.stringMatching(/^00:11:[34]\d$/),
    CardCountLabel: '×0',
  });
  expect(garden.labels(garden.game.root.find('SpeedItem5Min')).CardCountLabel).toBe('×1');
});

test('a card that ripens the flower at once closes the popup', async () => {
  const popup = await openFor(1000);
  garden.answers['bag/use_prop'] = () => ok({ new_mature_at: inSeconds(0) });
  await garden.tap('SpeedItem5Min');
  await garden.game.play(0.5);
  expect([popup.isValid, plot().status]).toEqual([false, GardenPlotStatus.CanHarvest]);
});

test('a card that the owner lacks leads to the tasks that bring it', async () => {
  const popup = await openFor(1000);
  await garden.tap('SpeedItemInstant');
  await garden.game.play(0.5);
  expect(popup.isValid).toBe(false);
  expect(garden.opened).toEqual([
    [
      'ResourceTaskDialog',
      {
        resourceType: 'prop',
        id: 6,
        resourceName: '立即成熟卡',
        ownedCount: 0,
        iconResource: 'garden_warehouse_prop_speed_instant',
        description: '立即成熟卡可通过完成资源任务获取。',
      },
    ],
  ]);
});

test('opened on a flower whose time is up, it only makes the plot ripe', async () => {
  const popup = await openFor(-1);
  expect([popup.isValid, plot().status, garden.asked]).toEqual([false, GardenPlotStatus.CanHarvest, []]);
});

test('a plot without a time stays open, with cards that do nothing', async () => {
  const popup = await garden.open(GardenPlantDetailPopup, { plot: { ...plot(), matureAt: undefined } });
  await garden.tap('SpeedItem5Min');
  await garden.game.play(2);
  expect([popup.isValid, garden.labels().TimeLabel, garden.asked.length]).toEqual([true, '00:00:00', 1]);
});

test.each([
  ['SpeedItem5Min', [{ propId: 4, propName: '快快长', remaining: 2 }]],
  ['SpeedItemInstant', []],
])('held, %s begins the drags %j', async (card, drags) => {
  const popup = await openFor(1000);
  expect(await garden.hold(garden.game.root.find(card))).toMatchObject(drags);
  expect([popup.isValid, garden.asked.length]).toEqual([false, 1]);
});

test('a plot that the server calls ripe closes the popup, however slow the clock', async () => {
  const popup = await openFor(1000);
  dataCenter().garden.updatePlotByIndex(4, { status: GardenPlotStatus.CanHarvest });
  await garden.game.play(0.5);
  expect(popup.isValid).toBe(false);
});
