import { afterEach, describe, expect, test, vi } from 'vitest';
import { Game } from '#engine/scene/Game';
import { App } from '#framework/core/App';
import { GFM } from '#framework/core/GFM';
import { ok } from '#framework/core/gameFixture';
import type { Fields } from '#framework/core/helpers/record';
import { CookSeatPopup } from '#games/restaurant/cook/seatPopup/CookSeatPopup';
import { FamilyRole } from '#games/restaurant/core/FamilyRole';
import { NewbieGuidePopup } from '#games/restaurant/guide/NewbieGuidePopup';
import { RestaurantBridge } from '#games/restaurant/host/RestaurantBridge';
import { HubPopup } from '#games/restaurant/hub/HubPopup';
import { handleMicSeatTap } from '#games/restaurant/mic/MicSeatActions';
import type { MicSeatData } from '#games/restaurant/mic/MicSeatData';
import { dataCenter } from '#games/restaurant/models';
import { OrderBoardFlows } from '#games/restaurant/orders/board/OrderBoardFlows';
import { OrderPopup } from '#games/restaurant/orders/board/OrderPopup';
import { heldOrder } from '#games/restaurant/orders/putBack';
import { NewcomerRewardPopup } from '#games/restaurant/rewards/newcomer/NewcomerRewardPopup';
import { GuestBadReviewPopup } from '#games/restaurant/rivals/badReview/GuestBadReviewPopup';
import { ClearCrisisConfirmPopup } from '#games/restaurant/rivals/crisis/ClearCrisisConfirmPopup';
import { ClearCrisisSuccessPopup } from '#games/restaurant/rivals/crisis/ClearCrisisSuccessPopup';
import { GuestPutBugPopup } from '#games/restaurant/rivals/putBug/GuestPutBugPopup';
import { RatingCrisisPopup } from '#games/restaurant/rivals/rating/RatingCrisisPopup';
import { type ShellFixture, startShell } from '#games/restaurant/shell/shellFixture';
import {
  AYOU,
  cookingSeat,
  DOUDOU,
  ME,
  type Member,
  member,
  ROOM_ID,
  roomWith,
} from '#games/restaurant/testing/madeUpRoom';
import { refreshCookRoomSeats } from './cooking/refreshCookRoomSeats';
import { RestaurantSessionService } from './RestaurantSessionService';
import { RESTAURANT_SESSION_REFRESHED } from './sessionEvents';

/** What comes late changes nothing that has come since, and nothing in another room. */

let room: ShellFixture;
afterEach(() => room.game.dispose());

const late =
  (answer: object, ms = 500) =>
  () =>
    new Promise<object>((resolve) => setTimeout(resolve, ms, answer));

const RIVAL_ID = 1190;
const asGuest = { ...ME, family_role: FamilyRole.NONE };
const rivalsRoom = roomWith({}, { id: RIVAL_ID, member_list: [asGuest, AYOU, DOUDOU] });
const says = (name: string) => room.hostSays(`qz_restaurant_${name}`);
const stars = () => room.part('Stars')!.children.filter((star) => star.find('Lit')?.active).length;

/** Leaves, and enters this room as soon as the screens have closed. */
async function goTo(joined: Fields): Promise<void> {
  says('leave_room');
  says('reenter_room');
  while (room.told('qz_restaurant_join_room').length === 0) await room.game.play(0.05);
  await room.answerJoin(joined);
}

