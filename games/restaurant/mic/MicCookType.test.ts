/*
 * Pins the mapping between the server's cook-type numbers, their kinds and their labels,
 * unreadable and out-of-range input included.
 */
import { expect, test } from 'vitest';
import {
  isCookingMicCookType,
  kindToMicCookType,
  micCookTypeLabel,
  micCookTypeToKind,
} from '#games/restaurant/mic/MicCookType';

test.each([
  [undefined, 'hang', '', false],
  ['', 'hang', '', false],
  ['x', 'hang', '', false],
  ['1', 'fry', '炸', true],
  [5, 'roast', '烤', true],
  [7, null, '', false],
  [-1, null, '', false],
])('the cook type %j is %j', (value, kind, label, cooking) => {
  expect([micCookTypeToKind(value), micCookTypeLabel(value), isCookingMicCookType(value)]).toEqual([
    kind,
    label,
    cooking,
  ]);
});

// The chat stool's number is 0, so callers must compare the result with null rather than test its
// truth.
test('finds the number of a kind', () => {
  expect(['hang', 'pan', 'stew', '', null].map(kindToMicCookType)).toEqual([0, 2, null, null, null]);
});
