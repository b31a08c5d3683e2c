/*
 * Checks how the manager counts the holders of an asset and when entries leave its cache. Most
 * tests load from the resources the fixture provides and read the cache through `getCacheInfo`,
 * whose items are named by bundle and path. The last one fills the cache by hand to control age
 * and holders exactly.
 */
import { expect, test } from 'vitest';
import { Node } from '#engine/scene/Node';
import { Sprite } from '#engine/view/Sprite';
import { ResManager } from './ResManager';
import { resourcesEachTest } from './resourceFixture';

const resources = resourcesEachTest();
const COIN = 'ui/shop/coin';

test('an asset stays until all its loads are released, also those that overlapped', async () => {
  const manager = new ResManager();
  // Neither load can find the other's finished result, yet both must yield the same asset and each
  // must count.
  const [first, second] = await Promise.all([manager.load(COIN, 'sprite'), manager.load(COIN, 'sprite')]);
  expect([second, await manager.load(COIN, 'sprite'), first.pixels.image]).toEqual([
    first,
    first,
    'sheet.png',
  ]);
  // Three loads were made, two together and one after, so the entry survives two releases and goes
  // with the third.
  const left = [1, 2, 3].map(() => {
    manager.release(COIN);
    return manager.getCacheInfo().items;
  });
  expect(left).toEqual([[`resources/${COIN}`], [`resources/${COIN}`], []]);
});

test('a load brings its bundle along, a preload does not', async () => {
  const manager = new ResManager();
  // A function, because the same preload is tried before the bundle is loaded, while it is there
  // and after its release.
  const preload = () => manager.preload('json/rules', 'json', 'battle');
  await expect(preload()).rejects.toThrow('Bundle not found: battle');
  expect(await manager.load('json/rules', 'json', 'battle')).toEqual({ rounds: 3 });
  await manager.load(COIN, 'sprite');
  await preload();
  manager.releaseBundle('battle');
  // Releasing the bundle took its rules out of the cache and left the picture from `resources`.
  expect(manager.getCacheInfo()).toEqual({ size: 1, items: [`resources/${COIN}`] });
  await expect(preload()).rejects.toThrow('Bundle not found: battle');
  await expect(manager.load(COIN, 'sprite', 'arena')).rejects.toThrow('no bundle "arena"');
});

test('a sprite keeps its picture when the next one is missing, and holds none once it is gone', async () => {
  const manager = new ResManager();
  const sprite = resources.game.root.addChild(new Node('Icon')).addComponent(Sprite);
  await manager.loadSprite(COIN, sprite);
  // A missing picture is logged and doesn't reject, so the sprite still shows the coin.
  await manager.loadSprite('ui/none', sprite);
  expect(sprite.frame?.name).toBe(COIN);
  expect(resources.written()).toContain('[ResManager] Failed to load sprite: ui/none');
  const late = manager.loadSprite('ui/shopping/cart', sprite);
  // Destroyed while the load is under way, so the picture arrives when there is no sprite left to
  // show it.
  sprite.node.destroy();
  await late;
  expect(manager.getCacheInfo().size).toBe(1);
});

test('cleaning keeps all that is held and the fifty entries used last', () => {
  const manager = new ResManager();
  const cache: Map<string, object> = Reflect.get(manager, '_cache');
  // Entry 0 was used last and 59 longest ago. Those from 55 on have a holder, the others none.
  for (let age = 0; age < 60; age++) cache.set(String(age), { refCount: age < 55 ? 0 : 1, lastUsed: -age });
  manager.cleanCache();
  // Entries 0 to 49 stay as the latest fifty and 55 to 59 because they are held, so 50 to 54 go.
  // The slice starts shortly before that gap.
  expect(manager.getCacheInfo().items.slice(48)).toEqual(['48', '49', '55', '56', '57', '58', '59']);
});