describe('a list of the stoves', () => {
  const old = ok({ seats: [cookingSeat(2, ME, 88), cookingSeat(4, DOUDOU, 77, { bug: { event_id: 5 } })] });
  const state = () => [
    ...dataCenter().cookSeatRoom.seats.map(({ micNum, orderId }) => `${micNum}: ${orderId}`),
    ...dataCenter().cookEvent.tips.map(({ micNum, type }) => `${micNum} ${type}`),
  ];

  test.each<[string, () => unknown, string[]]>([
    [
      'a cook',
      () => room.push('cook_seat_sync', { seat: cookingSeat(3, AYOU, 99) }),
      ['2: 88', '4: 77', '3: 99', '4 bug'],
    ],
    ['an empty stove', () => room.push('cook_seat_sync', { mic_num: 2 }), ['4: 77', '4 bug']],
    [
      'a call for help',
      () => room.push('cook_rescue', { mic_num: 2, order_id: 88, event_id: 31 }),
      ['2: 88', '4: 77', '4 bug', '2 rescue'],
    ],
    ['the end of a bug', () => room.push('bug_progress', { event_id: 5, progress: 3 }), ['2: 88', '4: 77']],
    [
      "a catch of the viewer's own",
      () => dataCenter().cookEvent.clearBugTip({ eventId: 5 }),
      ['2: 88', '4: 77'],
    ],
    [
      'a bug that the chat tells of',
      () =>
        dataCenter().cookEvent.applyBugCardFromChat({
          event_id: 6,
          mic_num: 2,
          order_id: 88,
          expire_at: 9e9,
        }),
      ['2: 88', '4: 77', '4 bug', '2 bug'],
    ],
    [
      'an order that was put back',
      async () => {
        const board = { isClosing: false, closeSelf() {}, reload: async () => {}, tellMineCooking() {} };
        new OrderBoardFlows(board).putBack(heldOrder({ id: '88' }));
        const [, options] = room.opened.at(-1) as [string, { onResult(choice: string): void }];
        options.onResult('putBack');
      },
      ['4: 77', '4 bug'],
    ],
  ])("that is late doesn't undo %s", async (_, bringNews, after) => {
    room = await startShell({ room_seats: old, 'orders/put_back': ok({}) });
    room.answers.room_seats = [late(old), late({ code: 1 }, 5000)];
    void refreshCookRoomSeats();
    await room.game.play(0.2);
    bringNews();
    await room.game.play(0.1);
    expect(state()).toEqual(after);
    await room.game.play(0.5);
    expect(state()).toEqual(after);
  });

  test('of a busy kitchen is taken at once, but for what pushes have told of meanwhile', async () => {
    room = await startShell({ room_seats: ok({ seats: [{ mic_num: 5, cook_state: 'idle' }] }) });
    const bugOn = (micNum: number) => ({ event_id: micNum, mic_num: micNum, expire_at: 9e9 });
    const seats = [
      cookingSeat(1, member(10, '阿宁'), 55, { bug: bugOn(1) }),
      cookingSeat(2, ME, 88),
      cookingSeat(4, DOUDOU, 77),
      cookingSeat(5, member(11, '阿宝'), 66, { bug: bugOn(5) }),
    ];
    room.answers.room_seats = late(ok({ seats }), 5000);
    void refreshCookRoomSeats();
    await room.game.play(2);
    room.push('cook_seat_sync', { seat: cookingSeat(3, AYOU, 99) });
    room.push('cook_seat_sync', { mic_num: 2 });
    room.push('bug_card', bugOn(4));
    room.push('bug_progress', { event_id: 1, progress: 3 });
    room.push('bug_progress', { event_id: 5, progress: 1 });
    room.push('cook_amount', { order_id: 77, current_amount: 5 });
    room.push('revenue_fly', { delta: 5 });
    await room.game.play(3.1);
    expect(state()).toEqual(['1: 55', '4: 77', '5: 66', '3: 99', '4 bug', '5 bug']);
  });

  test("neither slows the viewer's order again nor takes its money back", async () => {
    const seats = () => ok({ seats: [cookingSeat(2, ME, 88)] });
    room = await startShell({ room_seats: seats }, { room: roomWith({ 2: ME }) });
    room.answers.room_seats = late(seats());
    void refreshCookRoomSeats();
    await room.game.play(0.2);
    room.push('cook_speed', { order_id: 88, remain_seconds: 30 });
    room.push('cook_amount', { order_id: 88, current_amount: 1500 });
    await room.game.play(1.8);
    expect(room.read('BtnCook')).toEqual(['烹饪中', '1500元', '00:29']);
  });

  test('that a push has overtaken is soon asked for again, since the push may tell less', async () => {
    room = await startShell();
    room.answers.room_seats = late(old);
    void refreshCookRoomSeats();
    room.push('cook_seat_sync', { seat: cookingSeat(4, DOUDOU, 77) });
    await room.game.play(5);
    expect(state()).toEqual(['2: 88', '4: 77', '4 bug']);
  });

  test('that was lost comes by itself, once the line is back', async () => {
    room = await startShell({ room_seats: { code: 1 } });
    await room.game.play(20);
    expect(room.asked.filter(({ path }) => path === 'room_seats').length).toBeLessThan(6);
    room.answers.room_seats = old;
    await room.game.play(30);
    expect([state(), room.toasts]).toEqual([['2: 88', '4: 77', '4 bug'], []]);
  });
});

