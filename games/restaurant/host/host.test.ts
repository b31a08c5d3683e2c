/*
 * Drives the host bridge from both ends in a made-up room: commands go in through
 * `RestaurantBridge`, and messages from the host come in through `room.hostSays`. The tests then
 * compare what the server was asked, what the host was told, which toasts were shown and what the
 * data models hold. The room is started anew before each test and disposed of after it, so
 * counters, latches and listeners must not carry over from one test to the next.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { ok } from '#framework/core/gameFixture';
import type { Fields } from '#framework/core/helpers/record';
import { ChatMessageType, ChatSendStatus } from '#games/restaurant/chat/ChatMessage';
import { dataCenter } from '#games/restaurant/models';
import { ME, roomWith } from '#games/restaurant/testing/madeUpRoom';
import { type RoomFixture, startRoom } from '#games/restaurant/testing/roomFixture';
import { RestaurantBridge, type UpMicRequest } from './RestaurantBridge';

let room: RoomFixture;
beforeEach(async () => {
  // The three mic requests succeed by default. A test that needs a refusal or another request
  // changes `room.answers` before it acts.
  room = await startRoom({ mic_apply: ok({}), mic_jump: ok({}), mic_off: ok({}) });
});
afterEach(() => room.game.dispose());

/**
 * Adds the prefix that the host's restaurant messages share, so `says('put_bug')` arrives as
 * `qz_restaurant_put_bug`. Messages with other names go through `room.hostSays` directly.
 */
const says = (name: string, data?: unknown) => room.hostSays(`qz_restaurant_${name}`, data);

describe('commands', () => {
  // The third row is the odd one: the viewer is seated, yet a seat number of -1 counts as none, so
  // the bridge applies instead of jumping. The server then gets 0 for the seat, and the host gets
  // no `micNum`. Type 0 is valid and must not be taken for a missing one.
  test.each<[boolean, UpMicRequest, string, Fields]>([
    [
      false,
      { micCookType: '3', micNum: '7' },
      'mic_apply 1187 1 3 7',
      { micCookType: 3, micNum: 7, action: 'apply' },
    ],
    [true, { micCookType: 5, micNum: 5 }, 'mic_jump 1187 5', { micCookType: 5, micNum: 5, action: 'jump' }],
    [true, { micCookType: 0, micNum: -1 }, 'mic_apply 1187 1 0 0', { micCookType: 0, action: 'apply' }],
  ])('seated %s, a seat %j is asked of the server first', async (isSeated, request, asked, told) => {
    // Puts the viewer on seat 2, which is what lets `upMic` choose a jump when a seat number is
    // given.
    if (isSeated) room.roomPush('MIC_CHANGE', { room: roomWith({ 2: ME }) });
    await RestaurantBridge.upMic(request);
    // Joins the path with the sent values in the order of their keys, so a change in that order
    // breaks the expected strings too.
    expect(room.asked.map(({ path, sent }) => [path, ...Object.values(sent as Fields)].join(' '))).toEqual([
      asked,
    ]);
    expect(room.told('qz_restaurant_up_mic')).toEqual([{ ...told, vantorApplied: true }]);
  });

  test('the host hears of no seat change that did not happen', async () => {
    room.answers.mic_apply = { code: 4001, error: '麦位已满' };
    // The types 6, -1 and "x" are dropped before any request. Only type 1 reaches the server,
    // which refuses it with the first toast.
    for (const micCookType of [6, -1, 'x', 1]) await RestaurantBridge.upMic({ micCookType });
    dataCenter().restaurant.resetRoom();
    // Once the room is reset, leaving shows the second toast without asking the server, so the
    // count of requests stays at 1.
    await RestaurantBridge.leaveMic();
    expect([room.asked.length, room.toasts, room.toHost]).toEqual([1, ['麦位已满', '房间无效'], []]);
  });

  // Member 7 is the viewer, so the plain id is replaced by the encrypted one, and the name that
  // stands for all members is left out. A blank id opens nothing.
  test.each<[Parameters<typeof RestaurantBridge.openMemberProfile>[0], Fields[]]>([
    [{ memberId: 7, nickname: '所有人' }, [{ memberId: ME.id }]],
    [{ memberId: ' 8 ', nickname: '阿柚' }, [{ memberId: '8', nickname: '阿柚' }]],
    [{ memberId: ' ' }, []],
  ])('the profile of %j', (member, told) => {
    RestaurantBridge.openMemberProfile(member);
    expect(room.told('qz_restaurant_open_member')).toEqual(told);
  });

  test.each([
    ['app:///family/shop', '/family/shop'],
    ['zabuzo://family/shop', '/family/shop'],
    [' family/shop ', '/family/shop'],
    ['APP://shop', '/APP://shop'],
    ['HTTPS://pages.example/a', 'HTTPS://pages.example/a'],
    ['  ', undefined],
  ])('the route "%s"', (route, jump_route) => {
    RestaurantBridge.navigate(route);
    expect(room.told('PL_Navigate')).toEqual(jump_route ? [{ jump_route }] : []);
  });

  test('the shop names the room only inside one, and a report needs a key', () => {
    RestaurantBridge.openFamilyShop();
    dataCenter().restaurant.resetRoom();
    RestaurantBridge.openFamilyShop();
    // An empty key is dropped, so the four calls leave three messages.
    RestaurantBridge.reportSls('', { ok: '1' });
    RestaurantBridge.reportSensors('opened');
    expect(room.toHost.map(({ data }) => data)).toEqual([
      { jump_route: '/family/shop?room_id=1187' },
      { jump_route: '/family/shop' },
      { key: 'opened' },
    ]);
  });

  test('each input request has its own id, and sends only what it was given', () => {
    const quote = { msgId: '5', senderId: '8', senderNickname: '阿柚', metaType: 'text', preview: '好' };
    RestaurantBridge.openInput();
    RestaurantBridge.openInput('text', '阿柚', quote, ' u8 ', ' ');
    const wire = { msg_id: '5', sender_id: '8', sender_nickname: '阿柚', meta_type: 'text', preview: '好' };
    // The expected ids read the clock again, so the test holds only while the time stands still.
    // The blank member id and the arguments that weren't given come out undefined, which `toEqual`
    // treats as absent.
    expect(room.toHost.map(({ data, requestId }) => [data, requestId])).toEqual([
      [{ mode: 'text' }, `oi_${Date.now()}_1`],
      [{ mode: 'text', atName: '阿柚', atUid: 'u8', quote: wire }, `oi_${Date.now()}_2`],
    ]);
  });
});

