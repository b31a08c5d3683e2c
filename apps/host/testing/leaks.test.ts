import { expect, test } from 'vitest';
import { Component } from '#engine/scene/Component';
import { Node } from '#engine/scene/Node';
import { GFM } from '#framework/core/GFM';
import { startFixture } from '#framework/core/gameFixture';
import { expectNothingLeft } from './leaks';

class Lasting extends Component {}

/** Each does something in a component that stays, and gives what undoes it. */
test.each<[string, (lasting: Component) => () => unknown]>([
  [
    'a node',
    ({ node }) => {
      const child = node.addChild(new Node('Child'));
      return () => child.destroy();
    },
  ],
  [
    'a listener',
    ({ node }) => {
      const listener = () => {};
      node.on('click', listener);
      return () => node.off('click', listener);
    },
  ],
  [
    'a listener on the bus',
    (lasting) => {
      const listener = () => {};
      GFM.EventMgr.on('news', listener, lasting);
      return () => GFM.EventMgr.off('news', listener, lasting);
    },
  ],
  ["a component's timer", (lasting) => lasting.every(1, () => {})],
  [
    "a clock's timer",
    () => {
      const timer = setInterval(() => {}, 1000);
      return () => clearInterval(timer);
    },
  ],
])('%s that is left behind is noticed', async (_, begin) => {
  const { game } = startFixture({}, { designSize: [720, 1600] });
  const lasting = game.root.addChild(new Node('Lasting')).addComponent(Lasting);
  await game.play(1);
  await expectNothingLeft(game, async () => {
    begin(lasting)();
    await game.play(1);
  });
  await expect(expectNothingLeft(game, async () => void begin(lasting))).rejects.toThrow();
});