describe('a rating', () => {
  test.each<[string, () => unknown]>([
    ['that the badge follows', () => dataCenter().restaurant.markRoomUpdated()],
    ['that its tap has asked for', () => room.press('RatingEntry')],
  ])('%s is late and gives no lost stars back', async (_, ask) => {
    room = await startShell({ rating: ok({ star: 5 }) });
    room.answers.rating = [late(ok({ star: 5 })), late(ok({ star: 4 }))];
    await ask();
    await room.game.play(0.2);
    room.push('rating_hint', { scene: 'bad_review', star: 4 });
    for (let i = 0; i < 4; i++) {
      await room.game.play(0.25);
      expect(stars()).toBe(4);
    }
  });
});

test.each([
  ['has its stars, though the server tells no more of them', null, 5],
  ['keeps a review that came meanwhile', 4, 4],
])('when the result of a cleared crisis is closed, the badge %s', async (_, pushed, expected) => {
  const crisis = { rating: ok({ star: 3, crisis: true }), 'pvp/clear_crisis': ok({ star: 5 }) };
  const screens = { RatingCrisisPopup, ClearCrisisConfirmPopup, ClearCrisisSuccessPopup };
  room = await startShell(crisis, { screens });
  for (const button of ['RatingEntry', 'BtnClear', 'BtnConfirm']) {
    await room.tap(button);
    await room.game.play(1);
  }
  if (pushed) room.push('rating_hint', { scene: 'bad_review', star: pushed });
  room.answers.rating = { code: 1 };
  await room.tap('BtnOk');
  await room.game.play(1);
  expect([stars(), App.instance.uiManager.getStackDepth()]).toEqual([expected, 1]);
});

describe('a join', () => {
  const seated = () => dataCenter().mic.seats.flatMap(({ uid, micNum }) => (uid ? [`${micNum} ${uid}`] : []));
  const sitDown = (seats: Partial<Record<number, Member>>) =>
    room.roomPush('MIC_CHANGE', { belong_room_id: ROOM_ID, room: roomWith(seats), member: AYOU });

  test.each<[string, string[]]>([
    ['the same room', ['reenter_room']],
    ['a room that was left', ['leave_room', 'reenter_room']],
  ])(
    'of %s keeps who sits down meanwhile, and the sheet and the chat are set up once',
    async (_, commands) => {
      room = await startShell({}, { room: roomWith({ 2: ME }) });
      commands.forEach(says);
      await room.game.settle();
      sitDown({ 2: ME, 3: AYOU });
      await room.answerJoin(roomWith({ 2: ME }));
      await room.game.play(0.1);
      await room.answerJoin(roomWith({ 2: ME, 3: AYOU }));
      expect([seated(), room.told('qz_restaurant_join_room')]).toEqual([
        ['2 u7', '3 u8'],
        [{ fetchServer: true }, { fetchServer: true }],
      ]);
      expect(room.told('qz_restaurant_sls')).toHaveLength(1);
    },
  );
});

test('of two joins in one stay only the newer counts, also when it is answered first', async () => {
  room = await startShell();
  const session = RestaurantSessionService.instance;
  const joins = [session.refresh()];
  const { requestId } = room.toHost.at(-1)!;
  joins.push(session.refresh());
  await room.answerJoin(roomWith({ 2: ME }));
  const data = { room: roomWith({ 3: AYOU }) };
  room.hostSays('qz_restaurant_join_room_back', { requestId, code: 0, data });
  const [, newer] = await Promise.all(joins);
  expect([dataCenter().mic.seats.filter(({ uid }) => uid).length, session.lastResult]).toEqual([1, newer]);
  expect(dataCenter().mic.seats.find(({ uid }) => uid)?.micNum).toBe(2);
  expect(room.told('qz_restaurant_sls')).toHaveLength(1);
});

