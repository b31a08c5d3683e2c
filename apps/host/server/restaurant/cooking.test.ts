/*
 * Plays orders through the restaurant's routes as several clients of one server, and checks the
 * answers, the pushes, the bags and the revenue that result. A test claims an order or wishes for
 * one, lets seconds go by with `pass`, then acts on the pot or waits for the settlement. Time ties
 * the steps together: a request first lets the pots catch up with the clock, so the expected
 * amounts and remaining seconds hold just for the exact waits before them. Wishes bring about
 * events, stocks and endings on demand, and the amounts are whole coins, rounded.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { type Fields, numberOf, recordOf, recordsOf } from '#framework/core/helpers/record';
import {
  isActivelyCooking,
  mapPlateRows,
  mapRareFishRows,
  mapSeasoningRows,
  shouldShowPotDish,
} from '#games/restaurant/bench/CookAddOverlay';
import { MicCookType } from '#games/restaurant/mic/MicCookType';
import { MicModel } from '#games/restaurant/mic/MicModel';
import {
  type Client,
  deputy,
  enter,
  freshServerEachTest,
  leader,
  niece,
  partner,
  pass,
  rival,
} from './kitchenFixture';

// The first order of the board: 12 salmon in 90 seconds, 5 of which the deputy on the mic saves the leader.
const SALMON = 11;
/**
 * Twelve salmon at 120 coins each, before a plate, a rare fish or an event raises it.
 */
const BASE = 1440;

let me: Client;
// Must stay ahead of the hook below: Vitest runs `beforeEach` hooks in the order of their
// registration, and the leader has to enter the server that this call sets up.
freshServerEachTest();
beforeEach(() => {
  me = enter(leader);
});

/**
 * The defaults are evaluated at each call, so a bare `claim()` takes what stands first on the
 * board at that moment, for the client that the hook has just entered.
 */
const claim = (client = me, order = client.board()[0]!, more?: Fields) =>
  client.post('orders/claim', { order_id: Number(order.id), ...more });
const salmon = () => me.bag().find(({ id }) => id === String(SALMON))?.stock ?? 0;
/**
 * The first seat of the latest sync. A move between two stoves reports the new seat first and the
 * one left behind second.
 */
const lastSeat = () => recordsOf(me.heard('cook_seat_sync').at(-1), 'seats')[0];

test('an order is claimed, cooks from the bag, is settled once, and its stove and slot become free', () => {
  const watcher = enter(niece);
  const revenue = numberOf(me.center('family'), 'today_revenue');
  expect(new Set(me.board().map(({ cookType }) => cookType)).size).toBe(5);
  // Drops the pushes so far, so that the list below holds just what the claim caused.
  me.news();
  const { order_id, ...answer } = claim();
  expect(answer).toMatchObject({ auto_open_cooking_panel: true, remain_seconds: 85 });
  expect(me.news()).toEqual(['MIC_CHANGE', 'cook_seat_sync', 'cook_speed']);

  // After 40.5 of 85 seconds, 44.5 are left, which the clock rounds up to 45. By then floor(12 *
  // 40.5 / 85) + 1 = 6 fish are in the pot, so the bag has gone from 60 to 54.
  pass(40.5);
  const now = { order_id, remain_seconds: 45, server_ts: Date.now() };
  const seats = recordsOf(watcher.get('cooking/room_seats'), 'seats');
  expect(seats.map(({ cook_state }) => cook_state)).toEqual(['cooking', ...Array(7).fill('idle')]);
  const asGuest = watcher.get('cooking/panel', { target_id: leader.member_id });
  // The cook's panel, a relative's look at it, the seat and the hub have to agree on one clock, or
  // the client would show different countdowns for the same pot.
  expect([me.panel(), asGuest, seats[0], me.center('my_order')]).toMatchObject([now, now, now, now]);
  expect(watcher.get('center/home', { member_id: leader.member_id }).my_order).toMatchObject(now);
  expect([isActivelyCooking(me.panel()), shouldShowPotDish(me.panel())]).toEqual([true, true]);
  expect([me.board()[0]?.isMine, watcher.board()[0]?.isMine, watcher.panel()]).toEqual([true, false, {}]);
  expect(salmon()).toBe(54);

  // Between two ticks of the clock, the request itself finishes the order.
  pass(44.4);
  me.news();
  pass(0.1);
  expect(me.center('my_order')).toEqual({});
  expect(me.settlement()).toMatchObject({ outcome: 'normal', finalAmount: BASE, rarity: 'normal' });
  expect(me.news()).toEqual(['order_finished', 'cook_seat_sync', 'mic_release', 'revenue_fly']);
  expect(me.board()[0]).toMatchObject({ state: 'preparing', remainSec: 20 });
  // Covers both the 20 seconds in which the slot prepares its next order and the release of the
  // stove, after which the cook sits on stool 18.
  pass(60);
  // `toMatchObject` also compares the lengths of arrays, so a second finish or a second payment
  // would fail here.
  expect(watcher.heard('order_finished')).toMatchObject([{ to_member_id: leader.member_id, mic_num: 1 }]);
  expect(watcher.heard('revenue_fly')).toMatchObject([{ family_amount: revenue + BASE }]);
  expect([salmon(), me.seat(), me.board()[0]?.state]).toEqual([48, 18, 'ready']);
  expect(me.center('me')).toMatchObject({ today_revenue: BASE, total_finished_orders: 1 });
});

