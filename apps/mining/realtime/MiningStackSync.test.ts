import { afterEach, expect, test, vi } from 'vitest';
import { stackingEvent, stackingSnapshot } from '#apps/host/server/mining/RealtimeServerCodec';
import { StackServerGame } from '#apps/host/server/mining/StackServerGame';
import type { StackingEventRecord } from '#games/mining/core/MiningRealtimeCodec';
import { PersonalSync, RealtimeEvent, type RealtimeFrame } from '#games/mining/core/RealtimeMessages';
import { MiningStackSync } from '#games/mining/sync/MiningStackSync';
import { STACKERS } from './frames';
import { fakeLink, frameText, inputResult, ROUTE, roomState, syncWith } from './syncFixture';

afterEach(() => {
  vi.useRealTimers();
});

/** Player 7's sync at the first turn, which is theirs. */
function attached() {
  const line = fakeLink();
  const sync = new MiningStackSync(line.link);
  const game = new StackServerGame('match', STACKERS);
  game.advance(0);
  let snapshotSeq = 0;
  const snapshot = () =>
    stackingSnapshot(game.state(), { ...ROUTE, snapshotSeq: ++snapshotSeq, lastEventSeq: game.eventSeq });
  const receive = (parts: Partial<RealtimeFrame>) => sync.onFrame(frameText(parts));
  const receiveAll = (records: StackingEventRecord[]) => {
    for (const record of records) receive({ event: stackingEvent(record, ROUTE) });
  };
  const stateNow = () => roomState(1, syncWith(snapshot()));
  sync.captureRoomState(stateNow(), '7');
  const { session } = sync.attach(STACKERS, '7')!;
  const drop = () =>
    session.place({ sessionId: 'match', turnId: session.peek().turnId, playerId: '7', atMs: 0 });
  return { ...line, sync, game, session, snapshot, receive, receiveAll, stateNow, drop };
}

test("a drop that is out of step makes it ask, and go on with the server's number", () => {
  const { drop, receive, inputs, queries } = attached();
  drop();
  receive(inputResult({ code: 6, expectedNextSeq: 4 }));
  drop();
  expect(inputs).toMatchObject([
    { inputSeq: 1, gameKind: 1, ...ROUTE },
    { inputSeq: 4, gameKind: 1, ...ROUTE },
  ]);
  expect(queries).toHaveLength(1);
});

test('in recovery it sends no drop, until a room state brings a snapshot', async () => {
  const { sync, drop, receive, snapshot, answer, stateNow, inputs, queries } = attached();
  sync.recoverTransport();
  receive({ snapshot: snapshot() });
  await answer(roomState(1, { route_game_id: 5 }));
  expect(sync.identity?.routeGameId).toBe(77);
  sync.captureRoomState(roomState(1, { realtime_sync: { expected_next_seq: 9 } }), '7');
  drop();
  expect(inputs).toEqual([]);

  for (let second = 0; second < 5; second++) {
    expect(queries).toHaveLength(1);
    vi.advanceTimersByTime(1000);
    sync.checkTransportHealth();
  }
  await answer(stateNow());
  drop();
  expect(inputs).toMatchObject([{ inputSeq: 1 }]);
});

test('in recovery it takes the end of the game and nothing else', () => {
  const { sync, game, session, receiveAll } = attached();
  sync.recoverTransport();
  for (let atMs = 0; atMs <= 61_000; atMs += 500) receiveAll(game.advance(atMs));
  expect(session.peek()).toMatchObject({ phase: 'ended', turnId: 1 });
  expect(sync.recoverTransport()).toBe(false);
  expect(sync.recoveryHint()).toBeUndefined();
});

test.each<[string, number[], boolean]>([
  ['the event', [1, 2, 2], true],
  ['the snapshot, as the event names none', [0, 1, 2], true],
  ['the event', [2, 1, 1], false],
  ['the snapshot, as the event names none', [0, 2, 1], false],
  ['the personal sync, as nothing else names one', [0, 0, 2], false],
])('%s says which game a frame is of (%j): taken is %s', (_, [first, second, third], isTaken) => {
  const { sync, snapshot, receive } = attached();
  const { decoded } = sync.stats;
  const event = { ...RealtimeEvent.read(undefined), gameKind: first! };
  const personalSync = { ...PersonalSync.read(undefined), snapshot: { ...snapshot(), gameKind: third! } };
  receive({ event, snapshot: { ...snapshot(), gameKind: second! }, personalSync });
  expect(sync.stats.decoded - decoded).toBe(Number(isTaken));
});

test('ignores an answer that a pushed room state has overtaken', async () => {
  const { sync, answer } = attached();
  void sync.resync();
  sync.captureRoomState(roomState(2, { current_instance_id: 'mine' }), '7');
  await answer(roomState(1));
  expect(sync.identity?.instanceId).toBe('mine');
});

test('says why the game looks stuck, under a key for each trouble', () => {
  const { sync, session, receive, snapshot } = attached();
  const hintAfter = (ms: number) => sync.recoveryHint(performance.now() + ms);
  expect(hintAfter(3999)).toBeUndefined();
  const stalled = hintAfter(4000);
  expect(stalled?.reason).toBe('frames_stalled');
  receive({ snapshot: snapshot() });
  expect(hintAfter(4000)?.key).not.toBe(stalled?.key);

  expect(hintAfter(6499)?.reason).toBe('frames_stalled');
  expect(hintAfter(6500)).toMatchObject({ reason: 'turn_overdue', key: 'match:game:turn:1' });
  expect(hintAfter(61_500)?.reason).toBe('total_overdue');

  sync.captureRoomState(roomState(2, { current_instance_id: 'mine' }), '7');
  expect(sync.session).toBe(session);
  expect(hintAfter(0)?.reason).toBe('instance_changed');
});

test('a new session forgets what was buffered for the old one', () => {
  const { sync, receive, snapshot } = attached();
  sync.detach();
  receive({ snapshot: snapshot() });
  sync.captureRoomState(roomState(1, { session_id: 'next' }), '7');
  expect(sync.attach(STACKERS, '7')?.session.peek()).toMatchObject({ sessionId: 'next', turnId: 0 });
});
