import { afterEach, expect, test, vi } from 'vitest';
import { shownIn, textsIn } from '#engine/testing/shown';
import { ListView } from '#engine/view/ListView';
import { App } from '#framework/core/App';
import { ok, slowly } from '#framework/core/gameFixture';
import { asRecord, type Fields } from '#framework/core/helpers/record';
import { LocalStorage } from '#framework/core/LocalStorage';
import { bindCookFloatSync } from '#games/restaurant/cook/CookFloatSync';
import { dataCenter } from '#games/restaurant/models';
import { ClaimNoMicConfirmPopup } from '#games/restaurant/orders/confirm/ClaimNoMicConfirmPopup';
import { DeleteOrderPopup } from '#games/restaurant/orders/confirm/DeleteOrderPopup';
import { askClaimNoMicConfirm } from '#games/restaurant/orders/confirm/openConfirmations';
import { PutBackOrderPopup } from '#games/restaurant/orders/confirm/PutBackOrderPopup';
import { releasedOrders } from '#games/restaurant/orders/OrderActions';
import { resolveSelfCanDeleteOrder } from '#games/restaurant/orders/resolveSelfCanDeleteOrder';
import { cookingSeat, ME, roomWith } from '#games/restaurant/testing/madeUpRoom';
import { type RoomFixture, startRoom } from '#games/restaurant/testing/roomFixture';
import { OrderPopup } from './OrderPopup';
import type { OrderPopupOpenOptions } from './openOrderPopup';

const order = (id: number, more: Fields = {}) => ({
  order_id: id,
  state: 1,
  cook_type: 2,
  fish: { fish_id: 5, name: `鱼${id}`, count: 7 },
  base_amount: 9999,
  remain_seconds: 125,
  ...more,
});
const SLOT = { state: 0, slot_id: 4, refresh_remain_seconds: 3725 };
const TAKEN = order(3, { state: 2, claimer: { member_id: 8 } });
const REFUSED = { code: 9, error: '厨房正忙' };

let room: RoomFixture;
let lists: Record<string, object>;
afterEach(() => {
  LocalStorage.clear();
  room.game.dispose();
});

async function start(answers: RoomFixture['answers'] = {}): Promise<void> {
  lists = {
    valid: ok({ list: [order(1), order(2), TAKEN, SLOT] }),
    invalid: ok({ list: [order(9, { state: 6 })] }),
  };
  room = await startRoom(
    {
      orders: (sent) => lists[String(asRecord(sent).tab)]!,
      fish_bag: ok({ list: [] }),
      'center/home': ok({}),
      ...answers,
    },
    { screens: { ClaimNoMicConfirmPopup, DeleteOrderPopup, PutBackOrderPopup } },
  );
}

const open = (options: OrderPopupOpenOptions = {}) => room.open(OrderPopup, options);
const card = (index: number) => room.cell('OrderGrid', index)!;
const read = (name: string) => textsIn(room.game.root.find(name)!);
const sent = (path: string) => room.asked.filter((asked) => asked.path === path).map((asked) => asked.sent);
const selected = () =>
  [0, 1, 2, 3].filter(
    (index) => card(index) && shownIn(card(index)).some(({ name }) => name === 'SelectBorder'),
  );

async function tap(...things: (string | number)[]): Promise<void> {
  for (const thing of things) {
    await (typeof thing === 'number' ? room.game.tap(card(thing)) : room.tap(thing));
    await room.game.play(0.6);
  }
}

test.each<[string, (string | number)[], number[]]>([
  ['a free order', [1], [1]],
  ['the newer of two', [0, 1], [1]],
  ['none after a second tap', [0, 0], []],
  ['no claimed order and no slot', [0, 2, 3], [0]],
  ['no invalid order', ['TabExpired', 0], []],
  ['none after a look at the other tab', [0, 'TabExpired', 'TabAll'], []],
])('the selection is %s, and only that can be claimed', async (_, taps, expected) => {
  await start({ 'orders/claim': REFUSED });
  await open();
  await tap(...taps, 'BtnClaim');
  expect(selected()).toEqual(expected);
  expect(sent('orders/claim')).toEqual(
    expected.map((index) => ({ order_id: index + 1, member_id: 7, family_id: 1187 })),
  );
});

