import { afterEach, describe, expect, test, vi } from 'vitest';
import { findShown, textsIn } from '#engine/testing/shown';
import { ok, slowly } from '#framework/core/gameFixture';
import { asRecord, type Fields } from '#framework/core/helpers/record';
import { serverNow } from '#framework/core/serverClock';
import { requestCookFloatSync } from '#games/restaurant/cook/CookFloatSync';
import { CookStationPopup } from '#games/restaurant/cook/CookStationPopup';
import { openCookStationPopup } from '#games/restaurant/cook/openCookStationPopup';
import { dataCenter } from '#games/restaurant/models';
import { OrderBoardFlows } from '#games/restaurant/orders/board/OrderBoardFlows';
import { OrderGridView } from '#games/restaurant/orders/board/OrderGridView';
import { OrderPopup } from '#games/restaurant/orders/board/OrderPopup';
import { openOrderPopup } from '#games/restaurant/orders/board/openOrderPopup';
import { PutBackOrderPopup } from '#games/restaurant/orders/confirm/PutBackOrderPopup';
import { heldOrder } from '#games/restaurant/orders/putBack';
import { OrderSettlePopup } from '#games/restaurant/orders/settle/OrderSettlePopup';
import { type ShellFixture, startShell } from '#games/restaurant/shell/shellFixture';
import { AYOU, cookingSeat, ME, roomWith } from '#games/restaurant/testing/madeUpRoom';

let room: ShellFixture;
afterEach(() => room.game.dispose());

const ORDER = { order_id: 88, cook_type: 2, state: 2, remain_seconds: 90, expect_amount: 1200 };
const center = (order?: Fields) =>
  ok({ my_order: order && { ...ORDER, ...order }, audio: { bgm_volume: 0.5 } });
const float = () => room.read('BtnCook').join(' ');
const opened = () => room.opened.map(([screen]) => screen).slice(1);

async function startOnThePan(order: Fields = {}): Promise<void> {
  room = await startShell({ 'center/home': center(order) }, { room: roomWith({ 2: ME }) });
}

async function moveTo(seats: Parameters<typeof roomWith>[0]): Promise<void> {
  room.roomPush('MIC_CHANGE', { room: roomWith(seats), member: ME });
  await room.game.play(0.1);
}

test('an order that was put back and is on the viewer’s stove again was claimed again, perhaps elsewhere', async () => {
  await startOnThePan();
  requestCookFloatSync({ hasMine: false, orderId: '88' });
  room.push('cook_seat_sync', { seat: cookingSeat(2, ME, 88) });
  expect(float()).toBe('切换麦位');
  await room.game.play(1);
  room.push('cook_seat_sync', { seat: cookingSeat(2, ME, 88) });
  expect(float()).toContain('烹饪中');
});

test.each([
  ['answers at once', center({ cook_type: 4, state: 8 })],
  ['is slow', slowly(center({ cook_type: 4, state: 8 }))],
])(
  'an order that waits where its cook still sits is offered its own kind of stove, when the center %s',
  async (_, answer) => {
    room = await startShell({ 'center/home': answer }, { room: roomWith({ 2: ME }) });
    room.push('cook_seat_sync', { seat: cookingSeat(2, ME, 88, { cook_state: 'paused' }) });
    await room.game.play(5);
    await room.tap('BtnCook');
    expect(room.opened.at(-1)).toMatchObject(['CookSeatPopup', { matchedCookKind: 'steam' }]);
  },
);

test('a waiting order soon knows its stove, though room news overtakes each answer of a slow center', async () => {
  const answers = {
    'center/home': () =>
      new Promise<object>((resolve) => setTimeout(resolve, 1500, center({ cook_type: 4, state: 8 }))),
    'cooking/room_seats': () => ok({ seats: [cookingSeat(2, ME, 88, { cook_state: 'paused' })] }),
  };
  room = await startShell(answers, { room: roomWith({ 2: ME }) });
  for (const others of [{ 3: AYOU }, {}, { 3: AYOU }, {}, { 3: AYOU }]) {
    room.roomPush('ROOM_INFO_CHANGE', { room: roomWith({ 2: ME, ...others }) });
    await room.game.play(1);
  }
  expect(room.asked.filter(({ path }) => path.includes('center/home')).length).toBeLessThan(5);
  await room.tap('BtnCook');
  expect(room.opened.at(-1)).toMatchObject(['CookSeatPopup', { matchedCookKind: 'steam' }]);
});

