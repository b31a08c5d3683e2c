/*
 * Checks when a local session tells its listeners about the engine's state, and that disposal ends
 * all change. Real engines are used, with times passed in by hand, so no timers are involved.
 */
import { expect, test, vi } from 'vitest';
import { LocalStackSession } from './LocalStackSession';
import { StackEngine } from './StackEngine';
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

test('listeners hear of every change, in order, and of nothing else', () => {
  const session = newSession();
  const heard: [string, StackState][] = [];
  // This listener removes itself while the news is going round; the second one must still get its
  // turn.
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
  // Both listeners get the same snapshot object, not one each.
  expect(heard[0]![1]).toBe(heard[1]![1]);

  session.tick(1679);
  expect(heard).toHaveLength(2);
  // The drop names the old turn and is refused, but 1680 is 380 after the last drop, so its time
  // starts turn 2 and that is heard.
  session.place({ ...inTurn, atMs: 1680 });
  expect(heard.at(-1)).toMatchObject(['b', { turnId: 2, phase: 'moving' }]);
  expect(heard).toHaveLength(3);
});

test('a disposed session stands still', () => {
  const session = newSession();
  const listener = vi.fn();
  session.subscribe(listener);
  session.dispose();
  // Subscribing after disposal must still return a function that can be called.
  session.subscribe(listener)();
  const state = session.snapshot();
  session.tick(100);
  session.place({ sessionId: 'game', turnId: 1, playerId: 'a', atMs: 200 });
  session.timeUp(300);
  expect(session.snapshot()).toEqual(state);
  expect(listener).not.toHaveBeenCalled();
});
