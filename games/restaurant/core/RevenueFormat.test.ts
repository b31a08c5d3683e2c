/*
 * Checks the rounding and the unit borders of `formatRevenueAbbrev`, then its unit and separator
 * options.
 */
import { expect, test } from 'vitest';
import { formatRevenueAbbrev } from '#games/restaurant/core/RevenueFormat';

// The unit is picked before rounding, hence 99,999,999 as '10000万' and not '1亿'; 10,050,000,000 is
// 100.5亿 and rounds up to '101亿'.
test.each([
  ['', '0'],
  ['x', '0'],
  [-3, '0'],
  [999.9, '999'],
  [999_999, '999,999'],
  [1_000_000, '100万'],
  ['12345678', '1235万'],
  [99_999_999, '10000万'],
  [100_000_000, '1亿'],
  [123_456_789, '1.23亿'],
  [1_234_567_890, '12.3亿'],
  [10_050_000_000, '101亿'],
])('writes %j as %s', (value, text) => {
  expect(formatRevenueAbbrev(value)).toBe(text);
});

test('adds the unit and leaves out the separator as asked', () => {
  expect(formatRevenueAbbrev(12345, { withYuan: true })).toBe('12,345 元');
  expect(formatRevenueAbbrev(12345, { withYuan: true, yuanSpace: false, thousandSep: false })).toBe(
    '12345元',
  );
  expect(formatRevenueAbbrev(150_000_000, { withYuan: true })).toBe('1.5亿 元');
});
