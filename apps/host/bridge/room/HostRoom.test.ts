import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { HostMessage } from '#apps/host/bridge/messages';
import { openCard } from '#apps/host/bridge/sheets/memberSheets';
import { people } from '#apps/host/server/people';
import { AS_COMPANION } from '#apps/host/server/room/companions';
import { offerStandIn } from '#apps/host/testing/offerStandIn';
import { asRecord, type Fields, listOf, recordOf, textOf } from '#framework/core/helpers/record';
import { parseMiningChatMessage } from '#games/mining/room/chat/parseMiningChatMessage';
import { MicModel } from '#games/restaurant/mic/MicModel';
import { seatBar } from './seatBar';

let standIn: ReturnType<typeof offerStandIn>;
let heard: HostMessage[];

beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  standIn.end();
  vi.useRealTimers();
});

const send = (type: string, data: Fields = {}) =>
  standIn.host.receive('GameEvent', JSON.stringify({ type, data }));

/**
 * Fishing has no join message here: its launch is enough, since `HostRoom.enter` joins by itself
 * for a dialect with `seatNames`. The other two ask for the join.
 */
const JOINS = { restaurant: 'qz_restaurant_join_room', mining: 'qz_join_room', fishing: 'PL_Launch' };

/** Plays a game's part until it is in its room, and gives the host's first answer. */
async function enter(game: keyof typeof JOINS, player = people[0]) {
  standIn = offerStandIn(game, player);
  heard = [];
  // Set before the join is sent, or the answer to it would be missed. The callback looks `heard`
  // up at each message, so a test may put a new array there.
  standIn.host.send = (message) => heard.push(message);
  await send(JOINS[game]);
  const { sheets, room } = standIn.host;
  // Taking the answer also empties `heard`: a test sees only what came after the join.
  return { sheets, room, answer: asRecord(heard.splice(0)[0]?.data) };
}

/**
 * Leaves `heard` as it is, unlike `news`, which empties it. A count from here therefore covers
 * everything since the last emptying.
 */
const dataOf = (type: string) => heard.filter((message) => message.type === type).map(({ data }) => data);
/** What the game heard since the last look, by event, push or type. */
const news = () => heard.splice(0).map(({ type, data }) => textOf(data, 'event', 'msgType') || type);

test('the restaurant gets its history only after it has reported a good join', async () => {
  const { answer, room } = await enter('restaurant');
  expect(answer).toMatchObject({ code: 0, data: { self_family_id: '1187', room: { id: 1187, mode: 31 } } });
  await room.call('/stand-in/room/deed', { deed: 'gift' });
  // A join reported as failed must bring no history. If it did, the next `news` would list it
  // after the gift.
  await send('qz_restaurant_sls', { key: 'join_room', value: { ok: '0' } });
  expect(news()).toEqual(['SEND_GIFT_BROADCAST']);
  await send('qz_restaurant_sls', { key: 'join_room', value: { ok: '1' } });
  await send('qz_restaurant_load_older_chat', { beforeId: '1' });
  expect(dataOf('qz_restaurant_chat_history')).toMatchObject([
    { beforeId: '0', hasMore: false, msgs: [{ id: '1', meta_type: 'gift_card' }] },
    { beforeId: '1', msgs: [] },
  ]);
});

