/*
 * Covers sharing by key and outdating by newer requests, with a mock whose results carry the
 * number of the run that made them.
 */
import { expect, test, vi } from 'vitest';
import { latest } from './latest';
import { singleFlight } from './singleFlight';

test('joins calls with the same key, and starts anew after an end of any kind', async () => {
  const run = vi.fn(async (key: string) => {
    // The third run serves both callers of the second pair, so they fail together, and the next
    // call gets a fourth run.
    if (run.mock.calls.length === 3) throw new Error('boom');
    return `${key}${run.mock.calls.length}`;
  });
  const load = singleFlight(run);
  expect(await Promise.all([load('a'), load('a'), load('b')])).toEqual(['a1', 'a1', 'b2']);
  await expect(Promise.all([load('a'), load('a')])).rejects.toThrow('boom');
  expect(await load('a')).toBe('a4');
});

test('only the newest request is the latest', () => {
  const loads = latest();
  const first = loads();
  expect(first()).toBe(true);
  const second = loads();
  expect([first(), second()]).toEqual([false, true]);
});
