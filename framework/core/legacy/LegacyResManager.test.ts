/*
 * Drives the older resource manager through GFM.ResMgr and compares what stays loaded, what is
 * returned and what is logged. The tests that expect a release to free an asset at once await
 * GFM.setup first, while the one about keeping sets its own time.
 */
import { expect, test, vi } from 'vitest';
import { GFM } from '#framework/core/GFM';
import { resourcesEachTest } from '#framework/core/resources/resourceFixture';

const resources = resourcesEachTest();
const COIN = 'ui/shop/coin';
const isKept = (key: string) => GFM.ResMgr.get(key, false) !== null;

test('after the setup an asset goes with its last reference, also when loads overlapped', async () => {
  await GFM.setup();
  // Both calls start before either has stored an entry, so each runs its own load; the second to
  // finish joins the first one's entry. The count is then 2, and the first release leaves 1.
  await Promise.all([GFM.ResMgr.loadAsset(COIN, 'sprite'), GFM.ResMgr.loadAsset(COIN, 'sprite')]);
  GFM.ResMgr.releaseAsset(COIN);
  expect(isKept(COIN)).toBe(true);
  GFM.ResMgr.releaseAsset(COIN);
  expect(GFM.ResMgr.get(COIN)).toBeNull();
  expect(resources.written()).toContain(`ResManager.get: resources:${COIN} not loaded.  path = ${COIN}`);
});

test('with a time to keep them, only assets that nobody has held for longer are cleared', async () => {
  const { ResMgr } = GFM;
  ResMgr.setup(30_000);
  const paths = [COIN, 'ui/shopping/cart'];
  for (const path of paths) {
    await ResMgr.loadAsset(path, 'sprite');
    ResMgr.releaseAsset(path);
    // The extra release must leave the count at 0. At -1, the next load of the coin would only
    // bring it back to 0, and it would be cleared although held.
    ResMgr.releaseAsset(path);
  }
  await ResMgr.loadAsset(COIN, 'sprite');
  const kept = [30_000, 1].map((ms) => {
    // The cart's age is first exactly 30000 ms, which isn't longer than the limit, and then 30001
    // ms, which is. The coin is held again and stays.
    vi.advanceTimersByTime(ms);
    ResMgr.clearUnusedAssets();
    return paths.map(isKept);
  });
  expect(kept).toEqual([
    [true, true],
    [true, false],
  ]);
});

test('an asset needs its bundle loaded; a folder loads it, and takes the kind that its path names', async () => {
  const { ResMgr } = GFM;
  expect(await ResMgr.loadAsset('json/rules', 'json', 'battle')).toBeNull();
  expect(await ResMgr.loadDir('sprite', 'battle')).toMatchObject([{ name: 'battle/sprite/sword' }]);
  expect(await ResMgr.loadAsset('json/rules', 'json', 'battle')).toEqual({ rounds: 3 });
  expect(await ResMgr.loadAsset('json/none', 'json', 'battle')).toBeNull();
  await expect(ResMgr.loadDir('json', 'arena')).rejects.toThrow('loadDir Bundle arena not loaded.');
  // The sword still has the reference that loadDir took, but unloading a bundle frees its assets
  // whatever their counts.
  ResMgr.unloadAllBundles();
  expect(isKept('battle:sprite/sword')).toBe(false);
});

test('folders load together, and releasing one leaves those of a like name alone', async () => {
  await GFM.setup();
  const onProgress = vi.fn();
  await GFM.ResMgr.loadDirs(['ui/shop', 'ui/shopping'], undefined, onProgress);
  expect(onProgress.mock.calls.flat()).toEqual([0.5, 1]);
  // Keys are matched by "resources:ui/shop/", so the nested tags/new goes too, while
  // ui/shopping/cart doesn't match.
  GFM.ResMgr.releaseDir('ui/shop');
  expect([COIN, 'ui/shop/tags/new', 'ui/shopping/cart'].map(isKept)).toEqual([false, false, true]);
});

test('a picture is found in the atlas of its folder', async () => {
  expect(GFM.ResMgr.getSpriteFrame(COIN)).toBeNull();
  await GFM.ResMgr.loadAsset('ui/shop', 'atlas');
  expect([GFM.ResMgr.getSpriteFrame(COIN)?.name, GFM.ResMgr.getSpriteFrame('ui/shop/x')]).toEqual([
    COIN,
    null,
  ]);
  expect(resources.written()).toMatch(/spriteAtlas is null.*spriteFrame is null/s);
});

test('a face is downloaded once and cropped, and its pixels are freed in the end', async () => {
  const { ResMgr } = GFM;
  const face = await ResMgr.loadRemoteHead('https://p/me');
  // The face is stored under its plain address, not the cropping one, so this call finds it
  // without a second download.
  expect(await ResMgr.loadRemoteAsset('https://p/me')).toBe(face);
  expect(resources.image).toHaveBeenCalledExactlyOnceWith(
    'https://p/me?x-oss-process=image/format,png/resize,m_fill,h_60,w_60',
    expect.any(AbortSignal),
  );
  ResMgr.release();
  expect(face.pixels.image).toBeNull();
  expect(await ResMgr.loadRemoteAsset('https://p/broken')).toBeNull();
  await expect(ResMgr.loadRemoteHead('https://p/broken')).rejects.toThrow();
});
