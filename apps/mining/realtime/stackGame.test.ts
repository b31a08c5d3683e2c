import { beforeEach, expect, test, vi } from 'vitest';
import { seededRandom } from '#apps/host/server/random';
import { overBadLine, type TimedFrame } from '#apps/host/testing/badLine';
import { decodeCommandPackage } from '#games/mining/core/MiningRealtimeCodec';
import { StackRemoteSession } from '#games/mining/core/StackRemoteSession';
import { sampleStackMotion } from '#games/mining/stack/StackMath';
import type { StackState } from '#games/mining/stack/StackTypes';
import { playStackGame, receiveStacking, STACKERS } from './frames';

beforeEach(() => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
});

/** The mirror's tower may lack the foundation, and only the mirror's blocks have a kind. */
const towerOf = ({ blocks }: StackState) =>
  blocks.filter(({ level }) => level > 0).map(({ kind: _, ...block }) => block);

function gist(state: StackState) {
  const { turnId, activePlayerIndex, score, combo, maxCombo, perfectCount } = state;
  return { turnId, activePlayerIndex, score, combo, maxCombo, perfectCount, tower: towerOf(state) };
}

function mirrorOf(frames: TimedFrame[]): StackState {
  let nowMs = 0;
  const session = new StackRemoteSession({ sessionId: 'session', players: STACKERS, clock: () => nowMs });
  for (const { atMs, bytes } of frames) {
    nowMs = atMs;
    receiveStacking(session, bytes);
  }
  return session.snapshot();
}

const GAMES = [
  { reason: 'time_limit', ...playStackGame(1, 0.08) },
  { reason: 'miss', ...playStackGame(2, 0.6) },
];

test.each(GAMES)('from its events alone, the mirror keeps up with a game until its $reason', (game) => {
  const { frames, states, end } = game;
  const events = frames.filter(({ bytes }) => decodeCommandPackage(bytes)?.event);
  const random = seededRandom(1);
  let localMs = 700;
  const session = new StackRemoteSession({ sessionId: 'session', players: STACKERS, clock: () => localMs });
  // The time is all that this snapshot tells; no block has been placed by then.
  const firstSecond = frames.find(({ atMs }) => atMs === 1000)!;

  let received = 0;
  for (const theirs of states) {
    const nowMs = theirs.observedAtMs;
    localMs = 700 + nowMs;
    while (events[received] && events[received]!.atMs <= nowMs) {
      receiveStacking(session, events[received++]!.bytes);
    }
    if (nowMs === firstSecond.atMs) receiveStacking(session, firstSecond.bytes);
    // An old frame that comes again changes nothing.
    receiveStacking(session, events[Math.floor(random() * received)]!.bytes);

    const ours = session.snapshot();
    expect(gist(ours)).toEqual(gist(theirs));
    if (!theirs.motion) continue;
    const { axis } = theirs.motion;
    const place = sampleStackMotion(theirs.motion, nowMs)[axis];
    expect(sampleStackMotion(ours.motion!, localMs)[axis]).toBeCloseTo(place, 6);
  }
  expect(session.snapshot().result).toEqual(end.result);
  expect([end.result!.reason, end.result!.layers > 8]).toEqual([game.reason, true]);
});

const SEEDS = Array.from({ length: 30 }, (_, i) => i + 1);

test.each(GAMES)('behind a line that is bad until the $reason, the mirror has the final score', (game) => {
  const { frames, end } = game;
  const endings = new Set<string>();
  for (const seed of SEEDS) {
    const arriving = overBadLine(frames, seededRandom(seed));
    const ours = mirrorOf(arriving);
    const { layers, score, maxCombo, comboScore, reason } = end.result!;
    expect(ours).toMatchObject({ phase: 'ended', result: { layers, score, maxCombo, comboScore } });

    // Whatever tells of the end first is the last word. A snapshot has the whole tower but no reason, so a miss
    // reads as the time limit; the event has the reason, but may have overtaken the last blocks.
    const lastWord = arriving.find(({ atMs, bytes }) => mirrorOf([{ atMs, bytes }]).result)!;
    if (decodeCommandPackage(lastWord.bytes)?.snapshot) {
      endings.add('snapshot');
      expect([gist(ours), ours.result]).toEqual([gist(end), { ...end.result, reason: 'time_limit' }]);
    } else {
      endings.add('event');
      expect(ours.result?.reason).toBe(reason);
      expect(towerOf(end)).toEqual(expect.arrayContaining(towerOf(ours)));
    }
  }
  expect(endings).toEqual(new Set(['snapshot', 'event']));
});

test.each(GAMES)('behind a line that recovers just before the $reason, it has the whole state', (game) => {
  const { frames, end } = game;
  const lastSnapshot = frames
    .map(({ atMs, bytes }) => atMs < end.observedAtMs && !!decodeCommandPackage(bytes)?.snapshot)
    .lastIndexOf(true);
  for (const seed of SEEDS) {
    // From the last snapshot of the running game on the line is sound, but old frames are still under way.
    const arriving = [
      ...overBadLine(frames.slice(0, lastSnapshot), seededRandom(seed)),
      ...frames.slice(lastSnapshot),
    ];
    const ours = mirrorOf(arriving.sort((a, b) => a.atMs - b.atMs));
    expect([gist(ours), ours.result]).toEqual([gist(end), end.result]);
  }
});
