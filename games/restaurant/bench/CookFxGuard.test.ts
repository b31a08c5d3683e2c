/*
 * Tests the guard that blocks a cooking effect after a run died in it. Each test begins with empty
 * storage, an enforcing guard and a fake clock. A crash is acted out by dropping the pending
 * timers and starting the guard again, so what is left in storage is all that the next run learns.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { pageStorage } from '#framework/core/pageStorage';
import {
  cookFxAllowed,
  cookFxBegin,
  cookFxBlock,
  cookFxConsole,
  cookFxLog,
  cookFxUnblock,
  startCookFxGuard,
} from './CookFxGuard';

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(console, 'log').mockReturnValue();
  pageStorage().clear();
  startCookFxGuard(true);
});
afterEach(() => void vi.useRealTimers());

test('the effect that the last run died in is blocked until it is released', () => {
  cookFxBegin('a');
  vi.advanceTimersByTime(1000);
  cookFxBegin('b');
  // The end of the first one's trial must not clear the second one's mark.
  vi.advanceTimersByTime(1500);
  // At 2500 ms a's trial is over and b's, due at 3000 ms, is not, so b's mark is still stored.
  vi.clearAllTimers();
  startCookFxGuard(true);
  // The first start turns the mark into a stored block and removes the mark; the second shows that
  // the block outlasts it.
  startCookFxGuard(true);
  expect(['a', 'b'].filter(cookFxAllowed)).toEqual(['a']);
  cookFxUnblock('b');
  startCookFxGuard(true);
  expect(cookFxAllowed('b')).toBe(true);
});

test('an effect is on trial for two seconds from its last start', () => {
  // `advanceTimersByTime` returns `vi`, which is truthy, so the expression yields the mark.
  const pendingAfter = (ms: number) => vi.advanceTimersByTime(ms) && cookFxConsole.dump().pending;
  cookFxBegin('a');
  vi.advanceTimersByTime(1500);
  cookFxBegin('a');
  expect([pendingAfter(1900), pendingAfter(100)]).toEqual(['a', null]);
});

test('without enforcement, old marks are wiped and nothing is refused', () => {
  cookFxBlock('a', 'slow');
  cookFxBegin('b');
  cookFxConsole.off();
  expect(cookFxAllowed('c')).toBe(false);
  startCookFxGuard(false);
  cookFxBlock('c', 'slow');
  expect([pageStorage().length, ['a', 'b', 'c'].every(cookFxAllowed)]).toEqual([0, true]);
});

// The first text fails to parse; the second parses, but to a string instead of a list.
test.each(['{', '"a"'])('the damaged block list %s is an empty one', (list) => {
  pageStorage().setItem('qz_cook_fx_block', list);
  startCookFxGuard(true);
  expect(cookFxAllowed('a')).toBe(true);
});

test('the log keeps its last 200 lines, whatever they hold', () => {
  // With the big one these make 201 lines, so the line for 0 drops out.
  for (let i = 0; i < 200; i++) cookFxLog('line', { i });
  cookFxLog('big', 1n);
  const { logs } = cookFxConsole.dump();
  expect([logs.length, logs[0], logs.at(-1)]).toEqual([
    200,
    '[CookFx +0ms] line {"i":1}',
    '[CookFx +0ms] big [unserializable]',
  ]);
});
