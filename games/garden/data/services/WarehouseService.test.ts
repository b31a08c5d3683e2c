import { beforeEach, expect, test, vi } from 'vitest';
import { GardenContext } from '#games/garden/data/model/GardenContext';
import { GARDEN_BAG_REFRESHED_EVENT } from '#games/garden/data/model/GardenModel';
import { createMockGardenHomeData } from '#games/garden/data/samples/GardenMockData';
import { type GardenFixture, ok, startGarden } from '#games/garden/data/samples/gardenFixture';
import { dataCenter } from '#games/garden/models';
import { WarehouseService } from './WarehouseService';

let garden: GardenFixture;
beforeEach(() => {
  garden = startGarden();
  dataCenter().garden.updateFromServer(createMockGardenHomeData());
});

const core = (core_bonus_percent: number, display_status = 2, is_core_building = true) => ({
  core_bonus_percent,
  display_status,
  is_core_building,
});

test('shows what is in store', async () => {
  garden.answers['bag/list'] = ok({
    flowers: [
      { flower_id: 1001, name: '玫瑰', count: 3, image_url: 'http://x/rose.v2.png', unit_sell_price: 4 },
    ],
    fragments: [{ fragment_type: 'mid', count: 2, shop_id: 102, obtain_source: '任务' }],
    items: [{ prop_id: 5, name: '加速卡', count: 1 }, { name: '空' }],
    growth_direction: 1,
    core_bonus_percent: 0,
  });
  expect(await WarehouseService.fetchBag()).toMatchObject({
    flowers: [
      { id: 'flower_1001', actionText: '出售', imageResource: 'rose.v2', unit_sell_price: 4, desc: '' },
    ],
    fragments: [
      { id: 'fragment_mid', name: '中级种子碎片', resourceTaskId: 102, source: '任务', image_url: '' },
    ],
    props: [
      { id: 'prop_5', prop_id: 5, shop_id: 5, actionText: '获取更多' },
      { id: 'prop_0', shop_id: 0 },
    ],
    growth_direction: 1,
    core_bonus_percent: 0,
  });
  expect(garden.asked).toHaveLength(1);
});

test('learns the bonus of a prosperous garden from the building catalogue', async () => {
  garden.answers['bag/list'] = ok({ growth_direction: 2, core_bonus_percent: 0 });
  garden.answers['building/list'] = ok({ items: [core(60), core(50), core(9, 5), core(9, 2, false)] });
  expect(await WarehouseService.fetchBag()).toMatchObject({ growth_direction: 2, core_bonus_percent: 99 });
  expect(garden.asked.map(({ path }) => path)).toEqual(['bag/list', 'building/list']);
});

test.each([
  [2, 33, 10, 3],
  [2, 35, 10, 4],
  [1, 35, 10, 0],
  [2, 0, 10, 0],
])('in direction %d, %d%% on %d coins bring %d more', (direction, percent, price, bonusReward) => {
  const bag = {
    flowers: [],
    fragments: [],
    props: [],
    growth_direction: direction,
    core_bonus_percent: percent,
  };
  expect(WarehouseService.calcSellRewardPreview(price, 1, bag)).toEqual({
    baseReward: price,
    bonusReward,
    totalReward: price + bonusReward,
  });
});

test('a preview without a bag goes by the catalogue', () => {
  GardenContext.growthDirection = 2;
  GardenContext.buildingListItems = [core(50)];
  expect(WarehouseService.calcSellRewardPreview(5, 4)).toEqual({
    baseReward: 20,
    bonusReward: 10,
    totalReward: 30,
  });
});

test('a sale pays, and tells of the bonus a little later', async () => {
  garden.answers['bag/sell'] = ok({
    new_balance: 90,
    gained_coins: 12,
    prosperity_bonus_coins: 3,
    sold_count: 2,
  });
  await WarehouseService.sellFlower(1001, 2);
  expect(garden.asked[0]?.sent).toMatchObject({ flower_id: 1001, count: 2 });
  expect(dataCenter().garden.homeData?.resource.flowerCoin).toBe(90);
  expect(garden.toasts).toEqual(['售卖成功 获得 12 花朵币']);
  vi.advanceTimersByTime(1500);
  expect(garden.toasts[1]).toBe('繁荣花园加成 +3');
});

test('when the flowers are gone, the warehouse hears what is left', async () => {
  const heard = vi.fn();
  dataCenter().garden.on(GARDEN_BAG_REFRESHED_EVENT, heard);
  garden.answers['bag/sell'] = { code: 5202 };
  garden.answers['bag/list'] = [ok({ growth_direction: 1 }), { code: 5200 }];
  expect(await WarehouseService.sellFlower(1001, 2)).toBeNull();
  await garden.game.settle();
  expect(heard).toHaveBeenLastCalledWith(expect.objectContaining({ flowers: [] }));
  expect(garden.toasts).toEqual(['花朵数量不足']);

  await WarehouseService.sellFlower(1001, 2);
  await garden.game.settle();
  expect(heard).toHaveBeenLastCalledWith(null);
  expect(garden.toasts.slice(1)).toEqual([
    '花朵数量不足',
    '仓库加载失败，请重试',
    '仓库数据已变化，请退出仓库重试',
  ]);
});
