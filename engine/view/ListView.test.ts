import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Node } from '#engine/scene/Node';
import { TestGame } from '#engine/testing/TestGame';
import { build } from './build';
import { ListView } from './ListView';
import { ScrollView } from './ScrollView';

let game: TestGame;
beforeEach(() => {
  game = new TestGame();
});
afterEach(() => game.dispose());

function list(count: number): {
  node: Node;
  list: ListView;
  scroll: ScrollView;
  clicked: (name: string) => void;
} {
  const clicked = vi.fn();
  const node = game.root.addChild(
    build({
      name: 'List',
      x: 360,
      y: 800,
      size: [400, 500],
      with: [ScrollView, ListView],
      children: [{ name: 'Content' }],
    }),
  );
  const view = node.getComponent(ListView)!;
  view.set({ cell: [180, 100], gap: [20, 20], columns: 2 });
  view.make = () => {
    const cell = build({ name: 'Cell', size: [180, 100], button: true, label: '' });
    cell.on('click', () => clicked(cell.name));
    return cell;
  };
  view.show = (cell, index) => {
    cell.name = `Cell ${index}`;
  };
  view.fill(count);
  return { node, list: view, scroll: node.getComponent(ScrollView)!, clicked };
}

test('a thousand items need no more nodes than fit the box, wherever it is scrolled to', async () => {
  const { list: view, scroll } = list(1000);
  await view.scrollToIndex(500);
  expect(scroll.offset).toBe(30000);
  expect(scroll.content.children.length).toBeLessThanOrEqual(12);
  expect(view.cellAt(0)).toBeNull();
  const cell = view.cellAt(501)!;
  const { x, y } = cell.toWorld();
  expect([cell.name, x, y]).toEqual(['Cell 501', 460, 1000]);
  view.fill(3);
  expect([scroll.offset, scroll.content.children.filter((child) => child.active).length]).toEqual([0, 3]);
});

test('a drag scrolls and cancels the button under the finger; a fling ends at the limit', async () => {
  const { list: view, scroll, clicked } = list(30);
  await game.tap(view.cellAt(2));
  expect(clicked).toHaveBeenCalledWith('Cell 2');
  await game.drag({ x: 300, y: 700 }, { x: 300, y: 900 });
  expect(clicked).toHaveBeenCalledTimes(1);
  const thrown = scroll.offset;
  expect(thrown).toBeGreaterThan(150);
  await game.play(0.2);
  expect(scroll.offset).toBeGreaterThan(thrown);
  for (let i = 0; i < 6; i++) await game.drag({ x: 300, y: 600 }, { x: 300, y: 1000 }, 0.1);
  await game.play(4);
  expect(scroll.offset).toBe(scroll.maxOffset);
});

test('an elastic list springs back', async () => {
  const { scroll } = list(30);
  scroll.elastic = true;
  await game.drag({ x: 300, y: 1000 }, { x: 300, y: 700 });
  expect(scroll.offset).toBeLessThan(-50);
  await game.play(1);
  expect(scroll.offset).toBe(0);
});

test('upright rows, half-filled rows in the middle, and room for headings', () => {
  const { node, list: view, scroll } = list(0);
  const leftTops = () =>
    Array.from({ length: view.count }, (_, i) => view.cellAt(i)?.worldBounds()).map(
      (cell) => cell && [cell.x - (node.x - 200), node.y + 250 - cell.y - cell.height],
    );
  view.set({ padding: [10, 0], centred: true, headroom: (index) => (index === 2 ? 30 : 0) });
  view.fill(3);
  expect(leftTops()).toEqual([
    [10, 10],
    [210, 10],
    [110, 160],
  ]);

  scroll.horizontal = true;
  scroll.content.y = 0;
  view.fill(9);
  expect([scroll.content.width, scroll.content.height]).toEqual([1020, 500]);
  expect(leftTops()).toEqual([[10, 140], [10, 260], [240, 140], [240, 260], ...Array(5).fill(undefined)]);
  scroll.offset = 620;
  expect(leftTops().findIndex((cell) => cell)).toBe(6);
  expect(scroll.content.children.length).toBeLessThan(9);
});

