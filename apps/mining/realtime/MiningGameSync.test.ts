import { afterEach, expect, test, vi } from 'vitest';
import { MiningServerRound } from '#apps/host/server/mining/MiningServerRound';
import { miningEvent, miningSnapshot } from '#apps/host/server/mining/RealtimeServerCodec';
import { seededRandom } from '#apps/host/server/random';
import { PersonalSync, type RealtimeFrame } from '#games/mining/core/RealtimeMessages';
import { MiningGameSync } from '#games/mining/sync/MiningGameSync';
import { MINERS } from './frames';
import { fakeLink, frameText, inputResult, ROUTE, roomState, syncWith } from './syncFixture';

afterEach(() => {
  vi.useRealTimers();
});

/** Player 7's sync, and a server's round that keeps time with it. */
function inARound() {
  const line = fakeLink();
  const sync = new MiningGameSync(line.link);
  const round = new MiningServerRound({ players: MINERS, site: 0, random: seededRandom(1) });
  const startedAt = performance.now();
  let snapshotSeq = 0;
  const snapshot = () =>
    miningSnapshot(round.state(), { ...ROUTE, snapshotSeq: ++snapshotSeq, lastEventSeq: round.eventSeq });
  const pass = (ms: number) => {
    vi.advanceTimersByTime(ms);
    return round.advance(performance.now() - startedAt);
  };
  const receive = (parts: Partial<RealtimeFrame>, dispatchTs = Date.now()) =>
    sync.onFrame(frameText(parts), false, dispatchTs);
  const stateNow = (expectedNextSeq = 0) => roomState(2, syncWith(snapshot(), expectedNextSeq));
  const partnerFires = () => miningEvent(round.fire('8', round.state().sceneEpoch)!, ROUTE);
  return { ...line, sync, round, snapshot, pass, receive, stateNow, partnerFires };
}

function attached() {
  const room = inARound();
  room.sync.captureRoomState(room.stateNow(), '7');
  const { session } = room.sync.attach('7')!;
  return { ...room, session, hookOf: (slot: number) => session.sample().hooks[slot]?.state };
}

test.each([
  ['a player', '7', {}, { streamId: 'player:7', participants: ['7', '8'] }, false],
  ['a spectator', '9', {}, { streamId: 'room:public' }, true],
  ['who knows one player only', '9', { players: [{ member_id: 7 }] }, { streamId: 'player:9' }, false],
  ['who has no member id', '', {}, { streamId: 'room:public' }, false],
  ['a state without a route', '7', { route_game_id: 0, epoch: 0 }, { routeGameId: 77, epoch: 2 }, false],
  ['a state of an earlier epoch', '7', { epoch: 1, route_game_id: 5 }, { routeGameId: 77 }, false],
])('the identity of %s', (_, self, fields, identity, spectator) => {
  const { sync } = inARound();
  sync.captureRoomState(roomState(2), self);
  sync.captureRoomState(roomState(2, fields), self);
  expect(sync.identity).toMatchObject(identity);
  expect(sync.attach(self)?.spectator).toBe(spectator);
});

test('keeps its mirror for as long as the instance is the same, and has none for the stacking game', () => {
  const { sync, session, queries } = attached();
  sync.captureRoomState(roomState(2), '7');
  expect(sync.attach('7')?.session).toBe(session);
  expect(queries).toHaveLength(0);

  sync.captureRoomState(roomState(2, { current_instance_id: 'next' }), '7');
  expect(session.peek().disposed).toBe(true);
  expect(sync.attach('7')?.session.peek().mapRevision).toBe(0);
  expect(queries).toHaveLength(1);

  sync.captureRoomState(roomState(2, { game_kind: ' stacking' }), '7');
  expect(sync.attach('7')).toBeUndefined();
});

test('hands a late mirror what came before it, without the shots that its snapshot contains', () => {
  const { sync, receive, partnerFires, pass, snapshot } = inARound();
  sync.captureRoomState(roomState(2), '7');
  const fired = partnerFires();
  for (let i = 0; i < 70; i++) receive({ event: fired });
  expect(sync.stats).toMatchObject({ buffered: 64, staleEvents: 69, lastEventSeq: fired.eventSeq });
  pass(20_000);
  receive({ snapshot: snapshot() });

  const view = sync.attach('7')!.session.sample();
  expect(view.hooks[1]?.state).toBe('swing');
  expect(view.ores.length).toBeGreaterThan(0);
  expect(console.warn).not.toHaveBeenCalled();
});

test('drops what is broken, or of another session or instance', () => {
  const { sync, receive, partnerFires, hookOf } = attached();
  const event = partnerFires();
  sync.onFrame('no frame');
  receive({ sessionId: 'other', event });
  receive({ event: { ...event, instanceId: 'other' } });
  receive({ event: { ...event, gameKind: 1 } });
  expect(hookOf(1)).toBe('swing');
  receive({ event });
  expect(hookOf(1)).toBe('extend');
});