test('the rows of one fish in the bag add up to its stock', async () => {
  const bag = [
    { fish_id: 5, quantity: 3 },
    { fish_id: '5', qty: 4 },
    { fish_id: 6, quantity: 0, qty: 9 },
  ];
  await start({ fish_bag: ok({ list: bag }) });
  lists.valid = ok({ list: [order(1), order(2, { fish: { fish_id: 6, name: '鲷', count: 1 } })] });
  await open();
  expect([0, 1].map((index) => textsIn(card(index)))).toEqual([
    ['鱼1 × 7', '9,999', '02:05', '库存充足'],
    ['鲷 × 1', '9,999', '02:05'],
  ]);
});

test("a slot's countdown goes on while it is out of sight, and stops at zero", async () => {
  await start();
  lists.valid = ok({ list: [SLOT, ...Array.from({ length: 20 }, (_, i) => order(i + 1))] });
  await open();
  const list = room.game.root.find('OrderGrid')!.getComponent(ListView)!;
  expect(textsIn(card(0))).toEqual(['备餐中62:05']);
  void list.scrollToIndex(20);
  await room.game.play(60);
  void list.scrollToIndex(0);
  expect(textsIn(card(0))).toEqual(['备餐中61:05']);
  await room.game.play(3700);
  expect(textsIn(card(0))).toEqual(['备餐中00:00']);
});

test.each<[string, object, string[], string[]]>([
  [
    'the figures and the order of the center',
    ok({
      family: { today_revenue: 2_500_000, rank: 3, tycoon_slots: 5, tycoon_progress: 250_000 },
      my_order: { order_id: 3, cook_type_name: '清蒸', estimate_seconds: 600, expect_amount: 12_000 },
    }),
    ['家族今日营收: 250万 元 (今日家族榜: 3)', '坑位+5', '250,000 / 200,000'],
    ['清蒸', '10:00', '09:58', '12,000 元'],
  ],
  [
    'zeros when the center fails',
    REFUSED,
    ['家族今日营收: 0 元 (今日家族榜: 未上榜)', '坑位+0', '0 / 200,000'],
    ['当前无订单'],
  ],
])('it shows %s', async (_, center, figures, status) => {
  await start({ 'center/home': center });
  await open();
  await room.game.play(2);
  expect(['FamilyRev', 'LblSlotBoost', 'LblProgress'].flatMap(read)).toEqual(figures);
  expect(read('StatusBar')).toEqual(expect.arrayContaining(status));
  expect(room.toasts).toEqual([]);
});

test.each([
  ['the valid list', ['valid']],
  ['both lists', ['valid', 'invalid']],
])(
  'when a reload loses the center and %s, it says so and keeps the orders and all figures',
  async (_, failing) => {
    await start({
      'orders/claim': ok({}),
      'center/home': ok({ my_order: { order_id: 3, cook_type_name: '清蒸' } }),
    });
    const counts: number[] = [];
    await open({ onUnclaimedCountChange: (count) => counts.push(count) });
    for (const tab of failing) lists[tab] = REFUSED;
    room.answers['center/home'] = REFUSED;
    await tap(0, 'BtnClaim');
    expect(room.toasts).toEqual(['认领成功，请先到闲聊区等待灶位', '厨房正忙']);
    expect([new Set(counts), read('CountNum'), textsIn(card(1))[0]]).toEqual([
      new Set([2]),
      ['2'],
      '鱼2 × 7',
    ]);
    expect(read('DishName')).toEqual(['清蒸']);
  },
);