test('a line with a quote and two mentions shows at once, and everybody gets it', async () => {
  const { sheets } = await enter('mining');
  const quote = { msg_id: '7', sender_nickname: '晚风', meta_type: 'text', preview: '谁来？' };
  // `atName` puts the first mention into the typing sheet, and choosing from the sheet adds the
  // second. That is why the text begins with both names although only the last words are typed.
  await send('PL_OpenInput', { mode: 'text', quote, atName: '晚风' });
  await sheets.choose('@木子');
  await sheets.send('我们来');

  // `RoomChat.send` shows the line twice, before and after the server's answer, while the
  // broadcast is the server's own version of it. All three must read the same to the game's
  // parser.
  const [sending, sent] = dataOf('GC_ChatUpsert').map(parseMiningChatMessage);
  const broadcast = parseMiningChatMessage(recordOf(dataOf('WebSocketMessageTrans')[0], 'chatMsg'));
  for (const line of [sending, sent, broadcast])
    expect(line).toMatchObject({ name: '小满', text: '@晚风 @木子 我们来', quote, links: [{}, {}] });
  expect([sending?.sendStatus, sent?.sendStatus]).toEqual([1, 2]);
  // The local id ties the finished line to the one shown as being sent, and the server's id ties
  // it to the broadcast. Without both, a game could not tell that the three are one line.
  expect([sent?.localId, sent?.serverId]).toEqual([sending?.localId, broadcast?.serverId]);
  expect(dataOf('GC_KeyboardInset')).toMatchObject([{ heightPx: 0 }]);
  expect(sheets.shown).toBeUndefined();
});

test('a line that failed can be sent again, one that the censor refused cannot', async () => {
  const { room } = await enter('mining');
  // Only one request is refused, so the picture fails at first and its retry succeeds. The text
  // after it reaches the censor.
  standIn.server.refuseNext('POST /stand-in/room/chat', 500);
  await room.chat.send({ picture: '金矿' });
  await room.chat.send({ text: '看广告' });
  // `RoomChat` keeps a draft for retry only if the failure wasn't the censor's. The retry of
  // local_1 adds two more states under the same id, 1 and then 2, and that of local_2 finds no
  // draft and adds nothing: six lines in all.
  for (const localMsgId of ['local_1', 'local_2']) await send('PL_RetryChatMessage', { localMsgId });
  const lines = dataOf('GC_ChatUpsert').map(parseMiningChatMessage);
  expect(lines.map((line) => `${line?.id} ${line?.sendStatus}`).join()).toBe(
    'local_1 1,local_1 3,local_2 1,local_2 3,local_1 1,local_1 2',
  );
  expect(lines[3]).toMatchObject({ riskRejected: true, riskTip: '消息含有违规内容' });
  expect(lines[5]?.imageUrl).toBe('http://stand-in/pictures/host/card_mining.png');
});

test('mining reads a gift as the same line, as it is given and in the history', async () => {
  const { sheets } = await enter('mining');
  await send('PL_OpenGift');
  await sheets.choose('糖糖');
  await sheets.choose('小皇冠');
  // The history is asked for after the gift, so it has to hold exactly the one line that was
  // already shown live.
  await send('PL_SubscribeRoomChat');
  const live = parseMiningChatMessage(dataOf('GC_ChatUpsert')[0]);
  expect(live?.text).toMatch(/^我 送给 糖糖 x1 小皇冠/);
  expect(listOf(dataOf('GC_ChatHistory')[0], 'msgs').map(parseMiningChatMessage)).toEqual([live]);
});

test("one's own card leads off the mic; only an admin's does so for others", async () => {
  const { sheets, room } = await enter('mining');
  const cardOf = async (memberId: string) => {
    await send('PL_OpenMember', { memberId });
    return sheets.choices.map(({ label }) => label);
  };
  expect(await cardOf(standIn.player.uid)).toEqual([]);
  await room.call('/v1/room_intimate/mic_apply', { mic_num: 2 });
  expect(await cardOf(people[3]!.uid)).toEqual(['@TA', '送礼物']);
  // The other member's card is the one on show by now, so one's own must be opened again before
  // its choice can be made.
  await cardOf(standIn.player.uid);
  await sheets.choose('下麦');
  // Taking the seat caused such a push as well; the last one is the push for leaving it.
  expect(
    dataOf('WebSocketMessageTrans')
      .filter((push) => textOf(push, 'msgType') === 'MIC_CHANGE')
      .at(-1),
  ).toMatchObject({
    member: { nickname: '小满', mic_state: 3 },
  });
});