test('a cook without a free stove confirms, waits without losing time, and sits down after its release', () => {
  me.wish('cook', { who: 'relative', cook_type: MicCookType.Steam });
  const order = me.board().find(({ cookType, claimed }) => cookType === MicCookType.Steam && !claimed)!;
  // The code that asks for confirmation. The empty panel after it shows that asking has claimed
  // nothing yet.
  expect(me.send('orders/claim', { order_id: order.id }).code).toBe(5545);
  expect(me.panel()).toEqual({});
  const { remain_seconds } = claim(me, order, { confirm: true });
  // A stove of another kind doesn't cook the dish: the cook may sit there, but the order stays
  // paused.
  me.mic('apply', { mic_num: 1 });
  expect(lastSeat()).toMatchObject({ cook_state: 'paused', mic_num: 1 });
  me.wish('finish', { who: 'relative' });
  // The relative's order is done, yet the stove counts as taken until its release is over.
  expect(() => me.mic('jump', { mic_num: 7 })).toThrow('有人');
  pass(60);
  // Only a pot with a stove gets time in `advance`, so a minute of waiting leaves the clock where
  // the claim put it.
  expect(me.center('my_order')).toMatchObject({ state: 8, remain_seconds });
  me.mic('jump', { mic_num: 7 });
  expect(me.heard('cook_seat_sync').at(-1)?.seats).toMatchObject([
    { cook_state: 'cooking' },
    { cook_state: 'idle' },
  ]);
  pass(10);
  expect(me.panel()).toMatchObject({ state: 2, remain_seconds: Number(remain_seconds) - 10 });
});

test('the next order of the same kind keeps the stove; without a free stool its release ends off the mic', () => {
  me.wish('finish');
  me.wish('cook', { cook_type: MicCookType.Fry });
  pass(20);
  expect([me.seat(), me.panel().state]).toEqual([1, 2]);
  me.wish('full_house');
  me.wish('finish');
  pass(15);
  // The first release is cancelled by the next order of the same kind. The second runs to its end
  // and, as the full house leaves no stool, takes the cook off the mic.
  expect(me.heard('mic_release').map(({ action }) => action)).toEqual([
    'start',
    'cancel',
    'start',
    'off_no_hang',
  ]);
  expect(me.seat()).toBeUndefined();
});

