/*
 * Drives a mirrored stacking session with hand-made server messages and checks the state, the
 * clock and the drops that come out. A small harness builds the session on a clock that the test
 * sets by hand, and numbers turns and placements from one counter, so that each is newer than the
 * last unless a test overrides it. Messages enter through the session's apply methods, and results
 * are read from its snapshots, its server clock or the recorded drops. Local times are in
 * milliseconds and wire times in nanoseconds.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { sampleStackMotion } from '#games/mining/stack/StackMath';
import type { StackState } from '#games/mining/stack/StackTypes';
import { decodeStackingSnapshot, type StackingSnapshotRecord } from './MiningRealtimeCodec';
import { BlockPlaced, type StackMoving, type StackRect, TurnStarted } from './StackingMessages';
import { StackRemoteSession } from './StackRemoteSession';

const players = [
  { id: '7', name: 'Mia' },
  { id: '8', name: 'Ben' },
];

// Refused messages and disposals are provoked here on purpose, so their notes are kept out of the
// test output.
beforeEach(() => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  vi.spyOn(console, 'info').mockImplementation(() => {});
});

const SECOND = 1e9;
const base: StackRect = { centerX: 0, centerZ: 0, width: 2.8, depth: 2.8 };
/**
 * One way takes 3 seconds at this speed, so a block sampled after 1 second has not turned round
 * yet.
 */
const alongX: StackMoving = {
  axis: 'x',
  from: -3,
  limit: 3,
  direction: 1,
  speed: 2,
  startedElapsedNs: 0,
};

/** A session of player 7, whose clock is the server's, with what it sent up. */
function startedSession() {
  // An object and not a bare number, so that a test can move the clock that the session already
  // holds.
  const time = { nowMs: 0 };
  const drops: unknown[] = [];
  const session = new StackRemoteSession({
    sessionId: 'session',
    players,
    selfMemberId: '7',
    clock: () => time.nowMs,
    uplink: { drop: (turnId) => drops.push(turnId) > 0 },
  });
  // The session orders turns and placements apart, so the gaps that one shared counter leaves in
  // each do no harm.
  let eventSeq = 0;
  return {
    session,
    time,
    drops,
    turn: (turnId: number, fields: Partial<TurnStarted> = {}) =>
      session.applyTurnStarted({
        ...TurnStarted.read(undefined),
        eventSeq: ++eventSeq,
        activeMemberId: '7',
        turnId,
        top: base,
        moving: alongX,
        ...fields,
      }),
    place: (turnId: number, layers: number, fields: Partial<BlockPlaced> = {}) =>
      session.applyBlockPlaced({
        ...BlockPlaced.read(undefined),
        eventSeq: ++eventSeq,
        turnId,
        memberId: '7',
        retained: base,
        layers,
        ...fields,
      }),
    snapshot: (fields: Partial<StackingSnapshotRecord> = {}, levels: number[] = []) =>
      session.applySnapshot({
        ...decodeStackingSnapshot(Uint8Array.of(112, 1))!,
        turnId: 1,
        blocks: levels.map((level) => ({ memberId: '8', rect: base, kind: 'perfect', level })),
        ...fields,
      }),
  };
}

const levelsOf = (session: StackRemoteSession) => session.snapshot().blocks.map((block) => block.level);

test.each([
  [{ sessionId: '' }, 'Remote stack requires a session id'],
  [{ players: players.slice(1) }, 'Remote stack requires exactly two players'],
  [{ clock: undefined as never }, 'Remote stack requires a host clock'],
])('can not begin with %j', (options, message) => {
  // The options come last, so each case replaces one good value.
  expect(() => new StackRemoteSession({ sessionId: 's', players, clock: () => 0, ...options })).toThrow(
    message,
  );
});

test('sends up the drop of the own turn only, and waits for the server to place the block', () => {
  const { session, drops, turn } = startedSession();
  const request = { sessionId: 'session', turnId: 3, playerId: '7', atMs: 0 };
  session.place(request);
  turn(3);
  const before = session.snapshot();
  session.place({ ...request, turnId: 2 });
  session.place({ ...request, playerId: '8' });
  session.place(request);
  // One of the four requests so far went up: the others came before the turn, named another turn
  // or named the other player. The state has not moved, since a drop alone changes nothing.
  expect([drops, session.snapshot()]).toEqual([[3], before]);
  turn(4, { activeMemberId: '8' });
  session.place({ ...request, turnId: 4 });
  session.dispose();
  expect(drops).toEqual([3]);
});