test('an opened mic makes the seat speak for a while, unless the speaker is off', async () => {
  const { room, sheets } = await enter('restaurant');
  await send('qz_restaurant_toggle_mic');
  // Without a seat the server refuses the mute, and `HostRoom.ask` turns the refusal into a toast.
  expect(sheets.lastToast).toBe('还没有上麦');
  await room.call('/v1/room_intimate/mic_apply', { mic_num: 18 });
  const mic = new MicModel();
  // From here on the messages feed the restaurant's own mic model instead of `heard`: speaking
  // effects go to the seat, and the rest rebuild the seats from the room they carry.
  standIn.host.send = ({ type, data }) =>
    type === 'GC_ShowRTCEffect'
      ? mic.applyRtcSpeak(textOf(data, 'userId'))
      : mic.rebuildFromRoom(recordOf(data, 'room'));
  const isSpeakingAfter = async (ms: number, ...toggles: string[]) => {
    for (const name of toggles) await send(`qz_restaurant_toggle_${name}`);
    await vi.advanceTimersByTimeAsync(ms);
    return mic.findSelfSeat(standIn.player.uid, '')?.speaking;
  };
  // The seat starts with its mic open, so the first toggle mutes it, and muting makes nobody
  // speak.
  expect(await isSpeakingAfter(100, 'mic')).toBe(false);
  // The second toggle opens the mic. The seat still speaks after 2.5 seconds and has stopped by
  // 4.5.
  expect(await isSpeakingAfter(2500, 'mic')).toBe(true);
  expect(await isSpeakingAfter(2000)).toBe(false);
  // With the speaker off, closing and opening the mic still asks the server for speech, but `hear`
  // drops the voice push before the game gets it.
  expect(await isSpeakingAfter(100, 'speaker', 'mic', 'mic')).toBe(false);
});

test.each([
  ['restaurant', 1],
  ['mining', 1],
  ['fishing', 0],
] as const)(
  'who speaks is told to a game that draws the seats, once it has joined: %s',
  async (game, times) => {
    const { room } = await enter(game);
    heard = [];
    await room.call('/v1/room_intimate/mic_apply');
    await room.call('/stand-in/room/speak');
    expect(dataOf('GC_ShowRTCEffect')).toHaveLength(times);
    // Empties the member list as for a freshly opened game, while the player stays in the room on
    // the server. With no `me`, voice pushes are held back and the count must stand still.
    room.startOver();
    await vi.advanceTimersByTimeAsync(1000);
    expect(dataOf('GC_ShowRTCEffect')).toHaveLength(times);
    await send(JOINS[game]);
    await vi.advanceTimersByTimeAsync(1000);
    // No further speech is asked for, yet two more effects arrive in the second after the join: 1
    // + 2 = 3. Fishing stays at 3 × 0, because its seats are the host's.
    expect(dataOf('GC_ShowRTCEffect')).toHaveLength(3 * times);
  },
);

test('whoever opens the restaurant begins at home', async () => {
  for (const [player, home] of [
    [people[1]!, 1187],
    [people[7]!, 1190],
  ] as const) {
    const { answer } = await enter('restaurant', player);
    expect(answer).toMatchObject({ data: { self_family_id: String(home), room: { id: home } } });
    standIn.end();
  }
});

test('a visitor in the rival restaurant is a guest of their own family, and finds home again', async () => {
  const { sheets } = await enter('restaurant');
  await send('qz_restaurant_open_top_menu');
  await sheets.choose('去隔壁串门');
  // `_quit` tells the game of leaving before `enter` tells it of the new room. Reading the news
  // also empties `heard`, so the answer to the next join comes first in it.
  expect(news().join()).toMatch(/leave_room.*reenter_room.*room_displayed.*start_bgm.*start_sfx/);
  await send(JOINS.restaurant);
  const snapshot = recordOf(heard[0]?.data, 'data');
  expect(snapshot).toMatchObject({ self_family_id: '1187', room: { id: 1190 } });
  expect(MicModel.findMember(snapshot.room, standIn.player.uid)).not.toHaveProperty('family_role');
  await send('qz_restaurant_go_my_family');
  await send(JOINS.restaurant);
  expect(heard.at(-1)?.data).toMatchObject({ data: { room: { id: 1187 } } });
});

