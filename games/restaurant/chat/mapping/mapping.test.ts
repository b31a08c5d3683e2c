/*
 * Drives chat lines through a started room, from the pushes and host messages that come in to the
 * messages that the data center holds. Each test gets a room of its own, sends through say,
 * history or a room push, and reads the result with lines. The cases cover ordinary messages, gift
 * broadcasts, skill notices and bug cards, with stress on the same message arriving by more than
 * one way.
 */
import { afterEach, beforeEach, describe, expect, test } from 'vitest';
import type { Fields } from '#framework/core/helpers/record';
import { type ChatMessage, ChatMessageType, ChatSendStatus } from '#games/restaurant/chat/ChatMessage';
import { said } from '#games/restaurant/chat/chatFixture';
import { dataCenter } from '#games/restaurant/models';
import {
  AYOU,
  cookingSeat,
  DOUDOU,
  ME,
  member,
  ROOM_ID,
  roomWith,
} from '#games/restaurant/testing/madeUpRoom';
import { type RoomFixture, startRoom } from '#games/restaurant/testing/roomFixture';

const { Text, Quote, Image, Notice, Gift } = ChatMessageType;
const PICTURE = 'https://pictures.test/a.png';
/**
 * Seated in the room with a name, avatar and wealth, so that a message carrying only member_id 10
 * can show whether the sender is filled in from the room.
 */
const RICH = member(10, '晚风', { avatar: PICTURE, wealth_info: { wealth_lv: 28, wealth_class: 4 } });

let room: RoomFixture;
beforeEach(async () => {
  room = await startRoom({}, { room: roomWith({ 2: AYOU, 17: RICH }) });
});
// Every test starts its own game, so each must be disposed of before the next one starts.
afterEach(() => room.game.dispose());

/**
 * Read afresh at each call, because the messages change with every push.
 */
const lines = () => dataCenter().chat.messages;
const say = (chatMsg: Fields) => room.roomPush('CHAT_MESSAGES', { chatMsg });
const history = (...msgs: unknown[]) => room.hostSays('qz_restaurant_chat_history', { msgs });