test.each(['center/home', 'fish_bag'])('a reload doesn’t wait for %s', async (path) => {
  await start({ 'orders/delete': ok({}) });
  await open({ isLeader: true });
  room.answers[path] = () => new Promise(() => {});
  lists.valid = ok({ list: [order(2), order(3)] });
  await tap(0, 'BtnDelete', 'BtnConfirm');
  await room.game.play(2);
  await tap(1);
  expect([textsIn(card(0))[0], selected()]).toEqual(['鱼2 × 7', [1]]);
});

test('while a reload gets no answer, the next order can be deleted, and the first answers are then too old', async () => {
  await start({ 'orders/delete': ok({}) });
  await open({ isLeader: true });
  const late = (answer: object) => new Promise<object>((resolve) => setTimeout(resolve, 10_000, answer));
  lists.valid = late(lists.valid!);
  room.answers['center/home'] = () => late(ok({ my_order: { order_id: 3 } }));
  await tap(0, 'BtnDelete', 'BtnConfirm');
  await room.game.play(2);
  lists.valid = ok({ list: [order(3)] });
  room.answers['center/home'] = ok({});
  await tap(1, 'BtnDelete', 'BtnConfirm');
  await room.game.play(10);
  expect([sent('orders/delete').length, textsIn(card(0))[0]]).toEqual([2, '鱼3 × 7']);
  expect(read('StatusBar')).toContain('当前无订单');
});

test('it is unseen and takes no tap while it loads, and reports nothing if closed meanwhile', async () => {
  await start({ 'center/home': slowly(ok({})) });
  const onUnclaimedCountChange = vi.fn();
  const board = await App.instance.uiManager.open(OrderPopup, { onUnclaimedCountChange });
  await room.game.tap(board.node.find('BtnClose'));
  expect([board.node.opacity, board.isClosing]).toEqual([0, false]);
  board.closeSelf();
  await room.game.play(1);
  expect(onUnclaimedCountChange).not.toHaveBeenCalled();
  expect(room.told('qz_restaurant_dataStatics')).toEqual([]);
});

test('a reload while it opens costs it no orders, even if that fails', async () => {
  await start();
  room.answers.orders = [slowly(lists.valid!), slowly(lists.invalid!), REFUSED];
  const board = await App.instance.uiManager.open(OrderPopup);
  await board.reload();
  await room.game.play(1);
  expect(textsIn(card(0))[0]).toBe('鱼1 × 7');
});

test('a claim that had to be confirmed is reported once, and tells the opener what waits', async () => {
  await start({ 'orders/claim': [{ code: 5545 }, { code: 5545 }, ok({ order_id: 71 })] });
  const onMineCookingChange = vi.fn();
  await open({ onMineCookingChange });
  await tap(0, 'BtnClaim');
  await room.game.tap(room.game.root.find('ClaimNoMicConfirmPopup'), 0, -700);
  await room.game.play(0.6);
  await tap('BtnClaim', 'BtnConfirm');

  expect(sent('orders/claim').map((claim) => asRecord(claim).confirm)).toEqual([undefined, undefined, true]);
  const $title = 'varno_restaurant_order';
  expect(room.told('qz_restaurant_dataStatics')).toEqual([
    { key: 'zabuzo_page_view', value: { $title } },
    {
      key: 'mutual_click_template',
      value: { $title, $element_content: 'claim', mutual_click_is_success: true },
    },
  ]);
  expect(onMineCookingChange.mock.calls).toEqual([
    [{ hasMine: true, orderId: '71', cookType: 2, revenue: 9999, remainSec: 125, cookingOnSeat: false }],
  ]);
});

test('a question that is put while another is open is answered no', async () => {
  await start();
  const first = askClaimNoMicConfirm(' ');
  await room.game.play(0.6);
  expect(await askClaimNoMicConfirm('再问一次')).toBe(false);
  expect(read('ClaimNoMicConfirmPopup')).toContain('当前无此麦位，确认领取？');
  await tap('BtnConfirm');
  expect(await first).toBe(true);
});