describe('what the center says', () => {
  test.each([
    [{}, '烹饪中 1200元 01:25'],
    [{ remain_seconds: 0 }, '烹饪中 1200元 暂停中'],
    [{ remain_seconds: 0, state: 8 }, '切换麦位'],
    [{ cook_type: 4 }, '切换麦位'],
    [{ order_id: 0 }, '切换麦位'],
  ])('%o shows after five seconds as "%s"', async (order, shown) => {
    await startOnThePan(order);
    await room.game.play(5);
    expect(float()).toBe(shown);
  });

  test("doesn't undo a claim that it doesn't show yet; the claim cooks until the viewer sits elsewhere", async () => {
    room = await startShell({ 'center/home': center() });
    const claim = { orderId: '88', cookType: 2, remainSec: 90, revenue: 1200, cookingOnSeat: true };
    requestCookFloatSync({ hasMine: true, ...claim });
    await room.game.play(0.5);
    expect(float()).toBe('烹饪中 1200元 01:30');
    await moveTo({ 17: ME });
    await room.game.play(30);
    expect(float()).toBe('切换麦位');
    await moveTo({ 2: ME });
    expect(float()).toBe('烹饪中 1200元 01:30');
  });

  test("doesn't bring a finished order back, nor does a late stove", async () => {
    room = await startShell(
      { 'center/home': center({}) },
      { room: roomWith({ 2: ME }), screens: { OrderPopup } },
    );
    await openOrderPopup();
    await room.game.play(1);
    const board = () => textsIn(room.game.root.find('StatusBar')!);
    expect(board()).not.toContain('当前无订单');
    room.answers['center/home'] = () => ok({ my_order: ORDER, server_ts: Date.now() + 1 });
    room.push('order_finished', { order_id: 88, to_member_id: 7 });
    room.push('cook_seat_sync', { seat: cookingSeat(2, ME, 88) });
    await room.game.play(1);
    expect([float(), opened()]).toEqual(['切换麦位', ['OrderPopup']]);
    expect(board()).toContain('当前无订单');
  });

  test('is dropped when a push has overtaken it, but for what the push knows nothing of', async () => {
    room = await startShell({ 'center/home': slowly(center({})) }, { room: roomWith({ 2: ME }) });
    room.push('cook_seat_sync', {
      seat: cookingSeat(2, ME, 88, { current_amount: 1500, remain_seconds: 40 }),
    });
    await room.game.play(2.5);
    expect([float(), dataCenter().restaurant.bgmVolume]).toEqual(['烹饪中 1500元 00:38', 0.5]);
  });
});

/** Those of a board of its own: the player may have closed the last one. */
const flowsOfBoard = () =>
  new OrderBoardFlows({
    isClosing: false,
    closeSelf() {},
    reload: async () => {},
    tellMineCooking: requestCookFloatSync,
  });

async function putBack(seconds = 1): Promise<void> {
  flowsOfBoard().putBack(heldOrder({ id: '88' }));
  const [, question] = room.opened.at(-1) as [string, { onResult(choice: string): void }];
  question.onResult('putBack');
  await room.game.play(seconds);
}

test('a late answer to a put-back leaves the order that was claimed again meanwhile', async () => {
  await startOnThePan();
  const granted = ok({ order_id: 88, auto_open_cooking_panel: true });
  Object.assign(room.answers, { 'orders/put_back': slowly(ok({})), 'orders/claim': granted });
  room.push('cook_seat_sync', { seat: cookingSeat(2, ME, 88) });
  await putBack(0.1);
  await flowsOfBoard().claim(heldOrder({ id: '88' }));
  await room.game.play(1);
  expect([float(), dataCenter().cookSeatRoom.isCookingActive(2), room.toasts]).toEqual([
    expect.stringContaining('烹饪中'),
    true,
    ['认领成功'],
  ]);
});

test('an order that was put back is gone, though the answer is lost', async () => {
  await startOnThePan();
  room.answers['center/home'] = center({ order_id: 0 });
  await putBack();
  expect(float()).toBe('切换麦位');
});

