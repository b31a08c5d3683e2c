import { expect, test } from 'vitest';
import { beginningOf } from './letters';

const ACCENTS = '\u0301'.repeat(9);

test.each([
  ['which fits', '四个字', 4, '四个字'],
  ['in whole letters', 'ab👍🏽c', 4, 'ab'],
  ['whose first letter bears too many accents for that', `e${ACCENTS}f`, 5, `e${ACCENTS.slice(0, 4)}`],
  ['whose first letter is a longer emoji, without half a code point', '👨‍👩‍👧', 4, '👨‍'],
])('the beginning of a text %s', (_, text, most, beginning) => {
  expect(beginningOf(text, most)).toBe(beginning);
});
