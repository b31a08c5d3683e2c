import { afterEach, expect, test } from 'vitest';
import { shownIn, textsIn } from '#engine/testing/shown';
import { Skeleton } from '#engine/view/Skeleton';
import { ok } from '#framework/core/gameFixture';
import type { Fields } from '#framework/core/helpers/record';
import { LayoutMode } from '#framework/room/layout/LayoutMode';
import { InviteMicPopup } from '#games/restaurant/mic/invite/InviteMicPopup';
import { handleMicSeatTap } from '#games/restaurant/mic/MicSeatActions';
import { dataCenter } from '#games/restaurant/models';
import { AYOU, cookingSeat, ME, roomWith } from '#games/restaurant/testing/madeUpRoom';
import { type RoomFixture, type RoomOptions, startRoom } from '#games/restaurant/testing/roomFixture';
import type { CookStationOpenOptions } from './CookStationOpenOptions';
import { CookStationPopup } from './CookStationPopup';
import { currentCookStation, openCookStationPopup } from './openCookStationPopup';
import { benchOverlayHost } from './station/benchOverlayHost';

let room: RoomFixture;
afterEach(() => room.game.dispose());

const panel = (more = {}) => ({
  order_id: 88,
  state: 2,
  cook_type: 2,
  remain_seconds: 90,
  current_amount: 1200,
  fish: { name: '三文鱼', count: 6 },
  ...more,
});
const center = ok({ me: { today_revenue: 5200 }, family: { rank: 3 } });
const AYOUS = { hasOrder: true, orderId: 99, targetMemberId: AYOU.member_id, micNum: 3 };

async function open(options: CookStationOpenOptions = { hasOrder: true }): Promise<CookStationPopup> {
  const opening = openCookStationPopup(options);
  await room.game.play(1);
  return opening;
}

async function enter(
  answers: RoomFixture['answers'] = {},
  screens: RoomOptions['screens'] = {},
  snapshot: Fields = {},
): Promise<void> {
  const all = { 'cooking/panel': ok(panel()), 'center/home': center, ...answers };
  room = await startRoom(all, {
    room: roomWith({ 2: ME, 3: AYOU }),
    screens: { CookStationPopup, ...screens },
    snapshot,
  });
  room.push('cook_seat_sync', { seat: cookingSeat(2, ME, 88) });
}

const idleSeat = { mic_num: 2, cook_state: 'idle' };
const slowly =
  (answer: object, ms = 3000) =>
  () =>
    new Promise<object>((resolve) => setTimeout(resolve, ms, answer));

test('it shows the owner and the order, makes room for itself and gives it back', async () => {
  await enter();
  await open();
  expect(room.labels()).toMatchObject({
    Nick: '小满',
    RevTitle: '我的营业额',
    RevValue: '5,200 元',
    RankValue: '第3名',
    FriendTitle: '暂无密友在麦',
    OrderName: '三文鱼 × 6',
    EarnValue: '1,200 元',
  });
  expect(dataCenter().layout.layoutMode).toBe(LayoutMode.Mini);
  await room.tap('BtnClose');
  expect(dataCenter().layout.layoutMode).toBe(LayoutMode.Half);
  expect(room.told('qz_restaurant_cooking_panel')).toEqual([{ visible: true }, { visible: false }]);
});

test('a tap beside it closes it, but not at once, and not the end of a drag that began on it', async () => {
  await enter();
  void openCookStationPopup({ hasOrder: true });
  await room.game.play(0.1);
  const beside = { x: 360, y: 60 };
  await room.game.drag(beside, beside, 0.05);
  await room.game.play(1);
  await room.game.drag({ x: 360, y: 300 }, beside);
  expect(currentCookStation()).not.toBeNull();
  await room.game.drag(beside, beside);
  expect(currentCookStation()).toBeNull();
});

test.each([
  [{ order_id: 88, current_amount: 5200 }, '5,200 元'],
  [{ orderId: '88', delta: -300 }, '900 元'],
  [{ delta: -6000 }, '0 元'],
  [{ order_id: 99, current_amount: 5200 }, '1,200 元'],
])('the amount after %j is %s, whatever other seats do next', async (push, shown) => {
  await enter();
  await open();
  room.push('cook_amount', push);
  room.push('cook_seat_sync', { seat: cookingSeat(3, AYOU, 99) });
  expect(room.labels().EarnValue).toBe(shown);
});