test.each<[string, () => unknown]>([
  ['its stove', () => room.push('cook_seat_sync', { seat: cookingSeat(2, ME, 88) })],
  ['the center', () => (room.answers['center/home'] = center({}))],
])(
  'an order that is put back and claimed again shows by %s, though the answer to the claim is lost',
  async (_, grant) => {
    await startOnThePan();
    Object.assign(room.answers, {
      'orders/put_back': ok({}),
      'orders/claim': () => {
        grant();
        throw new Error('offline');
      },
    });
    room.answers['center/home'] = center({ order_id: 0 });
    await putBack();
    expect(float()).toBe('切换麦位');
    await flowsOfBoard().claim(heldOrder({ id: '88' }));
    await room.game.play(1);
    expect(float()).toContain('烹饪中');
  },
);

describe('the open board', () => {
  const screens = { OrderPopup, CookStationPopup, PutBackOrderPopup };
  const listed = (state: number) => ({
    list: [{ ...ORDER, state, claimer: state === 2 && { member_id: 7 } }],
  });
  const lists = (valid: object) => (sent: unknown) => ok(asRecord(sent).tab === 'valid' ? valid : {});
  const board = () =>
    room.game.root
      .find('OrderGrid')!
      .getComponent(OrderGridView)!
      .data.map(({ id, claimed }) => ({ id, claimed }));

  test('drops an order that ends while a slow list still names it', async () => {
    const orders = (sent: unknown) => slowly(lists(listed(2))(sent))();
    room = await startShell({ 'center/home': center({}), orders }, { room: roomWith({ 2: ME }), screens });
    void openOrderPopup();
    await room.game.play(0.1);
    room.push('order_finished', { order_id: 88, to_member_id: 7 });
    await room.game.play(3);
    expect(board()).toEqual([]);
  });

  test("says the order's time as the cook button does, though the center tells no more", async () => {
    const outOfFish = center({ remain_seconds: 0, estimate_seconds: 600 });
    room = await startShell({ 'center/home': outOfFish }, { room: roomWith({ 2: ME }), screens });
    await openOrderPopup();
    await room.game.play(1);
    const left = () => room.game.root.find('LeftValue')!;
    const shown = textsIn(left());
    room.answers['center/home'] = { code: 500 };
    for (const cook_state of ['cooking', 'paused', 'cooking']) {
      room.push('cook_seat_sync', { seat: cookingSeat(2, ME, 88, { cook_state, remain_seconds: 80 }) });
      await room.game.play(4.5);
      shown.push(...textsIn(left()));
    }
    expect([shown, float()]).toEqual([['暂停中', '01:16', '01:20', '01:16'], '烹饪中 1200元 01:16']);
  });

  test('takes a tap on an order during which the center answers', async () => {
    const answers = { 'center/home': center(), orders: lists(listed(1)) };
    room = await startShell(answers, { room: roomWith({ 2: ME }), screens });
    await openOrderPopup();
    await room.game.play(1);
    const [card, { input }] = [room.cell('OrderGrid', 0)!, room.game];
    const { x, y } = card.toWorld();
    input.press(0, x, y);
    await room.game.play(0.1);
    requestCookFloatSync();
    await room.game.play(0.1);
    input.release(0, x, y);
    await room.game.play(0.1);
    expect(findShown(card, 'SelectBorder')).not.toBeNull();
  });

  test('offers an order again that is slowly put back on the station', async () => {
    const order = { ...ORDER, remain_seconds: 0 };
    room = await startShell(
      {
        'center/home': center(order),
        'cooking/panel': ok(order),
        'orders/put_back': () => new Promise((resolve) => setTimeout(resolve, 2000, ok({}))),
        orders: lists(listed(2)),
      },
      { room: roomWith({ 2: ME }), screens },
    );
    void openCookStationPopup({ hasOrder: true });
    await room.game.play(2);
    await room.tap('BtnPutBack');
    await room.game.play(0.5);
    await room.tap('BtnConfirm');
    void openOrderPopup();
    await room.game.play(1);
    expect(board()).toEqual([{ id: '88', claimed: true }]);
    Object.assign(room.answers, { 'center/home': center(), orders: lists(listed(1)) });
    await room.game.play(2);
    expect(board()).toEqual([{ id: '88', claimed: false }]);
    expect(textsIn(room.game.root.find('StatusBar')!)).toContain('当前无订单');
  });
});