test.each([
  ['from outside', null],
  ['from another that was not left', rivalsRoom],
])(
  'entered %s, a busy room is there with the first answer, however slow, and then asked for again',
  async (_, former) => {
    room = await startShell({}, { room: former });
    says('reenter_room');
    await room.game.play(0.1);
    room.roomPush('ENTER_ROOM', { belong_room_id: ROOM_ID, member: DOUDOU });
    for (const seats of [{ 2: ME }, { 2: ME, 3: AYOU }]) {
      await room.game.play(2);
      await room.answerJoin(roomWith(seats));
      await room.game.play(0.1);
      expect(dataCenter().mic.seats.filter(({ uid }) => uid)).toHaveLength(Object.keys(seats).length);
    }
  },
);

test.each([
  ['the first answer', true],
  ['the answer after news', false],
])('a room that was changed without a leave comes, though %s is lost', async (_, isFirst) => {
  room = await startShell({}, { room: rivalsRoom });
  says('reenter_room');
  await room.game.play(0.1);
  room.roomPush('ENTER_ROOM', { belong_room_id: ROOM_ID, member: DOUDOU });
  if (!isFirst) await room.answerJoin(roomWith());
  await room.game.play(8 + 3.1);
  await room.answerJoin(roomWith({ 2: ME }));
  expect(dataCenter().restaurant.roomId).toBe(ROOM_ID);
  expect(dataCenter().mic.seats.filter(({ uid }) => uid)).toHaveLength(1);
  await room.game.play(60);
  expect(room.told('qz_restaurant_join_room')).toHaveLength(isFirst ? 2 : 3);
});

test('the first page of the chat stays, though the join that it follows is asked for again', async () => {
  room = await startShell();
  room.roomPush('CHAT_MESSAGES', { chatMsg: { id: 4, member: AYOU, content: '昨天的' } });
  says('reenter_room');
  await room.game.play(0.1);
  room.roomPush('ENTER_ROOM', { belong_room_id: ROOM_ID, member: DOUDOU });
  await room.answerJoin(roomWith());
  room.hostSays('qz_restaurant_chat_history', { msgs: [{ id: 5, member: AYOU, content: '你好' }] });
  await room.answerJoin(roomWith());
  expect(dataCenter().chat.messages.map(({ id }) => id)).toEqual(['5']);
});

test('an older host answers two joins with one word, and the shell begins anew once', async () => {
  room = await startShell();
  const begins = vi.fn();
  GFM.EventMgr.on(RESTAURANT_SESSION_REFRESHED, begins);
  for (const joins of [1, 2]) {
    says('reenter_room');
    await room.game.play(0.1);
    expect(room.told('qz_restaurant_join_room')).toHaveLength(joins);
  }
  room.hostSays('qz_restaurant_join_room_back', { code: 0, data: { room: roomWith({ 2: ME }) } });
  await room.game.play(0.1);
  expect([dataCenter().mic.seats.filter(({ uid }) => uid).length, begins.mock.calls.length]).toEqual([1, 1]);
});

test('a re-entry that keeps failing is told once to player and host, and empties the kitchen only once', async () => {
  const home = ok({ my_order: { order_id: 88, cook_type: 2, state: 2, remain_seconds: 90 } });
  room = await startShell({ 'center/home': home }, { room: roomWith({ 2: ME }) });
  const kitchen = () => [room.read('BtnCook')[0], dataCenter().cookSeatRoom.isCookingActive(4)];
  const fail = async () => {
    await room.game.play(3.1);
    room.hostSays('qz_restaurant_join_room_back', { code: 2 });
    await room.game.play(0.1);
  };
  says('reenter_room');
  room.answers['center/home'] = { code: 1 };
  await fail();
  expect(kitchen()).toEqual(['切换麦位', false]);
  // The server is back before the host.
  room.answers['center/home'] = home;
  await fail();
  expect(kitchen()).toEqual(['烹饪中', false]);
  room.push('cook_seat_sync', { seat: cookingSeat(4, DOUDOU, 77) });
  room.answers['center/home'] = { code: 1 };
  for (let i = 0; i < 10; i++) {
    await fail();
    expect(kitchen()).toEqual(['烹饪中', true]);
  }
  expect(room.toasts).toEqual(['网络异常，正在重新进入房间']);
  expect(room.told('PL_GameStage')).toHaveLength(1);
  room.answers['center/home'] = ok({});
  await room.game.play(3.1);
  await room.answerJoin(roomWith({ 3: ME }));
  await room.game.play(0.1);
  expect(kitchen()).toEqual(['切换麦位', false]);
});

