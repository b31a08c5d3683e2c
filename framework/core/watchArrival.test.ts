import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { installHost } from '#framework/bridge/hostFixture';
import { postToHost } from '#framework/bridge/hostPage';
import { bootPage } from '#framework/core/BootTiming';
import { endArrivalWatch, watchArrival } from './watchArrival';

/** Something of the program arrives. */
let arrive: () => void;
let onError: (event: object) => void;

beforeEach(() => {
  vi.useFakeTimers();
  for (const level of ['log', 'error'] as const) vi.spyOn(console, level).mockReturnValue();
  const observer = class {
    constructor(tell: () => void) {
      arrive = tell;
    }
    observe() {}
    disconnect() {
      arrive = () => {};
    }
  };
  vi.stubGlobal('PerformanceObserver', observer);
  vi.stubGlobal('addEventListener', (_: string, listener: typeof onError) => {
    onError = listener;
  });
  vi.stubGlobal('removeEventListener', () => {});
  // The watch puts its end there, which no later test may call.
  vi.stubGlobal('__SLG_endArrivalWatch', undefined);
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

const SILENCE = 'Nothing of the game has arrived for 30 seconds';

test('the host hears 30 seconds after the last arrival, and only once', () => {
  const told = installHost();
  watchArrival(postToHost);
  vi.advanceTimersByTime(29_000);
  arrive();
  vi.advanceTimersByTime(29_999);
  expect(told).toEqual([]);
  vi.advanceTimersByTime(1);
  expect(told).toEqual([{ type: 'PL_Loaderror', data: { error: SILENCE } }]);
  arrive();
  vi.advanceTimersByTime(60_000);
  expect(told).toHaveLength(1);
});

test.each<[string, () => unknown, string[]]>([
  ['a script is refused', () => onError({ target: { src: 'main.js' } }), ['main.js could not be loaded']],
  ['an error has nothing to do with a script', () => onError({ target: globalThis }), [SILENCE]],
  ['the program runs', endArrivalWatch, []],
  [
    'the page itself has told of the failure',
    () => void bootPage(() => Promise.reject(new Error('503'))),
    ['Error: 503'],
  ],
])('when %s, the host hears %j', async (_, happen, causes) => {
  const told = installHost();
  watchArrival(postToHost);
  happen();
  await vi.advanceTimersByTimeAsync(60_000);
  expect(told).toEqual(causes.map((error) => ({ type: 'PL_Loaderror', data: { error } })));
});
