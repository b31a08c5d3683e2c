/*
 * Draws hand-made states on a real board view and reads the result back from the shapes in its
 * Graphics component. The helpers build a tower, add a placement if needed, and drawn reduces the
 * shapes to boxes and rings, which the tests count, compare by colour or measure by position.
 * Boxes come in drawing order, so the tests pick the slab, the pillar or the offcut by index.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { Graphics } from '#engine/view/Graphics';
import { DEFAULT_STACK_CONFIG } from '#games/mining/stack/StackEngine';
import { initialStackState, stackFoundation } from '#games/mining/stack/StackStart';
import type { StackBlock, StackPlacement, StackState } from '#games/mining/stack/StackTypes';
import { type Screens, startScreens } from '#games/mining/ui/screenFixture';
import { StackBoardView } from './StackBoardView';

let s: Screens;
let board: StackBoardView;
// A new board for each test, so that no camera position or base setting carries over.
beforeEach(async () => {
  s = await startScreens();
  board = new StackBoardView(s.room);
  board.setViewport(-800, 800, true);
});

const block = (level: number, more: Partial<StackBlock> = {}) => ({
  ...stackFoundation(DEFAULT_STACK_CONFIG),
  level,
  ...more,
});
/**
 * Has one block more than layers, because level 0 is the foundation. No block slides unless a
 * motion is passed in.
 */
const tower = (layers: number, more: Partial<StackState> = {}): StackState => ({
  ...initialStackState('s', [], DEFAULT_STACK_CONFIG, 0),
  blocks: Array.from({ length: layers + 1 }, (_, level) => block(level)),
  ...more,
});
/**
 * The drop happens at 0 ms, so the time given to drawn is also the age of the drop.
 */
const dropped = (more: Partial<StackPlacement>) =>
  tower(1, {
    placement: {
      kind: 'partial',
      playerId: '',
      atMs: 0,
      block: block(1),
      kept: block(1),
      offcut: null,
      scoreDelta: 1,
      combo: 0,
      ...more,
    },
  });

/** After the camera has come to rest. Boxes are told by the white line around their top faces. */
function drawn(state: StackState, nowMs = 0) {
  board.draw(state, nowMs, 10);
  const { shapes } = s.room.find('StackBoardInk')!.getComponent(Graphics)!;
  // The shape just before a white line is the top face it surrounds and gives the box its colour.
  // An outline is a flat list of x and y in turn; its first point stands for the box.
  const boxes = shapes.flatMap(({ paint, outline: [x = 0, y = 0] }, i) =>
    paint === '#ffffff' ? [{ x, y, color: shapes[i - 1]?.paint }] : [],
  );
  return { boxes, rings: shapes.filter(({ paint }) => paint === '#a7ffe2').length };
}

// Levels 1 and 8 are seven apart and share a colour. The set of 8 is the slab plus seven colours.
test('the colours repeat every seven layers, above a dark slab', () => {
  const colors = drawn(tower(8)).boxes.map(({ color }) => color);
  expect([colors[0], colors[1], colors[8]]).toEqual(['#26364f', '#d8a2fe', '#d8a2fe']);
  expect(new Set(colors).size).toBe(8);
});

// Of the 50 blocks, levels 16 to 49 are drawn one by one. The lowest of them must sit exactly one
// block height above the top of the pillar, with no gap between.
test('of a high tower, the top 34 blocks are drawn on a pillar', () => {
  const [, pillar, ...blocks] = drawn(tower(49)).boxes;
  expect(blocks).toHaveLength(34);
  expect(blocks[0]!.y - pillar!.y).toBeCloseTo(0.28 * 82 * 0.84);
});

test.each([
  ['stands on the platform of a tall screen', 900, 1],
  ['is left out where 34 blocks reach down to the platform', 430, 0],
])('the pillar of a high tower %s', (_, half, pillars) => {
  board.setViewport(-half, half, true);
  board.setBaseY(-150);
  drawn(tower(90));
  const { shapes } = s.room.find('StackBoardInk')!.getComponent(Graphics)!;
  const sides = shapes.filter(({ paint }) => paint === '#8475b5');
  expect(sides).toHaveLength(pillars);
  // The odd entries of an outline are its y values.
  const heights = sides.flatMap(({ outline }) => outline.filter((_, i) => i % 2 === 1));
  expect(Math.min(0, ...heights)).toBeGreaterThan(-250);
});

