import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { TestGame } from '#engine/testing/TestGame';
import { build, component } from './build';
import { ZoomView } from './ZoomView';

let game: TestGame;
beforeEach(() => {
  game = new TestGame();
});
afterEach(() => game.dispose());

/** A view that fills the screen, with a button as large as its content. */
function zoomView(values: Partial<ZoomView> = {}, size: readonly [number, number] = [720, 1600]) {
  const [ended, clicked] = [vi.fn(), vi.fn()];
  const node = build({
    name: 'View',
    x: 360,
    y: 800,
    size: [720, 1600],
    with: [component(ZoomView, { ...values, onEnd: ended })],
    children: [{ name: 'Content', size, children: [{ name: 'Button', size, button: 1 }] }],
  });
  game.root.addChild(node).find('Button')!.on('click', clicked);
  const view = node.getComponent(ZoomView)!;
  return { view, content: view.content, ended, clicked };
}

type Step = [kind: 'press' | 'move' | 'release', id: number, x: number, y: number];

async function touch(...steps: Step[]): Promise<void> {
  for (const [kind, id, x, y] of steps) game.input[kind](id, x, y);
  await game.play(1 / 60);
}

/** Two fingers around (200, 600) go from 100 apart to so far. */
const spread = (to: number) =>
  touch(
    ['press', 0, 150, 600],
    ['press', 1, 250, 600],
    ['move', 0, 200 - to / 2, 600],
    ['move', 1, 200 + to / 2, 600],
  );

/** A map that covers the screen, grows by its size, and only counts between two bars. */
const map: Partial<ZoomView> = {
  maxZoom: 2.5,
  slop: 4,
  accepts: ({ y }) => y > 400 && y < 1400,
  enlarge: (content, zoom) => content.setSize(720 * zoom, 1600 * zoom),
};

test.each([
  ['a map stays under the fingers', map, 200, { zoom: 2, x: 160, y: 200 }],
  ['also at its greatest zoom', map, 400, { zoom: 2.5, x: 240, y: 300 }],
  ['it never gets smaller than the screen', map, 20, { zoom: 1, x: 0, y: 0 }],
  ['a scaled content does the same', {}, 300, { zoom: 3, x: 320, y: 400 }],
  ['a picture may zoom about its middle', { focus: 'middle' as const }, 300, { zoom: 3, x: 0, y: 0 }],
])('a pinch: %s', async (_, values, to, { zoom, x, y }) => {
  const { view, content } = zoomView(values);
  await spread(to);
  expect([view.zoom, content.x, content.y]).toEqual([zoom, x, y].map((value) => expect.closeTo(value)));
});

test('a second pinch keeps what lies under the fingers there too', async () => {
  const { view, content } = zoomView(map);
  await spread(200);
  await touch(['release', 0, 100, 600], ['release', 1, 300, 600]);
  await touch(['press', 0, 250, 700], ['press', 1, 350, 700]);
  await touch(['move', 0, 237.5, 700], ['move', 1, 362.5, 700]);
  expect([view.zoom, content.x, content.y]).toEqual([2.5, 215, 275].map((value) => expect.closeTo(value)));
});

test('the finger that is left of a pinch pans on without a jump, and nothing is tapped', async () => {
  const { content, ended, clicked } = zoomView(map);
  await spread(200);
  await touch(['release', 1, 300, 600], ['move', 0, 102, 600]);
  expect(content.x).toBeCloseTo(162);
  await touch(['release', 0, 102, 600]);
  // Two fingers that only rest are no tap either.
  await touch(
    ['press', 0, 150, 600],
    ['press', 1, 250, 600],
    ['release', 0, 150, 600],
    ['release', 1, 250, 600],
  );
  expect(ended.mock.calls).toEqual([[null], [null]]);
  expect(clicked).not.toHaveBeenCalled();
});

test.each([
  ['a short way is a tap', 600, 3, { x: 0, ends: [[{ x: 303, y: 600 }]], clicks: 1 }],
  ['a longer one pans, all the way', 600, 4, { x: 4, ends: [[null]], clicks: 0 }],
  ['the edge stays outside the box', 600, 400, { x: 72, ends: [[null]], clicks: 0 }],
  ['a press on a bar does neither', 300, 50, { x: 0, ends: [], clicks: 1 }],
])('one finger: %s', async (_, y, way, expected) => {
  const { content, ended, clicked } = zoomView({ ...map });
  content.parent!.getComponent(ZoomView)!.zoom = 1.2;
  await touch(['press', 0, 300, y], ['move', 0, 300 + way, y], ['release', 0, 300 + way, y]);
  expect({ x: content.x, ends: ended.mock.calls, clicks: clicked.mock.calls.length }).toEqual(expected);
});

test.each([
  [500, 2],
  [350, 1],
])('a pinch needs one finger that counts: from 300 to %i it zooms to %i', async (y, zoom) => {
  const { view } = zoomView(map);
  await touch(['press', 0, 300, 300], ['press', 1, 300, y], ['move', 1, 300, 2 * y - 300]);
  expect(view.zoom).toBe(zoom);
});

test('a picture stays centred in the direction in which it is smaller than the box', async () => {
  const { view, content } = zoomView({ focus: 'middle' }, [690, 400]);
  view.zoom = 2;
  await game.drag({ x: 100, y: 700 }, { x: 700, y: 1000 });
  expect([content.x, content.y]).toEqual([330, 0]);
});

test('the wheel zooms about the pointer, where it counts', () => {
  const { view, content } = zoomView(map);
  expect([game.input.turnWheel(200, 100, 0, -50), game.input.turnWheel(260, 800, 0, -50)]).toEqual([
    false,
    true,
  ]);
  expect([view.zoom, content.x]).toEqual([1.12, expect.closeTo(12)]);
});