test('after an entry on a broken line, the order and the count of orders show within seconds of its return', async () => {
  const lost = { code: 1 };
  room = await startShell({ 'center/home': lost, orders: lost }, { room: roomWith({ 2: ME }) });
  const buttons = () => [room.read('BtnCook')[0], ...room.read('BtnOrder')];
  expect(buttons()).toEqual(['切换麦位', '订单']);
  const my_order = { order_id: 88, cook_type: 2, state: 2, remain_seconds: 90 };
  Object.assign(room.answers, { 'center/home': ok({ my_order }), orders: ok({ list: [{ state: 1 }] }) });
  await room.game.play(5);
  expect(buttons()).toEqual(['烹饪中', '订单(1)']);
  room.asked.length = 0;
  await room.game.play(30);
  expect(room.asked.filter(({ path }) => path === 'center/home')).toEqual([]);
});

test('a late count of orders doesn’t undo what the board has counted since', async () => {
  const orders = (count: number) => ok({ list: Array(count).fill({ order_id: 1, state: 1 }) });
  room = await startShell({ orders: late(orders(5), 3000) }, { screens: { OrderPopup } });
  room.answers.orders = orders(2);
  await room.press('BtnOrder');
  for (const seconds of [1, 5]) {
    await room.game.play(seconds);
    expect(room.read('BtnOrder')).toEqual(['订单(2)']);
  }
});

test.each([
  ['on a broken line', { code: 1 }, { code: 1 }],
  ['with an order', ok({ my_order: { order_id: 88, cook_type: 2, state: 2, remain_seconds: 90 } }), ok({})],
])('who leaves %s has nothing asked again outside a room', async (_, inRoom, outside) => {
  room = await startShell({ 'center/home': inRoom, orders: { code: 1 } }, { room: roomWith({ 2: ME }) });
  room.answers['center/home'] = outside;
  says('leave_room');
  await room.game.play(1);
  room.asked.length = 0;
  await room.game.play(60);
  expect(room.asked).toEqual([]);
});

test('a claim that is granted after the same room was entered again still shows', async () => {
  room = await startShell({ 'center/home': ok({}) }, { room: roomWith({ 17: ME }) });
  const order = { order_id: 88, cook_type: 2, state: 2, remain_seconds: 90, expect_amount: 1200 };
  room.answers['orders/claim'] = async () => {
    await new Promise((resolve) => setTimeout(resolve, 2000));
    room.answers['center/home'] = ok({ my_order: order });
    return ok({ order_id: 88, remain_seconds: 90 });
  };
  const board = { isClosing: true, closeSelf() {}, reload: async () => {}, tellMineCooking() {} };
  void new OrderBoardFlows(board).claim(heldOrder({ id: '88' }));
  await goTo(roomWith({ 2: ME }));
  await room.game.play(1);
  expect(room.read('BtnCook')).not.toContain('烹饪中');
  await room.game.play(2);
  expect(room.read('BtnCook')).toContain('烹饪中');
});

