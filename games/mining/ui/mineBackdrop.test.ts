/*
 * Checks where the backdrop and its ground land on four screens, from untouched to sunk as far as
 * it may.
 */
import { expect, test } from 'vitest';
import { placeMineBackdrop } from './mineBackdrop';

test.each([
  ['the design size: centred', 720, 1600, 132, 0, 108],
  ['a taller screen: centred', 720, 2000, 332, 0, 135],
  ['a wide screen: sunk below the seats', 900, 1600, 52, -107, 28],
  ['a slightly wider screen: never so far that the top is bare', 738, 1600, 60, -20, 90.7],
])('%s', (_, width, height, boardTop, y, ground) => {
  // Unsunk, `y` is -0, which `closeTo` takes for 0.
  const place = placeMineBackdrop({ width, height }, boardTop);
  expect([place.y, place.ground]).toEqual([expect.closeTo(y), expect.closeTo(ground)]);
});
