import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { installHost } from '#framework/bridge/hostFixture';
import { postToHost } from '#framework/bridge/hostPage';
import { bootPage } from '#framework/core/BootTiming';
import { endArrivalWatch, watchArrival } from './watchArrival';

/** Something of the program arrives. */
let arrive: () => void;
let onError: (event: object) => void;
/** Answers when the page asks again for a script that has failed. */
const answer = vi.fn<(script: Partial<HTMLScriptElement>) => void>();
const fail = (target: object = { type: 'module', src: 'main.js' }) => onError({ target });
/** The page's script fails, and goes on failing until so many seconds have passed. */
function refuse(seconds: number): void {
  const lineIsBack = performance.now() + 1000 * seconds;
  answer.mockImplementation((script) => {
    if (performance.now() < lineIsBack) fail(script);
    else script.onload?.call(script as GlobalEventHandlers, {} as Event);
  });
  fail();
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
  vi.stubGlobal('removeEventListener', () => {
    onError = () => {};
  });
  answer.mockReset();
  vi.stubGlobal('document', { createElement: () => ({}), head: { append: answer } });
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
  ['a script is refused for good', 30, ['main.js could not be loaded'], () => refuse(3600)],
  ['a script fails, and stalls when it is asked for again', 30, ['main.js could not be loaded'], fail],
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
  // It may be gone for good, and the phone shall rest.
  expect(answer.mock.calls.length).toBeLessThan(12);
});

test('a script that is refused for ten seconds is had then, and the rest has its time to arrive', async () => {
  const told = installHost();
  watchArrival(postToHost);
  refuse(10);
  await vi.advanceTimersByTimeAsync(80_000);
  expect(told).toEqual([]);
});

test.each([
  ["a studio's script", () => fail({ type: '', src: 'statistics.js' })],
  ['a script without an address', () => fail({ type: 'module', src: '' })],
  [
    'a script that fails once the program runs',
    () => {
      endArrivalWatch();
      fail();
    },
  ],
])('%s is not asked for again', async (_, happen) => {
  watchArrival(postToHost);
  happen();
  await vi.advanceTimersByTimeAsync(200_000);
  expect(answer).not.toHaveBeenCalled();
});