test('an invited friend on the mic shortens the order for as long as they stay', () => {
  const { order_id } = claim();
  me.post('cooking/invite', { order_id, target_id: partner.member_id });
  expect(me.get('cooking/invite_list').list).toContainEqual(
    expect.objectContaining({ nickname: partner.nickname, relation: 'cp', invited: true }),
  );
  pass(3);
  // The deputy's 5 seconds and the friend's 10 shorten 90 to 75, and 3 have passed. When the
  // friend leaves, the span is 85 again and the same 3 seconds count, hence 82 below.
  const sped = { remain_seconds: 72, speed: { total_reduced_seconds: 15 } };
  expect([me.heard('cook_speed').at(-1), me.panel()]).toMatchObject([sped, sped]);
  me.mic('off', { target_id: partner.uid });
  expect(me.heard('cook_speed').at(-1)).toMatchObject({ remain_seconds: 82, speed: { members: [{}] } });
});

test('an event pays once, to its own cook, in time; a flip that nothing asked for pays nothing', () => {
  me.wish('event', { kind: 'oil' });
  const { event_id, order_id } = me.heard('cook_event')[0]!;
  expect(me.panel().event).toMatchObject({ event_id, event_type: 2 });
  // Naming the leader in the body doesn't help the niece: the order has to belong to the sender.
  expect(
    enter(niece).send('cooking/event', { order_id, event_id, member_id: leader.member_id }).code,
  ).not.toBe(0);
  // An unasked flip is accepted, not refused, but adds nothing.
  expect(me.onOrder('cooking/event', { event_id: 0, event_type: 1 }).delta).toBe(0);
  // 3 percent of 1440 is 43.2, rounded to 43. The answer and the push must carry the same change.
  const change = { current_amount: 1483, delta: 43 };
  expect([me.onOrder('cooking/event', { event_id }), ...me.heard('cook_amount')]).toMatchObject([
    change,
    change,
  ]);
  expect(lastSeat()).toMatchObject({ has_personal_event: false, current_amount: 1483 });
  expect(() => me.onOrder('cooking/event', { event_id })).toThrow('已结束');

  me.wish('event', { kind: 'flip' });
  pass(15);
  expect(() => me.onOrder('cooking/event', me.heard('cook_event')[1])).toThrow('已结束');
  expect(me.center('my_order').expect_amount).toBe(1483);
});

test('only another member can answer a rescue, once, and both gain', () => {
  const helper = enter(niece);
  const earned = numberOf(helper.center('me'), 'today_revenue');
  me.wish('event', { kind: 'rescue' });
  const call = helper.heard('cook_rescue')[0]!;
  expect(recordsOf(helper.get('cooking/room_seats'), 'seats')[0]?.rescue).toMatchObject({
    event_id: call.event_id,
  });
  // The cook can't answer their own call for help, by neither route.
  for (const route of ['cooking/rescue', 'cooking/event']) expect(me.send(route, call).code).not.toBe(0);
  // 5 percent of the current amount: 72 of 1440. The second rescue below starts from 1512, and
  // 75.6 is rounded to 76.
  expect(helper.post('cooking/rescue', call)).toEqual({ bonus_amount: 72, current_amount: BASE + 72 });
  expect(helper.send('cooking/rescue', call).error).toContain('来晚了');
  expect(me.heard('cook_rescue').map(({ state }) => state)).toEqual(['ask', 'done']);
  expect([me, helper].map((client) => Boolean(client.heard('cook_amount')[0]?.tips))).toEqual([true, false]);
  expect(helper.center('me').today_revenue).toBe(earned + 72);

  me.wish('event', { kind: 'rescue' });
  me.onOrder('cooking/rescue_invite', { ...me.heard('cook_rescue').at(-1), target_id: deputy.member_id });
  pass(3);
  expect(me.panel().current_amount).toBe(BASE + 72 + 76);
});

