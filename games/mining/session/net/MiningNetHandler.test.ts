/*
 * Sends pushes in at the host's end of the bridge and looks at where they come out: in the mining
 * model, the chat, the event bus, the requests to the host or the two syncs. Before each test a
 * room is started and joined and a handler is bound, so a test may push at once. The first half
 * runs on the real state machine and model. The realtime half replaces the syncs' methods with
 * recorders, so it checks which sync is called and in what order, not what a frame does there.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { hostSays } from '#framework/bridge/hostFixture';
import { GFM } from '#framework/core/GFM';
import { ok } from '#framework/core/gameFixture';
import { bytesToBase64 } from '#framework/core/helpers/base64';
import type { Fields } from '#framework/core/helpers/record';
import { PbWriter } from '#framework/core/protobuf/RealtimePb';
import { PACKAGE_FRAME } from '#games/mining/core/MiningRealtimeCodec';
import { RealtimeFrame } from '#games/mining/core/RealtimeMessages';
import { dataCenter } from '#games/mining/models';
import { MINING_GAME_SUMMON_STATE } from '#games/mining/session/sessionEvents';
import { area, push, type RoomFixture, snapshotOf, startRoom } from '#games/mining/session/sessionFixture';
import { MiningStateMachine } from '#games/mining/session/state/MiningStateMachine';
import { MiningGameSync } from '#games/mining/sync/MiningGameSync';
import { MiningStackSync } from '#games/mining/sync/MiningStackSync';
import { MiningNetHandler } from './MiningNetHandler';

let room: RoomFixture;
let handler: MiningNetHandler;
beforeEach(() => {
  room = startRoom();
  room.mining.applyJoinRoomSnapshot(snapshotOf());
  handler = new MiningNetHandler(new MiningStateMachine());
  handler.bind();
});

const text = JSON.stringify;
const exit = { session_id: 'A', terminal_reason: 'PLAYER_EXIT' };

// The same push may come as a record, as JSON text or as text encoded twice, and its type under
// either spelling. A `QZ_MINING` push without its `qz_mining` record changes nothing, so the depth
// stays 0. In the last row the outer type gives way to the `MIC_CHANGE` packed inside its data.
test.each<[unknown, Fields]>([
  [{ msgType: 'QZ_MINING_ROOM_STATE', data: { qz_mining: { session_id: 'A' } } }, { sessionId: 'A' }],
  [{ msgType: 'QZ_MINING_ROOM_STATE', data: text({ session_id: 'A' }) }, { sessionId: 'A' }],
  [{ msg_type: 'QZ_MINING_SESSION_RESULT', data: exit }, { lastTerminalReason: 'PLAYER_EXIT' }],
  [{ msgType: 'QZ_MINING_SESSION_RESULT', data: text(exit) }, { lastTerminalReason: 'PLAYER_EXIT' }],
  [text(text({ msgType: 'QZ_MINING', qz_mining: { event: ' dig ', depth: 5 } })), { depth: 5 }],
  [{ msgType: 'QZ_MINING', event: 'dig' }, { depth: 0 }],
  [
    { msg_type: 'QZ_MINING', data: text({ msgType: 'MIC_CHANGE', mic_areas: [area(2, 7)] }) },
    { onMic: true },
  ],
])('the push %j reaches the model', (message, expected) => {
  hostSays('WebSocketMessageTrans', message);
  expect(room.mining).toMatchObject(expected);
});

// The two numbers are the expected relation refreshes and double entry requests. The joined room
// is 12, so a push that names room 99 or 7 is dropped, while one that names no room counts as this
// room's.
test.each<[string, Fields, number, number]>([
  ['ROOM_RELATION_BIND', { room_id: 12 }, 1, 1],
  ['ROOM_RELATION_BIND', { room: { id: 99 } }, 0, 0],
  ['MemberFollow', {}, 1, 0],
  ['QZ_MINING_DOUBLE', {}, 0, 1],
  ['CHAT_MESSAGES', { chatMsg: { meta_type: 'FOLLOW' } }, 1, 0],
  ['CHAT_MESSAGES', { chatMsg: { meta_type: 'follow', room_id: 7 } }, 0, 0],
  ['CHAT_MESSAGES', { chatMsg: { meta_type: 'text' } }, 0, 0],
])('%s %j refreshes relations %i times, and the double entry %i times', async (type, fields, ...times) => {
  push(type, fields);
  await room.game.settle();
  expect([room.mic.relationRevision, room.sent('PL_RoomDoubleEntry').length]).toEqual(times);
});

// Both carry the id "0", which counts as none. If it were taken as an id, the second message would
// replace the first.
test('chat pushes without an id of their own are not taken for one message', () => {
  for (const text of ['一', '二']) push('CHAT_MESSAGES', { data: { chat_msg: { msg_id: '0', text } } });
  expect(dataCenter().chat.messages.map(({ text }) => text)).toEqual(['一', '二']);
});

test('the state of a summons is passed on to the seats with its fields unpacked', () => {
  const heard = vi.fn();
  GFM.EventMgr.on(MINING_GAME_SUMMON_STATE, heard);
  push('GAME_SUMMON_STATE', { data: text({ summon_id: 6 }) });
  expect(heard.mock.calls.map(([state]) => state)).toMatchObject([{ summon_id: 6 }]);
});

test('a state that the game fetched for its recovery reaches the model too', async () => {
  room.answers.room_state = ok({ room_id: 12, phase: 10 });
  await MiningGameSync.instance.resync();
  expect(room.mining.roomGamePhase).toBe(10);
});

// The handler is already bound, so this second `bind` must not start another timer: 2.5 seconds
// give two checks, where two timers would give four. The two seconds after `unbind` must add none.
test('both syncs check their line once a second, while the handler is bound', async () => {
  const checks = [MiningGameSync, MiningStackSync].map((sync) =>
    vi.spyOn(sync.instance, 'checkTransportHealth'),
  );
  handler.bind();
  await room.game.play(2.5);
  handler.unbind();
  await room.game.play(2);
  expect(checks.map(({ mock }) => mock.calls.length)).toEqual([2, 2]);
});

describe('realtime frames', () => {
  let calls: string[];
  let hint: unknown;
  beforeEach(() => {
    calls = [];
    vi.spyOn(MiningStackSync.instance, 'onFrame').mockImplementation(() => void calls.push('stack'));
    // Notes whether the frame came with its time of dispatch, since a late one is handed on
    // without it.
    vi.spyOn(MiningGameSync.instance, 'onFrame').mockImplementation((_, __, dispatchTs) => {
      calls.push(dispatchTs ? 'mine' : 'mine, untimed');
    });
    for (const sync of [MiningGameSync, MiningStackSync])
      vi.spyOn(sync.instance, 'recoverTransport').mockImplementation((given) => {
        hint = given;
        return calls.push('recover') > 0;
      });
  });

  // Game kind 1 belongs to the stack sync and 2 to the mine sync; 0 names no game. Event and
  // snapshot get separate kinds so that a test can let them disagree.
  function frame(eventKind: number, snapshotKind: number): string {
    const bytes = RealtimeFrame.encode({
      sessionId: 'A',
      event: { gameKind: eventKind, eventSeq: 1 },
      snapshot: { gameKind: snapshotKind, instanceId: 'i', elapsedNs: 5 },
    } as never);
    return bytesToBase64(new PbWriter().bytesField(PACKAGE_FRAME, bytes).bytes());
  }
  // Takes an age instead of a time, because the tables are built before the tests run. `more` is
  // spread last so that a row can replace the payload.
  const sentAgo = (ms: number, more: Fields = {}) => ({
    payload: frame(2, 0),
    dispatchTs: Date.now() - ms,
    ...more,
  });
  const recovery = ['recover', 'recover'];

  describe.each([
    ['a record', (data: Fields) => data],
    ['text', text],
  ])('with their data as %s', (_, wrap) => {
    // The second column is the age in milliseconds, to which the delay in the queue is added: 50 +
    // 1400 = 1450 still passes, 200 + 1400 = 1600 is late. A late frame makes both syncs recover
    // first and is then still delivered.
    test.each<[string, number, Fields, string[]]>([
      ['the event’s game wins', 0, { payload: frame(1, 2) }, ['stack']],
      ['the snapshot’s game', 0, { payload: frame(0, 2) }, ['mine']],
      ['no game', 0, { payload: frame(0, 0) }, ['stack', 'mine']],
      ['an unknown game', 0, { payload: frame(3, 0) }, []],
      ['no Base64', 0, { payload: '%%%' }, []],
      ['no frame', 0, { payload: 'AAAA' }, []],
      ['a demand for recovery', 0, { recoveryRequired: true }, recovery],
      ['just in time', 50, { queueDelayMs: 1400 }, ['mine']],
      ['late', 200, { queueDelayMs: 1400 }, [...recovery, 'mine, untimed']],
    ])('%s', (_, ago, fields, expected) => {
      push('QZ_MINING_REALTIME', { data: wrap(sentAgo(ago, fields)) });
      expect(calls).toEqual(expected);
    });
  });

  // Seven late frames, one a second, arrive at seconds 0 to 6; the warnings fall at 0 and 5, hence
  // two.
  test('late ones name their game for the recovery, and are warned of every five seconds at most', async () => {
    for (let i = 0; i < 7; i++) {
      push('QZ_MINING_REALTIME', { data: sentAgo(3000) });
      await room.game.play(1);
    }
    expect(hint).toMatchObject({ sessionId: 'A', instanceId: 'i', snapshotElapsedNs: 5 });
    const warnings = vi
      .mocked(console.warn)
      .mock.calls.filter(([line]) => String(line).includes('bridge lag'));
    expect(warnings).toHaveLength(2);
  });
});
