import { afterEach, describe, expect, test, vi } from 'vitest';
import { isCooking, type Order } from '#apps/host/server/restaurant/Order';
import { claimedOrders, ordersIn } from '#apps/host/server/restaurant/Restaurant';
import { inSight } from '#apps/host/testing/inSight';
import { openAndCloseOften } from '#apps/host/testing/leaks';
import { playEachTest } from '#apps/host/testing/playEachTest';
import { shownIn, textsIn } from '#engine/testing/shown';
import { ScrollView } from '#engine/view/ScrollView';
import { App } from '#framework/core/App';
import { grouped, minutesClock } from '#framework/core/helpers/format';
import { openCookSeatPopup } from '#games/restaurant/cook/seatPopup/openCookSeatPopup';
import { PlaqueRevenueView } from '#games/restaurant/map/PlaqueRevenueView';
import { MicCookType } from '#games/restaurant/mic/MicCookType';
import { OrderCardCell } from '#games/restaurant/orders/board/OrderCardCell';
import { OrderGridView } from '#games/restaurant/orders/board/OrderGridView';
import { openOrderPopup } from '#games/restaurant/orders/board/openOrderPopup';
import { GlyphNumber } from '#games/restaurant/orders/settle/GlyphNumber';
import { openOrderSettlePopup } from '#games/restaurant/orders/settle/openSettlement';
import {
  cookOn,
  kitchenOf,
  orderOn,
  revenueOn,
  secondsLeftOn,
  skipWelcome,
  startCooking,
  wish,
} from './inTheKitchen';
import { profile } from './profile';

/** An order from the board to its settlement, by touch, with the screens held against the stand-in server. */

const API = '/live/v1/qz_restaurant';

/** The line to the server: how late its answers come, and the path whose next request gets lost. */
const line = { lateMs: 0, loses: '', sent: [] as string[] };

const playing = playEachTest(profile, {
  before(standIn) {
    skipWelcome(standIn);
    Object.assign(line, { lateMs: 0, loses: '', sent: [] });
    globalThis.fetch = async (input, init) => {
      const path = new URL(String(input), standIn.server.origin).pathname.replace(`${API}/`, '');
      line.sent.push(path);
      if (path === line.loses) {
        line.loses = '';
        throw new TypeError('Failed to fetch');
      }
      const answer = await standIn.server.fetch(input, init);
      if (line.lateMs > 0) await new Promise((resolve) => setTimeout(resolve, line.lateMs));
      return answer;
    };
  },
});
afterEach(() => expect(vi.mocked(console.error).mock.calls).toEqual([]));

const { node, read } = playing;
const tap = (...args: Parameters<typeof playing.tap>) => playing.tap(...args);
const front = () => App.instance.uiManager.getTopUI()?.constructor.name;
const timesSent = (path: string) => line.sent.filter((sent) => sent === path).length;
const digits = () => node('AmountDigits').getComponent(GlyphNumber)?.text;
const firstOrder = () => ordersIn(kitchenOf(playing))[0]!;

function cardOf({ id }: Order) {
  const isIt = (card = node('OrderGrid')) => card.getComponent(OrderCardCell)?.data?.id === String(id);
  return shownIn(node('OrderGrid')).find(isIt) ?? expect.unreachable(`No card of order ${id}`);
}

const cardsOnBoard = () =>
  node('OrderGrid')
    .getComponent(OrderGridView)!
    .data.map(({ id }) => id);

async function select(order: Order): Promise<void> {
  await tap('BtnOrder');
  await tap(cardOf(order));
}

/** Twice, the second time before the server has answered the first. */
async function doubleTap(name: string): Promise<void> {
  const button = node(name);
  line.lateMs = 400;
  await tap(button, 0.1);
  await tap(button, 3);
  line.lateMs = 0;
}

async function finish(ending: string) {
  const order = await startCooking(playing);
  await wish(playing, 'finish', { ending });
  await playing.game.play(2);
  return order;
}

test('an order is claimed once, cooks to its end and is settled at the amount that the server books', async () => {
  const order = firstOrder();
  const before = revenueOn(playing);
  await select(order);
  expect(textsIn(cardOf(order))).toEqual(
    expect.arrayContaining([grouped(order.baseAmount), minutesClock(order.seconds), '库存充足']),
  );
  const offered = ordersIn(kitchenOf(playing)).length;
  expect([read('CountNum'), read('BtnOrder')]).toEqual([[`${offered}`], [`订单(${offered})`]]);

  await doubleTap('BtnClaim');
  expect(timesSent('orders/claim')).toBe(1);
  expect(orderOn(playing)).toBe(order);
  expect([playing.toasts, front()]).toEqual([['认领成功'], 'CookStationPopup']);
  expect(read('BtnOrder')).toEqual([`订单(${offered - 1})`]);

  await playing.game.play(secondsLeftOn(playing) + 3);
  expect([front(), digits()]).toEqual(['OrderSettlePopup', `+${revenueOn(playing) - before}`]);
  await doubleTap('BtnCta');
  expect(front()).toBe('RestaurantShellUI');
  await tap('BtnOrder');
  expect(read('MyDone')).toEqual(['我已完成: 1']);
  expect(read('FamilyRev')[0]).toContain(grouped(revenueOn(playing)));
  expect(read('StatusBar')).toContain('当前无订单');
});