test.each([100, 25])(
  'quick strokes of %i units from the same place all scroll, whatever cell has come there',
  async (length) => {
    const { scroll } = list(100);
    scroll.inertia = false;
    const stroke = () => game.drag({ x: 300, y: 700 }, { x: 300, y: 700 + length }, 0.1);
    await stroke();
    const { offset } = scroll;
    for (let i = 0; i < 9; i++) await stroke();
    expect(scroll.offset).toBeCloseTo(10 * offset);
  },
);

test('what is bound to a cell knows what it shows at the time', async () => {
  const { list: view } = list(0);
  const tapped: number[] = [];
  view.make = (index) => {
    const cell = build({ name: 'Cell', size: [180, 100], button: true });
    cell.on('click', () => tapped.push(index()));
    return cell;
  };
  view.fill(1000);
  await game.tap(view.cellAt(1));
  await view.scrollToIndex(500);
  await game.play(0.4);
  await game.tap(view.cellAt(501));
  expect(tapped).toEqual([1, 501]);
});

test('a cell can be tapped as soon as a fling has hit the end, which is told once', async () => {
  const { node, list: view, clicked } = list(12);
  const ended = vi.fn();
  node.on('scroll-ended', ended);
  await game.drag({ x: 300, y: 700 }, { x: 300, y: 850 }, 0.05);
  await game.play(0.2);
  await game.tap(view.cellAt(11));
  expect(clicked).toHaveBeenCalledWith('Cell 11');
  expect(ended).toHaveBeenCalledTimes(1);
});

test('a finger that catches a fling presses nothing', async () => {
  const { scroll, clicked } = list(1000);
  await game.drag({ x: 300, y: 700 }, { x: 300, y: 1000 }, 0.1);
  await game.tap(scroll.node, -100, 0);
  const caught = scroll.offset;
  await game.play(1);
  expect(scroll.offset).toBe(caught);
  expect(clicked).not.toHaveBeenCalled();
});

test('the content stays under the finger in a scaled list, and takes no notice of a second one', async () => {
  const { node, scroll } = list(30);
  node.scale = 0.5;
  game.input.press(0, 360, 750);
  game.input.move(0, 360, 800);
  game.input.press(1, 300, 900);
  game.input.move(1, 300, 700);
  game.input.release(1, 300, 700);
  game.input.move(0, 360, 850);
  await game.play(0.5);
  expect(scroll.offset).toBe(200);
});

test('a finger takes over from a running scrollTo, but does not move a list that is switched off', async () => {
  const { scroll } = list(1000);
  scroll.inertia = false;
  void scroll.scrollTo(30000, 10);
  await game.drag({ x: 300, y: 700 }, { x: 300, y: 900 });
  const left = scroll.offset;
  await game.play(1);
  scroll.enabled = false;
  await game.drag({ x: 300, y: 700 }, { x: 300, y: 900 });
  expect(scroll.offset).toBe(left);
});

test('the wheel moves a list as far as a finger would, and leaves what is too much to others', () => {
  const { node, list: view, scroll } = list(30);
  const ended = vi.fn();
  node.on('scroll-ended', ended);
  node.scale = 0.5;
  scroll.elastic = true;
  const turn = (dx: number, dy: number) => [game.input.turnWheel(360, 800, dx, dy), scroll.offset];
  expect(turn(0, -50)).toEqual([false, 0]);
  expect(turn(0, 50)).toEqual([true, 100]);
  expect(turn(50, 0)).toEqual([false, 100]);
  expect(turn(0, 9000)).toEqual([true, scroll.maxOffset]);
  expect(view.cellAt(29)).not.toBeNull();
  expect(ended).toHaveBeenCalledTimes(2);
});

test.each<[string, (scroll: ScrollView) => unknown]>([
  ['switched off', (scroll) => scroll.set({ enabled: false })],
  ['held by a finger', () => [game.input.press(0, 300, 700), game.input.move(0, 300, 750)]],
  ['under a popup', () => game.root.addChild(build({ name: 'Mask', size: [4000, 4000], blocksTouch: true }))],
])('the wheel does not move a list that is %s', async (_, prepare) => {
  const { scroll } = list(30);
  prepare(scroll);
  await game.play(0.1);
  const before = scroll.offset;
  game.input.turnWheel(360, 800, 0, 100);
  expect(scroll.offset).toBe(before);
});
