import { beforeEach, expect, test } from 'vitest';
import { ListView } from '#engine/view/ListView';
import { ok } from '#games/garden/data/samples/gardenFixture';
import { dataCenter } from '#games/garden/models';
import { type PopupGarden, popupGarden, slowly } from '#games/garden/ui/popupFixture';
import { GardenFlowerCoinShopPopup } from './GardenFlowerCoinShopPopup';
import { prefabs } from './GardenFlowerCoinShopPopup.prefab';

const ware = (id: number, category: string, price_coins: number, more = {}) => ({
  id,
  category,
  name: `ware ${id}`,
  price_coins,
  ...more,
});
const list = (user_balance: number, ...items: object[]) => ok({ user_balance, items });

let garden: PopupGarden;
const row = (index: number) => garden.labels(garden.cell('ShopGrid', index));
const openShop = async (shop: object) => {
  garden.answers['shop/list'] = shop;
  await garden.open(GardenFlowerCoinShopPopup);
};
beforeEach(() => {
  garden = popupGarden({}, prefabs);
});

test('shows each section with its heading, and what can be had of each item', async () => {
  await openShop(
    list(
      100,
      ware(101, 'fragment', 30, { daily_limit: 20, today_purchased: 2 }),
      ware(102, 'fragment', 150),
      ware(4, 'prop', 20, { daily_limit: 3, today_purchased: 3 }),
    ),
  );
  expect(garden.labels().BalanceLabel).toBe('100');
  expect([0, 1, 2].map(row)).toMatchObject([
    {
      SectionTitle: '种子碎片',
      PriceLabel: '30',
      LimitLabel: '今日已购 2/20',
      QuantityLabel: '1',
      Label: '购买',
    },
    { PriceLabel: '150', Label: '获取' },
    { SectionTitle: '加速道具', LimitLabel: '今日已购 3/3', Label: '购买' },
  ]);
  expect(row(1)).not.toHaveProperty('SectionTitle');
  expect(row(1)).not.toHaveProperty('LimitLabel');

  await garden.tap('BuyButton', garden.cell('ShopGrid', 2));
  expect(garden.opened).toEqual([]);
  await garden.tap('BuyButton', garden.cell('ShopGrid', 1));
  expect(garden.opened).toMatchObject([
    ['ResourceTaskDialog', { resourceType: 'flower_coin', ownedCount: 100 }],
  ]);
  expect(garden.asked.map(({ path }) => path)).toEqual(['shop/list']);
});

test('a quick double tap buys once, with the quantity chosen; the rest follows from the answer', async () => {
  await openShop(
    list(100, ware(101, 'fragment', 30, { daily_limit: 5, today_purchased: 1 }), ware(4, 'prop', 60)),
  );
  const first = garden.cell('ShopGrid', 0)!;
  for (let i = 0; i < 5; i++) await garden.tap('PlusButton', first);
  expect(row(0).QuantityLabel).toBe('3');
  await garden.tap('MinusButton', first);
  const new_limits = { today_purchased: 3, daily_limit: 5 };
  garden.answers['shop/purchase'] = slowly(ok({ new_balance: 40, purchased_count: 2, new_limits }));
  await garden.tap('BuyButton', first);
  await garden.tap('BuyButton', first);
  await garden.game.play(0.5);
  const purchases = garden.asked.filter(({ path }) => path === 'shop/purchase');
  expect(purchases).toMatchObject([{ sent: { shop_item_id: 101, count: 2 } }]);
  expect(row(0)).toMatchObject({ LimitLabel: '今日已购 3/5', QuantityLabel: '1', Label: '购买' });
  expect(row(1).Label).toBe('获取');
  expect([garden.labels().BalanceLabel, dataCenter().garden.homeData?.resource.flowerCoin]).toEqual([
    '40',
    40,
  ]);

  dataCenter().garden.updateFlowerCoin(75);
  expect([garden.labels().BalanceLabel, row(1).Label]).toEqual(['75', '购买']);
});

test('shows the balance of the load that follows when the answers to two purchases have crossed', async () => {
  await openShop(list(100, ware(101, 'fragment', 30), ware(4, 'prop', 20)));
  garden.answers['shop/purchase'] = [slowly(ok({ new_balance: 70 })), ok({ new_balance: 50 })];
  garden.answers['profile/info'] = ok({ profile: { flower_coins: 50 } });
  await garden.tap('BuyButton', garden.cell('ShopGrid', 0));
  await garden.tap('BuyButton', garden.cell('ShopGrid', 1));
  await garden.game.play(3);
  expect([garden.labels().BalanceLabel, row(0).Label]).toEqual(['50', '购买']);
});

test('after a refusal the shop is read again', async () => {
  await openShop(list(100, ware(101, 'fragment', 30)));
  await garden.tap('PlusButton');
  garden.answers['shop/purchase'] = { code: 5211 };
  garden.answers['shop/list'] = list(10, ware(101, 'fragment', 30));
  await garden.tap('BuyButton');
  expect(garden.toasts).toEqual(['花朵币不足，去任务赚币']);
  expect(garden.labels()).toMatchObject({ BalanceLabel: '10', QuantityLabel: '1', Label: '获取' });
});

test('an item tells what it is good for', async () => {
  await openShop(list(100, ware(4, 'prop', 30)));
  await garden.tap('ItemPlate');
  await garden.game.play(0.4);
  expect(garden.labels(garden.game.root.find('SpeedItemDialog'))).toMatchObject({
    TitleLabel: '详细说明',
    ItemNameLabel: 'ware 4',
    DescriptionLabel: expect.stringContaining('成熟时间-5min'),
  });
  await garden.tap('ConfirmButton');
  expect(garden.game.root.find('SpeedItemDialog')).toBeNull();
});

test('a purchase that takes long holds up no other, though its row shows another item by then', async () => {
  await openShop(list(100, ...Array.from({ length: 40 }, (_, i) => ware(1000 + i, 'fragment', 1))));
  expect(Object.values(garden.labels())).not.toContain('加速道具');
  garden.answers['shop/purchase'] = () => new Promise<object>(() => {});
  const reused = garden.cell('ShopGrid', 1);
  await garden.tap('BuyButton', reused);
  const grid = garden.game.root.find('ShopGrid')!.getComponent(ListView)!;
  await grid.scrollToIndex(20);
  const index = [20, 21, 22, 23, 24, 25, 26].find((i) => grid.cellAt(i) === reused)!;
  await grid.scrollToIndex(index - 1);
  await garden.tap('BuyButton', reused);
  expect(garden.asked.slice(1)).toMatchObject([
    { sent: { shop_item_id: 1001 } },
    { sent: { shop_item_id: 1000 + index } },
  ]);
});
