import { afterEach, beforeEach, describe, expect, test } from 'vitest';
import { Node } from '#engine/scene/Node';
import { TestGame } from '#engine/testing/TestGame';
import { build, component } from './build';
import { MeasuredList } from './MeasuredList';
import { ScrollView } from './ScrollView';

let game: TestGame;
beforeEach(() => {
  game = new TestGame();
});
afterEach(() => game.dispose());

interface Line {
  id: number;
  height: number;
}

/** From 40 to 280 high, and none as high as it is estimated. */
const lines = (from: number, to: number): Line[] =>
  Array.from({ length: to - from + 1 }, (_, i) => ({
    id: from + i,
    height: 40 + (Math.abs((from + i) * 7) % 9) * 30,
  }));

function chat(options: Partial<MeasuredList<Line>>, items: Line[]) {
  const node = build({
    name: 'Chat',
    x: 360,
    y: 800,
    size: [720, 600],
    with: [ScrollView, component(MeasuredList<Line>, options)],
    children: [{ name: 'Content' }],
  });
  const filled: number[] = [];
  const list = game.root.addChild(node).ensure(MeasuredList<Line>);
  const scroll = node.ensure(ScrollView);
  list.bind({
    keyOf: ({ id }) => id,
    estimate: () => 115,
    kindOf: ({ id }) => Math.abs(id % 2),
    make: ({ id }) => new Node(`Kind${Math.abs(id % 2)}`),
    show(cell, { id, height }) {
      expect(cell.name).toBe(`Kind${Math.abs(id % 2)}`);
      ids.set(cell, id);
      filled.push(id);
      return height;
    },
  });
  list.setItems(items);
  /** The rows in view from top to bottom, with their edges measured from the top of the box. */
  const seen = () =>
    scroll.content.children
      .filter((cell) => cell.active)
      .map((cell) => {
        const top = Math.round(800 + node.height / 2 - cell.toWorld().y - cell.height / 2);
        return { id: ids.get(cell)!, top, bottom: top + cell.height };
      })
      .filter(({ top, bottom }) => bottom > 0 && top < node.height)
      .sort((a, b) => a.top - b.top);
  return { node, list, scroll, seen, filled };
}

const ids = new WeakMap<Node, number>();

const sheet = {
  gap: 24,
  padding: [0, 40],
  buffer: 3,
  poolSize: 12,
  tolerance: 8,
  followWithin: 80,
  restsOn: 'bottom',
} as const;
const overlay = { padding: [16, 0], margin: (height: number) => Math.max(100, 0.35 * height) } as const;

describe.each<[string, Partial<MeasuredList<Line>>]>([
  ['in a sheet', sheet],
  ['as an overlay', overlay],
])('a chat %s', (_, options) => {
  const { gap = 0, padding = [0, 0], followWithin = 24 } = options;
  const end = 600 - padding[1];

  test('keeps a screenful of nodes for 5,000 rows, which lie edge to edge wherever it is scrolled', () => {
    const { scroll, seen, filled } = chat(options, lines(1, 5000));
    expect(seen().at(-1)).toMatchObject({ id: 5000, bottom: end });
    expect(filled.length).toBeLessThan(20);
    for (let i = 0; i < 300; i++) {
      scroll.offset = 700 + ((i * 104_729) % 500_000);
      const rows = seen();
      expect(rows.slice(1).map(({ id, top }) => [id, top])).toEqual(
        rows.slice(0, -1).map(({ id, bottom }) => [id + 1, bottom + gap]),
      );
      expect([rows[0]!.top <= gap, rows.at(-1)!.bottom >= 600 - gap]).toEqual([true, true]);
    }
    expect(scroll.content.children.length).toBeLessThan(24);
  });

  test('moves nothing under the eye when rows come above and below, go, or grow out of sight', () => {
    const items = lines(1, 5000);
    const { list, scroll, seen, filled } = chat(options, items);
    list.scrollToKey(2500);
    scroll.offset += 10;
    const before = seen();
    const below = list.countBelow;
    filled.length = 0;
    list.setItems([...lines(-49, 0), ...items, ...lines(5001, 5003)]);
    expect([seen(), filled, list.countBelow]).toEqual([before, [], below + 3]);
    list.setItems(items.slice(1000));
    items[2498]!.height += 90;
    list.refresh(2499);
    expect([seen(), filled]).toEqual([before, [2499]]);
  });

  test('moves by just the way scrolled, though the rows that come in from above are only measured then', () => {
    const { scroll, seen } = chat(options, lines(1, 200));
    for (let i = 0; i < 40; i++) {
      const [first] = seen();
      scroll.offset -= 250;
      expect(seen().find(({ id }) => id === first!.id)?.top).toBe(first!.top + 250);
    }
  });

  test.each([
    [followWithin - 1, true],
    [followWithin, false],
  ])('%i above the end, follows a new row: %s', (distance, follows) => {
    const { list, scroll, seen } = chat(options, lines(1, 50));
    scroll.offset -= distance;
    list.setItems(lines(1, 51));
    expect(seen().find(({ id }) => id === 51)?.bottom === end).toBe(follows);
    expect(list.isFollowing).toBe(follows);
  });

  test('glides to the very end and to a row, whatever is measured on the way', async () => {
    const { list, seen } = chat(options, lines(1, 300));
    expect([list.scrollToKey(999), list.scrollToKey(20, 0.2)]).toEqual([false, true]);
    await game.play(0.3);
    expect(seen()[0]).toMatchObject({ id: 20, top: 0 });
    list.setItems(lines(1, 400));
    list.scrollToEnd(0.2);
    await game.play(0.3);
    expect([seen().at(-1), list.isFollowing]).toMatchObject([{ id: 400, bottom: end }, true]);
  });

  test('a short list begins at the top, and what came while it was hidden is there when it shows', () => {
    const { node, list, seen, filled } = chat(options, []);
    node.active = false;
    list.setItems(lines(1, 1));
    expect(filled).toEqual([]);
    node.active = true;
    expect(seen()).toMatchObject([{ id: 1, top: padding[0] }]);
  });
});

test('a sheet that is folded away and opened less far has the same row at its bottom edge', () => {
  const { node, list, seen } = chat(sheet, lines(1, 200));
  list.scrollToKey(100);
  const last = seen().at(-1)!;
  for (const height of [300, 0]) node.height = height;
  list.setItems(lines(-20, 230));
  node.height = 400;
  expect(seen().at(-1)).toMatchObject({ id: last.id, bottom: last.bottom - 200 });
});

test('a fling goes on when older rows come', async () => {
  const { list, seen } = chat(overlay, lines(1, 200));
  await game.drag({ x: 360, y: 1000 }, { x: 360, y: 600 });
  list.setItems(lines(-100, 200));
  const from = seen()[0]!.id;
  await game.play(2);
  expect(from - seen()[0]!.id).toBeGreaterThan(2);
  expect(from - seen()[0]!.id).toBeLessThan(10);
});

test('spare nodes beyond the pool are destroyed', () => {
  const { list, scroll } = chat({ buffer: 20, poolSize: 3 }, lines(1, 100));
  list.setItems([]);
  expect(scroll.content.children.map(({ active }) => active)).toEqual(Array(6).fill(false));
});
