import { beforeEach, expect, test, vi } from 'vitest';
import { StackEngine } from '#games/mining/stack/StackEngine';
import { sampleStackMotion } from '#games/mining/stack/StackMath';
import type { StackBlock, StackState } from '#games/mining/stack/StackTypes';
import {
  decodeCommandPackage,
  decodeStackingEvent,
  decodeStackingSnapshot,
  type StackingEventRecord,
  type StackingSnapshotRecord,
} from './MiningRealtimeCodec';
import { encodeCommandPackage, stackingEvent, stackingSnapshot } from './RealtimeServerCodec';
import { BlockPlaced, type StackMoving, type StackRect, TurnStarted } from './StackingMessages';
import { StackRemoteSession } from './StackRemoteSession';
import { seededRandom } from './seededRandom';

const players = [
  { id: '7', name: 'Mia' },
  { id: '8', name: 'Ben' },
];
const route = { instanceId: 'game', streamId: 'player:7' };

beforeEach(() => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  vi.spyOn(console, 'info').mockImplementation(() => {});
});

const rectOf = ({ x, z, width, depth }: StackBlock): StackRect => ({ centerX: x, centerZ: z, width, depth });

function movingOf({ motion }: StackState): StackMoving | undefined {
  if (!motion) return undefined;
  const { axis, from, limit, speed, startedAtMs } = motion;
  return { axis, from, limit, speed, direction: 1, startedElapsedNs: Math.round(startedAtMs * 1e6) };
}

/** A game that the server plays by the local rules, and its frames. The players drop well, but not perfectly. */
function serve(seed: number) {
  const random = seededRandom(seed);
  const engine = new StackEngine('session', players, 0);
  let eventSeq = 0;
  let snapshotSeq = 0;
  let aim = 0;
  let announcedTurn = 0;
  const kinds: ('perfect' | 'partial')[] = [];

  const eventFrame = (record: StackingEventRecord) =>
    encodeCommandPackage({ event: stackingEvent(record, route) });
  const deadlines = (state: StackState) => ({
    turnDeadlineNs: Math.round((state.motion?.startedAtMs ?? 0) + 5000) * 1e6,
    totalDeadlineNs: 60e9,
  });

  const turnStarted = (state: StackState) =>
    eventFrame({
      messageType: 'TURN_STARTED',
      turnStarted: {
        eventSeq: ++eventSeq,
        turnId: state.turnId,
        activeMemberId: players[state.activePlayerIndex]!.id,
        top: rectOf(state.blocks.at(-1)!),
        moving: movingOf(state)!,
        ...deadlines(state),
      },
    });
  const blockPlaced = (state: StackState) => {
    const { playerId, kept, offcut, scoreDelta } = state.placement!;
    const kind = offcut ? 'partial' : 'perfect';
    kinds.push(kind);
    return eventFrame({
      messageType: 'BLOCK_PLACED',
      blockPlaced: {
        eventSeq: ++eventSeq,
        turnId: state.turnId,
        memberId: playerId,
        automatic: false,
        kind,
        retained: rectOf(kept!),
        removed: offcut ? [rectOf(offcut)] : [],
        scoreDelta,
        score: state.score,
        layers: state.blocks.length - 1,
        combo: state.combo,
        maxCombo: state.maxCombo,
      },
    });
  };
  return {
    engine,
    isOn: () => engine.snapshot().phase !== 'ended',
    /** Plays on and returns the frames of what happened. */
    advance(nowMs: number): Uint8Array[] {
      const frames: Uint8Array[] = [];
      engine.advance(nowMs);
      let state = engine.snapshot();
      if (state.motion && state.turnId !== announcedTurn) {
        announcedTurn = state.turnId;
        aim = 0.02 + random() * 0.2;
        frames.push(turnStarted(state));
      }
      if (!state.motion) return frames;
      const { axis, block } = state.motion;
      const offset = sampleStackMotion(state.motion, nowMs)[axis] - block[axis];
      if (Math.abs(offset) > aim) return frames;
      const playerId = players[state.activePlayerIndex]!.id;
      engine.place({ sessionId: 'session', turnId: state.turnId, playerId, atMs: nowMs });
      state = engine.snapshot();
      if (state.placement?.kept) frames.push(blockPlaced(state));
      return frames;
    },
    snapshotFrame() {
      const state = engine.snapshot();
      const snapshot = stackingSnapshot(
        {
          elapsedNs: Math.round(state.observedAtMs * 1e6),
          turnId: state.turnId,
          activeMemberId: players[state.activePlayerIndex]!.id,
          ...deadlines(state),
          top: rectOf(state.blocks.at(-1)!),
          moving: movingOf(state),
          layers: state.blocks.length - 1,
          score: state.score,
          combo: state.combo,
          maxCombo: state.maxCombo,
          comboScore: state.comboScore,
          phase: 1,
          blocks: state.blocks.slice(1).map((block) => ({
            memberId: block.playerId,
            rect: rectOf(block),
            kind: kinds[block.level - 1]!,
            level: block.level,
          })),
          sfxVolume: 1,
        },
        { ...route, snapshotSeq: ++snapshotSeq, lastEventSeq: eventSeq },
      );
      return encodeCommandPackage({ snapshot });
    },
    endFrame(nowMs: number) {
      engine.timeUp(nowMs);
      const { layers, score, maxCombo, comboScore, reason } = engine.snapshot().result!;
      const endReason = reason === 'miss' ? 'miss' : 'time_limit';
      return eventFrame({
        messageType: 'STACKING_ENDED',
        stackingEnded: {
          eventSeq: ++eventSeq,
          elapsedNs: Math.round(nowMs * 1e6),
          result: { layers, score, maxCombo, comboScore, endReason },
        },
      });
    },
  };
}

