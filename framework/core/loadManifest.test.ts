import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { AssetLoader } from '#engine/assets/AssetLoader';
import { installHost } from '#framework/bridge/hostFixture';
import { GFM } from './GFM';
import { loadManifest } from './loadManifest';

beforeEach(() => {
  vi.useFakeTimers();
  GFM.reset();
  vi.spyOn(console, 'log').mockReturnValue();
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

const pause = (seconds: number) => new Promise((resolve) => setTimeout(resolve, 1000 * seconds));

/** Loads a list that comes in ten parts, so many seconds apart. */
function load(seconds: number, isLineCut = () => false): Promise<unknown> {
  const loader: AssetLoader = {
    image: () => Promise.reject(),
    text: async () => '{"sheets":[]}',
    async copy(address, _, onPart) {
      if (isLineCut()) throw new Error('offline');
      for (let part = 0; part < 10; part++) await pause(seconds).then(onPart);
      return { address, free() {} };
    },
  };
  return loadManifest('', loader);
}

test('a list that comes slowly is waited for without a word', async () => {
  const told = installHost();
  const loading = load(8);
  await vi.advanceTimersByTimeAsync(81_000);
  expect([await loading, told]).toEqual([{ sheets: [] }, []]);
});

test('the host hears of a silent list after half a minute', async () => {
  const told = installHost();
  load(600).catch(() => {});
  await vi.advanceTimersByTimeAsync(29_000);
  expect(told).toEqual([]);
  await vi.advanceTimersByTimeAsync(2000);
  expect(told).toMatchObject([{ type: 'PL_Loaderror' }]);
});

test('a list comes once its line is back, and the host hears only once that it was cut', async () => {
  const told = installHost();
  const back = Date.now() + 60_000;
  const loading = load(0, () => Date.now() < back);
  await vi.advanceTimersByTimeAsync(120_000);
  expect([await loading, told]).toMatchObject([{ sheets: [] }, [{ type: 'PL_Loaderror' }]]);
});
