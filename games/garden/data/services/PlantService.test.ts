import { beforeEach, expect, test, vi } from 'vitest';
import { PopupQueue } from '#framework/ui/PopupQueue';
import { GardenTimeUtil } from '#games/garden/data/model/GardenTimeUtil';
import { GardenPlotStatus } from '#games/garden/data/records/GardenTypes';
import { createMockGardenHomeData } from '#games/garden/data/samples/GardenMockData';
import { type GardenFixture, ok, startGarden } from '#games/garden/data/samples/gardenFixture';
import { dataCenter } from '#games/garden/models';
import { ButlerService } from '#games/garden/social/butler/ButlerService';
import { FlowerService } from './FlowerService';
import { GardenInfoRefreshService } from './GardenInfoRefreshService';
import { PlantService } from './PlantService';

const NOW = 1_700_000_000;

let garden: GardenFixture;
/** What followed from an action, elsewhere in the garden. */
let effects: string[];

beforeEach(() => {
  garden = startGarden();
  vi.setSystemTime(NOW * 1000);
  effects = [];
  vi.spyOn(GardenInfoRefreshService, 'requestRefresh').mockImplementation(async (reason) => {
    effects.push(`refresh ${reason}`);
    return true;
  });
  vi.spyOn(ButlerService, 'refreshUnlockProgressIfNeeded').mockImplementation((reason) => {
    effects.push(`butler ${reason}`);
  });
  vi.spyOn(ButlerService, 'enqueueUnlockGuideAutoIfFirstPlant').mockImplementation(() => {
    effects.push('butler guide');
  });
  const home = createMockGardenHomeData();
  home.plots[0]!.cropId = '501';
  Object.assign(home.plots[5]!, { unlockLevel: '3', flowerId: 1001, cropName: '郁金香' });
  dataCenter().garden.updateFromServer(home);
});

const plot = (index = 0) => dataCenter().garden.homeData?.plots[index];

test('unlocks a plot and pays for it', async () => {
  garden.answers['land/unlock'] = ok({ land: { index: 5, id: 506 }, remaining_flower_coins: 30 });
  await PlantService.unlockLand(5);
  expect(garden.asked).toEqual([{ path: 'land/unlock', sent: { land_index: 5 } }]);
  expect(plot(5)).toMatchObject({
    index: 5,
    status: 'purchased',
    unlocked: true,
    cropId: '506',
    unlockLevel: undefined,
    flowerId: undefined,
    cropName: undefined,
  });
  expect(dataCenter().garden.homeData?.resource.flowerCoin).toBe(30);
  expect(effects).toEqual(['refresh land:unlockSuccess']);
});

test('a late answer to an unlocking leaves what has been planted there meanwhile', async () => {
  garden.answers['land/unlock'] = ok({ land: { index: 5, id: 506 } });
  const unlocking = PlantService.unlockLand(5);
  dataCenter().garden.updatePlotByIndex(5, { status: GardenPlotStatus.Planted, flowerId: 1003 });
  await unlocking;
  expect(plot(5)?.status).toBe('planted');
});

test.each([
  ['growing', { mature_at: NOW + 90, planted_at: NOW - 5 }, ['planted', NOW + 90, '00:01:30', NOW - 5]],
  ['ripe already', { mature_at: NOW }, ['canHarvest', NOW, undefined, NOW]],
  ['of unknown time', {}, ['planted', 0, undefined, NOW]],
])('plants a flower that is %s', async (_, land, expected) => {
  garden.answers['land/plant'] = ok({ land: { ...land, image_mature_url: 'rose.png' } });
  expect(await PlantService.plant(501, 1003)).toMatchObject(land);
  const { status, matureAt, remainingTime, plantedAt, ...rest } = plot()!;
  expect([status, matureAt, remainingTime, plantedAt]).toEqual(expected);
  expect(rest).toMatchObject({ flowerId: 1003, cropName: '花种 1003', flowerMatureUrl: 'rose.png' });
  expect(effects).toEqual(['butler plant:success', 'butler guide']);
});

test('a drag over many plots leaves introducing the butler to its end', async () => {
  garden.answers['land/plant'] = ok({ land: {} });
  await PlantService.plant(501, 1003, '玫瑰', { skipButlerUnlockGuide: true });
  expect(plot()?.cropName).toBe('玫瑰');
  expect(effects).toEqual(['butler plant:success']);
});

test('a speed-up card shortens the wait or ends it', async () => {
  garden.answers['land/plant'] = ok({ land: { mature_at: NOW + 900 } });
  await PlantService.plant(501, 1003);
  garden.answers['bag/use_prop'] = [
    ok({ new_mature_at: NOW + 600 }),
    ok({ new_mature_at: NOW, remaining_prop_count: 0 }),
  ];
  await PlantService.useProp(501, 4);
  expect(plot()).toMatchObject({ status: 'planted', matureAt: NOW + 600, remainingTime: '00:10:00' });
  expect(await PlantService.useProp(501, 6)).toMatchObject({ remaining_prop_count: 0 });
  expect(plot()).toMatchObject({ status: 'canHarvest', matureAt: NOW, remainingTime: undefined });
});

test('a harvest empties the plot, unless the caller does that, and celebrates a new level', async () => {
  const enqueue = vi.spyOn(PopupQueue, 'enqueue').mockReturnValue();
  const level_up = { new_level: 2 };
  garden.answers['land/plant'] = ok({ land: { mature_at: NOW } });
  garden.answers['land/harvest'] = [ok({ exp_gained: 5 }), ok({ exp_gained: 5, level_up })];
  await PlantService.plant(501, 1003);
  effects.length = 0;

  await PlantService.harvest(501, false);
  expect(plot()?.status).toBe('canHarvest');
  expect(enqueue).not.toHaveBeenCalled();
  await PlantService.harvest(501);
  expect(plot()).toEqual({ index: 0, unlocked: true, level: 40, status: 'purchased', cropId: '501' });
  expect(enqueue).toHaveBeenCalledWith('GardenBuildingLevelUpPopup', { level_up, source: 'harvest' });
  expect(effects).toEqual([
    'butler harvest:success',
    'butler harvest:success',
    'refresh plant:harvestSuccess',
  ]);
});

test('a harvest that came too soon sets the clock right', async () => {
  garden.answers['land/harvest'] = { code: 5106, data: { server_now: NOW + 100 } };
  const before = plot();
  expect(await PlantService.harvest(501)).toBeNull();
  expect(GardenTimeUtil.now()).toBe(NOW + 100);
  expect(garden.toasts).toEqual(['花朵尚未成熟']);
  expect([plot(), effects]).toEqual([before, []]);
});

test('makes a seed from fragments', async () => {
  garden.answers['seed/synthesize'] = ok({ flower_id: 1002 });
  await FlowerService.synthesize(1002);
  expect(dataCenter().garden.homeData?.unlocked_seeds).toEqual([1002]);
  expect(effects).toEqual(['refresh seed:synthesizeSuccess']);
});

test('counts the kinds of flowers in the showcase', async () => {
  const items = ['unlocked', 'synthesizable', 'unlocked'].map((status, flower_id) => ({ flower_id, status }));
  garden.answers['flower/showcase'] = ok({ items, growth_direction: 1, growth_bonus_percent: 10 });
  const showcase = await FlowerService.getShowcase();
  expect(showcase?.collection).toMatchObject({
    current: 2,
    target: 3,
    growthDirection: 1,
    growthBonusPercent: 10,
  });
  expect(showcase?.raw.items).toEqual(items);
});
