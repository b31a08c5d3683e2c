import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { ok, slowly } from '#framework/core/gameFixture';
import type { Fields } from '#framework/core/helpers/record';
import { Haptics } from '#framework/ui/Haptics';
import { dataCenter } from '#games/restaurant/models';
import type { RestaurantPushEvent } from '#games/restaurant/session/RestaurantPushEvent';
import { RestaurantSfx } from '#games/restaurant/sound/RestaurantSfx';
import { AYOU, cookingSeat, DOUDOU, ME, roomWith } from '#games/restaurant/testing/madeUpRoom';
import { type RoomFixture, startRoom } from '#games/restaurant/testing/roomFixture';
import { COOK_EVENT_TIP_CHANGED, COOK_STOCK_EMPTY_IDLE, MIC_RELEASE_OFF } from './CookEventModel';
import { COOK_SEAT_ROOM_EVENT } from './CookSeatRoomModel';
import { refreshCookRoomSeats } from './refreshCookRoomSeats';

type Push = [RestaurantPushEvent, Fields];

let room: RoomFixture;
const alerts = () => vi.mocked(Haptics.eventAlert).mock.calls.length;

// The viewer cooks order 88 on seat 2, a relative order 99 on seat 3, and another one chats.
beforeEach(async () => {
  room = await startRoom({}, { room: roomWith({ 2: ME, 3: AYOU, 17: DOUDOU }) });
  room.push('cook_seat_sync', { seats: [cookingSeat(2, ME, 88), cookingSeat(3, AYOU, 99)] });
  RestaurantSfx.instance.setPlaybackAllowed(true);
  vi.spyOn(Haptics, 'eventAlert').mockReturnValue();
});
afterEach(() => room.game.dispose());

const events = () => dataCenter().cookEvent;
const stoves = () => dataCenter().cookSeatRoom;
const tips = () =>
  events()
    .tips.map(({ micNum, type }) => `${micNum} ${type}`)
    .sort();
const cooks = () =>
  stoves().seats.map(({ micNum, memberId, orderId }) => `${micNum}: ${memberId} cooks ${orderId}`);
const send = (...pushes: Push[]) => {
  for (const push of pushes) room.push(...push);
};

const flip = (more: Fields = {}): Push => ['cook_event', { event_type: 1, event_id: 11, ...more }];
const rescue = (more: Fields = {}): Push => ['cook_rescue', { event_id: 31, order_id: 88, ...more }];
const bug = (more: Fields = {}): Push => ['bug_card', { event_id: 51, order_id: 88, ...more }];
const ownSeat = (more: Fields): Push => ['cook_seat_sync', { seat: cookingSeat(2, ME, 88, more) }];

