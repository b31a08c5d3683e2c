import { expect, test } from 'vitest';
import type { GardenShopItem } from '#games/garden/data/records/GardenFlowerCoinShopData';
import { canBuy, largestQuantity } from './shopRules';

const item = (price: number, purchased = 0, dailyLimit = 0) =>
  ({ price, purchased, dailyLimit, sold_out: dailyLimit > 0 && purchased >= dailyLimit }) as GardenShopItem;

test.each([
  ['as many as the coins buy', item(150, 2, 20), 500, 3],
  ["what is left of today's", item(10, 17, 20), 500, 3],
  ['without a limit, all that the coins buy', item(10), 500, 50],
  ['one, also when it is too dear', item(150), 100, 1],
  ['one, also when it is sold out', item(1, 3, 3), 100, 1],
  ['one at a time of what costs nothing', item(0, 0, 9), 100, 1],
])('the player may choose %s', (_, ware, balance, most) => {
  expect(largestQuantity(ware, balance)).toBe(most);
});

test.each([
  [item(150), 2, 300, true],
  [item(150), 2, 299, false],
  [item(1, 3, 3), 1, 300, false],
  [item(1), 0, 300, false],
])('can be bought: %o, %i for %i coins: %s', (ware, quantity, balance, expected) => {
  expect(canBuy(ware, quantity, balance)).toBe(expected);
});