// After 1 second at speed 2 the block is 2 away from where it set off: -3 + 2 = -1, or 3 - 2 = 1.
// The direction counts from `from` towards `limit`, so with the ends swapped a 1 leads towards
// smaller x.
test.each([
  ['sets off at its low end', alongX, -1],
  ['sets off at its high end', { ...alongX, direction: -1 }, 1],
  ['comes with its ends the other way round', { ...alongX, from: 3, limit: -3 }, 1],
  ['is to go from the second end to the first', { ...alongX, from: 3, limit: -3, direction: -1 }, -1],
] as const)('slides a block that %s', (_, moving, x) => {
  const { session, time, turn, snapshot } = startedSession();
  time.nowMs = 1000;
  snapshot({ elapsedNs: SECOND });
  turn(1, { moving });
  expect(sampleStackMotion(session.snapshot().motion!, 1000).x).toBeCloseTo(x, 9);
});

test('a turn that is announced again leaves its block where it is', () => {
  const { session, time, turn } = startedSession();
  time.nowMs = 100;
  turn(1, { moving: { ...alongX, startedElapsedNs: 0.1 * SECOND } });
  const { motion } = session.snapshot();
  time.nowMs = 600;
  turn(1, { moving: { ...alongX, startedElapsedNs: 0.3 * SECOND } });
  expect(session.snapshot().motion).toEqual(motion);
  // The later start alone was ignored, but another speed makes it another motion, which takes the
  // announced start of 300 ms.
  turn(1, { moving: { ...alongX, startedElapsedNs: 0.3 * SECOND, speed: 4 } });
  expect(session.snapshot().motion).toMatchObject({ speed: 4, startedAtMs: 300 });
});

test('an earlier turn does not come back, and uses up its number', () => {
  const { session, turn } = startedSession();
  turn(5);
  // Turn 4 is refused for its id only after its event number 9 has been taken, so turn 6 with the
  // same number is stale.
  turn(4, { eventSeq: 9 });
  turn(6, { eventSeq: 9 });
  expect(session.snapshot().turnId).toBe(5);
});

test('a late placement adds its block below the one that slides', () => {
  const { session, turn, place } = startedSession();
  turn(2, { moving: { ...alongX, axis: 'z' } });
  // The sliding block had level 1 until this placement took it, so it moves up to 2. The score of
  // 50 belongs to an earlier turn and is not taken over.
  place(1, 1, { score: 50 });
  expect(session.snapshot()).toMatchObject({
    phase: 'moving',
    score: 0,
    blocks: [{ level: 0 }, { level: 1 }],
    motion: { axis: 'z', block: { level: 2 } },
    placement: { playerId: '7', kept: { level: 1 } },
  });
});

// The top is at level 2 before the third block. A count of 0 or 1 puts it on top at 3, a 2
// replaces the block there, and a 5 is believed although it leaves a gap.
test.each([
  ['without a count', 0, [0, 1, 2, 3]],
  ['below the top', 1, [0, 1, 2, 3]],
  ['at the top', 2, [0, 1, 2]],
  ['above a gap', 5, [0, 1, 2, 5]],
])('a block placed %s gets its level', (_, layers, levels) => {
  const { session, place } = startedSession();
  place(1, 1);
  place(2, 2);
  place(3, layers);
  expect(levelsOf(session)).toEqual(levels);
});

// Levels that don't rise from 1, or whose number differs from the layers, are counted anew: 2 and
// 3 with 3 layers become 1 and 2. Known blocks above the highest listed one stay, which is why the
// 5 survives; those at or below it are replaced.
test.each([
  ['in order', [1, 2, 3], 3, [1, 2, 3]],
  ['in disorder', [3, 1, 2], 0, [1, 2, 3]],
  ['with the foundation', [0, 1, 2, 3], 3, [0, 1, 2, 3]],
  ['with other levels than layers', [2, 3], 3, [1, 2, 5]],
  ['without any blocks', [], 0, [0, 1, 5]],
])('takes over a tower %s', (_, declared, layers, levels) => {
  const { session, place, snapshot } = startedSession();
  place(1, 1);
  if (declared.length < 3) place(2, 5);
  snapshot({ layers }, declared);
  expect(levelsOf(session)).toEqual(levels);
});

test('works out what fell when the server does not say', () => {
  const { session, turn, place } = startedSession();
  turn(1);
  const retained = { ...base, centerX: 0.4, width: 2 };
  place(1, 1, { kind: 'partial', retained });
  const { kept, offcut } = session.snapshot().placement!;
  // Dropped 0.8 to the right of the block below, so what hung over is on the right.
  expect(offcut).toMatchObject({ level: 1, z: 0, depth: 2.8 });
  // The width lost is 2.8 - 2 = 0.8, and its centre lies at 0.4 + (2 + 0.8) / 2 = 1.8. Rounding
  // hides the floating-point error.
  expect([offcut!.x, offcut!.width].map((value) => value.toFixed(3))).toEqual(['1.800', '0.800']);
  expect(kept).toMatchObject({ x: 0.4, width: 2 });
  turn(2, { top: retained });
  place(2, 2, { kind: 'perfect', retained });
  expect(session.snapshot().placement!.offcut).toBeNull();
});