test('a CP on the mic shortens the time, and leaves no face behind', async () => {
  await enter();
  await open();
  const cp = { order_id: 88, member_id: 8, relation: 'cp', delta_seconds: 12 };
  room.push('cook_speed', { ...cp, action: 'join', remain_seconds: 30, server_ts: Date.now() - 10_000 });
  expect(room.labels()).toMatchObject({ TimeValue: '00:20', CpTitle: 'CP在麦加速', BoostTagTxt: '烹饪加速' });
  await room.tap('AvatarCp');
  room.push('cook_speed', { ...cp, action: 'leave' });
  await room.tap('AvatarCp');
  expect(room.told('qz_restaurant_open_member')).toEqual([{ memberId: AYOU.id, nickname: '阿柚' }]);
  expect(room.labels().BoostTagTxt).toBeUndefined();
});

test('a paused order keeps its time, and goes on with its seat', async () => {
  await enter({ 'cooking/panel': ok(panel({ state: 8 })) });
  await open();
  await room.game.play(5);
  expect(room.labels().TimeValue).toBe('01:30');
  room.push('cook_seat_sync', { seat: cookingSeat(2, ME, 88) });
  await room.game.play(5.3);
  expect(room.labels().TimeValue).toBe('01:25');
});

test('an order that has left its seat still closes the station when it finishes; another order does not', async () => {
  await enter();
  await open();
  room.push('cook_seat_sync', { seat: idleSeat });
  room.push('order_finished', { order_id: 99 });
  expect(room.labels()).toMatchObject({ EmptyTitle: '当前无订单', RevValue: '5,200 元' });
  room.push('order_finished', { order_id: 88 });
  expect(currentCookStation()).toBeNull();
});

test.each([
  ['aren’t known yet', () => dataCenter().cookSeatRoom.reset()],
  ['show its stove idle still', () => dataCenter().cookSeatRoom.applyRoomSeats({ seats: [idleSeat] })],
  ['told only that it was put back before', () => room.push('cook_seat_sync', { seat: idleSeat })],
])('an order outlasts the news of other stoves while the room’s seats %s', async (_, know) => {
  await enter();
  know();
  await open();
  room.push('cook_seat_sync', { seat: cookingSeat(3, AYOU, 99) });
  await room.game.play(0.5);
  expect(room.labels()).toMatchObject({ Nick: '小满', OrderName: '三文鱼 × 6' });
});

test.each([
  ['finishes', () => room.push('order_finished', { order_id: 88 })],
  ['is put back', () => currentCookStation()?.notifyOrderReleased(88)],
  ['gives way to another member’s', () => openCookStationPopup(AYOUS)],
])('a list of friends to invite closes when its order %s', async (_, end) => {
  await enter({ 'cooking/invite_list': ok({}) }, { InviteMicPopup });
  await open();
  await room.tap('BtnInvite');
  await room.game.play(0.6);
  expect(room.labels().Nobody).toBe('暂无可邀请好友');
  void end();
  await room.game.play(1);
  expect(room.labels().Nobody).toBeUndefined();
});

test('after a put-back it stays open, and follows its owner to the next order', async () => {
  await enter();
  const station = await open();
  station.notifyOrderReleased(99);
  expect(station.hasOrder).toBe(true);
  station.notifyOrderReleased(88);
  room.push('order_finished', { order_id: 88 });
  await room.tap('BtnTake');
  expect(room.opened.at(-1)).toContain('OrderPopup');
  room.answers['cooking/panel'] = ok(panel({ order_id: 89, fish: { name: '鲈鱼', count: 4 } }));
  room.push('cook_seat_sync', { seat: cookingSeat(2, ME, 89) });
  await room.game.play(0.5);
  expect(room.labels().OrderName).toBe('鲈鱼 × 4');
});

