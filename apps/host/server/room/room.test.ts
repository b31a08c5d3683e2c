/*
 * Plays whole visits to a room, mostly through the server's own `handle`, and judges them by the
 * replies and by the pushes that each window has kept. The clock is fake, so time passes only
 * where a test advances it, and pushes can be compared as exact lists. Each test begins with a new
 * server. The last one goes past the routes and calls the room functions directly, with a plan of
 * its own.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { type Person, people } from '#apps/host/server/people';
import { fail } from '#apps/host/server/routes';
import { StandInServer } from '#apps/host/server/StandInServer';
import { type Fields, listOf, numberOf, recordOf, textOf } from '#framework/core/helpers/record';
import { parseMiningChatMessage } from '#games/mining/room/chat/parseMiningChatMessage';
import { normalizeAtMentions } from '#games/restaurant/chat/ChatMention';
import { MicModel } from '#games/restaurant/mic/MicModel';
import { askAs } from './companions';
import { matchRoom } from './matchRoom';
import { join, quit } from './presence';
import { memberOf, roomAt, roomsInUse } from './Room';
import { ROOM_IDS } from './roomIds';
import { applyForSeat } from './seats';

/**
 * The gap is `people[3]`, the owner in `matchRoom`; the test about seat 1 takes that person by
 * index.
 */
const [owner, deputy, regular, , cook, uncle, rival] = people as [
  Person,
  Person,
  Person,
  Person,
  Person,
  Person,
  Person,
];
let server: StandInServer;

beforeEach(() => {
  vi.useFakeTimers();
  server = new StandInServer();
});
afterEach(() => {
  server.close();
  vi.useRealTimers();
});

/** A member's window: asks over HTTP, and keeps the pushes that it gets. */
function windowOf(person: Person, game: 'restaurant' | 'mining' = 'restaurant') {
  const pushes: Fields[] = [];
  // Listening starts before any join. `join` notes `seenAt` only for a person who has a window,
  // and without it `passSecond` would never take the member for gone.
  const close = server.listen(person.uid, (push) => pushes.push(push), game);
  const headers = {
    Authorization: server.signIn(person),
    MEMBERID: person.uid,
    'Content-Type': 'application/json',
  };
  const ask = (name: string, body: Fields = {}) => {
    const folder = /^(join|mic)_/.test(name) ? '/v1/room_intimate' : '/stand-in/room';
    // The body comes after the default room, so a case can name another one, as the unknown room 5
    // does.
    const text = JSON.stringify({ room_id: ROOM_IDS[game], ...body });
    return server.handle('POST', `${folder}/${name}`, headers, text).json;
  };
  // A push without a member, such as a voice report, leaves only its type, and `trim` takes off
  // the space after it.
  const heard = () => pushes.map((push) => `${push.msgType} ${textOf(push.member, 'nickname')}`.trim());
  return { pushes, heard, ask, close };
}

function joined(person: Person, game?: 'restaurant' | 'mining') {
  const opened = windowOf(person, game);
  return { ...opened, room: opened.ask('join_room').data };
}

/** The taken seats, as the restaurant's own model reads a room. */
const seated = (room: unknown) =>
  MicModel.projectSeats(room)
    .filter((seat) => seat.uid)
    .map((seat) => `${seat.micNum} ${seat.kind} ${seat.name}`);

