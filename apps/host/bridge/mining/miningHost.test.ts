/*
 * Drives the mining host as the game's page would: `send` passes events in, and what the host
 * sends back gathers in `heard`. The server runs in the same process; the host reaches it through
 * the `fetch` given to it, and the server's pushes come back through `listen`. `me` is the same
 * player as the one logged in, but acts on the server directly, so a test can change the state
 * without the host's help. The clock is fake, so a wait is made by advancing it.
 */
import { inflateSync } from 'node:zlib';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { HostStandIn } from '#apps/host/bridge/HostStandIn';
import type { HostMessage } from '#apps/host/bridge/messages';
import { matchIn, Phase } from '#apps/host/server/mining/Match';
import { Visitor } from '#apps/host/server/mining/Visitor';
import { people } from '#apps/host/server/people';
import { roomsInUse } from '#apps/host/server/room/Room';
import { StandInServer } from '#apps/host/server/StandInServer';
import { bytesToBase64 } from '#framework/core/helpers/base64';
import { asRecord, type Fields, recordOf, textOf } from '#framework/core/helpers/record';
import { encodeMiningFire, encodeRealtimeInput } from '#games/mining/core/MiningRealtimeCodec';
import { parseMiningDoubleEntry } from '#games/mining/host/MiningDoubleEntry';
import { parseRoomEntries } from '#games/mining/host/MiningRoomEntries';
import { parseMiningChatMessage } from '#games/mining/room/chat/parseMiningChatMessage';

const [player, , , owner, , , , stranger] = people;

let server: StandInServer;
let host: HostStandIn;
let heard: HostMessage[];
/** The player's own way to the server, past the host. */
let me: Visitor;
/** How many milliseconds the host's next requests take, one after the other. */
let delays: number[];

const send = (type: string, data: Fields = {}) => host.receive('GameEvent', JSON.stringify({ type, data }));
const dataOf = (type: string) =>
  heard.filter((message) => message.type === type).map(({ data }) => asRecord(data));

/**
 * Gives the data of the last message heard, whatever its type, so the answer must be the last
 * thing that the request sets off. Replacing `heard` also drops what earlier steps left there.
 */
async function answerTo(type: string, data?: Fields): Promise<Fields> {
  heard = [];
  await send(type, data);
  return asRecord(heard.at(-1)?.data);
}

beforeEach(async () => {
  // Comes first, so that a timer set by the server or the host is already one that the tests can
  // advance.
  vi.useFakeTimers();
  server = new StandInServer();
  heard = [];
  delays = [];
  host = new HostStandIn({
    game: 'mining',
    baseUrl: 'http://stand-in',
    login: { id: player!.uid, code: player!.code },
    async fetch(url, init) {
      const ms = delays.shift();
      if (ms) await new Promise((resolve) => setTimeout(resolve, ms));
      return server.fetch(url, init);
    },
  });
  // Looks `heard` up at each message, so those after a reset in `answerTo` land in the new list.
  host.send = (message) => heard.push(message);
  server.listen(player!.uid, (push) => host.push(push));
  await send('qz_join_room');
  me = new Visitor(server, player!);
});
afterEach(() => {
  server.close();
  vi.useRealTimers();
});

/**
 * Puts the player on seat 2 and the stranger on seat 3. The loops are kept apart, so both have
 * finished a step before either starts the next.
 */
function beginMining(): void {
  const players = [me, new Visitor(server, stranger!)];
  for (const [i, each] of players.entries()) each.wish('seat', { seat: 2 + i });
  for (const each of players) each.ready();
  for (const each of players) each.pick(2);
  vi.advanceTimersByTime(5000);
}

test('the host tells a newcomer to sit down and to shoot, until they do', () => {
  const toasts: string[] = [];
  // `toldIn` empties the list as it reads it, so each expectation sees just the toasts of its own
  // stretch.
  host.sheets.onToast = (text) => toasts.push(text);
  const toldIn = (seconds: number) => {
    vi.advanceTimersByTime(1000 * seconds);
    return toasts.splice(0);
  };
  const [sit, shoot] = [expect.stringContaining('坐下'), expect.stringContaining('钩子')];
  me.ask('POST /stand-in/room/companions', { awake: true });
  expect(toldIn(30)).toEqual([sit, sit]);

  beginMining();
  const takenAway = '';
  expect(toldIn(10)).toEqual([takenAway, shoot]);
  me.input(encodeMiningFire(1), 1);
  expect(toldIn(30)).toEqual([takenAway]);
  // The hints are toasts of the host; the game must not hear of them as messages.
  expect(JSON.stringify(heard)).not.toContain('钩子');
});

test('an input waits for a slow one before it, and frames come with the time of their handing over', async () => {
  beginMining();
  const instanceId = textOf(me.state(), 'current_instance_id');
  const rest = { sessionId: '', epoch: 1, commandType: 1, streamId: '', lastEventSeq: 0 };
  // Holds up the first input alone. Sent at once, the second would reach the server ahead of it
  // and be refused.
  delays = [300];
  for (const inputSeq of [1, 2]) {
    const input = encodeRealtimeInput({ ...rest, instanceId, inputSeq, payload: encodeMiningFire(1) });
    await send('qz_mining_realtime_input', { payload: bytesToBase64(input) });
  }
  await vi.advanceTimersByTimeAsync(300);
  // The second input sets off after the first is answered, which takes further promise steps
  // beyond the 300 ms, so the results are polled for.
  await vi.waitFor(() =>
    expect(me.frames.flatMap(({ inputResult }) => inputResult ?? [])).toMatchObject([
      { inputSeq: 1, code: 0 },
      { inputSeq: 2, code: 0 },
    ]),
  );
  expect(recordOf(dataOf('WebSocketMessageTrans').at(-1), 'data').dispatchTs).toBe(me.frames.at(-1)?.at);
});