test.each([
  ['a day forward', 86_400, 0],
  ['a day back', -86_400, 0],
  ['two minutes forward', 120, 0],
  ['two minutes back', -120, 0],
  ['two minutes back, with the first questions lost', -120, 2],
  ['twenty seconds forward', 20, 0],
])("a jump of the device's clock by %s spoils no countdown", async (_, seconds, losses) => {
  let [jump, end] = [0, 0];
  const server_ts = () => Date.now() - jump;
  const secondsLeft = () => {
    end ||= server_ts() + 1_200_000;
    return Math.ceil((end - server_ts()) / 1000);
  };
  const order = () => ({ ...ORDER, remain_seconds: secondsLeft(), server_ts: server_ts() });
  const unlessLost = (data: Fields) => (jump && losses-- > 0 ? { code: 500 } : ok(data));
  room = await startShell(
    {
      'center/home': () => unlessLost({ my_order: order(), server_ts: server_ts() }),
      'cooking/panel': () => unlessLost(order()),
    },
    { room: roomWith({ 2: ME }), screens: { CookStationPopup, OrderPopup } },
  );
  void openCookStationPopup({ hasOrder: true });
  void openOrderPopup();
  await room.game.play(10);
  jump = 1000 * seconds;
  vi.setSystemTime(Date.now() + jump);
  await room.game.play(losses ? 15 : 10);
  const board = textsIn(room.game.root.find('LeftValue')!).join('');
  for (const clock of [room.read('TimeValue')[0]!, float().slice(-5), board]) {
    const [minutes = 0, seconds = 0] = clock.split(':').map(Number);
    expect(Math.abs(60 * minutes + seconds - secondsLeft())).toBeLessThanOrEqual(1);
  }
});

test('a jump that comes while the center is slow to answer is followed by another question', async () => {
  let jump = 0;
  const answer = () => ok({ my_order: ORDER, server_ts: Date.now() - jump });
  room = await startShell({ 'center/home': answer }, { room: roomWith({ 2: ME }) });
  room.push('cook_seat_sync', { seat: cookingSeat(2, ME, 88, { remain_seconds: 1 }) });
  room.answers['center/home'] = () => new Promise((resolve) => setTimeout(resolve, 8000, answer()));
  await room.game.play(16);
  jump = 120_000;
  vi.setSystemTime(Date.now() + jump);
  await room.game.play(20);
  expect(Math.abs(serverNow() - (Date.now() - jump))).toBeLessThan(10_000);
});

test('an order that is claimed while the center is asked after a jump stays on its station', async () => {
  const screens = { CookStationPopup };
  room = await startShell(
    { 'center/home': center(), 'cooking/panel': ok(ORDER) },
    { room: roomWith({ 2: ME }), screens },
  );
  vi.setSystemTime(Date.now() + 120_000);
  room.answers['center/home'] = () => new Promise((resolve) => setTimeout(resolve, 3000, center({})));
  await room.game.play(5);
  room.push('cook_seat_sync', { seat: cookingSeat(2, ME, 88) });
  void openCookStationPopup({ hasOrder: true, orderId: 88 });
  await room.game.play(8);
  expect(room.part('TimeValue')).not.toBeNull();
});

test('a station that was opened while the room is entered again keeps its order and what its pot asks for', async () => {
  const event = { event_type: 1, event_id: 5, expire_at: Date.now() + 60_000 };
  room = await startShell(
    { 'center/home': center({}), 'cooking/panel': ok({ ...ORDER, event }), room_seats: { code: 500 } },
    { room: roomWith({ 2: ME }), screens: { CookStationPopup } },
  );
  room.push('cook_seat_sync', { seat: cookingSeat(2, ME, 88) });
  room.hostSays('qz_restaurant_reenter_room');
  await room.game.settle();
  void openCookStationPopup({ hasOrder: true });
  await room.game.play(1);
  const shown = () => ['TimeValue', 'Banner'].map((name) => room.part(name) !== null);
  expect(shown()).toEqual([true, true]);
  await room.answerJoin(roomWith({ 2: ME }));
  await room.game.play(1);
  expect(shown()).toEqual([true, true]);
});

