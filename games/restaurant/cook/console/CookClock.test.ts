import { afterEach, expect, test, vi } from 'vitest';
import { CookClock } from './CookClock';

const NOW = 1_700_000_000_000;
afterEach(() => vi.useRealTimers());

test.each([
  ['a second off keeps it', 31, undefined, false, 30],
  ['two seconds off set it', 32, undefined, false, 32],
  ['a forced reading sets it', 31, undefined, true, 31],
  ['a stamped end within a second keeps it', 30, NOW + 1000, false, 30],
  ['an old reading counts from its stamp', 30, NOW - 10_000, false, 20],
  ['0 ends it', 0, NOW, false, 0],
])('a clock at 30 s: %s', (_, seconds, atMs, isForced, shown) => {
  vi.useFakeTimers({ now: NOW });
  const clock = new CookClock();
  clock.sync(30, undefined, true);
  clock.sync(seconds, atMs, isForced);
  expect(clock.seconds).toBe(shown);
});
