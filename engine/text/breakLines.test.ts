import { expect, test } from 'vitest';
import { breakLines } from './breakLines';

/** Every letter is 1 wide, whatever it is made of. */
function lines(text: string, room: number): string[] {
  const letters = (from: number, to: number) =>
    [...new Intl.Segmenter().segment(text.slice(from, to))].length;
  return breakLines(text, room, letters).map(({ from, to }) => text.slice(from, to));
}

test.each([
  ['between words', 'hello big world', 9, ['hello big', 'world']],
  ['between ideographs, closing signs with the one before', '你好，世界。', 4, ['你好，世', '界。']],
  ['with opening signs going on to the next line', '花园（三级）', 3, ['花园', '（三', '级）']],
  ['between scripts', '升级VIP会员', 4, ['升级', 'VIP会', '员']],
  ['inside a word that is longer than a line', 'a incredible', 5, ['a', 'incre', 'dible']],
  ['where the text says so', 'a\nb\r\n\nc', 9, ['a', 'b', '', 'c']],
  [
    'never inside an emoji or an accented letter',
    '👨‍👩‍👧👍🏽🇨🇳🏴󠁧󠁢󠁥󠁮󠁧󠁿🏴󠁧󠁢󠁥󠁮󠁧󠁿e\u0301e\u0301e\u0301',
    2,
    ['👨‍👩‍👧👍🏽', '🇨🇳🏴󠁧󠁢󠁥󠁮󠁧󠁿', '🏴󠁧󠁢󠁥󠁮󠁧󠁿', 'e\u0301e\u0301', 'e\u0301'],
  ],
  ['with spaces hanging over the edge', 'hello    you    ', 5, ['hello', 'you']],
  ['not at all', '', 5, ['']],
])('breaks lines %s', (_how, text, room, expected) => {
  expect(lines(text, room)).toEqual(expected);
});
