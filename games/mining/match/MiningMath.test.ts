/*
 * Checks the field geometry: swing angles over time, the mapping between field and board, hook
 * speeds, the deep zone and the fallbacks for bad motion rules. Most expected values are worked
 * out by hand from the constants, while the mapping and the angles are also run forth and back to
 * show that each pair of functions undoes the other.
 */
import { expect, test } from 'vitest';
import {
  angleOf,
  boardToField,
  directionOf,
  fieldToBoard,
  hookReturnSpeed,
  inChestZone,
  resolveMiningMotionRule,
  swingAngleAt,
  tierOfScore,
} from './MiningMath';

/**
 * Swing times are in nanoseconds, while offsets and periods are in milliseconds.
 */
const SECOND = 1e9;
const degrees = (radians: number) => (radians * 180) / Math.PI;

// Each row lists elapsed time, start, offset and period, with the later ones optional. An offset
// of -3000 wraps round to 9000 of 12000 ms, which is halfway back and so 0 degrees. A start still
// to come counts as no time passed, leaving just the offset.
test.each([
  ['the start', [0, 0], -70],
  ['a quarter of the period', [3 * SECOND, 0], 0],
  ['half of it', [6 * SECOND, 0], 70],
  ['the whole', [12 * SECOND, 0], -70],
  ['a later start', [7 * SECOND, 4 * SECOND], 0],
  ['a start that is still to come', [0, SECOND, 3000], 0],
  ['the other hook', [0, 0, 6000, 12000], 70],
  ['an offset below 0', [0, 0, -3000], 0],
  ['another period', [SECOND, 0, 0, 4000], 0],
  ['a period that can not be', [3 * SECOND, 0, 0, -1], 0],
  ['no number at all', [Number.NaN, Number.NaN], -70],
] as const)('swings at %s', (_, args, angle) => {
  expect(degrees(swingAngleAt(...(args as unknown as [number, number])))).toBeCloseTo(angle, 9);
});

test('fits the field into a band of the board and back', () => {
  const band = { left: -300, right: 300, top: 400, bottom: -1000 };
  // The band is 600 wide and 1400 high, so the scales are 0.6 and 1; the smaller one wins so that
  // the whole field fits.
  expect(fieldToBoard(500, 0, band)).toEqual({ x: 0, y: 400, unit: 0.6 });
  expect(fieldToBoard(0, 1400, band)).toMatchObject({ x: -300, y: -440 });
  const { x, y } = fieldToBoard(123, 456, band, 1.5);
  expect(boardToField(x, y, band, 1.5).x).toBeCloseTo(123, 9);
  expect(boardToField(x, y, band, 1.5).y).toBeCloseTo(456, 9);
  // A scale of 0 can't be divided by, so the middle of the top edge comes back.
  expect(boardToField(1, 1, band, 0)).toEqual({ x: 500, y: 0 });
  // A band without width is taken as 1 wide, which gives 1 / 1000.
  expect(fieldToBoard(500, 0, { ...band, right: -300 }).unit).toBe(0.001);
});

test('angles and directions are each other turned round', () => {
  expect(directionOf(0)).toEqual({ x: 0, y: 1 });
  const { x, y } = directionOf(-1.2);
  expect(angleOf(x, y)).toBeCloseTo(-1.2, 12);
  // Without a direction the angle is 0; the check is needed for (0, -0), where Math.atan2 alone
  // would give π.
  expect([angleOf(0, -0), angleOf(Number.NaN, 1)]).toEqual([0, 0]);
});

test('heavy ores come up slowly', () => {
  // Weight 0.5 gives 500 / 1.06 and weight 4 gives 500 / 1.48; a negative or NaN weight counts as
  // 0 and keeps the full speed.
  expect([0.5, 4, -1, Number.NaN].map((weight) => Math.round(hookReturnSpeed(weight)))).toEqual([
    472, 338, 500, 500,
  ]);
});

test('only what lies wholly below its edge is in the deep zone', () => {
  // The zone starts at 980, and the ore's upper edge counts: 1000 - 20 just reaches it, 1000 - 21
  // does not. A NaN radius counts as 0.
  expect([inChestZone(1000, 20), inChestZone(1000, 21), inChestZone(980, Number.NaN)]).toEqual([
    true,
    false,
    true,
  ]);
});

test('takes a motion rule only where it makes sense', () => {
  expect(resolveMiningMotionRule(undefined)).toEqual({ swingPeriodMs: 12000, extendSpeed: 1200 });
  expect(resolveMiningMotionRule({ swingPeriodMs: 9000.5, extendSpeed: -3 })).toEqual({
    swingPeriodMs: 12000,
    extendSpeed: 1200,
  });
  // A speed may be a fraction, but a period must be a whole number, which is why 9000.5 is turned
  // down above.
  expect(resolveMiningMotionRule({ swingPeriodMs: 9000, extendSpeed: 0.5 })).toEqual({
    swingPeriodMs: 9000,
    extendSpeed: 0.5,
  });
});

test('scores open mine tiers', () => {
  const scores = [9.9, 10, 28, 55, 104.9, 105, Number.POSITIVE_INFINITY];
  // Infinity is not taken as a huge score: it counts as 0 and opens the first tier.
  expect(scores.map(tierOfScore)).toEqual([0, 1, 2, 3, 3, 4, 0]);
});