function receive(session: StackRemoteSession, bytes: Uint8Array): void {
  const { event, snapshot } = decodeCommandPackage(bytes)!;
  if (event) session.apply(decodeStackingEvent(event));
  if (snapshot) session.applySnapshot(decodeStackingSnapshot(snapshot.payload, snapshot));
}

/** What both sides must agree on; the mirror's tower may lack the foundation. */
function gist(state: StackState) {
  const { phase, turnId, activePlayerIndex, score, combo, maxCombo } = state;
  const blocks = state.blocks.filter((block) => block.level > 0);
  return {
    ...{ phase, turnId, activePlayerIndex, score, combo, maxCombo },
    blocks: blocks.map(({ kind: _, ...block }) => block),
  };
}

function expectSameEnd(session: StackRemoteSession, engine: StackEngine): void {
  const [ours, theirs] = [session.snapshot(), engine.snapshot()];
  expect(gist(ours)).toEqual(gist(theirs));
  expect(ours.result).toEqual(theirs.result);
}

test('mirrors a whole game, the sliding block included', () => {
  let nowMs = 0;
  const server = serve(3);
  const session = new StackRemoteSession({ sessionId: 'session', players, clock: () => 700 + nowMs });
  const random = seededRandom(1);
  const frames: Uint8Array[] = [];
  let received = 0;
  for (; nowMs < 60_000 && server.isOn(); nowMs += 40) {
    frames.push(...server.advance(nowMs));
    while (received < frames.length) receive(session, frames[received++]!);
    // An old frame that comes again changes nothing.
    receive(session, frames[Math.floor(random() * frames.length)]!);
    const theirs = server.engine.snapshot();
    const ours = session.snapshot();
    expect(gist(ours)).toEqual(gist(theirs));
    if (!theirs.motion) continue;
    const { axis } = theirs.motion;
    expect(sampleStackMotion(ours.motion!, 700 + nowMs)[axis]).toBeCloseTo(
      sampleStackMotion(theirs.motion, nowMs)[axis],
      6,
    );
  }
  receive(session, server.endFrame(nowMs));
  expectSameEnd(session, server.engine);
  expect(session.snapshot().result!.layers).toBeGreaterThan(10);
});