test('an order that is done while the line is broken is settled as soon as it works again', async () => {
  await startCooking(playing);
  await wish(playing, 'cut', { seconds: 10 });
  await wish(playing, 'finish', { ending: 'normal' });
  await playing.game.play(8);
  expect(front()).toBe('RestaurantShellUI');
  await playing.game.play(4);
  expect(front()).toBe('OrderSettlePopup');
});

test('with the only steamer taken, the cook confirms, waits without losing time and sits down when it is free', async () => {
  await wish(playing, 'cook', { who: 'relative', cook_type: MicCookType.Steam });
  const relative = claimedOrders(kitchenOf(playing))[0]!.cook;
  const order = firstOrder();
  order.cookType = MicCookType.Steam;
  await select(order);
  await tap('BtnClaim');
  expect(read()).toContain('当前没有空闲的蒸麦位，确认领取？');
  await tap('BtnCancel');
  expect(orderOn(playing)).toBeUndefined();

  await tap('BtnClaim');
  await tap('BtnConfirm');
  expect(orderOn(playing)).toBe(order);
  expect([playing.toasts, front()]).toEqual([['认领成功，请先到闲聊区等待灶位'], 'OrderPopup']);
  expect(read('LeftValue')).not.toEqual(['00:00']);
  await tap('BtnClose');

  await tap('BtnCook');
  await tap('上麦闲聊');
  const left = secondsLeftOn(playing);
  await wish(playing, 'finish', { who: relative.member_id });
  await playing.game.play(20);
  expect([isCooking(orderOn(playing)!), secondsLeftOn(playing)]).toEqual([false, left]);

  await tap('BtnCook');
  await tap('切换为烹饪麦');
  expect(orderOn(playing)?.stove?.cookType).toBe(MicCookType.Steam);
  await playing.game.play(5);
  expect(secondsLeftOn(playing)).toBeLessThan(left);
});

test('the open board follows the end of the order, and leaves the player the next one', async () => {
  const order = await startCooking(playing);
  const unclaimed = () => ordersIn(kitchenOf(playing)).filter(({ cook }) => !cook);
  const next = unclaimed()[4]!;
  await tap('BtnOrder');
  const list = node('OrderGrid').getComponent(ScrollView)!;
  list.offset = 100;
  await tap(cardOf(next));
  await wish(playing, 'finish', { ending: 'normal' });
  await playing.game.play(2);
  await tap('BtnCta');
  expect([front(), read('MyDone'), list.offset]).toEqual(['OrderPopup', ['我已完成: 1'], 100]);
  expect(read('StatusBar')).toContain('当前无订单');
  expect(cardsOnBoard()).not.toContain(String(order.id));
  await tap('BtnClaim', 3);
  expect([orderOn(playing), read('BtnOrder')]).toEqual([next, [`订单(${unclaimed().length})`]]);
});

test('an order without fish is put back over the open board, which then offers it again', async () => {
  const order = await startCooking(playing);
  await tap('BtnOrder');
  await wish(playing, 'run_out');
  await playing.game.play(1);
  await tap('BtnPutBack');
  await tap('BtnConfirm');
  expect(read('StatusBar')).toContain('当前无订单');
  expect(cardOf(order).getComponent(OrderCardCell)?.data?.claimed).toBe(false);
});

test('when the fish run out the order is put back, and a relative finishes the rest', async () => {
  const order = await startCooking(playing);
  await wish(playing, 'run_out');
  await playing.game.play(1);
  const { cookedMs, fishIn } = order;
  expect(front()).toBe('CookStockEmptyPopup');
  await tap('BtnPutBack');
  expect(read('Body')[0]).toContain('还可放回 2 次');
  await doubleTap('BtnConfirm');
  expect([playing.toasts, timesSent('orders/put_back')]).toEqual([['已放回，等待接力'], 1]);
  expect(order).toMatchObject({ cook: undefined, putBacks: 1, cookedMs });

  await wish(playing, 'take_over');
  await tap('BtnOrder');
  expect(cardOf(order).getComponent(OrderCardCell)?.data).toMatchObject({ claimed: true, isMine: false });
  await tap('BtnClose');

  const relative = cookOn(playing, order.cook);
  const [stock, revenue] = [relative.bag.get(order.fish.id)! + order.fishIn - fishIn, revenueOn(playing)];
  await playing.game.play(secondsLeftOn(playing, order.cook) + 3);
  expect(relative.bag.get(order.fish.id)).toBe(stock - (order.count - fishIn));
  expect([PlaqueRevenueView.instance?.revenue, front()]).toEqual([
    revenue + order.amount,
    'RestaurantShellUI',
  ]);
});