test('mining has the last word on leaving, and comes back with a higher epoch and its sound', async () => {
  const { sheets, room } = await enter('mining');
  await send('PL_MiningRoomSessionProtocolReady');
  await send('PL_OpenTopMenu');
  await sheets.choose('离开房间');
  // The menu only passes on the dialect's `leaveRequest`. The player is still a member until the
  // game itself asks to exit.
  expect(room.me).toBeDefined();
  await send('PL_ExitGame');
  expect(await room.call('/stand-in/room/chat', { text: 'still here?' })).toBe(false);
  await sheets.choose('回到房间');
  await send('PL_MiningRoomReady', { success: true });
  // The epoch rises in `enter`, not on leaving: 1 at the first entry, still 1 in the farewell, 2
  // on the way back. The sound starts only after the game has reported its room ready.
  expect(heard.map(({ type, data }) => (type === 'GC_Event' ? data : type))).toMatchObject([
    { event: 'qz_mining_reenter_room', info: { roomId: '1188', roomEpoch: '1' } },
    'GC_ExitGame',
    { event: 'qz_mining_leave_room', info: { roomId: '1188', roomEpoch: '1' } },
    { event: 'qz_mining_reenter_room', info: { roomId: '1188', roomEpoch: '2' } },
    { event: 'qz_mining_start_bgm' },
    { event: 'qz_mining_start_sfx' },
  ]);
});

test("fishing's seats are the host's, and make way for the game's popups", async () => {
  const { room } = await enter('fishing');
  const names = () =>
    seatBar(room)
      ?.seats.map(({ note }) => note ?? '-')
      .join('');
  await seatBar(room)?.seats[1]?.act();
  // The bar is built anew for each tap, because it decides by the player's present seat: the first
  // tap applies for seat 2, this one jumps from there to seat 3.
  await seatBar(room)?.seats[2]?.act();
  expect(names()).toBe('晚风-小满---');
  await send('PL_GameStage', { event: 'hide_native_ui' });
  expect(names()).toBeUndefined();
  await send('PL_GameStage', { event: 'show_native_ui' });
  await room.leave();
  expect(names()).toBeUndefined();
  await room.sheets.choose('回到房间');
  // Coming back joins again but gives no seat back, so only the companion in seat 1 is left.
  expect(names()).toBe('晚风-----');
});

/** Has the player reel in a running match, with 阿柚 as the caster, whom the server plays. */
async function beginFishing() {
  const { room, sheets } = await enter('fishing');
  const tapSeat = (number: number) => seatBar(room)?.seats[number - 1]?.act();
  const partner = people[1]!;
  // Goes straight to the server as the partner, past the player's host, which hears of it only by
  // push.
  const ask = (route: string, body?: Fields) =>
    standIn.server.ask(partner, `POST ${route}`, { room_id: room.id, ...body });
  ask('/v1/room_intimate/join_room', { come_from: AS_COMPANION });
  ask('/v1/room_intimate/mic_apply', { mic_num: 3 });
  await tapSeat(2);
  await room.call('/live/v1/qz_fishing/ready', { ready: true });
  ask('/live/v1/qz_fishing/ready', { ready: true });
  // Both are seated and ready by now; the match gets under way only as this time passes.
  await vi.advanceTimersByTimeAsync(6000);
  return { room, sheets, tapSeat, ask };
}

test.each([
  [3, '阿柚'],
  // The question whether the match may end has no sense any more.
  [5, undefined],
])('who breaks a match of fishing off is named, also over the sheet of seat %d', async (seat, left) => {
  const { sheets, tapSeat, ask } = await beginFishing();
  await tapSeat(seat);
  expect(sheets.shown).toBeDefined();
  ask('/v1/room_intimate/mic_off');
  // Seat 3 is taken, so its tap opened the partner's card, which must survive the end of the
  // match. Seat 5 is free, so its tap opened the question from `unseat`, which `dropQuestion`
  // takes away.
  await vi.advanceTimersByTimeAsync(100);
  expect([sheets.lastToast, sheets.shown?.title]).toEqual(['阿柚离开，本局提前结束', left]);
});