test('two members and a companion join, sit, chat and leave, and each hears what is meant for them', () => {
  const outside = windowOf(rival);
  // This membership outlasts the next join, since `quitOtherRooms` ends only those in rooms of the
  // same game.
  const elsewhere = joined(owner, 'mining');
  const first = joined(owner);
  // Number 0 means no particular seat, so this takes the first free one of kind 2, which is seat
  // 4.
  first.ask('mic_apply', { mic_cook_type: 2, mic_num: 0 });
  const second = joined(cook);
  // Companions ask by way of the room object, which is in use since the first join.
  const room = [...roomsInUse(server).values()].find(({ plan }) => plan.id === ROOM_IDS.restaurant)!;
  askAs(room, uncle, '/v1/room_intimate/join_room', { come_from: 'companion' });
  askAs(room, uncle, '/v1/room_intimate/mic_apply', { mic_num: 18 });
  second.ask('mic_apply', { mic_num: 5 });
  second.ask('mic_jump', { mic_num: 8 });
  askAs(room, uncle, '/stand-in/room/chat', { text: '好香 @糖糖' });
  first.ask('mic_off');
  // `quit` frees seat 8 first, while the leaver is still on the list. So the leaver hears that
  // last seat change, but neither its own QUIT_ROOM nor the line that follows.
  second.ask('quit');
  first.ask('chat', { text: '走了？' });

  const shared = [
    'ENTER_ROOM 大树',
    'MIC_CHANGE 大树',
    'MIC_CHANGE 糖糖',
    'MIC_CHANGE 糖糖',
    'CHAT_MESSAGES 大树',
    'MIC_CHANGE 小满',
    'MIC_CHANGE 糖糖',
  ];
  expect(second.heard()).toEqual(shared);
  // The first member also hears what came before the second was there: its own seat change and the
  // entrance.
  expect(first.heard()).toEqual([
    'MIC_CHANGE 小满',
    'ENTER_ROOM 糖糖',
    ...shared,
    'QUIT_ROOM 糖糖',
    'CHAT_MESSAGES 小满',
  ]);
  // The one window never joined, and the other listens for the mining game only.
  expect([outside.pushes, elsewhere.pushes]).toEqual([[], []]);

  // The reply to the join shows the room as it was then, before the companion came.
  expect(seated(second.room)).toEqual(['4 pan 小满', '17 hang 阿柚']);
  // Push 3 is the jump from 5 to 8: the old seat is free in the same record that shows the new one
  // taken.
  expect(seated(second.pushes[3]!.room)).toEqual([
    '4 pan 小满',
    '8 roast 糖糖',
    '17 hang 阿柚',
    '18 hang 大树',
  ]);
  expect(seated(second.pushes.at(-1)!.room)).toEqual(['17 hang 阿柚', '18 hang 大树']);
  const line = recordOf(second.pushes[4], 'chatMsg');
  expect(parseMiningChatMessage(line)).toMatchObject({ name: '大树', text: '好香 @糖糖' });
  // The mention begins at index 3, after two characters and a space, and its end, 6, is the index
  // after its last character.
  expect(normalizeAtMentions('好香 @糖糖', line.mentions)).toMatchObject([
    { id: cook.uid, start: 3, end: 6 },
  ]);
});

test.each([
  ['a seat that is taken', uncle, 'mic_apply', { mic_num: 17 }, '已经有人'],
  ['a jump to a seat that is taken', cook, 'mic_jump', { mic_num: 17 }, '已经有人'],
  ['a seat that is not open', uncle, 'mic_apply', { mic_num: 9 }, '没有这个麦位'],
  ['a kind without a free seat', uncle, 'mic_apply', { mic_cook_type: 3 }, '没有空闲'],
  ['a second seat', cook, 'mic_apply', { mic_num: 1 }, '已在麦上'],
  ['a jump from nowhere', uncle, 'mic_jump', { mic_num: 1 }, '还没有上麦'],
  ['standing up twice', uncle, 'mic_off', {}, '还没有上麦'],
  ['unseating without the rank', uncle, 'mic_off', { target_id: cook.uid }, '管理员'],
  ['muting without the rank', uncle, 'mute', { target_id: cook.uid, muted: true }, '管理员'],
  ["a stranger's seat", rival, 'mic_apply', { mic_num: 1 }, '不在这个房间'],
  ["a stranger's line", rival, 'chat', { text: 'hi' }, '不在这个房间'],
  ["a stranger's look at the history", rival, 'history', {}, '不在这个房间'],
  ['a gift for someone absent', cook, 'gift', { gift_id: 1, target_id: rival.uid }, '对方不在'],
  ['an empty line', cook, 'chat', { text: ' ' }, '请输入'],
  ['an unknown room', cook, 'join_room', { room_id: 5 }, '房间不存在'],
])('%s is refused and changes nothing', (_, who, route, body, error) => {
  // The asker and a seated cook are in the room, and a regular holds seat 17, so each case fails
  // for its own reason only.
  joined(uncle);
  const watcher = joined(cook);
  watcher.ask('mic_apply', { mic_num: 6 });
  // Joining again serves as a look at the room, since it changes nothing for one who is in it. The
  // number of pushes shows that nobody was told of the refused call.
  const state = () => [watcher.ask('join_room'), watcher.ask('history'), watcher.pushes.length];
  const before = state();
  // This window does not join, so that `rival` asks as a stranger.
  const answer = windowOf(who).ask(route, body);
  expect(answer.code).not.toBe(0);
  expect(answer.error).toContain(error);
  expect(state()).toEqual(before);
});

