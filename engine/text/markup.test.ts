import { expect, test } from 'vitest';
import { escapeMarkup, readMarkup } from './markup';

test('tags give the words in them their look, also within each other', () => {
  expect(
    readMarkup(
      '给<color=#ff488a>【<b>小明</b>】</color>的<size=16><i>&lt;3&gt;</i></size><br/><u>好&amp;&quot;</u>',
    ),
  ).toEqual([
    { text: '给' },
    { text: '【', color: '#ff488a' },
    { text: '小明', color: '#ff488a', bold: true },
    { text: '】', color: '#ff488a' },
    { text: '的' },
    { text: '<3>', size: 16, italic: true },
    { text: '\n' },
    { text: '好&"', underline: true },
  ]);
});

test('a click tag makes its words tappable, under its handler and parameter', () => {
  expect(readMarkup('<b><on click="open" param="/shop?a=1&amp;b=2">去</on></b>!')).toEqual([
    { text: '去', bold: true, tap: 'open:/shop?a=1&b=2' },
    { text: '!' },
  ]);
});

test.each([
  '<b>never closed',
  'never opened</b>',
  '<color=red>no such colour</color>',
  '<size=-4>no such size</size>',
  '<img src=x onerror=alert(1)>',
  '<constructor>a < b > c &copy;</constructor>',
])('what is no markup shows as it stands: %s', (text) => {
  expect(shown(text)).toBe(text);
});

test('a name that a player made of markup shows as it was typed', () => {
  const name = '<color=#ff0000>"A&B"</color>&lt;';
  const runs = readMarkup(`<b>${escapeMarkup(name)}</b>`);
  expect(runs).toEqual([{ text: name, bold: true }]);
});

function shown(markup: string): string {
  return readMarkup(markup)
    .map((run) => ('text' in run ? run.text : ''))
    .join('');
}
