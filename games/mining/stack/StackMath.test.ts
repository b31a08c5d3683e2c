/*
 * Checks the geometry of the game with plain numbers: how a drop is split into a kept part and an
 * offcut, where a sliding block stands at a given time, and how old a drop is. Neither an engine
 * nor a view is involved.
 */
import { expect, test } from 'vitest';
import { intersectStackBlock, sampleStackMotion, stackPlacementAgeMs } from './StackMath';
import type { StackBlock, StackMotion } from './StackTypes';

const block = (fields: Partial<StackBlock> = {}): StackBlock => ({
  level: 0,
  x: 0,
  z: 0,
  width: 2.8,
  depth: 2.8,
  height: 0.28,
  hue: 0,
  playerId: '',
  ...fields,
});

test('a drop at the edge of the tolerance snaps; a hair beyond it is cut on the side of the overhang', () => {
  const top = block({ x: 1, z: 0.5 });
  expect(intersectStackBlock(block({ level: 1, x: 1, z: 0.58 }), top, 'z', 0.08)).toEqual({
    kept: block({ level: 1, x: 1, z: 0.5 }),
    offcut: null,
    perfect: true,
  });
  // An offset of 0.0801 leaves an overlap from -1.3199 to 1.4 on the right side, which is 2.7199
  // wide with its centre at 0.04005. The offcut takes the remaining 0.0801 beyond the edge at 1.4.
  for (const side of [-1, 1]) {
    const { kept, offcut, perfect } = intersectStackBlock(block({ x: side * 0.0801 }), block(), 'x', 0.08);
    expect(perfect).toBe(false);
    expect(kept?.width).toBeCloseTo(2.7199, 9);
    expect(kept?.x).toBeCloseTo(side * 0.04005, 9);
    expect(offcut?.width).toBeCloseTo(0.0801, 9);
    expect(offcut?.x).toBeCloseTo(side * (1.4 + 0.04005), 9);
  }
});

// The limit here is 0.2 * 0.15 = 0.03, below the given 0.08.
test('on a narrow tower the tolerance shrinks with the block', () => {
  const drop = (x: number) => intersectStackBlock(block({ width: 0.2, x }), block({ width: 0.2 }), 'x', 0.08);
  expect(drop(0.029).perfect).toBe(true);
  expect(drop(0.031).perfect).toBe(false);
});

test('blocks that only touch are a miss', () => {
  const moving = block({ x: 2.8 });
  expect(intersectStackBlock(moving, block(), 'x', 0.08)).toEqual({
    kept: null,
    offcut: moving,
    perfect: false,
  });
});

const motion: StackMotion = {
  axis: 'z',
  anchor: 0,
  distance: 3,
  from: -3,
  limit: 3,
  speed: 2,
  startedAtMs: 1000,
  block: block({ x: 0.5 }),
};

// The way is 6 units at 2 units a second, so one leg takes 3000 ms and a full round 6000 ms.
// Before the start the block waits at its low end.
test.each([
  [0, -3],
  [1000, -3],
  [2500, 0],
  [4000, 3],
  [5500, 0],
  [7000, -3],
  [8500, 0],
])('at %d ms the block stands at %d', (atMs, z) => {
  expect(sampleStackMotion(motion, atMs)).toEqual(block({ x: 0.5, z }));
});

// In turn: the ends come from anchor and distance, a missing speed leaves the block at its low
// end, and without any low end its own z is used.
test('a motion with missing numbers still gives a place to draw the block', () => {
  expect(sampleStackMotion({ ...motion, from: Number.NaN, limit: Number.NaN }, 2500).z).toBe(0);
  expect(sampleStackMotion({ ...motion, speed: Number.NaN }, 2500).z).toBe(-3);
  expect(sampleStackMotion({ ...motion, from: Number.NaN, anchor: Number.NaN }, 2500).z).toBe(0);
});

// In the last row the cap of 0 is not usable and becomes 1000, which is also the answer for an
// unknown age.
test.each([
  [1500, 1000, undefined, 500],
  [900, 1000, undefined, 0],
  [9000, 1000, undefined, 1000],
  [9000, 1000, 300, 300],
  [Number.NaN, 1000, 0, 1000],
])('the age at %d of a drop at %d with cap %s is %d', (now, at, cap, age) => {
  expect(stackPlacementAgeMs(now, at, cap)).toBe(age);
});
