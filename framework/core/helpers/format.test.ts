import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { TimeUtil } from '#framework/core/legacy/TimeUtil';
import { TimeUtil2 } from '#framework/core/legacy/TimeUtil2';
import { grouped, hoursClock, minutesClock, shortened, yuan } from './format';

const now = new Date(2026, 2, 7, 9, 5, 3);

beforeEach(() => {
  vi.useFakeTimers({ now });
});

afterEach(() => {
  vi.useRealTimers();
});

const cases: [write: (value: number) => string, value: number, text: string][] = [
  [yuan, 150, '1.5'],
  [yuan, 100, '1'],
  [yuan, 5, '0.05'],
  [yuan, 1000, '10'],
  [yuan, -3, '0'],
  [yuan, Number.NaN, '0'],
  [grouped, 1234567.9, '1,234,567'],
  [grouped, -1200.5, '-1,200'],
  [grouped, -0.5, '0'],
  [minutesClock, 3725.9, '62:05'],
  [minutesClock, -1, '00:00'],
  [hoursClock, 360_000, '100:00:00'],
  [TimeUtil.formatHMS, 3725, '1:02:05'],
  [TimeUtil.formatHMS, 125, '02:05'],
  [TimeUtil.formatDuration, 3600, '1h'],
  [TimeUtil.formatDuration, 3660, '1h 1m'],
  [TimeUtil.formatDuration, 59, '0m'],
  [TimeUtil.formatDateTime, now.getTime() / 1000, '2026-03-07 09:05'],
];

test.each(cases.map(([write, value, text]) => ({ name: write.name, write, value, text })))(
  '$name of $value is $text',
  ({ write, value, text }) => {
    expect(write(value)).toBe(text);
  },
);

test.each([
  ['一二三四五六', '一二三四五…'],
  ['一二三四👨‍👩‍👧六', '一二三四👨‍👩‍👧…'],
  ['一二三四🇨🇳', '一二三四🇨🇳'],
])('%s, cut after five, reads %s', (text, short) => {
  expect(shortened(text, 5)).toBe(short);
});

test('leaves out hours that are not there', () => {
  expect(TimeUtil2.msToHMS(61_000)).toBe('00:01:01');
  expect(TimeUtil2.msToHMS(61_000, '-', false)).toBe('01-01');
  expect(TimeUtil2.msToHMS(3_661_000, '-', false)).toBe('01:01-01');
});

test.each([
  [-5, 'just now'],
  [59, 'just now'],
  [61, '1m ago'],
  [7200, '2h ago'],
  [86_400, '1d ago'],
  [604_800, '2026-02-28'],
])('%j seconds ago reads %s', (age, text) => {
  expect(TimeUtil.getRelativeTime(TimeUtil.serverNow() - age)).toBe(text);
});