describe('tips', () => {
  test.each<[string, Push[], string[], number]>([
    ['an event goes to its order', [flip({ orderId: '99', event_type: '3' })], ['3 fire_down'], 1],
    ['an event goes to its cook', [flip({ from_member: { member_id: 8 } })], ['3 flip'], 1],
    ['also if another field has 0', [flip({ member_id: 0, target_member_id: 8 })], ['3 flip'], 1],
    ["an event without a cook is the viewer's", [flip()], ['2 flip'], 1],
    ["so is one for the viewer's encrypted id", [flip({ member_id: ME.id })], ['2 flip'], 1],
    ["an event of a cook without a seat isn't", [flip({ member_id: 55 })], [], 0],
    ['whichever field names them', [flip({ from_member: { member_id: 55 } })], [], 0],
    ['nor is their bug', [bug({ order_id: 1, target_member_id: 55 })], [], 0],
    ['nor a rescue without a cook', [rescue({ order_id: null })], [], 0],
    ['"fuel" is no event', [flip({ event_type: 'fuel' })], [], 0],
    ['who chats has no tip', [flip({ mic_num: 4, member_id: 9 })], [], 0],
    ['a repeat gives no second alert', [rescue(), rescue()], ['2 rescue'], 1],
    ['a new event does', [flip(), flip({ event_id: 12 })], ['2 flip'], 2],
    ['an event shows on one seat', [flip({ mic_num: 4 }), flip({ mic_num: 5 })], ['5 flip'], 1],
    ['a live bug blocks events', [bug(), flip()], ['2 bug'], 1],
    ["an ended one doesn't", [bug({ expire_at: 1 }), flip()], ['2 flip'], 2],
    ['a rescue needs an id', [rescue({ event_id: 0 })], [], 0],
    ['any other state closes a rescue', [rescue(), rescue({ state: 'ASK' })], [], 1],
    ['but no event', [flip(), rescue({ state: 'done' })], ['2 flip'], 1],
    ['three catches end a bug', [bug(), ['bug_progress', { event_id: 51, progress: 3 }]], [], 1],
    [
      'unless more are needed',
      [bug(), ['bug_progress', { event_id: 51, progress: 3, need: 5 }]],
      ['2 bug'],
      1,
    ],
    ['an ended card ends only its bug', [bug(), bug({ event_id: 52, state: 'DONE' })], ['2 bug'], 1],
    ["a seat's bug comes before its rescue", [ownSeat({ bug: {}, rescue: { event_id: 1 } })], ['2 bug'], 1],
    ['a cooking seat keeps its event', [flip(), ownSeat({})], ['2 flip'], 1],
    ['until it says that there is none', [flip(), ownSeat({ has_personal_event: false })], [], 1],
    ['which leaves a bug', [bug(), ownSeat({ has_personal_event: false })], ['2 bug'], 1],
    ['an idle seat has no tip', [bug(), ownSeat({ cook_state: 'IDLE' })], [], 1],
    ["an order's end clears its tip", [bug(), ['order_finished', { order_id: 88 }]], [], 1],
    ["but not the next cook's", [bug(), ['order_finished', { order_id: 87, mic_num: 2 }]], ['2 bug'], 1],
  ])('%s', (_, pushes, expected, alertCount) => {
    send(...pushes);
    expect([tips(), alerts()]).toEqual([expected, alertCount]);
  });

  test('a silenced room has no alert', () => {
    RestaurantSfx.instance.setPlaybackAllowed(false);
    send(flip());
    expect([tips(), alerts()]).toEqual([['2 flip'], 0]);
  });

  test.each<[string, () => Push, number]>([
    ['an event', () => flip(), 15],
    ['a rescue', () => rescue(), 30],
    ['an event with an end in seconds', () => flip({ expire_at: Date.now() / 1000 + 4 }), 4],
    ['a bug with an end in milliseconds', () => bug({ expireAt: Date.now() + 6000 }), 6],
  ])('%s ends by itself', async (_, push, seconds) => {
    send(push());
    await room.game.play(seconds - 0.1);
    expect(tips()).toHaveLength(1);
    await room.game.play(0.2);
    expect(tips()).toEqual([]);
  });

  test('what is told again keeps its end, and all that the repeat leaves out', async () => {
    const card = { eventId: 51, targetMemberId: 8, attacker_nickname: '捣蛋鬼', progress: 1 };
    events().applyBugCardFromChat(card, { chatMsg: { member: { nickname: '阿柚', avatar: 'a.png' } } });
    send(rescue());
    const [bugBefore, rescueBefore] = events().tips;
    expect(bugBefore).toMatchObject({
      micNum: 3,
      victimNickname: '阿柚',
      victimAvatarUrl: 'a.png',
      catchCount: 1,
    });
    expect(rescueBefore?.helpType).toBe(2);
    await room.game.play(5);
    const seats = [
      cookingSeat(3, AYOU, 99, { bug: { progress: 0 } }),
      cookingSeat(2, ME, 88, { rescue: { event_type: 3 } }),
    ];
    room.push('cook_seat_sync', { seats });
    expect(events().tips).toEqual([
      { ...bugBefore, orderId: '99' },
      { ...rescueBefore, memberId: '7', helpType: 3 },
    ]);
  });

  test.each([
    ['moves', { 5: ME, 3: AYOU }, ['3 oil', '5 flip']],
    ['swaps seats with another', { 3: ME, 2: AYOU }, ['2 oil', '3 flip']],
    ['sits down to chat', { 18: ME, 3: AYOU }, ['3 oil']],
  ])('when a cook %s, the tips follow in one silent change', async (_, seated, expected) => {
    send(flip({ member_id: 7 }), flip({ member_id: 8, event_id: 12, event_type: 2 }));
    const changed = vi.fn();
    events().on(COOK_EVENT_TIP_CHANGED, changed);
    room.roomPush('MIC_CHANGE', { room: roomWith(seated) });
    await room.game.play(0.1);
    expect([tips(), changed.mock.calls, alerts()]).toEqual([expected, [[undefined]], 2]);
  });

  test("a panel's event becomes a tip without an alert, and its push is then no news", () => {
    events().applyPanelEvent({ event_type: 1, event_id: 11 }, { orderId: 99, memberId: '8' });
    expect(tips()).toEqual(['3 flip']);
    send(flip({ order_id: 99 }));
    expect([tips(), alerts()]).toEqual([['3 flip'], 0]);
  });

  test('an answered event never returns, even after a re-enter, but the same id of another order shows', () => {
    send(flip({ order_id: 88 }));
    events().markAnswered('88', '11');
    expect(tips()).toEqual([]);
    events().reset();
    send(flip({ order_id: 88 }), flip());
    events().applyPanelEvent({ event_type: 1, event_id: 11 }, { orderId: 88 });
    expect(tips()).toEqual([]);
    send(flip({ order_id: 99 }), flip({ order_id: 88, event_id: 12 }));
    expect(tips()).toEqual(['2 flip', '3 flip']);
  });

  test.each<[{ eventId?: number; micNum?: number }, string[]]>([
    [{ eventId: 52, micNum: 2 }, ['2 bug', '4 flip']],
    [{ eventId: 1, micNum: 2 }, ['3 bug', '4 flip']],
    [{ eventId: 11, micNum: 4 }, ['2 bug', '3 bug', '4 flip']],
  ])('a caught bug %j is found by its id, else by its seat', (caught, left) => {
    send(bug(), bug({ event_id: 52, order_id: 99 }), flip({ mic_num: 4 }));
    events().clearBugTip(caught);
    expect(tips()).toEqual(left);
  });

  test('a tip that has ended is cleared by whoever reads it before its timer', () => {
    send(flip({ expire_at: Date.now() }));
    const changed = vi.fn();
    events().on(COOK_EVENT_TIP_CHANGED, changed);
    expect([events().getTip(2), tips(), changed.mock.calls]).toEqual([null, [], [[{ micNum: 2 }]]]);
  });
});