test.each([1, 2, 3])('ends in the state of the server behind a bad line (%d)', (seed) => {
  let nowMs = 0;
  const server = serve(seed);
  const session = new StackRemoteSession({ sessionId: 'session', players, clock: () => nowMs });
  const random = seededRandom(seed + 100);
  const underWay: { atMs: number; bytes: Uint8Array }[] = [];
  for (; nowMs < 60_000 && server.isOn(); nowMs += 40) {
    const frames = server.advance(nowMs);
    if (nowMs % 2000 === 0) frames.push(server.snapshotFrame());
    for (const bytes of frames) {
      const copies = random() < 0.25 ? 0 : random() < 0.3 ? 2 : 1;
      for (let i = 0; i < copies; i++) underWay.push({ atMs: nowMs + random() * 3000, bytes });
    }
    underWay.sort((a, b) => a.atMs - b.atMs);
    while (underWay[0] && underWay[0].atMs <= nowMs) receive(session, underWay.shift()!.bytes);
  }
  for (const { bytes } of underWay) receive(session, bytes);
  receive(session, server.snapshotFrame());
  receive(session, server.endFrame(nowMs));
  expectSameEnd(session, server.engine);
});

const SECOND = 1e9;
const base: StackRect = { centerX: 0, centerZ: 0, width: 2.8, depth: 2.8 };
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
  const time = { nowMs: 0 };
  const drops: unknown[] = [];
  const session = new StackRemoteSession({
    sessionId: 'session',
    players,
    selfMemberId: '7',
    clock: () => time.nowMs,
    uplink: { drop: (turnId) => drops.push(turnId) > 0 },
  });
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
  expect([drops, session.snapshot()]).toEqual([[3], before]);
  turn(4, { activeMemberId: '8' });
  session.place({ ...request, turnId: 4 });
  session.dispose();
  expect(drops).toEqual([3]);
});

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
  turn(1);
  const { motion } = session.snapshot();
  time.nowMs = 600;
  turn(1, { moving: { ...alongX, startedElapsedNs: 0.3 * SECOND } });
  expect(session.snapshot().motion).toEqual(motion);
  turn(1, { moving: { ...alongX, startedElapsedNs: 0.3 * SECOND, speed: 4 } });
  expect(session.snapshot().motion).toMatchObject({ speed: 4, startedAtMs: 300 });
});

test('an earlier turn does not come back, and uses up its number', () => {
  const { session, turn } = startedSession();
  turn(5);
  turn(4, { eventSeq: 9 });
  turn(6, { eventSeq: 9 });
  expect(session.snapshot().turnId).toBe(5);
});

test('a late placement adds its block below the one that slides', () => {
  const { session, turn, place } = startedSession();
  turn(2, { moving: { ...alongX, axis: 'z' } });
  place(1, 1, { score: 50 });
  expect(session.snapshot()).toMatchObject({
    phase: 'moving',
    score: 0,
    blocks: [{ level: 0 }, { level: 1 }],
    motion: { axis: 'z', block: { level: 2 } },
    placement: { playerId: '7', kept: { level: 1 } },
  });
});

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
  expect([0, 9.75, 9.74, 30].map((seconds) => elapsedAfter(seconds * SECOND))).toEqual([
    10_000, 10_000, 9740, 30_000,
  ]);
});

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

test('the first block tells the time to a session that has waited for the game', () => {
  const { session, time, turn } = startedSession();
  time.nowMs = 1500;
  turn(1);
  expect(session.snapshot().motion?.startedAtMs).toBe(1500);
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
  heard[0]!.blocks.length = 0;
  expect(levelsOf(session)).toEqual([0]);
  session.subscribe(() => {
    throw new Error('broken view');
  });
  expect(() => turn(2)).toThrow('broken view');
});
