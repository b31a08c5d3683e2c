import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { installHost } from '#framework/bridge/hostFixture';
import { postToHost } from '#framework/bridge/hostPage';
import { bootPage } from '#framework/core/BootTiming';
import { endArrivalWatch, watchArrival } from './watchArrival';

/** Something of the program arrives. */
let arrive: () => void;
let onError: (event: object) => void;
/** A script of the page fails, and goes on failing until so many seconds have passed. */
function refuse(seconds: number): void {
  const lineIsBack = performance.now() + 1000 * seconds;
  const ask = (target: object) => {
    if (performance.now() < lineIsBack) onError({ target });
    else endArrivalWatch();
  };
  vi.stubGlobal('document', { createElement: () => ({ localName: 'script' }), head: { append: ask } });
  ask({ localName: 'script', src: 'main.js' });
}

beforeEach(() => {
  vi.useFakeTimers();
  for (const level of ['log', 'error'] as const) vi.spyOn(console, level).mockReturnValue();
  const observer = class {
    constructor(tell: () => void) {
      arrive = tell;
    }
    observe() {}
  };
  vi.stubGlobal('PerformanceObserver', observer);
  vi.stubGlobal('addEventListener', (_: string, listener: typeof onError) => {
    onError = listener;
  });
  // The watch puts its end there, which no later test may call.
  vi.stubGlobal('__SLG_endArrivalWatch', undefined);
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

const SILENCE = 'Nothing of the game has arrived for 90 seconds';
const failure = (error: string) => ({ type: 'PL_Loaderror', data: { error } });

test('the host hears 90 seconds after the last arrival, and only once', async () => {
  const told = installHost();
  watchArrival(postToHost);
  // The browser gives the connection up at some time.
  void bootPage(() => new Promise((_, reject) => setTimeout(reject, 300_000, new Error('Failed to fetch'))));
  vi.advanceTimersByTime(89_000);
  arrive();
  vi.advanceTimersByTime(89_999);
  expect(told).toEqual([]);
  vi.advanceTimersByTime(1);
  expect(told).toEqual([failure(SILENCE)]);
  arrive();
  await vi.advanceTimersByTimeAsync(2_000_000);
  expect(told).toHaveLength(1);
});

/** The page asks for a program that fails to arrive so many times. */
const failing = (times: number) => () => {
  let left = times;
  void bootPage(async () => {
    if (left-- > 0) throw new Error('503');
    endArrivalWatch();
  });
};

test.each<[string, number, string[], () => void]>([
  ['a script is refused for ten seconds', 16, [], () => refuse(10)],
  ['a script is refused for good', 32, ['main.js could not be loaded'], () => refuse(3600)],
  ['an error has nothing to do with a script', 90, [SILENCE], () => onError({ target: globalThis })],
  ['the program runs', 0, [], endArrivalWatch],
  ['the program fails to arrive for a moment', 2, [], failing(2)],
  ['the program fails to arrive for good', 6, ['Error: 503'], failing(9)],
])('when %s, the host hears within %i seconds: %j', async (_, seconds, causes, happen) => {
  const told = installHost();
  watchArrival(postToHost);
  happen();
  await vi.advanceTimersByTimeAsync(1000 * seconds);
  expect(told).toEqual(causes.map(failure));
  await vi.advanceTimersByTimeAsync(200_000);
  expect(told).toHaveLength(causes.length);
});