test('another member’s station falls back on their seat, and offers none of the cook’s actions', async () => {
  await enter({ 'cooking/panel': { code: 500 } });
  room.push('cook_seat_sync', { seat: cookingSeat(3, AYOU, 99, { fish: {}, current_amount: 700 }) });
  const station = await open(AYOUS);
  room.push('cook_event', { mic_num: 3, order_id: 99, member_id: 8, event_type: 1, event_id: 5 });
  station.applyStockEmptyIdle(true);
  await room.game.play(0.2);
  expect(room.labels()).toMatchObject({
    Nick: '阿柚',
    RevTitle: '她的营业额',
    OrderName: '订单 × 1',
    EarnValue: '700 元',
    CpTitle: 'Ta暂无CP在麦加速',
  });
  expect(room.labels().TimeValue).toMatch(/^01:2/);
  expect(station.events.pending).toBeNull();
  room.push('cook_seat_sync', { seat: { ...idleSeat, mic_num: 3 } });
  expect(Object.values(room.labels())).toContain('当前无订单');
  expect(Object.values(room.labels())).not.toContain('去接单');
});

test('of two orders that are asked for, the later one is shown, whichever answer comes last', async () => {
  await enter();
  await open();
  room.answers['cooking/panel'] = slowly(ok(panel({ order_id: 99, current_amount: 700 })));
  void openCookStationPopup(AYOUS);
  await room.game.play(0.2);
  room.answers['cooking/panel'] = ok(panel());
  await open({ hasOrder: true, orderId: 88 });
  await room.game.play(3);
  expect(room.labels()).toMatchObject({ Nick: '小满', EarnValue: '1,200 元' });
});

test.each([
  ['the center', ok({ my_order: { order_id: 88, cook_type_name: '香煎', remain_seconds: 90 } }), '香煎 × 1'],
  ['the seat', { code: 500 }, '三文鱼 × 6'],
])('without a panel the order comes from %s, and other seats don’t undo a push', async (_, home, dish) => {
  await enter({ 'cooking/panel': { code: 500 }, 'center/home': home });
  await open();
  room.push('cook_amount', { order_id: 88, current_amount: 5200 });
  room.push('cook_seat_sync', { seat: cookingSeat(3, AYOU, 99) });
  expect(room.labels()).toMatchObject({ OrderName: dish, EarnValue: '5,200 元' });
});

test.each([
  ['a push', (seat: Fields) => room.push('cook_seat_sync', { seat })],
  ['a list', (seat: Fields) => dataCenter().cookSeatRoom.applyRoomSeats({ seats: [seat] })],
])(
  'a device whose clock is ahead learns the time from %s, and shows what the pot asks for',
  async (_, tell) => {
    room = await startRoom();
    const now = Date.now() - 15_000;
    tell(cookingSeat(2, ME, 88, { server_ts: now }));
    room.push('cook_event', { mic_num: 2, order_id: 88, event_type: 1, expire_at: now + 10_000 });
    expect(dataCenter().cookEvent.getTip(2)?.type).toBe('flip');
  },
);

test.each([true, false])(
  'read again while the server is away (its stove is known: %j), an order stays as it is',
  async (isKnown) => {
    await enter();
    if (!isKnown) dataCenter().cookSeatRoom.reset();
    await open();
    room.push('cook_amount', { order_id: 88, current_amount: 5200 });
    Object.assign(room.answers, { 'cooking/panel': { code: 500 }, 'center/home': { code: 500 } });
    await open();
    expect(room.labels()).toMatchObject({ OrderName: '三文鱼 × 6', EarnValue: '5,200 元' });
  },
);

test('once it was closed, seats take taps again, though the panel of the last one is still on its way', async () => {
  await enter();
  room.push('cook_seat_sync', { seat: cookingSeat(3, AYOU, 99) });
  const tapSeat = async () => {
    handleMicSeatTap(dataCenter().mic.seats.find(({ micNum }) => micNum === 3)!);
    await room.game.play(0.2);
  };
  await open();
  room.answers['cooking/panel'] = slowly(ok(panel({ order_id: 99 })));
  await tapSeat();
  await room.tap('BtnClose');
  await tapSeat();
  expect(currentCookStation()).not.toBeNull();
});

test('while it turns to another member, nothing of the order before acts on theirs', async () => {
  const rescue = { event_id: 5, help_type: 1 };
  await enter({ 'cooking/panel': ok(panel({ remain_seconds: 0, rescue })) });
  room.push('cook_rescue', { ...rescue, mic_num: 2, order_id: 88, member_id: 7 });
  const station = await open();
  expect(station.events.pending?.waitOnly).toBe(true);
  room.answers['cooking/panel'] = slowly(ok(panel({ order_id: 99 })));
  void openCookStationPopup(AYOUS);
  await room.game.play(0.2);
  expect(station.events.pending).toBeNull();
  await station.bench.view?.openOverlay('plate');
  await room.tap('BtnPutBack');
  expect(room.toasts).toEqual(['仅烹饪者可操作']);
  expect(room.opened.join()).not.toContain('PutBack');
});