test.each([
  ['input numbers, does not spoil its frame', 'personalSync', 'extend'],
  ['frame, has it dropped', 'snapshot', 'swing'],
])("a snapshot of the other game that comes with the mine's %s", (_, place, state) => {
  const { receive, partnerFires, snapshot, hookOf } = attached();
  const ofStacking = { ...snapshot(), gameKind: 1 };
  const personalSync = { ...PersonalSync.read(undefined), expectedNextSeq: 4, snapshot: ofStacking };
  receive({ event: partnerFires(), ...(place === 'snapshot' ? { snapshot: ofStacking } : { personalSync }) });
  expect(hookOf(1)).toBe(state);
});

test("numbers its shots from the server's baseline, unless that came with a refused snapshot", () => {
  const { sync, session, stateNow, inputs, receive, partnerFires } = attached();
  const outdated = stateNow(3);
  sync.captureRoomState(stateNow(7), '7');
  sync.captureRoomState(outdated, '7');
  const event = partnerFires();
  receive({ event });

  session.fire();
  receive(inputResult({ status: 2 }));
  session.fire();
  const sent = { sessionId: 'match', epoch: 2, gameKind: 2, ...ROUTE, lastEventSeq: event.eventSeq };
  expect(inputs).toMatchObject([
    { ...sent, inputSeq: 7 },
    { ...sent, inputSeq: 8 },
  ]);
});

test.each([5, 6])('takes back a shot refused with code %i, and shoots again once restored', async (code) => {
  const { session, receive, hookOf, answer, stateNow, inputs } = attached();
  session.fire();
  receive(inputResult({ code, expectedNextSeq: 9 }));
  expect(hookOf(0)).toBe('swing');
  expect(session.fire()).toBe(false);
  await answer(stateNow());
  session.fire();
  expect(inputs.map(({ inputSeq }) => inputSeq)).toEqual([1, 9]);
});

test('shoots again a second after a gap, though its query hangs, but gives a broken line more time', () => {
  const { sync, session, receive, pass, snapshot, inputs } = attached();
  session.fire();
  receive(inputResult({ code: 6, expectedNextSeq: 9 }));
  pass(1000);
  receive({ snapshot: snapshot() });
  session.fire();
  expect(inputs.map(({ inputSeq }) => inputSeq)).toEqual([1, 9]);

  sync.recoverTransport();
  pass(4000);
  receive({ snapshot: snapshot() });
  expect(session.recoveringPage).toBe(true);
});

test('learns a new route though the answer is slow', async () => {
  const { session, receive, pass, snapshot, answer, stateNow, inputs } = attached();
  session.fire();
  receive(inputResult({ code: 5, expectedNextSeq: 9 }));
  pass(8000);
  receive({ snapshot: snapshot() });
  await answer({ ...stateNow(), epoch: 3 });
  session.fire();
  expect(inputs.map(({ epoch }) => epoch)).toEqual([2, 3]);
});

test('shoots by the new route that a push tells, though the query for it hangs', () => {
  const { sync, session, receive, pass, snapshot, inputs } = attached();
  session.fire();
  receive(inputResult({ code: 5, expectedNextSeq: 9 }));
  sync.captureRoomState(roomState(2, { epoch: 3 }), '7');
  pass(1000);
  receive({ snapshot: snapshot() });
  session.fire();
  expect(inputs.map(({ epoch }) => epoch)).toEqual([2, 3]);
});

test('takes only the end of the round while the page is hidden', () => {
  const { sync, session, receive, partnerFires, pass, snapshot, hookOf } = attached();
  sync.suspendForPage();
  receive({ event: partnerFires(), snapshot: snapshot() });
  expect(hookOf(1)).toBe('swing');
  receive({ event: miningEvent(pass(1_000_000).at(-1)!, ROUTE) });
  expect(session.phase).toBe('ended');
});

test('a mirror that is attached while the page is hidden waits for its return and a fresh state', async () => {
  const { sync, queries, answer, stateNow } = inARound();
  sync.captureRoomState(stateNow(), '7');
  sync.suspendForPage();
  const { session } = sync.attach('7')!;
  expect([session.controllable, queries.length]).toEqual([false, 0]);
  sync.resumeAfterPage();
  await answer(stateNow());
  expect(session.fire()).toBe(true);
});

