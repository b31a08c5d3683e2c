/*
 * Plays stacking games by handing `advance` and `drop` made-up times and turns, so that minutes of
 * play need no waiting, and checks the events that come back.
 */
import { expect, test } from 'vitest';
import { StackServerGame } from './StackServerGame';

const players = [
  { id: '7', name: 'Mia' },
  { id: '8', name: 'Ben' },
];
const newGame = () => new StackServerGame('session', players);

test('drops the block of a player who waits too long, and ends the game when it misses', () => {
  // One call far past the end still stops at each deadline on the way: turn 1 starts at 0, its
  // block drops at 5000 ms and misses, and the result ends the loop.
  expect(newGame().advance(600_000)).toMatchObject([
    { turnStarted: { eventSeq: 1, turnId: 1, activeMemberId: '7', turnDeadlineNs: 5e9 } },
    { stackingEnded: { eventSeq: 2, elapsedNs: 5e9, result: { layers: 0, endReason: 'miss' } } },
  ]);
});

test('a patient game drops the first block of either player on the tower, and waits no longer from then on', () => {
  const events = new StackServerGame('session', players, true).advance(600_000);
  const placed = events.flatMap((event) => ('blockPlaced' in event ? event.blockPlaced : []));
  expect(placed.slice(0, 2)).toMatchObject([
    { memberId: '7', kind: 'perfect', automatic: true },
    { memberId: '8', kind: 'perfect', automatic: true },
  ]);
  const spans = events.flatMap((event) =>
    'turnStarted' in event
      ? (event.turnStarted.turnDeadlineNs - event.turnStarted.moving!.startedElapsedNs) / 1e9
      : [],
  );
  // The first two turns last 8 seconds plus the way to the centre, later ones 5.
  expect(spans.map((seconds) => seconds > 5)).toEqual([true, true, ...spans.slice(2).map(() => false)]);
  expect(spans.length).toBeGreaterThan(2);
});

test('takes a drop only from the player whose turn it is', () => {
  const game = newGame();
  game.advance(1300);
  // First the wrong player, then the wrong turn.
  expect([game.drop('8', 1), game.drop('7', 2)]).toEqual([[], []]);
  expect(game.drop('7', 1)).toMatchObject([
    { blockPlaced: { kind: 'perfect', layers: 1, automatic: false } },
  ]);
  // The accepted drop has used up turn 1.
  expect(game.drop('7', 1)).toEqual([]);
});