test('the worms don’t follow it to a member without an order', async () => {
  await enter();
  const station = await open();
  const worms = () =>
    shownIn(station.node.find('BugWormHost')!).filter((node) => node.getComponent(Skeleton));
  room.push('bug_card', { mic_num: 2, order_id: 88, event_id: 5 });
  await room.game.play(1);
  expect(worms()).toHaveLength(3);
  room.answers['cooking/panel'] = ok({});
  await open(AYOUS);
  expect([room.labels().EmptyTitle, worms().length]).toEqual(['当前无订单', 0]);
});

test('an order that a relative has taken over keeps its tips; before that, late ones are cleared', async () => {
  await enter();
  const station = await open();
  const callForHelp = (micNum: number) =>
    room.push('cook_rescue', { mic_num: micNum, order_id: 88, event_id: 5 });
  station.notifyOrderReleased(88);
  room.push('cook_seat_sync', { seat: idleSeat });
  callForHelp(2);
  expect(dataCenter().cookEvent.tips).toEqual([]);
  room.push('cook_seat_sync', { seat: cookingSeat(3, AYOU, 88) });
  callForHelp(3);
  expect(dataCenter().cookEvent.tips).toMatchObject([{ type: 'rescue', micNum: 3 }]);
});

test.each([
  ['cook_event', { event_type: 1 }, 'cooks'],
  ['cook_event', { event_type: 1 }, "isn't known to cook yet"],
  ['cook_rescue', {}, 'cooks'],
  ['cook_rescue', {}, "isn't known to cook yet"],
  ['bug_card', { target_member_id: 8 }, 'cooks'],
  ['bug_card', { target_member_id: 8 }, "isn't known to cook yet"],
  ['cook_event', { event_type: 1, member_id: 0 }, 'cooks'],
  ['cook_event', { event_type: 1, member_id: 0 }, "isn't known to cook yet"],
  ['cook_rescue', { member_id: 0 }, 'cooks'],
  ['cook_rescue', { member_id: 0 }, "isn't known to cook yet"],
  ['bug_card', { member_id: 0 }, 'cooks'],
  ['bug_card', { member_id: 0 }, "isn't known to cook yet"],
] as const)(
  "a %s %j for another member, who %s, isn't the viewer's, though it names no order",
  async (event, more, other) => {
    await enter();
    if (other === 'cooks') room.push('cook_seat_sync', { seat: cookingSeat(3, AYOU, 99) });
    else dataCenter().cookSeatRoom.reset();
    const station = await open();
    const shown = () => Boolean(station.events.card.activeEvent ?? station.bugs.card.activeBugCatch);
    room.push(event, { mic_num: 3, member_id: 8, event_id: 5, ...more });
    await room.game.play(0.5);
    expect([dataCenter().cookEvent.tips.length, shown()]).toEqual([1, false]);
    room.push(event, { mic_num: 2, member_id: 7, event_id: 6, ...more, target_member_id: 7 });
    await room.game.play(0.5);
    expect(shown()).toBe(true);
  },
);

test('of two events with 0 for the member, the one for the viewer’s order shows', async () => {
  await enter();
  const station = await open();
  const push = (mic_num: number, order_id: number, event_id: number) =>
    room.push('cook_event', { mic_num, order_id, event_id, member_id: 0, event_type: 1 });
  push(2, 88, 5);
  push(3, 99, 6);
  await room.game.play(0.5);
  expect(station.events.pending?.eventId).toBe('5');
});

test('after a join that didn’t name the viewer’s member id, their event shows, and another’s doesn’t', async () => {
  await enter({}, {}, { self_member_id: undefined });
  const station = await open();
  room.push('cook_event', { mic_num: 3, order_id: 99, member_id: 8, event_type: 1, event_id: 6 });
  await room.game.play(0.5);
  expect(station.events.pending).toBeNull();
  room.push('cook_event', { mic_num: 2, order_id: 88, member_id: 7, event_type: 1, event_id: 5 });
  await room.game.play(0.5);
  expect(station.events.pending?.eventId).toBe('5');
  room.push('cook_event', { event_type: 2, event_id: 7 });
  await room.game.play(0.5);
  expect(station.events.pending?.eventId).toBe('7');
});