describe('what the host says', () => {
  test('what comes before the shell listens is kept for it', () => {
    // The room's display is announced by a general event that names its type inside, not by a
    // message name with the restaurant's prefix.
    room.hostSays('GC_Event', { type: 'qz_restaurant_room_displayed' });
    says('red_packet_sync', { data: JSON.stringify({ action: 'running', progress: 90 }) });
    says('invite_arrive');
    says('invite_arrive');
    const [redPacket, first, second] = [vi.fn(), vi.fn(), vi.fn()];
    RestaurantBridge.onRedPacketSync(redPacket);
    RestaurantBridge.onInviteCook(first);
    RestaurantBridge.onInviteCook(second);
    // A payload that can't be read reaches the listener as a hidden red packet, so a broken
    // message can't leave an old one on show.
    says('red_packet_sync', '{broken');
    expect([1, 2].map(() => RestaurantBridge.consumeRoomDisplayedLatch())).toEqual([true, false]);
    expect(redPacket.mock.calls.flat()).toEqual([{ action: 'running', progress: 90 }, { action: 'hidden' }]);
    // Two invitations without a listener are kept as one. The first listener uses it up, and the
    // second hears nothing.
    expect([first.mock.calls.length, second.mock.calls.length]).toEqual([1, 0]);
  });

  test('a listener that fails leaves the others their action', () => {
    vi.spyOn(console, 'error').mockReturnValue();
    const heard = vi.fn();
    RestaurantBridge.onHubAction(() => {
      throw new Error('broken');
    });
    RestaurantBridge.onHubAction(heard);
    // A blank action reaches no listener. The next one is passed on trimmed, with the payload as
    // it came in the second argument, and "fish" comes after `heard` was taken off.
    says('hub_action', { action: '  ' });
    says('hub_action', { action: ' cook ' });
    RestaurantBridge.offHubAction(heard);
    says('hub_action', { action: 'fish' });
    expect(heard.mock.calls).toEqual([['cook', { action: ' cook ' }]]);
  });

  // An id of "0" or the current room's 1187 only patches the title. Another id, 1190, makes the
  // game join that room, and the title then comes from the room entered, not from the message.
  test.each([
    ['0', '新店', 0],
    ['1187', '新店', 0],
    [1190, '好味小馆', 1],
  ])('a title bar with the id %j patches the room or enters another', async (id, title_theme, joins) => {
    says('room_top_sync', { id, title_theme: '新店' });
    await room.game.settle();
    expect(dataCenter().restaurant.roomSnapshot?.title_theme).toBe(title_theme);
    expect(room.told('qz_restaurant_join_room')).toHaveLength(joins);
  });

  // An order id of "0" is left out, and a missing family falls back to 1187. The second row also
  // comes wrapped as text. A target of "0" and unreadable text ask nothing of the server.
  test.each<[unknown, Fields[]]>([
    [
      { target_member_id: ' 8 ', target_family_id: '1190', order_id: '0' },
      [{ target_member_id: 8, member_id: 7, target_family_id: 1190 }],
    ],
    [
      { data: JSON.stringify({ targetMemberId: 8, orderId: '99' }) },
      [{ target_member_id: 8, member_id: 7, target_family_id: 1187, order_id: 99 }],
    ],
    [{ targetMemberId: '0' }, []],
    ['{broken', []],
  ])("the profile page's wish for a bug %j", async (wish, sent) => {
    Object.assign(room.answers, { props_bag: ok([{ prop_type: 4, quantity: 1 }]), put_bug: ok({}) });
    says('put_bug', wish);
    await room.game.settle();
    expect(room.asked.filter(({ path }) => path === 'put_bug').map((request) => request.sent)).toEqual(sent);
    expect(room.toasts).toHaveLength(sent.length);
  });

  // A keyboard of 300 in a view 1200 high comes out as 400, the same quarter of a height of 1600.
  // Code 0 shows no toast, even with a message beside it.
  test('the keyboard is measured in design units, and a refused seat is shown', () => {
    says('keyboard_inset', { height: 300, viewH: 1200 });
    says('up_mic_back', { data: { code: 3, errmsg: '上麦失败' } });
    says('up_mic_back', { code: 0, errmsg: 'fine' });
    expect([dataCenter().layout.keyboardInset, room.toasts]).toEqual([400, ['上麦失败']]);
  });
});

