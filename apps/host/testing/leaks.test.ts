import { expect, test } from 'vitest';
import { Component } from '#engine/scene/Component';
import { Node } from '#engine/scene/Node';
import { build } from '#engine/view/build';
import { ListView } from '#engine/view/ListView';
import { ScrollView } from '#engine/view/ScrollView';
import { GFM } from '#framework/core/GFM';
import { startFixture } from '#framework/core/gameFixture';
import { Census } from './Census';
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

test('the cells that a list keeps when it gets shorter are no leak, but another node among them is', () => {
  const { game } = startFixture({}, { designSize: [720, 1600] });
  const census = new Census();
  const node = build({
    name: 'List',
    size: [100, 500],
    with: [ScrollView, ListView],
    children: [{ name: 'Content' }],
  });
  const list = game.root.addChild(node).getComponent(ListView)!;
  list.make = () => new Node('Cell');
  const { content } = node.getComponent(ScrollView)!;
  const leaked = () => census.count()['nodes below /List/Content'];
  list.fill(4);
  list.fill(1);
  expect([content.children.length, leaked()]).toEqual([4, 0]);
  content.addChild(new Node('Stray'));
  expect(leaked()).toBe(1);
  census.end();
});