test('the panel’s event shows though the room’s stoves aren’t known yet', async () => {
  await enter({ 'cooking/panel': ok(panel({ event: { event_type: 1, event_id: 5 } })) });
  dataCenter().cookSeatRoom.reset();
  const station = await open();
  expect(station.events.pending?.eventId).toBe('5');
});

test('another cook’s fire, whose push names only the seat, goes once the viewer’s own seat is known', async () => {
  await enter();
  room.roomPush('MIC_CHANGE', { room: roomWith({ 3: AYOU }) });
  dataCenter().cookSeatRoom.reset();
  const station = await open();
  room.push('cook_event', { mic_num: 3, event_type: 3, event_id: 6 });
  await room.game.play(0.5);
  expect(station.events.pending?.eventId).toBe('6');
  room.push('cook_seat_sync', { seat: cookingSeat(2, ME, 88) });
  await room.game.play(0.5);
  expect(station.events.pending).toBeNull();
});

test('an order that a relative has taken over asks the viewer for nothing', async () => {
  await enter();
  const station = await open();
  room.push('cook_seat_sync', { seat: cookingSeat(3, AYOU, 88) });
  room.push('cook_event', { mic_num: 3, order_id: 88, member_id: 8, event_type: 1, event_id: 5 });
  await room.game.play(0.5);
  expect(station.events.pending).toBeNull();
});

test('another cook’s call for help that names no end is over after half a minute', async () => {
  await enter({ 'cooking/panel': ok(panel({ order_id: 99, rescue: { event_id: 5 } })) });
  const station = await open(AYOUS);
  expect(station.events.pending?.assist).toBe(true);
  await room.game.play(31);
  expect(station.events.pending).toBeNull();
});

test.each<[string, () => unknown]>([
  ['claimed again here', () => openCookStationPopup({ hasOrder: true, orderId: 88 })],
  ['on its stove again', () => room.push('cook_seat_sync', { seat: cookingSeat(2, ME, 88) })],
])('an order that was not found shows once it is %s', async (_, claim) => {
  await enter({ 'cooking/panel': ok({}) });
  await open({ hasOrder: true, orderId: 88 });
  // No other stove's news is a reason to ask again.
  room.push('cook_seat_sync', { seat: cookingSeat(3, AYOU, 99) });
  await room.game.play(0.5);
  expect(room.asked.filter(({ path }) => path === 'cooking/panel')).toHaveLength(1);
  expect(room.labels().EmptyTitle).toBe('当前无订单');
  room.answers['cooking/panel'] = ok(panel());
  void claim();
  await room.game.play(1);
  expect(room.labels().OrderName).toBe('三文鱼 × 6');
});

test('an order that was not found doesn’t hide the owner’s next one, though a relative cooks it now', async () => {
  await enter({ 'cooking/panel': ok({}) });
  await open({ hasOrder: true, orderId: 88 });
  room.push('cook_seat_sync', { seat: cookingSeat(3, AYOU, 88) });
  room.answers['cooking/panel'] = ok(panel({ order_id: 89, fish: { name: '鲈鱼', count: 4 } }));
  room.push('cook_seat_sync', { seat: cookingSeat(2, ME, 89) });
  await room.game.play(0.5);
  expect(room.labels().OrderName).toBe('鲈鱼 × 4');
});

test.each([
  ['a relative', AYOU, AYOUS],
  ['the viewer', ME, { hasOrder: true, orderId: 88, micNum: 2 }],
])('an order that %s begins while the one before loads in vain shows', async (_, cook, options) => {
  const lost = slowly({ code: 500 });
  await enter({ 'cooking/panel': lost, 'center/home': lost });
  room.push('cook_seat_sync', { seat: cookingSeat(3, AYOU, 99) });
  void openCookStationPopup(options);
  await room.game.play(1);
  room.answers['cooking/panel'] = ok(panel({ order_id: 100, fish: { name: '鲈鱼', count: 4 } }));
  room.push('cook_seat_sync', { seat: cookingSeat(options.micNum, cook, 100) });
  await room.game.play(6);
  expect(room.labels().OrderName).toBe('鲈鱼 × 4');
});

