/*
 * Gives `Assets` a loader and a prefab that fail, and checks that each request still ends in null
 * and is reported once.
 */
import { expect, test, vi } from 'vitest';
import { Assets } from './Assets';

test('what is missing or broken is null, with one warning each', async () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const assets = new Assets({
    manifest: { sheets: [], pictures: {}, skeletons: {}, sounds: {}, data: { 'i18n/zh': 'zh.json' } },
    loader: { image: () => Promise.reject(new Error('404')), text: () => Promise.resolve('{ broken') },
    prefabs: { bad: () => Promise.reject(new Error('bad')) },
  });
  // The second request for the same picture adds no warning, because kind and path together are
  // remembered.
  expect([assets.frame('no'), assets.frame('no'), assets.clip('no')]).toEqual([null, null, null]);
  expect(await assets.loadJson('i18n/zh')).toBeNull();
  expect(await assets.loadPrefab('bad')).toBeNull();
  expect(await assets.loadImage('https://example.test/a.png')).toBeNull();
  // Only the first argument is compared, as a caught error follows it as a second.
  expect(warn.mock.calls.map((call) => call[0])).toEqual([
    '[Assets] No picture at "no"',
    '[Assets] No sound at "no"',
    '[Assets] No readable JSON at "i18n/zh"',
    '[Assets] No prefab at "bad"',
    '[Assets] No image at "https://example.test/a.png"',
  ]);
  warn.mockRestore();
});