// The list holds a single block, but its level is 200 and it stands 2 units off the centre. Its
// top must still come out at x 0 and below 770, inside the upper edge of 800.
test('the camera keeps the top in the middle and in sight', () => {
  drawn(tower(0, { blocks: [block(200, { x: 2 })] }));
  expect(board.lastTopPoint().x).toBeCloseTo(0);
  expect(board.lastTopPoint().y).toBeLessThan(770);
});

test.each([
  ['to the right after a miss', { kind: 'miss', kept: null, offcut: block(2, { x: -3 }) }, 1],
  ['to the left when it hung over there', { offcut: block(1, { x: -1.5, width: 0.2 }) }, -1],
  ['to the left when it hung over at the back', { offcut: block(1, { z: 1.5, depth: 0.2 }) }, -1],
] as const)('the offcut falls %s, and is gone after 950 ms', (_, placement, side) => {
  // Box 2 is the offcut, after the slab and the block of level 1. It has to drop by more than 300
  // within 900 ms.
  const [start, later] = [0, 900].map((ms) => drawn(dropped(placement), ms).boxes[2]!);
  expect(Math.sign(later!.x - start!.x)).toBe(side);
  expect(later!.y).toBeLessThan(start!.y - 300);
  expect(drawn(dropped(placement), 950).boxes).toHaveLength(2);
});

// The number of rings doesn't simply follow the combo: a combo of 6 shows 4. At 700 ms they are
// gone.
test.each([
  [1, 100, 1],
  [6, 690, 4],
  [6, 700, 0],
])('a perfect drop with combo %i has after %i ms %i rings', (combo, ms, rings) => {
  expect(drawn(dropped({ kind: 'perfect', combo }), ms).rings).toBe(rings);
});

// At 0 ms the block is at x 0, straight above the top, so the two boxes can differ in height only.
test('a sliding block at the level of the top is drawn above it', () => {
  const motion = {
    axis: 'x',
    anchor: 0,
    distance: 1,
    from: 0,
    limit: 2,
    speed: 1,
    startedAtMs: 0,
    block: block(1),
  } as const;
  const [, top, sliding] = drawn(tower(1, { motion })).boxes;
  expect(sliding!.y).toBeGreaterThan(top!.y + 10);
});

test('a damaged block is left out, and few warnings say so', () => {
  const state = tower(0, { blocks: [block(0), block(1, { width: 500 }), block(2)] });
  // With the last call below this makes 60 frames with one rejected block each. Warnings come at
  // counts 1 to 5 and at 60, which makes six.
  for (let frame = 0; frame < 59; frame++) drawn(state);
  expect(drawn(state).boxes).toHaveLength(2);
  expect(vi.mocked(console.warn).mock.calls.filter(([line]) => /跳过非法形状/.test(line))).toHaveLength(6);
});

test.each([
  ['mining/ui/stack/stack_base_glow', true],
  ['mining/ui/stack/nothing', false],
])("the pad %s takes the slab's place, also when the server lists no foundation", (path, isShown) => {
  board.setBaseFramePath(path);
  // The only box is the block of level 1. The slab stays away even for the path that leaves the
  // pad inactive.
  expect(drawn(tower(0, { blocks: [block(1, { width: 1 })] })).boxes).toHaveLength(1);
  const pad = s.room.find('StackBasePad')!;
  expect(pad.active).toBe(isShown);
  if (isShown) expect(pad.width).toBeCloseTo(58 * 5.6 * 0.84);
});

test.each([3, 30, 90])('a tower of %d layers stands on the pad, which stays in its place', (layers) => {
  board.setViewport(-430, 430, true);
  board.setBaseY(-150);
  board.setBaseFramePath('mining/ui/stack/stack_base_glow');
  const { boxes } = drawn(tower(layers));
  expect(s.room.find('StackBasePad')!.y).toBeCloseTo(-150);
  // The front corners of the top faces.
  const lowest = Math.min(...boxes.map(({ y }) => y));
  // The bound is about -218: the front corners may reach below the base line at -150, but no
  // further than this for any of the three heights.
  expect(lowest).toBeGreaterThan(-150 - 29 * 2.8 * 0.84);
});