describe('pictures that are late', () => {
  const screens = { OrderPopup, HubPopup, CookSeatPopup, GuestPutBugPopup, GuestBadReviewPopup };

  const useScreen = (what: string | MicSeatData) =>
    typeof what === 'string' ? room.press(what) : handleMicSeatTap(what);

  test.each<[string, string | MicSeatData, Member, string]>([
    ['the order board', 'BtnOrder', ME, 'OrderPopup'],
    ['the orders for a free stove', { micNum: 1, micCookType: 1 } as MicSeatData, ME, 'OrderPopup'],
    ['the hub', 'BtnHub', ME, 'HubPopup'],
    ['the seats', 'BtnCook', ME, 'CookSeatPopup'],
    ["a guest's bugs", 'BtnOrder', asGuest, 'GuestPutBugPopup'],
    ["a guest's review", 'RatingEntry', asGuest, 'GuestBadReviewPopup'],
  ])('bring %s into no other room, and tell of no failure', async (_, button, me, screen) => {
    for (const commands of [['leave_room'], ['reenter_room']]) {
      room?.game.dispose();
      const visited = me === ME ? roomWith() : rivalsRoom;
      room = await startShell({}, { room: visited, screens, snapshot: { self_family_id: ROOM_ID } });
      const failures = vi.spyOn(console, 'error').mockReturnValue();
      const { assets } = Game.running;
      const loadPixels = assets.loadPixels.bind(assets);
      vi.spyOn(assets, 'loadPixels').mockImplementation(async (paths) => {
        await new Promise((resolve) => setTimeout(resolve, 1000));
        return loadPixels(paths);
      });
      await useScreen(button);
      await room.game.play(0.3);
      expect(room.opened.at(-1)?.[0]).toBe(screen);
      room.toasts.length = 0;
      commands.forEach(says);
      await room.game.play(3);
      expect([App.instance.uiManager.getStackDepth(), room.toasts]).toEqual([1, []]);
      expect(failures).not.toHaveBeenCalled();
    }
  });
});

