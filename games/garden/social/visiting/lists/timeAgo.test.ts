import { expect, test } from 'vitest';
import { timeAgo } from './timeAgo';

const NOW = 1_800_000_000;

test.each([
  [-5, '刚刚'],
  [59, '刚刚'],
  [60, '1分钟前'],
  [3599, '59分钟前'],
  [3600, '1小时前'],
  [86_399, '23小时前'],
  [86_400, '1天前'],
  [NOW, ''],
])('%i seconds ago reads "%s"', (seconds, text) => {
  expect(timeAgo(NOW - seconds, NOW)).toBe(text);
});