test('plate, seasoning and rare fish each leave the stock once, and a refusal takes nothing', () => {
  claim();
  const add = (what: string, body: Fields) =>
    me.send(`cooking/${what}`, { order_id: me.panel().order_id, ...body });
  const fish = (...items: [number, number][]) =>
    add('fish', { items: items.map(([fish_id, qty]) => ({ fish_id, qty })) });
  expect(add('plate', { plate_id: 103 }).data).toEqual({ current_amount: 1584, delta: 144 });
  expect(add('seasoning', { seasoning_id: 202 }).code).toBe(0);
  const before = me.panel();
  expect(add('seasoning', { seasoning_id: 201 }).code).toBe(5550);
  // Each of these fails for its own reason: a second plate, more rainbow salmon than the one in
  // stock, one fish split over two rows that together exceed the stock of three, a negative count,
  // a fish that isn't rare, and an empty list. The panel must then equal the earlier one, so a
  // list that is partly valid takes nothing either.
  const refused = [
    add('plate', { plate_id: 101 }),
    ...[fish([21, 1], [22, 2]), fish([21, 2], [21, 2]), fish([21, -1]), fish([SALMON, 1]), fish()],
  ];
  expect(refused.filter(({ code }) => code === 0)).toEqual([]);
  expect(me.panel()).toEqual(before);

  // 100 and 500 percent are counted from the base amount, not from the 1584 that the plate has
  // made of it: 8640 is added, which gives 10224.
  expect(fish([21, 1], [22, 1]).data).toMatchObject({ delta: BASE * 6, current_amount: 1584 + BASE * 6 });
  const panel = me.panel();
  expect(mapPlateRows(recordsOf(panel, 'plates')).map(({ quantity }) => quantity)).toEqual([2, 2, 1]);
  expect(mapSeasoningRows(recordsOf(panel, 'seasonings'))[1]).toMatchObject({ quantity: 1, used: true });
  expect(mapRareFishRows(panel)).toMatchObject([
    { stock: 2, remainQuota: 4, added: 1 },
    { stock: 0, remainQuota: 2, added: 1 },
  ]);
  // With nine of each in stock, only the quota can refuse. One of each is in already, so 5 and 3
  // are one too many, while 4 and 2 fill the limits of 5 and 3 exactly.
  me.wish('stock', { count: 9 });
  expect([fish([21, 5]), fish([22, 3]), fish([21, 4], [22, 2])].map(({ code }) => code === 0)).toEqual([
    false,
    false,
    true,
  ]);
});

test("the settlement tells the dish's story: its ending, what was lost, what made it dearer and who helped", () => {
  const helper = enter(niece);
  claim();
  me.onOrder('cooking/plate', { plate_id: 103 });
  me.onOrder('cooking/seasoning', { seasoning_id: 202 });
  me.onOrder('cooking/fish', { items: [{ fish_id: 21, qty: 2 }] });
  me.wish('event', { kind: 'rescue' });
  helper.post('cooking/rescue', me.heard('cook_rescue')[0]);
  const { current_amount } = me.panel();
  me.room('mute', { muted: true });
  me.wish('finish', { ending: 'normal' });
  const { finalAmount, rarity, details = [] } = me.settlement() ?? {};
  expect(details.map(({ label, value, sub }) => `${label} ${value} ${sub}`)).toEqual([
    '加了芥末 无变化 味道刚刚好，下次再碰碰运气',
    '闭麦打折 -20% 烹饪期间闭麦，顾客耐心下降',
    '用了金边盘 +144 大师摆盘，客人先拍了照',
    '加了稀有鱼 +2880 至尊三文鱼×2',
    '有人来救场 +223 多亏了糖糖',
    '好友在麦上 快了5秒 阿柚陪你一起做菜',
  ]);
  // 1440 + 144 + 2880 = 4464, and the rescue adds 5 percent of that, 223, to make 4687. The muted
  // mic then takes 20 percent: 3749.6, rounded to 3750.
  expect([rarity, current_amount, finalAmount]).toEqual(['premium', 4687, 3750]);
});