test("the station's tip puts an order without fish back too", async () => {
  const order = await startCooking(playing);
  await tap('BtnCook');
  await wish(playing, 'run_out');
  await playing.game.play(1);
  await tap('我知道了');
  expect(read('CookStationPopup')).toContain('暂停中');
  await tap(node('CookStockEmptyTip').child('BtnPutBack')!);
  await tap('BtnConfirm');
  expect([playing.toasts, order.cook]).toEqual([['已放回，等待接力'], undefined]);
  expect(inSight('CookStockEmptyTip')).toBeNull();
});

test('an order without a put-back left is abandoned, and listed so', async () => {
  const order = await startCooking(playing);
  order.putBacks = 2;
  await tap('BtnOrder');
  await tap('BtnPutBack');
  expect(read()).toContain('确认遗弃订单？');
  await tap('BtnConfirm');
  expect([playing.toasts, orderOn(playing)]).toEqual([['订单已遗弃'], undefined]);
  expect(read('StatusBar')).toContain('当前无订单');
  await tap('TabExpired');
  expect(textsIn(cardOf(order))).toContain('已遗弃');
});

test.each([
  ['normal', '顺利出餐', '开心收下', ''],
  ['dark', '本单免单', '含泪收下', ''],
  ['premium', '订单金额x3', '立即交付（x3）', 'cooking/recipe_sell'],
  ['burst', '有客人排队加单', '立即交付（+10条鱼）', 'cooking/burst_deliver'],
])('the ending "%s" shows what the server books, and pays once', async (ending, event, button, sale) => {
  const before = revenueOn(playing);
  await finish(ending);
  const settled = revenueOn(playing);
  expect(digits()).toBe(`+${settled - before}`);
  expect(read()).toEqual(expect.arrayContaining([event, button]));

  line.sent = [];
  await doubleTap('BtnCta');
  expect(line.sent.filter((path) => /sell|deliver/.test(path))).toEqual(sale ? [sale] : []);
  if (sale) {
    expect([front(), digits()]).toEqual(['OrderDeliverResultPopup', `+${revenueOn(playing) - settled}`]);
    await tap('BtnCta');
  }
  expect(front()).toBe('RestaurantShellUI');
});

test('a burst without fish fails over the open settlement, and works once there are fish', async () => {
  const { fish } = await finish('burst');
  const settled = revenueOn(playing);
  await wish(playing, 'stock', { id: fish.id, count: 9 });
  await tap('BtnCta');
  expect([read('Desc'), digits(), revenueOn(playing)]).toEqual([['鱼材料不足，交付失败'], '0', settled]);
  await tap('我知道了');
  expect(front()).toBe('OrderSettlePopup');

  await wish(playing, 'stock', { id: fish.id, count: 10 });
  await tap('BtnCta', 2);
  expect([read('Desc'), digits()]).toEqual([['交付成功'], `+${revenueOn(playing) - settled}`]);
  expect(cookOn(playing).bag.get(fish.id)).toBe(0);
});

describe.each(['refused', 'lost'])('a request that is %s says so and leaves its button alive', (fate) => {
  test.each<[path: string, prepare: () => Promise<unknown>, taps: string[], isDone: () => boolean]>([
    ['orders/claim', () => select(firstOrder()), ['BtnClaim'], () => orderOn(playing) !== undefined],
    [
      'orders/delete',
      () => select(firstOrder()),
      ['BtnDelete', 'BtnConfirm'],
      () => kitchenOf(playing).discarded.length === 1,
    ],
    [
      'orders/put_back',
      () => startCooking(playing).then(() => tap('BtnOrder')),
      ['BtnPutBack', 'BtnConfirm'],
      () => orderOn(playing) === undefined,
    ],
    ['cooking/recipe_sell', () => finish('premium'), ['BtnCta'], () => !cookOn(playing).sales[0]?.isOpen],
  ])('%s', async (path, prepare, taps, isDone) => {
    await prepare();
    if (fate === 'lost') line.loses = path;
    else playing.server.refuseNext(`POST ${API}/${path}`, 9, '厨房正忙');
    for (const name of taps) await tap(name);
    expect(playing.toasts).toEqual([fate === 'lost' ? expect.stringContaining('Request error') : '厨房正忙']);
    expect(isDone()).toBe(false);

    for (const name of taps) await tap(name);
    expect(isDone()).toBe(true);
  });
});

test.each(
  [openOrderPopup, openCookSeatPopup, openOrderSettlePopup].map((open) => [open.name, open] as const),
)('%s leaves nothing behind', (_, open) =>
  openAndCloseOften(
    playing.game,
    () => open(),
    () => {},
  ),
);
