import { expect, test } from 'vitest';
import { StackServerGame } from './StackServerGame';

const newGame = () =>
  new StackServerGame('session', [
    { id: '7', name: 'Mia' },
    { id: '8', name: 'Ben' },
  ]);

test('drops the block of a player who waits too long, and ends the game when it misses', () => {
  expect(newGame().advance(600_000)).toMatchObject([
    { turnStarted: { eventSeq: 1, turnId: 1, activeMemberId: '7', turnDeadlineNs: 5e9 } },
    { stackingEnded: { eventSeq: 2, elapsedNs: 5.85e9, result: { layers: 0, endReason: 'miss' } } },
  ]);
});

test('takes a drop only from the player whose turn it is', () => {
  const game = newGame();
  game.advance(1300);
  expect([game.drop('8', 1), game.drop('7', 2)]).toEqual([[], []]);
  expect(game.drop('7', 1)).toMatchObject([
    { blockPlaced: { kind: 'perfect', layers: 1, automatic: false } },
  ]);
  expect(game.drop('7', 1)).toEqual([]);
});
