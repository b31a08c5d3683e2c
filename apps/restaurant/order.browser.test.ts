import { beforeEach, expect, test } from 'vitest';
import { people } from '#apps/host/server/people';
import { cookOf } from '#apps/host/server/restaurant/Cook';
import { restaurantNow } from '#apps/host/server/restaurant/cooking';
import { secondsLeft } from '#apps/host/server/restaurant/Order';
import { orderOf, ordersIn } from '#apps/host/server/restaurant/Restaurant';
import { rooms } from '#apps/host/server/restaurant/restaurant.rooms';
import type { Wish } from '#apps/host/server/restaurant/wishes';
import { roomAt } from '#apps/host/server/room/Room';
import { browserEachTest } from '#apps/host/testing/browserHooks';
import { tapInBuild } from '#apps/host/testing/tapInBuild';
import { postsTo } from '#apps/host/testing/wishes';
import type { Fields } from '#framework/core/helpers/record';
import { formatMoney } from '#games/restaurant/cook/CookStationState';

const player = people[0]!;
/** So that no order ends by itself on a busy machine. */
const ORDER_SECONDS = 1200;

const browser = browserEachTest();
const kitchen = () => restaurantNow(roomAt(browser.standIn, rooms[0]!));
const order = () => orderOf(kitchen(), player);
const sales = () => cookOf(browser.standIn, player).sales;
const wish = (name: Wish, body: Fields = {}) =>
  postsTo(browser.standIn, 'restaurant', player)(`/stand-in/restaurant/${name}`, body);

beforeEach(async () => {
  cookOf(browser.standIn, player).wasWelcomed = true;
  for (const offered of ordersIn(kitchen())) offered.seconds = ORDER_SECONDS;
});

test('by touch: claim, flip, restart during an event, slide the fire down, reopen the station, settle once', async () => {
  const game = await browser.open('restaurant', { phone: true });
  /** Money is shown when it has landed, which takes frames. */
  const later = (name: string) => () => game.step(0.3).then(() => game.read(name));
  const expectTheServersOrder = async () => {
    const { amount } = order()!;
    await expect.poll(later('EarnValue')).toEqual([formatMoney(amount)]);
    await expect.poll(later('BtnCook')).toContain(`${amount}元`);
    const before = secondsLeft(order()!);
    const clocks = [await game.read('TimeValue'), await game.read('BtnCook')].map((texts) => texts.at(-1));
    for (const clock of clocks) {
      const [, minutes, seconds] = /(\d+):(\d+)/.exec(clock ?? '') ?? [];
      expect(60 * Number(minutes) + Number(seconds)).toBeLessThanOrEqual(before + 2);
      expect(60 * Number(minutes) + Number(seconds)).toBeGreaterThanOrEqual(secondsLeft(order()!) - 2);
    }
  };
  const expectNoCard = () => expect.poll(later('Banner')).toEqual([]);
  const earnBy = async (kind: string, answer: () => Promise<void>) => {
    const { amount } = order()!;
    wish('event', { kind });
    await answer();
    await expect.poll(() => game.step(0.3).then(() => order()?.amount)).toBeGreaterThan(amount);
    await expectTheServersOrder();
    await expectNoCard();
  };

  for (const name of ['SkipBtn', 'BtnOrder', 'OrderCard', 'BtnClaim']) await game.tap(name);
  await game.whenStill('Spatula');
  await expectTheServersOrder();
  await earnBy('flip', () => game.tap('点击翻面'));
  await earnBy('fire_down', async () => {
    // However long the restart takes, the event waits.
    order()!.event!.expireAt += 1000 * ORDER_SECONDS;
    await game.whenStill('Knob');
    await Promise.all([game.frame.waitForNavigation(), game.page.locator('#restart').dispatchEvent('click')]);
    await game.whenStill('烹饪中');
    await game.tap('BtnCook');
    const { x, y } = await game.whenStill('Knob');
    await expectTheServersOrder();
    await game.touch('touchStart', { x, y });
    for (const by of [40, 90, 140]) await game.touch('touchMove', { x: x - by, y });
    await game.touch('touchEnd');
  });

  await game.tap('BtnClose');
  await expect.poll(() => game.where('EarnValue')).toBeNull();
  await game.tap('BtnCook');
  await game.whenStill('Spatula');
  await expectTheServersOrder();
  expect(await game.where('Banner')).toBeNull();
  await game.shoot('restaurant-station');

  const { amount } = order()!;
  wish('finish');
  await game.whenStill('开心收下');
  await game.step(0.5);
  await game.tap('开心收下');
  await expect.poll(later('BtnCta')).toEqual([]);
  await game.tap('BtnOrder');
  await expect.poll(later('MyDone')).toEqual(['我已完成: 1']);
  expect(sales()).toMatchObject([{ amount }]);
  expect(game.errors).toEqual([]);
});

test('the build plays an order through its settlement', async () => {
  const opened = await browser.open('restaurant', { built: true });
  await opened.whenLogged('PL_Launch');
  const tap = await tapInBuild(opened);
  for (const name of ['SkipBtn', 'BtnOrder', 'OrderCard', 'BtnClaim']) await tap(name);
  await expect.poll(() => order()?.stove).toBeDefined();
  const { amount } = order()!;
  wish('event', { kind: 'fire_down' });
  await tap('Knob');
  await expect.poll(() => order()?.amount).toBeGreaterThan(amount);

  // The one ending whose button the server hears of.
  wish('finish', { ending: 'premium' });
  // The button ignores the first half second.
  await opened.page.waitForTimeout(1000);
  await tap('BtnCta');
  await expect.poll(sales).toMatchObject([{ ending: 'premium', isOpen: false }]);
  await opened.shoot('built-restaurant-settlement');
  expect(opened.errors).toEqual([]);
});
