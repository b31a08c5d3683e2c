import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { startProgram } from './program';
import { learnFromLateStamp, learnServerTime, serverNow } from './serverClock';

const NOW = 1_700_000_000_000;
beforeEach(() => {
  startProgram();
  vi.useFakeTimers({ now: NOW });
});
afterEach(() => vi.useRealTimers());

/** An answer whose ways there and back take so many ms, from a server that is `behind` the device. */
function answer({ behind, there = 50, back = 50 }: { behind: number; there?: number; back?: number }): void {
  const askedAt = Date.now();
  vi.setSystemTime(askedAt + there + back);
  learnServerTime(askedAt + there - behind, askedAt);
}

test.each([
  [
    'a right clock is left as it is, however slow the answers are',
    [{ behind: 0, there: 4000, back: 6000 }],
    0,
  ],
  ['a device that is ahead', [{ behind: 15_000 }], 15_000],
  ['one that is behind', [{ behind: -15_000 }], -15_000],
  ['a quick answer corrects a slow one', [{ behind: -15_000, back: 4000 }, { behind: -15_000 }], -15_000],
  ['the clock has leapt', [{ behind: 86_400_000 }, { behind: 30_000 }], 30_000],
])('an answer tells the time: %s', (_, answers, behind) => {
  answers.forEach(answer);
  expect(Math.abs(Date.now() - behind - serverNow())).toBeLessThanOrEqual(1050);
});

test('a push tells the time until an answer does, and later only what it can know', () => {
  const behind = () => Date.now() - serverNow();
  learnFromLateStamp(NOW - 15_000);
  expect(behind()).toBe(15_000);
  answer({ behind: 0 });
  learnFromLateStamp(Date.now() - 60_000);
  expect(behind()).toBeLessThanOrEqual(50);
  learnFromLateStamp(Date.now() + 9000);
  expect(behind()).toBe(-9000);
});

test('a right clock is left as it is on a slow line, where a push comes first', () => {
  learnFromLateStamp(NOW - 3000);
  expect(serverNow()).toBe(NOW);
});
