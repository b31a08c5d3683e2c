import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import { TestGame } from '#engine/testing/TestGame';
import { build } from '#engine/view/build';
import { startProgram } from '#framework/core/program';
import { onTap } from './onTap';
import { UIManager } from './UIManager';

let game: TestGame;
beforeEach(() => {
  startProgram();
  game = new TestGame();
  new UIManager(game.root);
});
afterEach(() => {
  game.dispose();
  vi.restoreAllMocks();
});

function buttonFor(work: () => unknown) {
  const button = game.root.addChild(build({ name: 'Buy', x: 360, y: 300, size: [100, 100] }));
  onTap(button.addComponent(Component), button, work);
  return button;
}

test('a second tap buys nothing more, and has the player see that the first is under way', async () => {
  const buy = vi.fn(() => new Promise((resolve) => setTimeout(resolve, 4000)));
  const button = buttonFor(buy);
  const sign = () => game.root.find('WaitingSign');
  await game.tap(button);
  await game.play(1.5);
  expect(sign()).toBeNull();
  await game.tap(button);
  await game.play(1.1);
  expect([buy.mock.calls.length, sign() !== null]).toEqual([1, true]);
  await game.play(1.5);
  expect(sign()).toBeNull();
  await game.tap(button);
  expect(buy).toHaveBeenCalledTimes(2);
});

test.each<[string, (button: Node) => void]>([
  ['closed', (button) => button.destroy()],
  [
    'hidden',
    (button) => {
      button.active = false;
    },
  ],
])('the sign goes when what was tapped is %s, though no answer has come', async (_, end) => {
  const button = buttonFor(() => new Promise(() => {}));
  for (const _ of [1, 2]) await game.tap(button);
  await game.play(1.5);
  expect(game.root.find('WaitingSign')).not.toBeNull();
  end(button);
  await game.play(0.1);
  expect(game.root.find('WaitingSign')).toBeNull();
});

test.each([
  [
    'at once',
    () => {
      throw new Error('sold out');
    },
  ],
  ['later', () => Promise.reject(new Error('sold out'))],
])('a tap whose work fails %s is logged, and the next one works', async (_, fail) => {
  const log = vi.spyOn(console, 'error').mockReturnValue();
  const work = vi.fn(fail);
  const button = buttonFor(work);
  for (const _ of [1, 2]) await game.tap(button);
  expect([work.mock.calls.length, log.mock.calls.length]).toEqual([2, 2]);
});