describe('a chat message', () => {
  const card = { gift_name: '花', unit_price: 5, targets: [{ ...ME, gift_num: 2 }] };

  // Each row gives the fields laid over a made-up message and the part of the line they must lead
  // to; toMatchObject ignores fields that a row doesn't name.
  test.each<[Fields, Partial<ChatMessage> | Fields]>([
    [{ created_timestamp: 17 }, { type: Text, text: '第1句', timestampMs: 17_000 }],
    [
      { meta_type: 'VOTE', timestamp_ms: 5, created_timestamp: 17 },
      { type: Text, sourceMetaType: 'vote', timestampMs: 5 },
    ],
    [
      { meta_type: 'gif', meta: { gif_url: PICTURE } },
      { type: Image, imageUrl: PICTURE },
    ],
    [
      { extra: { quote: { meta_type: 'GIF', preview: PICTURE, msg_id: 9 } } },
      { type: Quote, quoteImageUrl: PICTURE, quoteSummary: '[表情]', quoteMsgId: '9' },
    ],
    [
      { status: 2, extra: { risk_tip: ' 违规 ' } },
      { sendStatus: ChatSendStatus.Failed, riskRejected: true, riskTip: '违规' },
    ],
    [
      { meta_type: 'hint', extra: { hint: { content: '危机', link: { title: '去' }, link_url: '/a' } } },
      { type: Notice, text: '危机', hintLink: { title: '去', url: '/a' } },
    ],
    [
      { meta_type: 'hint_text', hint: { link_title: '去' } },
      { type: Notice, hintLink: undefined },
    ],
    [
      { meta_type: 'gift_card', status: 2, extra: { gift_card: card } },
      { type: Gift, sendStatus: ChatSendStatus.Success, gift: { giftName: '花', count: 2, coin: 10 } },
    ],
    [{ mentions: [null, { id: '0' }, { is_all: 1 }] }, { mentions: [{ isAll: true }] }],
    [
      { member: { member_id: 10 } },
      { sender: { name: '晚风', uid: 'u10', avatarUrl: PICTURE, wealthLv: 28 } },
    ],
    [
      { member: { member_id: 99, family_manage_role: 0, belong_family: { family_role: 4 } } },
      {
        sender: {
          name: '用户',
          familyPlateText: '家族长',
          familyPlateBgUrl: expect.stringMatching(/role_owner$/),
        },
      },
    ],
  ])('with %j is the same line, pushed or in the history', (fields, line) => {
    // The pushed lines are kept before the reset, so that the history has to build its own line
    // from an empty chat instead of meeting the earlier one.
    say(said(1, fields));
    const pushed = lines();
    dataCenter().chat.reset();
    history(said(1, fields));
    for (const shown of [pushed, lines()]) expect(shown).toMatchObject([{ id: '1', ...line }]);
  });

  test('that has nothing to show is left out, and spoils no other', () => {
    // All six share id 1 and lack content. The unknown kind, vote, is read as words and must be
    // dropped too when it has none.
    const empty = ['text', 'image', 'hint', 'gift_card', 'bug_card', 'vote'].map((meta_type) => ({
      id: 1,
      meta_type,
    }));
    // Values that aren't records, and records with fields of the wrong type, stand before the one
    // good message: an error in any of them would lose it.
    history(null, 'text', ...empty, { content: { nested: true }, member: 5, extra: [] }, said(2));
    expect(lines().map(({ id }) => id)).toEqual(['2']);
  });

  test("is not pushed twice: the viewer's own were echoed, and a gift has its broadcast", () => {
    // The viewer's own text, image and gif are left out, as the host has echoed them already; the
    // dice, with id 4, isn't among those kinds and stays.
    for (const [id, meta_type] of ['text', 'image', 'gif', 'dice'].entries())
      say(said(id + 1, { member: ME, meta_type, meta: { url: PICTURE } }));
    say(said(5, { meta_type: 'gift_tip' }));
    const wrapped = { data: JSON.stringify({ msg_type: 'CHAT_MESSAGES', chat_msg: said(6) }) };
    // The same wrapped message is sent twice and must show once.
    for (const _ of [1, 2]) room.hostSays('WebSocketMessageTrans', wrapped);
    expect(lines().map(({ id }) => id)).toEqual(['4', '6']);
  });
});

describe('a gift broadcast', () => {
  const targets = ['A', 'B', 'C'].map((nickname) => ({ nickname, gift_num: 1 }));
  const unit = (more: Fields = {}) => ({ gift: { uuid: 'rose', price: 1 }, targets, ...more });
  const give = (send: Fields, more: Fields = {}) =>
    room.roomPush('SEND_GIFT_BROADCAST', { gift_send: { member: AYOU, ...send }, ...more });

  test('makes a line of each gift, at the price of the whole sending', () => {
    // Two units give lines and two give none: category 3 is unannounced, and an empty target list
    // has nobody to name. The id 012 fails the pattern for its leading zero, so that line gets a
    // generated id.
    const units = [
      unit({ msg_id: '12' }),
      unit({ msg_id: '012' }),
      unit({ gift: { category: 3 } }),
      unit({ targets: [] }),
    ];
    give({ gift: { price: 39 }, multi_gift_wrapper: units }, { is_multi: true, room: { id: 0 } });
    expect(lines().map(({ id }) => id)).toEqual(['12', expect.stringMatching(/^sgb_rose_\d+$/)]);
    // The outer price of 39 times three targets makes 117. The opening words take four characters,
    // so the mentions start at 4, 7 and 10, each two long with a separator after it.
    expect(lines()[0]).toMatchObject({
      text: '赠送给 @A、@B、@C',
      sender: { name: '阿柚' },
      gift: { giftName: '礼物', count: 3, coin: 117 },
      mentions: [4, 7, 10].map((start) => ({ start, end: start + 2 })),
    });
  });

  // The first names a room other than the started one; the second is flagged as multi but has no
  // wrappers.
  test.each([{ room: { id: 1190 } }, { is_multi: true }])('with %j makes none', (more) => {
    give(unit(), more);
    expect(lines()).toEqual([]);
  });
});