test('a claim that succeeds after the close leaves the opener alone and has the float ask the server', async () => {
  await start({ 'orders/claim': slowly(ok({})) });
  const [onMineCookingChange, floatSync] = [vi.fn(), vi.fn()];
  await open({ onMineCookingChange });
  bindCookFloatSync(floatSync);
  await tap(0);
  await room.tap('BtnClaim');
  await tap('BtnClose');
  expect([onMineCookingChange.mock.calls, floatSync.mock.calls]).toEqual([[], [[undefined]]]);
});

test('a claim whose order has ended before its answer came is not told of', async () => {
  await start({ 'orders/claim': slowly(ok({ order_id: 1, auto_open_cooking_panel: true })) });
  const onMineCookingChange = vi.fn();
  await open({ onMineCookingChange });
  await tap(0);
  await room.tap('BtnClaim');
  releasedOrders.set('1', 0);
  await room.game.play(1);
  expect([onMineCookingChange.mock.calls, room.toasts]).toEqual([[], []]);
});

test.each([
  ['with its station', ok({ auto_open_cooking_panel: true })],
  ['with a question', { code: 5545 }],
])('a claim that is answered %s after leaving shows nothing', async (_, answer) => {
  await start({ 'orders/claim': slowly(answer) });
  await open();
  await tap(0);
  await room.tap('BtnClaim');
  room.hostSays('qz_restaurant_leave_room');
  await room.game.play(1);
  expect([sent('orders/claim').length, room.opened, room.toasts]).toEqual([1, [], []]);
});

test('a question that fails to open is answered no, and the board takes the next claim', async () => {
  await start({ 'orders/claim': { code: 5545 } });
  await open();
  vi.mocked(App.instance.uiManager.open).mockRejectedValue(new Error('no prefab'));
  await tap(0, 'BtnClaim', 'BtnClaim');
  expect(sent('orders/claim').map((claim) => asRecord(claim).confirm)).toEqual([undefined, undefined]);
});

test.each<[string, Fields, string, string]>([
  ['two put-backs when it names none', {}, '确认放回订单？', '已放回，等待接力'],
  ['the put-backs that it names', { remain_put_back: 0 }, '确认遗弃订单？', '订单已遗弃'],
])(
  'an order that only the center knows has %s, and its stove is cleared',
  async (_, more, question, toast) => {
    await start({ 'center/home': ok({ my_order: { order_id: 88, ...more } }), 'orders/put_back': ok({}) });
    room.push('cook_seat_sync', { seat: cookingSeat(2, ME, 88) });
    await open();
    await tap('BtnPutBack');
    expect(read('PutBackOrderPopup')).toContain(question);
    expect(dataCenter().cookSeatRoom.isCookingActive(2)).toBe(true);
    await tap('BtnConfirm');
    expect([sent('orders/put_back'), room.toasts]).toEqual([[{ order_id: 88, member_id: 7 }], [toast]]);
    expect(dataCenter().cookSeatRoom.isCookingActive(2)).toBe(false);
  },
);

test.each([
  ['leaves the board', 88, ['当前无订单']],
  ['leaves the next one there', 89, []],
])('an order that was put back %s, though the center is lost then', async (_, order_id, empty) => {
  const home = ok({ family: { today_revenue: 500 }, my_order: { order_id } });
  await start({ 'center/home': [home, REFUSED], 'orders/put_back': ok({}) });
  lists.valid = ok({ list: [order(88, { state: 2, claimer: { member_id: 7 } })] });
  await open();
  await tap('BtnPutBack', 'BtnConfirm');
  expect(sent('orders/put_back')).toMatchObject([{ order_id: 88 }]);
  expect(read('Empty').slice(0, 1)).toEqual(empty);
  expect(read('FamilyRev')[0]).toContain('500 元');
});