test('nobody ends a running match of fishing by a stray tap on a seat', async () => {
  const { room, sheets, tapSeat } = await beginFishing();
  const seat = () => room.me?.seat;
  await tapSeat(5);
  await sheets.choose('继续玩');
  expect([seat(), sheets.shown]).toEqual([2, undefined]);
  await tapSeat(3);
  await sheets.choose('换我来');
  // The question names whoever would lose the seat. Here that is the partner, though it is the
  // player who wants to move.
  expect(sheets.shown?.text).toBe('阿柚离开座位，这一局就会提前结束。');
  await sheets.choose('继续玩');
  await tapSeat(5);
  await sheets.choose('提前结束');
  expect(seat()).toBe(5);
  // The match is over, so `isNeeded` no longer holds the move back and the tap takes the seat
  // without a question.
  await tapSeat(2);
  expect(seat()).toBe(2);
});

test.each(['mining', 'fishing'] as const)(
  "%s: a companion's seat can be had, a person's can't",
  async (game) => {
    const { room, sheets } = await enter(game);
    const [, partner] = people;
    const ask = (route: string, body: Fields) =>
      standIn.server.ask(partner!, `POST /v1/room_intimate/${route}`, { room_id: room.id, ...body });
    const isOffered = () => {
      openCard(room, partner!.uid);
      return sheets.choices.some(({ label }) => label === '换我来');
    };
    ask('join_room', { come_from: AS_COMPANION });
    ask('mic_apply', { mic_num: 3 });
    // Nothing is awaited between the partner's requests and the card, so the pushes must have
    // updated `room.members` by the time each request returns.
    expect(isOffered()).toBe(true);
    // The person whom the companion stood for.
    ask('join_room', {});
    expect(isOffered()).toBe(false);
  },
);

test('the side panel is told how its switches stand, whoever changes that', async () => {
  // Doesn't use `enter`, because `onSettings` has to be set before the launch: the join reports
  // the switches only to a listener that is already there.
  standIn = offerStandIn('fishing');
  const { room } = standIn.host;
  const shown: unknown[] = [];
  room.onSettings = (settings) => shown.push(settings);
  await send('PL_Launch');
  await vi.advanceTimersByTimeAsync(3000);
  const first = { 'My role': 'spectator', Fish: 'any', Theme: 'day', Rod: 'bamboo', 'The others': 'rest' };
  expect(shown).toEqual([first]);

  const ask = (route: string, body: Fields) =>
    standIn.server.ask(people[1]!, `POST ${route}`, { room_id: room.id, ...body });
  ask('/stand-in/fishing/theme', { theme: 'dusk' });
  ask('/stand-in/fishing/level', { level: 'SS' });
  await seatBar(room)?.seats[2]?.act();
  await vi.advanceTimersByTimeAsync(3000);
  // Two changes by somebody else and one by the player arrive as a single report that holds all
  // three; one report for each would make the array too long.
  expect(shown.slice(1)).toEqual([{ ...first, 'My role': 'caster', Fish: 'SS', Theme: 'dusk' }]);
});

test.each(['restaurant', 'mining', 'fishing'] as const)(
  "%s: each of the side panel's switches stands as it was put",
  async (game) => {
    const { room } = await enter(game);
    const { host } = standIn;
    // Goes through whatever switches the game offers, so a new one is covered without a change
    // here. The options are put one after another in the same room, and only the switch just moved
    // is compared.
    for (const [name, options] of Object.entries(host.switches))
      for (const [option, choose] of Object.entries(options)) {
        await choose(host);
        expect(await room.ask('/stand-in/room/settings')).toMatchObject({ [name]: option });
      }
  },
);

test('another page is only named, without its query', async () => {
  const { sheets } = await enter('restaurant');
  await send('qz_restaurant_open_webview', { url: 'https://pages.example/rank?token=secret' });
  // The pattern is tied to the end of the text, so a query left after the path would fail it.
  expect(sheets.shown?.text).toMatch(/pages.example\/rank$/);
});