test.each([
  ['a lower total shows at once', [{ current_amount: 900 }], 900, 900],
  ['the larger of two totals lands', [{ current_amount: 1500 }, { current_amount: 1300 }], 1200, 1500],
  ['deltas add up in the air', [{ delta: 60 }, { bonus_amount: 40 }], 1200, 1300],
  ["another order's is ignored", [{ order_id: 89, current_amount: 5000 }], 1200, 1200],
])('amounts: %s', async (_, pushes, inTheAir, landed) => {
  await startOnThePan();
  for (const push of pushes) room.push('cook_amount', { order_id: 88, ...push });
  await room.game.play(0.3);
  expect(float()).toContain(` ${inTheAir}元`);
  await room.game.play(1);
  expect(float()).toContain(` ${landed}元`);
});

test.each([
  ['cook_speed', { order_id: 88, remain_seconds: 30 }, '烹饪中 1200元 00:30', []],
  ['cook_speed', { order_id: 89, remain_seconds: 30 }, '烹饪中 1200元 01:30', []],
  ['cook_stock_empty', { to_member_id: 7 }, '烹饪中 1200元 暂停中', ['CookStockEmptyPopup']],
  ['cook_stock_empty', { to_member_id: 8 }, '烹饪中 1200元 01:30', []],
  ['cook_stock_empty', { order_id: 89 }, '烹饪中 1200元 01:30', []],
  ['order_finished', { to_member_id: 8, finish_popup: {} }, '烹饪中 1200元 01:30', []],
  ['mic_release', { action: 'off_no_hang', to_member_id: 7 }, '上麦烹饪', []],
  ['mic_release', { action: 'off_no_hang', to_member_id: 8 }, '烹饪中 1200元 01:30', []],
] as const)('%s %o gives "%s" and opens %o', async (event, push, shown, screens) => {
  await startOnThePan();
  room.push(event, push);
  expect([float(), opened()]).toEqual([shown, screens]);
});

test.each(['before', 'after'])(
  'taken off the mic by a push that comes %s the change of seats, the viewer can sit down again',
  async (when) => {
    await startOnThePan({ order_id: 0 });
    if (when === 'after') await moveTo({});
    room.push('mic_release', { action: 'off_no_hang', to_member_id: 7 });
    if (when === 'before') await moveTo({});
    expect([float(), room.toasts]).toEqual(['上麦烹饪', ['订单结束,当前无闲聊麦位,已下麦']]);
    await moveTo({ 17: ME });
    expect([float(), room.part('BtnMic') !== null]).toEqual(['切换麦位', true]);
  },
);

test('a finish that is pushed twice is settled once', async () => {
  room = await startShell({}, { screens: { OrderSettlePopup } });
  for (const _ of [1, 2]) room.push('order_finished', { order_id: 88, finish_popup: { final_amount: 1 } });
  await room.game.play(1);
  expect(opened()).toEqual(['OrderSettlePopup']);
});

test('an invitation waits for the room, and opens the station only of one who still cooks', async () => {
  const seats = ok({ seats: [cookingSeat(3, AYOU, 91)] });
  room = await startShell({ 'cooking/room_seats': seats }, { room: null });
  const invite = (targetMemberId: string) =>
    room.hostSays('qz_restaurant_hub_action', { action: 'cook_station_if_cooking', targetMemberId });
  invite(AYOU.member_id);
  room.hostSays('qz_restaurant_invite_arrive');
  await room.game.play(1);
  expect(opened()).toEqual([]);

  room.hostSays('qz_restaurant_reenter_room');
  await room.game.settle();
  await room.answerJoin(roomWith({ 3: AYOU }));
  await room.game.play(1);
  invite('9');
  await moveTo({ 3: AYOU, 17: ME });
  expect(room.opened.slice(1)).toMatchObject([
    ['CookSeatPopup', { onMic: false, isOwnFamily: true }],
    ['CookStationPopup', { orderId: '91', targetMemberId: '8', targetUid: 'u8', micNum: 3 }],
  ]);
});