// The rows match the family by id, then by name without its suffix, then show a foreign family
// with a duration of 40 - 10 = 30 seconds. The fourth has markup in its names, and the last a room
// mode that gets no notice.
test.each<[Fields, Fields, string | undefined]>([
  [{ id: ROOM_ID }, { skill: { skill_name: '变猪' } }, '同家族 @阿柚 向 @豆豆 释放技能「变猪」'],
  [{ name: '好味小馆家族' }, {}, '同家族 @阿柚 向 @豆豆 释放技能「使头像变为猪头」'],
  [
    { id: 5, name: '隔壁' },
    { buff: { release_timestamp: 10, deadline_timestamp: 40 } },
    '【隔壁】 @阿柚 向 @豆豆 释放技能「使头像变为猪头，持续30秒」',
  ],
  [{ name: '<b>' }, { skill_name: '<on ' }, '【＜b>】 @阿柚 向 @豆豆 释放技能「＜on」'],
  [{}, { room: { mode: 2 } }, undefined],
])('a skill from the family %j with %j reads %s', (family, skill, text) => {
  room.roomPush('ReleaseSkillBroadcast', {
    room: skill.room,
    skill_data: { member: { ...AYOU, family }, target: DOUDOU, ...skill },
  });
  expect(lines()[0]?.text).toBe(text);
});

describe('a bug', () => {
  // A need of 0 must come out as 3, and an expiry of 4e12 milliseconds as 4e9 seconds.
  const card = { event_id: 55, order_id: 88, target_member_id: AYOU.member_id, need: 0, expire_at: 4e12 };
  const victim = { ...AYOU, avatar_url: PICTURE };
  const message = said(10091, { member: victim, meta_type: 'bug_card', extra: { bug_card: card } });
  const ways = {
    push: () => room.push('bug_card', card),
    chat: () => say(message),
    history: () => history(message),
  };

  // Whichever way comes first decides the id; later arrivals join that card and add no second one.
  test.each<[(keyof typeof ways)[], string]>([
    [['push', 'chat', 'history'], 'bug_card_55'],
    [['chat', 'push'], '10091'],
    [['history', 'push', 'chat'], '10091'],
  ])('that comes by %j is one card, which its progress changes', (order, id) => {
    for (const way of order) ways[way]();
    // Only the first two reports concern this card. The second ends it but must not move its
    // expiry, and the one for event 56 must leave it alone.
    room.push('bug_progress', { event_id: 55, progress: 2 });
    room.push('bug_progress', { event_id: 55, state: 'expired', expire_at: 1 });
    room.push('bug_progress', { event_id: 56, progress: 3 });
    const bugHelp = { catchCount: 2, catchNeed: 3, state: 'expired', expireAt: 4e9 };
    expect(lines()).toMatchObject([{ id, bugHelp, sender: { name: '阿柚', avatarUrl: PICTURE } }]);
  });

  test('without an end has two minutes from its first news on', async () => {
    const endless = { ...card, expire_at: 0 };
    // Worked out before the first push: the chat message that follows later must not start the two
    // minutes again.
    const end = Math.floor(Date.now() / 1000) + 120;
    room.push('bug_card', endless);
    await room.game.play(10);
    say({ ...message, extra: { bug_card: endless } });
    room.push('bug_progress', { event_id: 55, progress: 1 });
    expect(lines()).toMatchObject([{ bugHelp: { expireAt: end } }]);
  });

  // Both ways bring the same card, so the tip at seat 2 depends on the way alone.
  test('in the history is no news for the seats; in the chat it is', () => {
    room.push('cook_seat_sync', { seat: cookingSeat(2, AYOU, 88) });
    ways.history();
    expect(dataCenter().cookEvent.getTip(2)).toBeNull();
    ways.chat();
    expect(dataCenter().cookEvent.getTip(2)).not.toBeNull();
  });
});