test('a pot without fish stands still, says so once, and goes on when there are fish again', () => {
  me.wish('stock', { id: SALMON, count: 3 });
  claim();
  // Three of twelve fish carry the pot to a quarter of 85 seconds, 21.25, and there it stays. The
  // push comes once, because `setOutOfFish` acts only when the state changes.
  pass(300);
  expect(me.heard('cook_stock_empty')).toMatchObject([
    { title: '鱼用完啦', to_member_id: leader.member_id, remain_put_back: 2 },
  ]);
  expect(me.panel()).toMatchObject({ state: 2, remain_seconds: 0, pot_qty: 0, cooked_count: 3 });
  me.wish('fish');
  pass(1);
  // 63.75 seconds are left, shown as 64. The second that passed isn't counted, since the pot was
  // still marked as out of fish when it began.
  expect(me.heard('cook_speed').at(-1)?.remain_seconds).toBe(64);
  pass(64);
  expect([me.settlement()?.finalAmount, salmon()]).toEqual([BASE, 30 - 9]);
});

test('an order that is put back keeps its progress for a relative; the third time it is abandoned', () => {
  const { order_id } = claim();
  // Twice 45 seconds finish the dish only if the first 45 survive the change of cook.
  pass(45);
  expect(me.onOrder('orders/put_back')).toMatchObject({ new_state: 'unclaimed', remain_put_back: 1 });
  expect(lastSeat()).toMatchObject({ cook_state: 'idle' });
  me.wish('take_over');
  pass(45);
  expect(me.heard('order_finished')).toMatchObject([{ order_id, to_member_id: deputy.member_id }]);
  expect(me.center('me').today_revenue).toBe(0);

  const order = me.board()[1]!;
  // `map` runs the rounds in turn. The claim is there for its effect, and its answer is truthy, so
  // the result is the state after each return.
  const ends = [1, 2, 3].map(() => claim(me, order) && me.onOrder('orders/put_back').new_state);
  expect(ends).toEqual(['unclaimed', 'unclaimed', 'abandoned']);
  expect(me.board('expired')).toMatchObject([
    { id: order.id, invalidStatus: 'abandoned', invalidMember: { nickname: leader.nickname } },
  ]);
});

test('the leader deletes an order, and the others expire', () => {
  me.post('orders/delete', { order_id: me.board()[2]?.id });
  expect(me.board()[2]).toMatchObject({ state: 'preparing', remainSec: 3600 });
  pass(1800);
  // The deleted order comes last: the eight others ran out after it.
  expect(me.board('expired').map(({ invalidStatus }) => invalidStatus)).toEqual([
    ...Array(8).fill('expired'),
    'deleted',
  ]);
});

test.each([
  ['a second order', leader, 'claim', 1, '已有'],
  ['a claimed order', niece, 'claim', 0, '已被认领'],
  ["a guest's claim", rival, 'claim', 1, '本家族'],
  ["putting back another's order", niece, 'put_back', 0, '不是你的'],
  ["a member's deleting", niece, 'delete', 1, '仅族长'],
  ['deleting a claimed order', leader, 'delete', 0, '已被认领'],
])('%s is refused and changes nothing', (_, person, route, slot, error) => {
  claim();
  const before = me.board();
  // The body claims to come from the leader, so a refusal shows that the server goes by who sends
  // the request.
  const body = { order_id: before[slot]?.id, family_id: 1187, member_id: leader.member_id };
  expect(enter(person).send(`orders/${route}`, body).error).toContain(error);
  expect(me.board()).toEqual(before);
});