test('keeps its own time while the server is about as far', () => {
  const { session, time, snapshot } = startedSession();
  const elapsedAfter = (elapsedNs: number) => {
    snapshot({ elapsedNs });
    return session.serverClock().elapsedMs(time.nowMs);
  };
  time.nowMs = 10_000;
  // A 0 is no time at all, 9.75 is off by exactly the tolerated 250 ms, and 9.74 is off by 260 ms
  // and so replaces the estimate.
  expect([0, 9.75, 9.74, 30].map((seconds) => elapsedAfter(seconds * SECOND))).toEqual([
    10_000, 10_000, 9740, 30_000,
  ]);
});

// The clock stands at 10 s. A start at 9 s means 1 s of sliding, which is plausible; 12 s would
// lie in the future and 3 s is 7 s ago, so both of these reset the clock.
test.each([
  ['is late', 9, 10],
  ['lies ahead of the clock', 12, 12],
  ['lies far behind it', 3, 3],
])('after a block whose start %s, the clock goes on right', (_, startedSeconds, seconds) => {
  const { session, time, turn, snapshot } = startedSession();
  time.nowMs = 10_000;
  snapshot({ elapsedNs: 10 * SECOND });
  turn(2, { moving: { ...alongX, startedElapsedNs: startedSeconds * SECOND } });
  expect(session.serverClock().elapsedMs(10_000)).toBe(seconds * 1000);
});

test.each([
  ['tells the time to a session that has waited for the game', 0.2, 200],
  ['without a start leaves the clock alone', 0, 1500],
])('the first block %s', (_, startedSeconds, elapsedMs) => {
  const { session, time, turn } = startedSession();
  time.nowMs = 1500;
  turn(1, { moving: { ...alongX, startedElapsedNs: startedSeconds * SECOND } });
  expect(session.serverClock().elapsedMs(1500)).toBe(elapsedMs);
});

test('numbers that are none leave the game as it is', () => {
  const { session, turn, place, snapshot } = startedSession();
  turn(3);
  const before = session.snapshot();
  turn(Number.NaN);
  place(Number.NaN, 1);
  session.tick(Number.POSITIVE_INFINITY);
  expect(session.snapshot()).toEqual(before);
  // Unlike the events above, this snapshot is taken: the unusable turn id leaves 3 standing, and
  // the unusable deadline becomes null.
  snapshot({ turnId: Number.NaN, turnDeadlineNs: Number.NaN });
  expect([session.snapshot().turnId, session.serverClock().turnDeadlineMs()]).toEqual([3, null]);
});

test('another clock moves every time that the state holds', () => {
  const { session, time, turn, place } = startedSession();
  time.nowMs = 2000;
  place(1, 1);
  turn(2, { moving: { ...alongX, startedElapsedNs: 2 * SECOND } });
  session.setClock(() => time.nowMs + 500);
  expect(session.snapshot()).toMatchObject({
    observedAtMs: 2500,
    motion: { startedAtMs: 2500 },
    placement: { atMs: 2500 },
  });
  expect(session.serverClock().elapsedMs(2500)).toBe(2000);
});

test('the end is the end', () => {
  const { session, turn, place, snapshot } = startedSession();
  turn(1, { turnDeadlineNs: 5 * SECOND, totalDeadlineNs: 60 * SECOND });
  // Fetched before the end and asked again after it, because its functions must read the live
  // deadlines and not copies.
  const clock = session.serverClock();
  expect([clock.turnDeadlineMs(), clock.totalDeadlineMs()]).toEqual([5000, 60_000]);
  const result = { layers: 3, score: 9, maxCombo: 2, comboScore: 4, endReason: 'miss' } as const;
  session.applyStackingEnded({ eventSeq: 9, elapsedNs: SECOND, result });
  const ended = session.snapshot();
  expect(ended).toMatchObject({ phase: 'ended', motion: null, result: { score: 9, reason: 'miss' } });
  expect([clock.turnDeadlineMs(), clock.totalDeadlineMs()]).toEqual([null, 60_000]);
  turn(2);
  place(2, 1);
  expect([snapshot(), session.snapshot()]).toEqual([false, ended]);
});

test('listeners share a copy, and one that fails is heard by the caller', () => {
  const { session, turn } = startedSession();
  const heard: StackState[] = [];
  session.subscribe((state) => heard.push(state));
  session.subscribe((state) => heard.push(state));
  turn(1);
  expect(heard[0]).toBe(heard[1]);
  // Emptying the listeners' copy must not reach the session's own tower.
  heard[0]!.blocks.length = 0;
  expect(levelsOf(session)).toEqual([0]);
  session.subscribe(() => {
    throw new Error('broken view');
  });
  expect(() => turn(2)).toThrow('broken view');
});
