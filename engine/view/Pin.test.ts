import { expect, test } from 'vitest';
import { TestGame } from '#engine/testing/TestGame';
import { build } from './build';
import { FillScreen } from './Pin';

test('what is pinned safely keeps clear of notches, whichever way the screen is turned', () => {
  const game = new TestGame();
  const strip = { size: [100, 40], pin: { left: 0, right: 0, top: 10 } } as const;
  const screen = game.root.addChild(
    build({
      name: 'Screen',
      with: [FillScreen],
      children: [
        { name: 'Anywhere', ...strip },
        { name: 'Safe', ...strip, pin: { ...strip.pin, safe: true } },
      ],
    }),
  );
  const place = (name: string) => {
    const { x, y, width, height } = screen.child(name)!.worldBounds();
    return [x, game.screen.height - y - height, width];
  };
  game.screen.resize(720, 1800, 1, [90, 0, 40, 0]);
  expect([place('Anywhere'), place('Safe')]).toEqual([
    [0, 10, 720],
    [0, 100, 720],
  ]);
  game.screen.resize(900, 1600, 1, [0, 30, 20, 80]);
  expect(place('Safe')).toEqual([80, 10, 790]);
  game.dispose();
});