test('the next put-back is for the next order, though the list was lost after the first', async () => {
  const held = (order_id: number) => ok({ my_order: { order_id } });
  await start({ 'center/home': [held(88), held(89)], 'orders/put_back': ok({}) });
  lists.valid = ok({ list: [order(88, { state: 2, claimer: { member_id: 7 } })] });
  await open();
  lists.valid = REFUSED;
  await tap('BtnPutBack', 'BtnConfirm');
  await tap('BtnPutBack', 'BtnConfirm');
  expect(sent('orders/put_back')).toMatchObject([{ order_id: 88 }, { order_id: 89 }]);
});

test('a paused order keeps its time', async () => {
  const my_order = { order_id: 88, state: 8, remain_seconds: 90 };
  await start({ 'center/home': ok({ my_order, server_ts: Date.now() - 60_000 }) });
  await open();
  await room.game.play(5);
  expect(read('LeftValue')).toEqual(['01:30']);
});

test("a late answer to a put-back leaves the member's next order on its stove", async () => {
  const home = ok({ my_order: { order_id: 88 } });
  await start({ 'center/home': home, 'orders/put_back': slowly(ok({})) });
  room.push('cook_seat_sync', { seat: cookingSeat(2, ME, 88) });
  await open();
  await tap('BtnPutBack');
  await room.tap('BtnConfirm');
  room.push('cook_seat_sync', { seat: cookingSeat(2, ME, 89) });
  await room.game.play(1);
  expect([room.toasts, dataCenter().cookSeatRoom.isCookingActive(2)]).toEqual([['已放回，等待接力'], true]);
});

test.each([
  [true, '请先选择未认领订单'],
  [false, '仅族长/副族长可操作'],
])('the buttons say what they lack, to a leader: %s', async (isLeader, noDeletion) => {
  await start();
  await open({ isLeader });
  await tap('BtnClaim', 'BtnDelete');
  expect([room.toasts, room.opened]).toEqual([['请先选择未认领订单', noDeletion], []]);
});

test.each<[string, string[], number, boolean]>([
  ['confirmed', ['BtnConfirm'], 1, true],
  ['ticked and confirmed', ['SkipTip', 'BtnConfirm'], 1, false],
  ['ticked and cancelled', ['SkipTip', 'BtnCancel'], 0, true],
  ['ticked twice and confirmed', ['SkipTip', 'SkipTip', 'BtnConfirm'], 1, true],
])('a deletion that was %s', async (_, taps, deleted, asksAgain) => {
  await start({ 'orders/delete': ok({}) });
  await open({ isLeader: true });
  await tap(0, 'BtnDelete', ...taps);
  expect(sent('orders/delete')).toHaveLength(deleted);
  await tap(1, 'BtnDelete');
  expect(App.instance.uiManager.isOpen(DeleteOrderPopup)).toBe(asksAgain);
  expect(sent('orders/delete')).toHaveLength(deleted + (asksAgain ? 0 : 1));
});

test.each<[Fields, boolean]>([
  [{ family_manage_role: '6' }, true],
  [{ family_manage_role: undefined, belong_family: { family_manage_role: 4 } }, true],
  [{ family_manage_role: 17 }, false],
])('a viewer with %j may delete: %s', async (role, mayDelete) => {
  const answers = { orders: ok({ list: [order(1)] }), fish_bag: ok({}), 'center/home': ok({}) };
  room = await startRoom(answers, { room: roomWith({ 17: { ...ME, ...role } }) });
  await open({ isLeader: resolveSelfCanDeleteOrder() });
  await tap(0, 'BtnDelete');
  expect(read('BtnDelete').includes('仅族长/副族长可操作')).toBe(!mayDelete);
  expect(room.opened.map(([screen]) => screen)).toEqual(mayDelete ? ['DeleteOrderPopup'] : []);
});