test('seat 1 of a match room is its owner’s, also while it is free', () => {
  // The owner takes over the companion of the same name, seat and all, and then stands up, which
  // leaves seat 1 free.
  joined(people[3]!, 'mining').ask('mic_off');
  const player = joined(owner, 'mining');
  expect(player.ask('mic_apply', { mic_num: 1 }).error).toContain('房主');
  // Without a number the search passes over seat 1, because `mayUse` is false for it, and ends at
  // seat 2. The refused call before it sent no push, so this is the first.
  player.ask('mic_apply', { mic_num: 0 });
  expect(player.pushes[0]).toMatchObject({ member: { mic_num: 2 } });
});

test('an admin is named as the operator, and a muted speaker falls silent', () => {
  const { ask, pushes, heard } = joined(cook);
  ask('mic_apply', { mic_num: 1 });
  ask('speak');
  // Within these 600 ms two reports go out, one at once and one at 500 ms. Unmuted, the speaker
  // would go on until 3000 ms.
  vi.advanceTimersByTime(600);
  ask('deed', { deed: 'mute' });
  vi.advanceTimersByTime(5000);
  ask('deed', { deed: 'unseat' });
  // The first push, left out here, is the speaker's own taking of the seat.
  expect(heard().slice(1)).toEqual([
    'STAND_IN_VOICE',
    'STAND_IN_VOICE',
    'MIC_CHANGE 糖糖',
    'MIC_CHANGE 糖糖',
  ]);
  const operator = { uid: deputy.uid, family_manage_role: 6 };
  // Muting gives mic state 2. Unseating gives 3, the state of one without a seat, because `moveTo`
  // also clears the muting.
  expect(pushes.slice(-2)).toMatchObject([2, 3].map((mic_state) => ({ operator, member: { mic_state } })));
});

test('the history comes in pages that leave out nothing', () => {
  const { ask } = joined(owner);
  const texts = Array.from({ length: 45 }, (_, i) => `line ${i}`);
  for (const text of texts) ask('chat', { text });
  const read: unknown[] = [];
  // Each page is older than the one before, so its lines go in front. The loop adds a page before
  // it looks at `hasMore`, so the last one is not lost. The first request has no `before_id`, as
  // `page` starts without one.
  for (let page: Fields = { hasMore: true }; page.hasMore; read.unshift(...listOf(page, 'msgs')))
    page = recordOf(ask('history', { before_id: page.nextBeforeId }), 'data');
  expect(read.map((line) => parseMiningChatMessage(line)?.text)).toEqual(texts);
});

