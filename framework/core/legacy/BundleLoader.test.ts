/*
 * Runs the loader on the resource fixture, where "ui" and "battle" load and "arena" fails, and
 * reads the outcome from its status, its progress calls and the log.
 */
import { expect, test, vi } from 'vitest';
import { Bundle } from '#framework/core/resources/Bundle';
import { resourcesEachTest } from '#framework/core/resources/resourceFixture';
import { BundleLoader } from './BundleLoader';

const resources = resourcesEachTest();

test('two who ask at once share one load', async () => {
  const load = vi.spyOn(Bundle, 'load');
  const loader = new BundleLoader();
  const both = Promise.all([loader.loadBundle('battle'), loader.loadBundle('battle')]);
  // The name is marked before the first await inside the load, so it shows without any waiting.
  expect(loader.getStatus()).toEqual({ loaded: [], loading: ['battle'] });
  await both;
  expect([load.mock.calls.length, loader.getStatus()]).toEqual([1, { loaded: ['battle'], loading: [] }]);
  loader.unloadBundle('battle');
  expect([loader.isLoaded('battle'), loader.getBundle('battle')]).toEqual([false, undefined]);
});

test('a bundle that fails neither stops the others nor counts as progress', async () => {
  const onProgress = vi.fn();
  await new BundleLoader().preloadBundles(['ui', 'arena', 'battle'], onProgress);
  // "arena" has its turn second but adds nothing, so "battle" reports 2 of the 3 names asked for.
  expect(onProgress.mock.calls.join(' ')).toBe('1,3 2,3');
  expect(resources.written()).toContain('[BundleLoader] Failed to preload bundle: arena');
});

test('in the background it waits a second, and a little after each bundle', async () => {
  const loader = new BundleLoader();
  void loader.backgroundPreload(['arena', 'ui', 'battle']);
  const loaded = [];
  // At 0.95 s the first pause still runs. By 1.05 s "arena" has failed, which costs no pause, and
  // "ui" is there; by 1.15 s "battle" has followed.
  for (const seconds of [0.95, 0.1, 0.1]) {
    await resources.game.play(seconds);
    loaded.push(loader.getStatus().loaded);
  }
  expect(loaded).toEqual([[], ['ui'], ['ui', 'battle']]);
});