describe('after a change of rooms', () => {
  test('what was opened while the host changed them without a leave is closed', async () => {
    room = await startShell({}, { screens: { OrderPopup } });
    says('reenter_room');
    await room.press('BtnOrder');
    await room.game.play(1);
    expect(App.instance.uiManager.isOpen('OrderPopup')).toBe(true);
    await room.answerJoin(rivalsRoom);
    await room.game.play(1);
    expect(App.instance.uiManager.isOpen('OrderPopup')).toBe(false);
    expect(room.told('qz_restaurant_join_room')).toHaveLength(1);
  });

  test('screens that still close take neither the guide along nor what an invitation opens', async () => {
    const screens = { RatingCrisisPopup, NewbieGuidePopup, CookSeatPopup };
    const open = () => Object.keys(screens).filter((name) => App.instance.uiManager.isOpen(name as never));
    room = await startShell({}, { screens });
    const display = () => room.hostSays('GC_Event', { event: 'qz_restaurant_room_displayed' });
    await room.press('RatingEntry');
    await room.game.play(1);
    says('leave_room');
    says('invite_arrive');
    display();
    says('reenter_room');
    while (room.told('qz_restaurant_join_room').length === 0) await room.game.play(0.05);
    await room.answerJoin(roomWith());
    await room.game.play(1);
    expect(open()).toEqual(['NewbieGuidePopup', 'CookSeatPopup']);

    // The host changes rooms without a leave.
    says('reenter_room');
    await room.game.play(1);
    await room.press('RatingEntry');
    await room.game.play(1);
    display();
    await room.answerJoin(rivalsRoom);
    await room.game.play(1);
    expect(open()).toEqual(['NewbieGuidePopup']);
  });

  test('the guide waits until the next room is on display, and the gift does not follow the one that the change has closed', async () => {
    const screens = { NewbieGuidePopup, NewcomerRewardPopup };
    const gift = ok({ newcomer_rewards: [{ name: '鲈鱼', quantity: 2 }] });
    room = await startShell({ hall_rewards: gift }, { screens });
    const display = async () => {
      room.hostSays('GC_Event', { event: 'qz_restaurant_room_displayed' });
      await room.game.play(1);
    };
    const open = () => Object.keys(screens).filter((name) => App.instance.uiManager.isOpen(name as never));
    await display();
    expect(open()).toEqual(['NewbieGuidePopup']);
    // Back from the host's fishing page.
    await display();
    await goTo(roomWith());
    await room.game.play(1);
    expect(open()).toEqual([]);
    await display();
    expect(open()).toEqual(['NewbieGuidePopup']);
  });

  test.each<[string, string, () => unknown, string]>([
    [
      'a seat',
      'center/home',
      () => handleMicSeatTap({ micNum: 1, micCookType: 1 } as MicSeatData),
      'OrderPopup',
    ],
    ['the rating', 'rating', () => room.press('RatingEntry'), 'RatingCrisisPopup'],
  ])(
    'a tap on %s works, though the server still owes an answer to the last',
    async (_, path, tap, screen) => {
      room = await startShell({ [path]: ok({ star: 5 }) });
      room.answers[path] = late(ok({ star: 4 }), 20_000);
      await tap();
      await room.game.play(0.1);
      room.answers[path] = ok({ star: 3 });
      await goTo(roomWith());
      await room.game.play(0.5);
      room.opened.length = 0;
      await tap();
      await room.game.play(0.5);
      expect(room.opened.map(([name]) => name)).toEqual([screen]);
    },
  );

  test('the gift waits for a room whose first join was lost', async () => {
    const gift = ok({ newcomer_rewards: [{ name: '鲈鱼', quantity: 2 }] });
    room = await startShell({ hall_rewards: gift }, { room: null });
    says('reenter_room');
    room.hostSays('GC_Event', { event: 'qz_restaurant_room_displayed' });
    await room.game.play(12);
    expect(room.told('qz_restaurant_join_room')).toHaveLength(2);
    await room.answerJoin(roomWith());
    await room.game.play(0.5);
    expect(room.opened.map(([screen]) => screen)).toContain('NewcomerRewardPopup');
  });

  test('the gift of the room before is not shown', async () => {
    room = await startShell({
      hall_rewards: late(ok({ newcomer_rewards: [{ name: '鲈鱼', quantity: 2 }] })),
    });
    room.hostSays('GC_Event', { event: 'qz_restaurant_room_displayed' });
    await room.game.play(0.2);
    expect(room.asked.at(-1)?.path).toBe('hall_rewards');
    await goTo(rivalsRoom);
    await room.game.play(1);
    expect(room.opened.map(([screen]) => screen)).not.toContain('NewcomerRewardPopup');
  });

  test.each([
    ['a seat that is granted late', 'mic_apply', 'up_mic', () => RestaurantBridge.upMic({ micCookType: 1 })],
    ['a seat that is given up late', 'mic_off', 'leave_mic', () => RestaurantBridge.leaveMic()],
  ])('the host hears nothing of %s', async (_, path, message, ask) => {
    room = await startShell({ [path]: late(ok({})) });
    void ask();
    await goTo(rivalsRoom);
    await room.game.play(1);
    expect([
      room.asked.filter((one) => one.path === path).length,
      room.told(`qz_restaurant_${message}`),
    ]).toEqual([1, []]);
  });

  test.each([
    ['is on its way', 0.1],
    ['is on the screen', 1.5],
  ])("whose crisis was cleared, the rivals' stars stay, when the result %s", async (_, seconds) => {
    const answers = {
      rating: ok({ star: 3, crisis: true }),
      'pvp/clear_crisis': late(ok({ star: 5 })),
    };
    const screens = { RatingCrisisPopup, ClearCrisisConfirmPopup, ClearCrisisSuccessPopup };
    room = await startShell(answers, { screens });
    for (const button of ['RatingEntry', 'BtnClear', 'BtnConfirm']) {
      await room.tap(button);
      await room.game.play(button === 'BtnConfirm' ? seconds : 1);
    }
    room.answers.rating = ok({ star: 2 });
    await goTo(rivalsRoom);
    await room.game.play(2);
    expect([stars(), App.instance.uiManager.getStackDepth(), room.toasts]).toEqual([2, 1, []]);
  });

  test('a bug from a profile page goes to the family that was visited', async () => {
    const answers = { props_bag: late(ok({ list: [{ prop_type: 4, quantity: 1 }] })), 'pvp/put_bug': ok({}) };
    room = await startShell(answers, { room: rivalsRoom, snapshot: { self_family_id: ROOM_ID } });
    room.hostSays('qz_restaurant_put_bug', { targetMemberId: 21 });
    await goTo(roomWith());
    await room.game.play(1);
    expect(room.asked.filter(({ path }) => path === 'pvp/put_bug').map(({ sent }) => sent)).toMatchObject([
      { target_member_id: 21, target_family_id: RIVAL_ID },
    ]);
  });
});