test('other stoves’ news doesn’t bring an order back that was put back, while its own stove shows it still', async () => {
  await enter();
  const station = await open();
  station.notifyOrderReleased(88);
  room.push('cook_seat_sync', { seat: cookingSeat(3, AYOU, 99) });
  await room.game.play(0.5);
  expect(room.labels().EmptyTitle).toBe('当前无订单');
});

test('a relative’s order on a stove that was idle isn’t taken for the viewer’s, who has none', async () => {
  await enter({ 'cooking/panel': ok({}) });
  dataCenter().cookSeatRoom.applyRoomSeats([{ mic_num: 3, cook_state: 'idle' }]);
  await open({ hasOrder: true });
  room.answers['cooking/panel'] = room.answers['center/home'] = { code: 1 };
  room.push('cook_seat_sync', { seat: cookingSeat(3, AYOU, 99) });
  await room.game.play(0.5);
  expect(room.labels().EmptyTitle).toBe('当前无订单');
});

test('an order that finishes while it is read again closes the station', async () => {
  await enter();
  await open();
  room.answers['cooking/panel'] = slowly(ok({}));
  void openCookStationPopup({ hasOrder: true });
  room.push('order_finished', { order_id: 88 });
  await room.game.play(4);
  expect(currentCookStation()).toBeNull();
});

test('a tool answers its own event, is refused during another, and else acts unasked', async () => {
  await enter({ 'cooking/event': ok({ delta: 24, current_amount: 1224 }) });
  const host = benchOverlayHost(await open());
  const sent = () => room.asked.filter(({ path }) => path.endsWith('cooking/event')).map(({ sent }) => sent);
  room.push('cook_event', { mic_num: 2, order_id: 88, event_type: 1, event_id: 5 });
  await room.game.play(0.1);
  expect((['oil', 'flip', 'flip'] as const).map(host.onPersonalToolTap)).toEqual([false, true, true]);
  await room.game.play(6);
  host.onPersonalToolTap('oil');
  host.onPersonalToolTap('oil');
  await room.game.play(1);
  expect(sent()).toMatchObject([{ event_id: 5 }, { event_id: 0, event_type: 2 }]);
});

test('a drag to the high end leaves the fire as it is; a tap turns it down', async () => {
  await enter({ 'cooking/event': ok({ delta: 0 }) });
  const station = await open();
  room.push('cook_event', { mic_num: 2, order_id: 88, event_type: 3, event_id: 5 });
  await room.game.play(0.1);
  const knob = station.node.find('Knob')!.toWorld();
  await room.game.drag({ ...knob, x: knob.x - 100 }, knob);
  await room.tap('Banner');
  await room.game.play(1);
  expect(station.events.pending?.type).toBe('fire_down');
  await room.tap('Knob');
  await room.game.play(0.5);
  expect(room.labels().Words).toBe('关小火成功');
});

test('a plate’s gain shows when its money has landed, and a push meanwhile isn’t lost', async () => {
  await enter();
  const station = await open();
  benchOverlayHost(station).onOverlayApplied({ kind: 'plate', currentAmount: 1400, flyFrom: station.node });
  await room.game.play(0.2);
  room.push('cook_amount', { order_id: 88, delta: 50 });
  expect(room.labels().EarnValue).toBe('1,200 元');
  await room.game.play(3);
  expect(room.labels().EarnValue).toBe('1,450 元');
});

test.each([
  ['a plate', { kind: 'plate', delta: 200 }],
  ['rare fish that bring nothing', { kind: 'rareFish', delta: 0 }],
] as const)(
  'what was pushed after the answer to %s isn’t taken back when no panel comes',
  async (_, added) => {
    await enter();
    const host = benchOverlayHost(await open());
    room.push('cook_amount', { order_id: 88, current_amount: 1500 });
    host.onOverlayApplied({ ...added, currentAmount: 1400 });
    await room.game.play(3);
    expect(room.labels().EarnValue).toBe('1,500 元');
  },
);