test('the dialog and the menu grant tickets, and the game hears of it for the room that it is in', async () => {
  // The count stops at zero: after 99 are taken and 3 granted, the player has 3.
  me.wish('tickets', { add: -99 });
  await send('PL_OpenNoTicketDialog');
  await host.sheets.choose('免费领取');
  expect([me.tickets, dataOf('GC_AssetsChange').at(-1)]).toEqual([
    3,
    { asset: 'entry_ticket', roomId: '1188' },
  ]);
  // First into the other room, then back to the menu for tickets there: 3 + 3 = 6, and the change
  // is reported for the new room.
  for (const labels of [['换个房间'], ['领入场券', '免费领取']]) {
    await send('PL_OpenTopMenu');
    for (const label of labels) await host.sheets.choose(label);
  }
  expect([me.tickets, dataOf('GC_AssetsChange').at(-1)?.roomId]).toEqual([6, '1191']);
});

test.each<[string, () => Promise<unknown>]>([
  [
    'the settlement’s offer',
    () =>
      send('DaDuzaru_Business_Event', {
        event: 'qz_garden_jump_route',
        jump_route: `/keepsake/relation/bind?member_id=${stranger!.uid}&bind_type=2`,
      }),
  ],
  ['the entry', () => send('PL_OpenRoomDoubleEntry').then(() => host.sheets.choose(stranger!.nickname))],
  ['the seat’s button', () => send('PL_OpenMicRelation', { uid: stranger!.uid })],
])('a match with a stranger can be doubled until %s has made them friends', async (_, open) => {
  const entry = () => answerTo('PL_RoomDoubleEntry', { roomId: '1188', kind: 'mining', requestId: 7 });
  beginMining();
  for (let shot = 1; shot <= 10; shot++) {
    me.input(encodeMiningFire(1), shot);
    vi.advanceTimersByTime(2000);
  }
  me.wish('end');
  vi.advanceTimersByTime(2000);
  const match = matchIn([...roomsInUse(server).values()][0]!);
  expect(match.phase).toBe(Phase.Ended);
  const amount = String(match.session?.mining?.round.state().personalTotals[0]?.coin);
  const answer = await entry();
  // The reply in `relationReplies` does not copy `requestId`, so the 7 shows that the host adds it
  // on the way out.
  expect([answer.requestId, parseMiningDoubleEntry(answer)]).toMatchObject([7, { amount, total: 1 }]);
  await open();
  await host.sheets.choose('成为密友');
  expect(dataOf('WebSocketMessageTrans').at(-1)?.msgType).toBe('ROOM_RELATION_BIND');
  expect(parseMiningDoubleEntry(await entry())).toBeNull();
});

test('the side entries offer the owner as a mentor once the player is on seat 3', async () => {
  const before = parseRoomEntries(await answerTo('PL_RoomSideEntries'));
  // The host sends `0.88元`; the parser is expected to take the unit off.
  expect(before).toMatchObject({ roomId: '1188', mentor: null, redPacket: { amountText: '0.88' } });
  expect(before?.banners[0]?.image).toMatch(/^http:\/\/stand-in\/pictures\//);
  me.wish('seat', { seat: 3 });
  // Taking a seat is answered with fresh side entries, since the mentor's depends on who is on
  // seat 3.
  expect(parseRoomEntries(await answerTo('qz_mining_up_mic'))?.mentor).toMatchObject({
    kind: 'baishi',
    targetId: owner!.uid,
    studentId: player!.uid,
  });
});

test('the owner’s line asks for the host’s bubble, as it comes and in the history', async () => {
  new Visitor(server, owner!).ask('POST /stand-in/room/chat', { text: '欢迎' });
  const live = parseMiningChatMessage(recordOf(dataOf('WebSocketMessageTrans').at(-1), 'chatMsg'));
  expect(live).toMatchObject({ text: '欢迎', chatFrameId: 1 });
  expect(await answerTo('PL_SubscribeRoomChat')).toMatchObject({ msgs: [{ nativeId: live?.nativeId }] });
  await send('PL_OpenChatMember', { nativeId: live?.nativeId });
  expect(host.sheets.shown?.title).toBe(owner!.nickname);
});

test('a movie can be read once it is downloaded, and a slow device is allowed none', async () => {
  const file = (mode: string, svgaName = 'avatar_gift_id_1.svga') =>
    answerTo('qz_read_svga_res', { mode, svgaName });
  const answers = [
    await file('read'),
    await file('download', 'other.svga'),
    await file('download'),
    await file('read'),
  ];
  // In turn: not on the device yet, refused by the server, downloaded, and now readable.
  expect(answers.map(({ code }) => code)).toEqual([2, 3, 0, 0]);
  expect(inflateSync(Buffer.from(textOf(answers[3], 'base64'), 'base64')).includes('PNG')).toBe(true);
  expect((await answerTo('qz_mining_get_svga_enabled')).enabled).toBe(true);
  host.tier = 'low';
  expect((await answerTo('qz_mining_get_svga_enabled')).enabled).toBe(false);
});