test('asks once when the server demands it, plays on meanwhile, and takes the volume of the answer', async () => {
  const { session, link, round, receive, queries, answer, stateNow } = attached();
  const setVolumeScale = vi.spyOn(link, 'setVolumeScale');
  for (const reason of ['gap', 'gap again']) receive({ syncRequired: { reason } });
  expect([session.controllable, queries.length]).toEqual([true, 1]);
  vi.spyOn(round, 'state').mockReturnValue({ ...round.state(), sfxVolume: 0.5 });
  await answer(stateNow());
  expect(setVolumeScale).toHaveBeenCalledExactlyOnceWith(0.5);
});

test('after a hide, is restored only by a frame from after the return, once its query has failed', async () => {
  const { sync, session, receive, pass, snapshot, answer } = attached();
  sync.suspendForPage();
  pass(10_000);
  sync.resumeAfterPage();
  receive({ snapshot: snapshot() });
  await answer(undefined);
  receive({ snapshot: snapshot() }, Date.now() - 50);
  sync.onFrame(frameText({ snapshot: snapshot() }));
  expect(session.recoveringPage).toBe(true);
  receive({ snapshot: snapshot() });
  expect(session.controllable).toBe(true);
});

test.each([
  [1500, false],
  [2500, true],
])('a snapshot that is %i ms behind starts a recovery: %s', (lagMs, recovers) => {
  const { session, receive, pass, snapshot } = attached();
  pass(100);
  const late = snapshot();
  pass(lagMs);
  receive({ snapshot: late });
  expect(session.recoveringPage).toBe(recovers);
});

test('while its query hangs, is restored after 5 seconds, but not by a frame that was stuck on the way', async () => {
  const { sync, session, receive, pass, snapshot, answer, stateNow } = attached();
  sync.recoverTransport();
  const beforeTheHang = stateNow(9);
  pass(4000);
  receive({ snapshot: snapshot() });
  const stuck = snapshot();
  pass(2100);
  receive({ snapshot: stuck });
  expect(session.recoveringPage).toBe(true);
  // Its payload says the time, too.
  receive({ snapshot: { ...snapshot(), elapsedNs: 0 } });
  expect(session.controllable).toBe(true);

  const { elapsedMs } = session.sample();
  await answer(beforeTheHang);
  expect([session.sample().elapsedMs, sync.stats.playerSends]).toEqual([elapsedMs, 0]);
});

test('while its query hangs, learns from a snapshot that the round is over, however long ago', () => {
  const { sync, session, receive, pass, snapshot } = attached();
  sync.recoverTransport();
  pass(1_000_000);
  receive({ snapshot: snapshot() });
  expect(session.phase).toBe('ended');
});

test('an answer that a frame has overtaken does not renumber the shots since', async () => {
  const { sync, session, receive, pass, snapshot, answer, inputs } = attached();
  sync.recoverTransport();
  pass(5000);
  receive({ snapshot: snapshot() });
  session.fire();
  receive(inputResult({ status: 2 }));
  await answer(roomState(2, { realtime_sync: { expected_next_seq: 1 } }));
  session.fire();
  expect(inputs.map(({ inputSeq }) => inputSeq)).toEqual([1, 2]);
});

test('recovers from silence: asks after 3 seconds and then every 5, and passes the answer on', async () => {
  const { sync, session, pass, queries, answer, stateNow } = attached();
  const passedOn = vi.fn();
  sync.addRecoveryStateListener(passedOn);
  const askedAt: number[] = [];
  for (let second = 1; second <= 13; second++) {
    pass(1000);
    sync.checkTransportHealth();
    if (queries.length > askedAt.length) askedAt.push(second);
    if (second < 13) await answer(second === 8 ? { ...stateNow(), session_id: 'other' } : undefined);
  }
  expect(askedAt).toEqual([3, 8, 13]);
  expect(passedOn).not.toHaveBeenCalled();
  await answer(stateNow());
  expect(session.controllable).toBe(true);
  expect(passedOn).toHaveBeenCalledOnce();
});

test('ignores the answer to a query from before the page was hidden', async () => {
  const { sync, session, queries, answer, stateNow } = attached();
  sync.recoverTransport();
  sync.suspendForPage();
  sync.resumeAfterPage();
  await answer(stateNow(), queries[0]);
  expect(session.recoveringPage).toBe(true);
  await answer(stateNow(), queries[1]);
  expect(session.recoveringPage).toBe(false);
});

test.each([{ sessionId: 'other' }, { instanceId: 'other' }, { epoch: 1 }, { snapshotElapsedNs: 1 }])(
  'does not recover for a late frame with %o',
  (hint) => {
    const { sync, pass, receive, snapshot } = attached();
    pass(500);
    receive({ snapshot: snapshot() });
    expect(sync.recoverTransport(hint)).toBe(false);
    expect(sync.recoverTransport({ sessionId: 'match', epoch: 2 })).toBe(true);
  },
);
