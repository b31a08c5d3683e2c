import { beforeEach, expect, test, vi } from 'vitest';
import { createMockGardenHomeData } from '#games/garden/data/samples/GardenMockData';
import { type GardenFixture, ok, startGarden } from '#games/garden/data/samples/gardenFixture';
import { dataCenter } from '#games/garden/models';
import { ShopService } from './ShopService';

let garden: GardenFixture;
beforeEach(() => {
  garden = startGarden();
  dataCenter().garden.updateFromServer(createMockGardenHomeData());
});

const shop = {
  user_balance: 50,
  items: [
    {
      id: 6,
      category: 'prop',
      name: '立即成熟卡',
      price_coins: 80,
      sort_order: 3,
      image_url: 'http://x/seed_rose.jpg',
    },
    {
      id: 101,
      category: 'fragment',
      name: '碎片',
      price_coins: 50,
      sort_order: 2,
      image_url: '/a/frag_b.png?v=1.2',
    },
    { id: 8, category: 'hat', name: '帽子', price_coins: 1 },
    {
      id: 9,
      category: 'prop',
      name: '新卡',
      price_coins: 1,
      daily_limit: 2,
      today_purchased: 2,
      image_url: '.card',
    },
  ],
};

test('shows fragments and cards with what can be bought', async () => {
  garden.answers['shop/list'] = ok(shop);
  expect(await ShopService.fetchShop()).toMatchObject({
    current: 50,
    seedFragments: [
      { id: 'fragment_low', shop_item_id: 101, canBuy: true, imageResource: 'garden_coin_shop_seed_middle' },
    ],
    speedItems: [
      { id: 'shop_9', sold_out: true, canBuy: false, imageResource: '.card' },
      {
        id: 'speed_instant',
        sold_out: false,
        canBuy: false,
        imageResource: 'garden_coin_shop_item_icon_basic',
      },
    ],
  });
});

test('waits once for a server that is still loading its shop', async () => {
  const loading = { code: 5205 };
  garden.answers['shop/list'] = [loading, ok(shop), loading, loading, loading];
  const later = async () => {
    const result = ShopService.fetchShop();
    await vi.advanceTimersByTimeAsync(999);
    const asked = garden.asked.length;
    await vi.advanceTimersByTimeAsync(1);
    return { asked, shop: await result };
  };
  expect(await later()).toMatchObject({ asked: 1, shop: { current: 50 } });
  expect(garden.toasts).toEqual([]);
  expect(await later()).toEqual({ asked: 3, shop: null });
  expect(garden.toasts).toEqual(['配置加载中，请稍后重试']);
  await ShopService.refetchShop();
  expect(garden.toasts).toHaveLength(2);
});

test.each([
  [{ grant_items: [{ type: 'prop', count: 2 }] }, '购买成功 获得 2 个道具'],
  [{ reward_items: [{ type: 'flower_coin', amount: 5 }] }, '购买成功 获得 5 花朵币'],
  [{ grant_items: [{ type: 'seed_unlocked' }] }, '购买成功 获得 1 个新花种'],
  [{ grant_items: [{ type: 'hat' }] }, '购买成功 获得 '],
  [{ grant_items: [], purchased_count: 3 }, '购买成功 x3'],
])('a purchase with %j says "%s"', async (granted, toast) => {
  garden.answers['shop/purchase'] = ok({ new_balance: 12, ...granted });
  await ShopService.purchaseItem(4, 2);
  expect(garden.toasts).toEqual([toast]);
  expect(dataCenter().garden.homeData?.resource.flowerCoin).toBe(12);
});

test('each purchase has an id of its own, and a refused id is told apart', async () => {
  garden.answers['shop/purchase'] = [
    { code: 5100, error: 'bad ClientReqID' },
    { code: 5100, error: 'bad count' },
  ];
  await ShopService.purchaseItem(4, 2);
  await ShopService.purchaseItem(4, 2);
  expect(garden.toasts).toEqual(['购买参数异常，请刷新后重试', '土地状态已变化，请刷新']);
  const sent = garden.asked.map((request) => request.sent as { client_req_id: string });
  expect(sent[0]).toMatchObject({
    shop_item_id: 4,
    count: 2,
    client_req_id: expect.stringMatching(/^\d+_4_\d+$/),
  });
  expect(sent[0]?.client_req_id).not.toBe(sent[1]?.client_req_id);
});
