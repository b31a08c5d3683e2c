import { expect, test, vi } from 'vitest';
import { miningTierForScore } from '#games/mining/match/MiningChallengePolicy';
import { LocalStackSession } from './LocalStackSession';
import { StackEngine } from './StackEngine';
import { sampleStackMotion } from './StackMath';
import type { StackState } from './StackTypes';

const newSession = () =>
  new LocalStackSession(
    new StackEngine(
      'game',
      [
        { id: 'a', name: 'Ada' },
        { id: 'b', name: 'Ben' },
      ],
      0,
    ),
  );

function seeded(seed: number): () => number {
  let state = seed;
  return () => {
    state = (state * 48271) % 2147483647;
    return state / 2147483647;
  };
}

/** Two players of a steady but not perfect hand play to the end, in frames of 16 ms. */
function playGame(seed: number): StackState[] {
  const random = seeded(seed);
  const session = newSession();
  const states: StackState[] = [session.snapshot()];
  session.subscribe((state) => states.push(state));
  let error = random() - 0.5;
  for (let nowMs = 0; !states.at(-1)!.result && nowMs < 600_000; nowMs += 16) {
    session.tick(nowMs);
    const { motion, turnId, players, activePlayerIndex, sessionId } = states.at(-1)!;
    if (!motion || sampleStackMotion(motion, nowMs)[motion.axis] - motion.anchor < error) continue;
    session.place({ sessionId, turnId, playerId: players[activePlayerIndex]!.id, atMs: nowMs });
    error = random() - 0.5;
  }
  return states;
}

test('a whole game runs from a seed to its result', () => {
  const states = playGame(7);
  const { result, blocks } = states.at(-1)!;
  expect(result).toMatchObject({ reason: 'miss', layers: blocks.length - 1 });
  expect(result!.layers).toBeGreaterThan(5);
  expect(miningTierForScore(result!.score)?.id).not.toBe('stone');

  const drops = states.filter(({ phase }) => phase === 'settling').map(({ placement }) => placement!);
  expect(drops.reduce((sum, { scoreDelta }) => sum + scoreDelta, 0)).toBe(result!.score);
  expect(drops.map(({ playerId }) => playerId)).toEqual(drops.map((_, turn) => (turn % 2 === 0 ? 'a' : 'b')));

  expect(playGame(7)).toEqual(states);
  expect(playGame(8).at(-1)!.blocks).not.toEqual(blocks);
});

test('listeners hear of every change, in order, and of nothing else', () => {
  const session = newSession();
  const heard: [string, StackState][] = [];
  const removeA = session.subscribe((state) => {
    heard.push(['a', state]);
    removeA();
  });
  session.subscribe((state) => heard.push(['b', state]));

  session.place({ sessionId: 'other', turnId: 1, playerId: 'a', atMs: 1300 });
  session.tick(1300);
  expect(heard).toEqual([]);

  const inTurn = { sessionId: 'game', turnId: 1, playerId: 'a' };
  session.place({ ...inTurn, atMs: 1300 });
  expect(heard.map(([name]) => name)).toEqual(['a', 'b']);
  expect(heard[0]![1]).toBe(heard[1]![1]);

  session.tick(1679);
  expect(heard).toHaveLength(2);
  session.place({ ...inTurn, atMs: 1680 });
  expect(heard.at(-1)).toMatchObject(['b', { turnId: 2, phase: 'moving' }]);
  expect(heard).toHaveLength(3);
});

test('a disposed session stands still', () => {
  const session = newSession();
  const listener = vi.fn();
  session.subscribe(listener);
  session.dispose();
  session.subscribe(listener)();
  const state = session.snapshot();
  session.tick(100);
  session.place({ sessionId: 'game', turnId: 1, playerId: 'a', atMs: 200 });
  session.timeUp(300);
  expect(session.snapshot()).toEqual(state);
  expect(listener).not.toHaveBeenCalled();
});
