import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { Node } from '#engine/scene/Node';
import { TestGame } from '#engine/testing/TestGame';
import { Button } from '#engine/view/Button';
import { Mask } from '#engine/view/Mask';
import { InputBlocker } from './InputBlocker';
import { onLongPress } from './onLongPress';

let game: TestGame;
beforeEach(() => {
  game = new TestGame();
});
afterEach(() => game.dispose());

function box(name: string, parent: Node, size = 100): Node {
  const node = parent.addChild(new Node(name));
  node.setSize(size, size);
  return node;
}

function button(parent: Node): { node: Node; clicks: () => number } {
  const node = box('Button', parent);
  node.addComponent(Button);
  const clicked = vi.fn();
  node.on('click', clicked);
  return { node, clicks: () => clicked.mock.calls.length };
}

test('the topmost button gets the tap; masks and blockers keep it off', async () => {
  const below = button(game.root);
  const above = button(game.root);
  await game.tap(above.node);
  expect([below.clicks(), above.clicks()]).toEqual([0, 1]);
  const window = box('Window', game.root, 20);
  window.addComponent(Mask);
  const behind = button(window);
  await game.tap(behind.node, 30, 0);
  expect([behind.clicks(), above.clicks()]).toEqual([0, 2]);
  window.active = false;
  box('Cover', game.root).addComponent(InputBlocker);
  await game.tap(above.node);
  expect(above.clicks()).toBe(2);
});

test('a finger that leaves the button, or a button that goes away, gives no click', async () => {
  const { node, clicks } = button(game.root);
  await game.drag({ x: 0, y: 0 }, { x: 300, y: 0 });
  expect([clicks(), node.scale]).toEqual([0, 1]);
  game.input.press(0, 0, 0);
  await game.play(0.05);
  node.active = false;
  node.active = true;
  game.input.release(0, 0, 0);
  await game.play(0.2);
  expect([clicks(), node.scale, game.input.touchCount]).toEqual([0, 1, 0]);
  await game.tap(node);
  await game.tap(node);
  await game.play(0.2);
  expect([clicks(), node.scale]).toEqual([2, 1]);
});

test('a small button with a reach takes the taps beside it, also under a larger scale', async () => {
  const { node, clicks } = button(game.root);
  node.reach = [0, 30];
  node.scale = 2;
  for (const [x, y] of [
    [0, 75],
    [0, -75],
    [0, 85],
    [55, 0],
  ] as const)
    await game.tap(node, x, y);
  expect(clicks()).toBe(2);
});

test('a second finger does not disturb the first', async () => {
  const { clicks } = button(game.root);
  game.input.press(0, 0, 0);
  game.input.press(1, 10, 10);
  await game.play(0.05);
  game.input.release(1, 10, 10);
  await game.play(0.05);
  expect(clicks()).toBe(0);
  game.input.release(0, 0, 0);
  await game.play(0.05);
  expect(clicks()).toBe(1);
});

describe('a tap uncovers a button', () => {
  let clicks: () => number;
  beforeEach(async () => {
    clicks = button(game.root).clicks;
    const above = button(game.root).node;
    above.on('click', () => {
      above.active = false;
      // The phone hangs. The taps that it gets meanwhile come in before the next frame.
      vi.advanceTimersByTime(1000);
    });
    await game.tap(above, 5, 5);
  });

  test('that is not meant by the second half of a double tap', async () => {
    await game.play(0.2);
    await game.tap(game.root, 5, 5);
    expect(clicks()).toBe(0);
    await game.play(0.2);
    await game.tap(game.root, 5, 5);
    expect(clicks()).toBe(1);
  });

  test('that can be tapped at once at another place', async () => {
    await game.tap(game.root, 40, 40);
    expect(clicks()).toBe(1);
  });
});

test('a tap on a button counts, however soon it follows one beside it', async () => {
  box('Panel', game.root, 300).addComponent(InputBlocker);
  const { node, clicks } = button(game.root);
  await game.tap(game.root, 60, 0);
  await game.tap(game.root, 40, 0);
  // A button on the move is met at another place.
  node.x -= 20;
  await game.tap(game.root, 25, 0);
  expect(clicks()).toBe(2);
});

test('a button that comes up where a tap met nothing is heard at once', async () => {
  const { node, clicks } = button(game.root);
  node.active = false;
  await game.tap(game.root, 5, 5);
  node.active = true;
  await game.tap(node);
  expect(clicks()).toBe(1);
});

test('events go down to the touched node and up again, until somebody stops them', async () => {
  const outer = box('Outer', game.root, 300);
  const inner = box('Inner', outer);
  const heard: string[] = [];
  for (const node of [outer, inner]) {
    node.on('capture-start', () => heard.push(`${node.name} down`));
    node.on('touch-start', () => heard.push(`${node.name} up`));
  }
  await game.tap(inner);
  expect(heard.splice(0)).toEqual(['Outer down', 'Inner down', 'Inner up', 'Outer up']);
  outer.on('capture-start', (touch) => touch.stop());
  await game.tap(inner);
  expect(heard).toEqual(['Outer down']);
});

test('a touch can be given to another node and outlives the one in which it began', async () => {
  const card = box('Card', game.root);
  const land = box('Land', game.root);
  land.setPosition(500, 500);
  const heard: string[] = [];
  card.on('touch-move', (touch) => {
    touch.giveTo(land);
    card.destroy();
  });
  card.on('touch-cancel', () => heard.push('card cancelled'));
  land.on('touch-move', (touch) => heard.push(`land at ${touch.x}`));
  land.on('touch-end', () => heard.push('land ends'));
  game.input.press(0, 0, 0);
  game.input.move(0, 10, 0);
  await game.play(0.02);
  game.input.move(0, 20, 0);
  await game.play(0.02);
  game.input.release(0, 20, 0);
  await game.play(0.02);
  expect(heard).toEqual(['card cancelled', 'land at 20', 'land ends']);
});

test('of two buttons inside each other only the inner one is pressed', async () => {
  const card = button(game.root);
  const buy = button(card.node);
  await game.tap(buy.node);
  expect([card.clicks(), buy.clicks()]).toEqual([0, 1]);
});

test.each(['destroy', 'detach'] as const)(
  '%s under a finger cancels the touch for all who saw it begin',
  async (lose) => {
    const map = box('Map', game.root);
    const { node, clicks } = button(map);
    const heard: string[] = [];
    for (const event of ['capture-start', 'capture-move', 'capture-end', 'capture-cancel'] as const)
      map.on(event, () => heard.push(event));
    game.input.press(0, 0, 0);
    await game.play(0.05);
    node[lose]();
    game.input.move(0, 5, 0);
    game.input.release(0, 5, 0);
    await game.play(0.05);
    expect([heard, clicks(), game.input.touchCount]).toEqual([['capture-start', 'capture-cancel'], 0, 0]);
  },
);

test.each<[string, (node: Node) => void, number]>([
  ['rests', () => {}, 1],
  ['trembles', () => game.input.move(0, 8, 0), 1],
  ['wanders', () => game.input.move(0, 20, 0), 0],
  ['is lifted early', () => game.input.release(0, 0, 0), 0],
  ['loses its node', (node) => node.detach(), 0],
])('a long press, when the finger %s', async (_, meanwhile, presses) => {
  const node = box('Plot', game.root);
  const pressed = vi.fn();
  onLongPress(node, { ms: 200, slop: 12, allows: () => true, pressed });
  game.input.press(0, 0, 0);
  await game.play(0.1);
  meanwhile(node);
  await game.play(1);
  expect(pressed).toHaveBeenCalledTimes(presses);
});