describe('the chat', () => {
  const chat = () => dataCenter().chat;
  const ids = () => chat().messages.map(({ id }) => id);
  // `more` is spread last, so a test can override `hasMore` or add an error.
  const page = (beforeId: string, lineIds: number[], more: Fields = {}) =>
    says('chat_history', {
      beforeId,
      msgs: lineIds.map((id) => ({ id, content: 'hi' })),
      hasMore: true,
      ...more,
    });

  test('pages come in order, each is asked for once, and a failed one may be asked for again', () => {
    chat().appendMessages(['6', '7'].map((id) => ({ id, type: ChatMessageType.Text })));
    page('0', [5, 6], { nextBeforeId: 5 });
    for (const cursor of ['4', '5', '5']) RestaurantBridge.loadOlderChat(cursor);
    page('9', [1]);
    expect([ids(), chat().loadingOlder]).toEqual([['5', '6', '7'], true]);
    page('5', [], { error: 'offline' });
    RestaurantBridge.loadOlderChat('5');
    page('5', [3, 4], { nextBeforeId: '3' });
    expect([ids(), chat().olderCursor, chat().loadingOlder]).toEqual([['3', '4', '5', '6', '7'], '3', false]);
    expect(room.told('qz_restaurant_load_older_chat')).toEqual([{ beforeId: '5' }, { beforeId: '5' }]);
  });

  // The page's lines are still added; only the cursor ends. A next cursor equal to the one just
  // asked for counts as the end too, or the same page would be asked for again and again.
  test.each([
    { nextBeforeId: '007' },
    { nextBeforeId: 'abc' },
    { nextBeforeId: 5 },
    { nextBeforeId: 3, hasMore: false },
  ])('a page with %j is the oldest', (more) => {
    page('0', [5], { nextBeforeId: 5 });
    RestaurantBridge.loadOlderChat('5');
    page('5', [4], more);
    expect([ids(), chat().olderCursor]).toEqual([['4', '5'], null]);
  });

  test('how a sending goes changes only the state of its line', () => {
    says('chat_upsert', { localMsgId: 'a', sendStatus: 1, text: '你好', quoteSummary: '在吗' });
    says('chat_upsert', { localMsgId: 'a', sendStatus: 3, riskRejected: true, riskTip: '违规' });
    expect(chat().messages).toMatchObject([
      { text: '你好', sendStatus: ChatSendStatus.Failed, riskTip: '违规' },
    ]);
    // Finds the line by `id` though it was made with `localMsgId`. Status 2 clears the earlier
    // rejection and its tip, even when the message itself claims one. The next message names no
    // line and must not add one.
    says('chat_upsert', { id: 'a', sendStatus: 2, riskRejected: true });
    says('chat_upsert', { sendStatus: 2 });
    expect(chat().messages).toMatchObject([{ text: '你好', riskRejected: false, riskTip: undefined }]);
    says('chat_upsert', { localMsgId: 'a', sendStatus: 1 });
    expect(chat().messages).toMatchObject([
      { text: '你好', type: ChatMessageType.Quote, sendStatus: ChatSendStatus.Sending },
    ]);
  });

  test("an older host's answer to an input becomes a line, unless nothing was sent", () => {
    // Blank text, a cancelled input and a code other than 0 leave no line. The last answer is
    // kept, with its text trimmed.
    for (const answer of [
      { text: ' ' },
      { text: 'no', cancelled: true },
      { text: 'no', code: 1 },
      { text: ' yes ' },
    ])
      says('open_input_back', { code: 0, ...answer });
    expect(chat().messages).toMatchObject([{ text: 'yes', sendStatus: ChatSendStatus.Sending }]);
  });
});