test('a window that stays closed has left; one that is reloaded keeps its seat', () => {
  const watcher = joined(owner);
  const [gone, back] = [joined(cook), joined(uncle)];
  gone.ask('mic_apply', { mic_num: 1 });
  back.ask('mic_apply', { mic_num: 2 });
  gone.close();
  back.close();
  // A window of another game keeps nobody in this room.
  windowOf(cook, 'mining');
  // Five seconds are less than the ten after which a closed window counts as gone, so the join
  // that follows finds the member still seated.
  vi.advanceTimersByTime(5000);
  joined(uncle);
  vi.advanceTimersByTime(20_000);
  // The first four pushes are two entrances and two seat changes. The reload adds none, and the
  // other member is out at the tenth second: first the seat, then the room.
  expect(watcher.heard().slice(4)).toEqual(['MIC_CHANGE 糖糖', 'QUIT_ROOM 糖糖']);
  expect(seated(watcher.pushes.at(-1)?.room)).toEqual(['2 fry 大树', '17 hang 阿柚']);
});

test('companions rest until woken, then do all they can, but never for a person, and on a stove only to cook', () => {
  joined(regular);
  const player = joined(owner);
  // The room's clock runs all the while, but `passSecond` lets companions act only when they are
  // awake.
  vi.advanceTimersByTime(600_000);
  expect(player.pushes).toEqual([]);

  player.ask('companions', { awake: true });
  vi.advanceTimersByTime(1_800_000);
  const kinds = new Set(player.pushes.map((push) => push.msgType));
  expect([...kinds].sort().join()).toBe(
    'CHAT_MESSAGES,ENTER_ROOM,MIC_CHANGE,QUIT_ROOM,QZ_RESTAURANT,SEND_GIFT_BROADCAST,STAND_IN_VOICE',
  );
  // A gift names its giver inside `gift_send`; a push that names nobody gives an empty text, which
  // matches neither person.
  const doers = player.pushes.map((push) => textOf(push.member ?? recordOf(push, 'gift_send').member, 'uid'));
  expect(doers.filter((uid) => uid === owner.uid || uid === regular.uid)).toEqual([]);
  // Picks each push that directly follows a move to one of seats 1 to 16. Number 0 is a member who
  // stood up, and from 17 on the seats are for hanging about.
  const afterTakingAStove = player.pushes.filter((_, i) => {
    const before = player.pushes[i - 1];
    const number = numberOf(before?.member, 'mic_num');
    return before?.msgType === 'MIC_CHANGE' && number > 0 && number < 17;
  });
  // Without this, the loop below would pass on an empty list.
  expect(afterTakingAStove.length).toBeGreaterThan(0);
  for (const push of afterTakingAStove) expect(JSON.stringify(push)).toContain('"cook_state":"cooking"');
});

test('the clock of a room stops when the last person has gone', () => {
  const { ask } = joined(owner);
  // The one timer is the room's clock. Companions who stay behind do not keep it going, since
  // `quit` stops it once only they are left.
  expect(vi.getTimerCount()).toBe(1);
  ask('quit');
  expect(vi.getTimerCount()).toBe(0);
});

test("a game's rules can refuse a seat, and hear of all that happens", () => {
  const heard: string[] = [];
  const room = roomAt(server, {
    ...matchRoom,
    id: 1,
    game: 'chess',
    title: '',
    mode: 0,
    hooks: {
      // `to` is undefined when a member stands up, so leaving passes. A refusal here comes before
      // `moveTo`, which is why the refused seat 2 leaves no trace in `heard`.
      checkSeat: (_, __, to) => to?.number === 2 && fail(7, 'No ticket'),
      // By the time of this call `member.seat` is already the new seat, and `from` is the old one.
      onSeatChange: (_, { seat }, from) => heard.push(`${from?.number} to ${seat?.number}`),
      onEnter: () => heard.push('enter'),
      onQuit: () => heard.push('quit'),
      onSecond: () => heard.push('second'),
    },
  });
  join(room, owner, false);
  const member = memberOf(room, owner);
  expect(() => applyForSeat(room, member, 2, 0)).toThrow('No ticket');
  applyForSeat(room, member, 3, 0);
  vi.advanceTimersByTime(1000);
  // Quitting gives the seat back first, so the rules hear of the seat before they hear of the
  // leaving.
  quit(room, member);
  expect(heard).toEqual(['enter', 'undefined to 3', 'second', '3 to undefined', 'quit']);
});
