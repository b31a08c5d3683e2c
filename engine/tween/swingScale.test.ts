import { afterEach, beforeEach, expect, test } from 'vitest';
import { Component } from '#engine/scene/Component';
import { TestGame } from '#engine/testing/TestGame';
import { build } from '#engine/view/build';
import { swingScale } from './swingScale';

let game: TestGame;
beforeEach(() => {
  game = new TestGame();
});
afterEach(() => game.dispose());

test.each([
  'spring press release',
  'press spring release',
  'press release spring',
  'spring spring',
  'spring press spring release',
])('a button ends at its own size after: %s', async (steps) => {
  const node = game.root.addChild(
    build({ name: 'Entry', x: 200, y: 200, size: [99, 99], scale: 2, button: true }),
  );
  for (const scale of [2, 3]) {
    node.scale = scale;
    for (const step of steps.split(' ')) {
      if (step === 'spring') swingScale(node.ensure(Component), node, [1.16, 0.94, 1.06, 1], 'backOut');
      else game.input[step as 'press' | 'release'](0, 200, 200);
      await game.play(0.05);
      expect(node.scale).not.toBe(scale);
    }
    await game.play(1);
    expect(node.scale).toBe(scale);
  }
});
