import { expect, test } from 'vitest';
import { seededRandom } from '#apps/host/server/random';
import { miningTierForScore } from '#games/mining/match/MiningChallengePolicy';
import { LocalStackSession, StackEngine, sampleStackMotion } from '#games/mining/stack/index';
import type { StackState } from '#games/mining/stack/StackTypes';

const players = [
  { id: 'a', name: 'Ada' },
  { id: 'b', name: 'Ben' },
];

/** Two players of a steady but not perfect hand play to the end, in frames of 16 ms. */
function playGame(seed: number): StackState[] {
  const random = seededRandom(seed);
  const session = new LocalStackSession(new StackEngine('game', players, 0));
  const states: StackState[] = [session.snapshot()];
  session.subscribe((state) => states.push(state));
  let error = random() - 0.5;
  for (let nowMs = 0; !states.at(-1)!.result && nowMs < 600_000; nowMs += 16) {
    session.tick(nowMs);
    const { motion, turnId, activePlayerIndex, sessionId } = states.at(-1)!;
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