test('an amount that was made up while the server was silent gives way to the panel after a plate', async () => {
  const plates = [{ plate_id: 1, quantity: 2, bonus_pct: 10 }];
  await enter({ 'cooking/panel': {}, 'center/home': {}, 'cooking/plate': ok({ delta: 30 }) });
  dataCenter().cookSeatRoom.reset();
  await open({ hasOrder: true, orderId: 88 });
  room.answers['cooking/panel'] = ok(panel({ current_amount: 330, plates }));
  for (const name of ['Plates', 'BtnAdd']) await room.tap(name);
  await room.game.play(3);
  expect(room.labels().EarnValue).toBe('330 元');
});

test('a panel takes back no amount that was pushed while it was on its way', async () => {
  await enter();
  const host = benchOverlayHost(await open());
  room.answers['cooking/panel'] = slowly(ok(panel()));
  const fetching = host.fetchPanel();
  room.push('cook_amount', { order_id: 88, current_amount: 1500 });
  await room.game.play(4);
  expect(await fetching).toMatchObject({ current_amount: 1500 });
});

test.each([
  ['cook_speed', { order_id: 88, member_id: 8, action: 'join', delta_seconds: 60 }],
  ['cook_seat_sync', { seat: cookingSeat(2, ME, 88) }],
] as const)('a panel that a %s overtakes is asked for again', async (event, push) => {
  await enter();
  const host = benchOverlayHost(await open());
  room.answers['cooking/panel'] = [slowly(ok(panel())), ok(panel({ remain_seconds: 30 }))];
  const fetching = host.fetchPanel();
  room.push(event, push);
  await room.game.play(4);
  expect(await fetching).toMatchObject({ remain_seconds: 30 });
});

test('in a busy room, where news overtakes each panel, a tool still learns what was added', async () => {
  await enter();
  const station = await open();
  room.answers['cooking/panel'] = slowly(ok(panel({ plate_id: 2 })), 1500);
  void station.bench.view?.openOverlay('plate');
  for (const remain_seconds of [89, 88, 87, 86]) {
    room.push('cook_seat_sync', { seat: cookingSeat(2, ME, 88, { remain_seconds }) });
    await room.game.play(1);
  }
  expect(room.toasts).toEqual(['本单已添加过盘子']);
});

test('when the panel is silent, a tool soon opens with what was known', async () => {
  await enter();
  const station = await open();
  room.answers['cooking/panel'] = () => new Promise(() => {});
  await room.tap('Plates');
  await room.game.play(5);
  expect(station.bench.view?.activeOverlayKind).toBe('plate');
});

test('an overlay stays open while the station reads its order again, and closes with the order', async () => {
  await enter();
  const station = await open();
  await station.bench.view?.openOverlay('plate');
  await station.refreshOpenData();
  expect(station.bench.view?.activeOverlayKind).toBe('plate');
  room.answers['cooking/panel'] = ok(panel({ order_id: 89 }));
  room.push('cook_seat_sync', { seat: cookingSeat(2, ME, 89) });
  await room.game.play(0.5);
  expect(station.bench.view?.activeOverlayKind).toBeNull();
  await station.bench.view?.openOverlay('plate');
  station.notifyOrderReleased(89);
  expect(station.bench.view?.activeOverlayKind).toBeNull();
});

test('an open overlay covers the countdown of an event, which goes on beneath it', async () => {
  await enter();
  const station = await open();
  const { eventCards } = station.frame;
  const expire_at = Math.floor(Date.now() / 1000) + 12;
  room.push('cook_event', { mic_num: 2, order_id: 88, event_type: 1, event_id: 5, expire_at });
  await station.bench.view?.openOverlay('plate');
  await room.game.play(4);
  expect(eventCards.opacity).toBe(0);
  await room.tap('BtnClose', station.bench.view?.node);
  expect([eventCards.opacity, textsIn(eventCards).at(-1)]).toEqual([255, expect.stringMatching(/00:0[78]$/)]);
});

test('the demo’s events take turns and send nothing', async () => {
  await enter();
  const station = await open({ useDemo: true, hasOrder: true, demoPersonalEvent: true, orderAmount: 1000 });
  await room.tap('HitArea');
  await room.game.play(6);
  expect(station.events.pending?.type).toBe('oil');
  expect(room.labels().EarnValue).toBe('1,020 元');
  expect(room.asked.filter(({ path }) => path.includes('cooking/event'))).toEqual([]);
});