test('a member has one release countdown, which ends on time or at the word of the server', async () => {
  const releases = () => [2, 3, 5].filter((micNum) => events().getRelease(micNum));
  const start = (mic_num: number, member_id: number, seconds: number) =>
    room.push('mic_release', {
      action: 'start',
      mic_num,
      member_id,
      release_at: Date.now() + seconds * 1000,
    });
  const takenOff = vi.fn();
  events().on(MIC_RELEASE_OFF, takenOff);
  start(2, 7, 10);
  start(5, 7, 10);
  start(2, 7, -1);
  start(3, 8, 2);
  expect(releases()).toEqual([3, 5]);
  await room.game.play(2.1);
  expect(releases()).toEqual([5]);
  room.push('mic_release', { action: 'off_no_hang', member_id: 7 });
  expect([releases(), takenOff.mock.calls.length]).toEqual([[], 1]);
});

test('an order waits for fish until it ends, whatever other orders do', () => {
  const changed = vi.fn();
  events().on(COOK_STOCK_EMPTY_IDLE, changed);
  for (const orderId of [88, ' 88 ', '0']) events().markStockEmptyIdle(orderId);
  room.push('order_finished', { order_id: 99 });
  expect([88, 99, undefined].map((id) => events().isStockEmptyIdle(id))).toEqual([true, false, true]);
  room.push('order_finished', { order_id: 88 });
  expect(changed.mock.calls.flat()).toEqual([true, false].map((idle) => ({ orderId: '88', idle })));
});