test.each([
  ['normal', 'normal', BASE, undefined, BASE],
  ['dark', 'hospital', 0, undefined, 0],
  ['premium', 'premium_recipe', BASE, 'recipe_sell', BASE * 3],
  ['burst', 'burst_queue', BASE, 'burst_deliver', BASE + 1200],
])(
  'the ending "%s" pays what hub and history say, and no extra twice',
  (ending, outcome, finalAmount, route, total) => {
    me.wish('ending', { ending });
    const { order_id } = claim();
    pass(85);
    expect(me.settlement()).toMatchObject({ outcome, finalAmount });
    // Both extras are tried twice, whatever the ending. What remains is the one that fits it, a
    // single time, or nothing.
    const paid = ['recipe_sell', 'burst_deliver', 'recipe_sell', 'burst_deliver'].filter(
      (name) => me.send(`cooking/${name}`, { order_id }).code === 0,
    );
    expect(paid).toEqual(route ? [route] : []);
    expect(me.center('me').today_revenue).toBe(total);
    expect(me.get('center/history').list).toMatchObject([{ order_id, final_amount: total, fish_count: 12 }]);
  },
);

test('a burst without fish fails, and works once there are some', () => {
  const { order_id } = claim();
  me.wish('finish', { ending: 'burst' });
  // The delivery takes ten salmon, worth 1200, so nine are one short. The wish adds 30, and 39 -
  // 10 leaves the 29 below.
  me.wish('stock', { id: SALMON, count: 9 });
  expect(me.send('cooking/burst_deliver', { order_id }).error).toContain('不足');
  me.wish('fish');
  expect([me.post('cooking/burst_deliver', { order_id }).extra_amount, salmon()]).toEqual([1200, 29]);
});

test('a mute while cooking, a crisis and a bug come off one after the other, and are listed', () => {
  claim();
  me.room('deed', { deed: 'mute' });
  // The mute is noticed when the pot simmers, so time must pass before it is lifted. Once noticed,
  // it stays with the order.
  pass(1);
  me.room('mute', { muted: false });
  for (const wish of ['crisis', 'bug', 'catch'] as const) me.wish(wish);
  pass(84);
  expect(me.settlement()?.details.map(({ icon, value }) => `${icon} ${value}`)).toEqual([
    'timeout -20%',
    'rating 营业额-50%',
    'bug 营业额-20%',
    'cleared 快了5秒',
  ]);
  // The cuts multiply in turn: 1440 to 1152, to 576, to 460.8, rounded to 461. One catch has
  // lowered the bug's share from 30 percent to 20.
  expect(me.settlement()?.finalAmount).toBe(461);
});

test('finished orders open stoves, and a smaller kitchen unseats who sat on one', () => {
  const seatsShown = () =>
    MicModel.projectSeats(
      recordOf(me.pushes.filter(({ msgType }) => msgType === 'ROOM_INFO_CHANGE').at(-1), 'room'),
    ).length;
  me.wish('stoves', { count: 16 });
  me.mic('apply', { mic_num: 16 });
  // The eight stools come on top of the stoves: 16 + 8 here, 10 + 8 below, where mic 16 is no
  // longer open.
  expect(seatsShown()).toBe(24);
  me.wish('stoves', { count: 10 });
  expect([seatsShown(), me.seat()]).toEqual([18, undefined]);
});

test('the seat that is pushed when a bug expires has the clock of that moment', () => {
  me.wish('bug');
  const stove = me.seat();
  // Away from the stove the pot stands still while the bug grows 100 seconds old, so that it
  // expires during the jump below but the dish isn't done by then.
  me.mic('jump', { mic_num: 18 });
  pass(100);
  me.mic('jump', { mic_num: stove });
  const left = numberOf(me.panel(), 'remain_seconds');
  // As after the machine has slept: no second was counted meanwhile.
  vi.setSystemTime(Date.now() + 40_000);
  // This one request has to catch up on 40 seconds. `advance` moves the pots before it ends the
  // bug, otherwise the pushed seat would still show the old clock.
  me.panel();
  expect(me.heard('cook_seat_sync').at(-1)).toMatchObject({
    seats: [{ cook_state: 'cooking', remain_seconds: left - 40 }],
  });
});