describe('who cooks', () => {
  test.each<[string, Fields, string[], number]>([
    ['a cook moves', cookingSeat(5, ME, 77), ['3: 8 cooks 99', '5: 7 cooks 77'], 1],
    ['an order is taken over', cookingSeat(5, DOUDOU, 88), ['3: 8 cooks 99', '5: 9 cooks 88'], 1],
    ['a seat is cleared', { mic_num: 2, member_id: 0, order_id: 0 }, ['3: 8 cooks 99'], 1],
    ['a free seat is cleared', { mic_num: 4 }, ['2: 7 cooks 88', '3: 8 cooks 99'], 0],
    [
      'a seat is found by its cook',
      { seat: { memberId: 8, orderId: 5, micCookType: 3 } },
      ['2: 7 cooks 88', '3: 8 cooks 5'],
      1,
    ],
    [
      'who chats has no stove',
      { seat: { member_id: 9, order_id: 5, mic_cook_type: 1 } },
      ['2: 7 cooks 88', '3: 8 cooks 99'],
      0,
    ],
  ])('%s', (_, payload, expected, changes) => {
    const changed = vi.fn();
    stoves().on(COOK_SEAT_ROOM_EVENT, changed);
    room.push('cook_seat_sync', payload);
    expect([cooks(), changed.mock.calls.length]).toEqual([expected, changes]);
  });

  test('look-ups prefer the stove that cooks, and know idle ones only by order', () => {
    const states = ['paused', 'Cooking', 'bugged', 'idle'];
    const seats = states.map((cook_state, i) => cookingSeat(i + 1, ME, 10 + i, { cook_state, server_ts: 0 }));
    const server_ts = Math.floor(Date.now() / 1000) - 20;
    stoves().applyRoomSeats({ seats, server_ts });
    expect(stoves().findByMemberId(7)).toMatchObject({ micNum: 2, remainAtMs: 1000 * server_ts });
    room.push('cook_seat_sync', { mic_num: 2 });
    expect(stoves().findByMemberId(7)?.micNum).toBe(3);
    expect([stoves().findByOrderId(13)?.micNum, stoves().isCookingActive(4)]).toEqual([4, false]);
  });

  test('a fetch is shared, replaces the seats, and silently brings bugs and rescues into line', async () => {
    send(rescue(), flip({ order_id: 99 }));
    const seats = [cookingSeat(2, ME, 88), cookingSeat(4, AYOU, 70, { member_id: 55, bug: { event_id: 5 } })];
    room.answers.room_seats = [ok({ data: { seats } }), ok([]), { code: 500 }];
    expect(await Promise.all([refreshCookRoomSeats(), refreshCookRoomSeats()])).toEqual([true, true]);
    expect(room.asked).toEqual([
      { path: 'room_seats', sent: { member_id: '7', room_id: '1187', family_id: '1187' } },
    ]);
    // Neither an empty answer nor a failure changes anything.
    expect([await refreshCookRoomSeats(), await refreshCookRoomSeats()]).toEqual([true, false]);
    expect([cooks(), tips(), alerts()]).toEqual([
      ['2: 7 cooks 88', '4: 55 cooks 70'],
      ['3 flip', '4 bug'],
      2,
    ]);
  });

  test('the late answer for a room that was left stays out of the next one', async () => {
    room.answers.room_seats = [slowly(ok([cookingSeat(1, AYOU, 1)])), ok([cookingSeat(5, DOUDOU, 2)])];
    const old = refreshCookRoomSeats();
    room.hostSays('qz_restaurant_reenter_room');
    await room.game.settle();
    await room.answerJoin(roomWith({}, { id: 1190 }));
    const results = await Promise.all([old, refreshCookRoomSeats(), room.game.play(1)]);
    expect([results.slice(0, 2), cooks()]).toEqual([[false, true], ['5: 9 cooks 2']]);
  });
});
