/*
 * Drives scene switches through the running game of the resource fixture and checks which scene is
 * shown and what the manager remembers. The profile given to `GFM.reset` sets the rule under test:
 * the main scene, the bundles or the answer to a second switch. The last test leaves the manager
 * out and adds a `BaseScene` component to the root directly.
 */
import { expect, test, vi } from 'vitest';
import { Node } from '#engine/scene/Node';
import { GFM } from '#framework/core/GFM';
import { BaseScene } from '#framework/core/legacy/BaseScene';
import { Bundle } from '#framework/core/resources/Bundle';
import { resourcesEachTest } from '#framework/core/resources/resourceFixture';
import { SceneManager } from '#framework/core/SceneManager';

const resources = resourcesEachTest();
const shown = () => resources.game.scene?.name;

test('hands its data to the next scene once, and finds the way back', async () => {
  GFM.reset({ mainScene: 'Home' });
  const scenes = new SceneManager();
  await scenes.back();
  const home = resources.game.scene;
  // No scene came before "Home", so the target is "Home" again. It equals the current scene,
  // nothing is loaded, and the same node stays valid.
  await scenes.back();
  expect([shown(), home?.isValid]).toEqual(['Home', true]);

  const onProgress = vi.fn();
  await scenes.loadScene('Away', { guest: 7 }, onProgress);
  expect([scenes.consumeSceneData(), scenes.consumeSceneData(), home?.isValid]).toEqual([
    { guest: 7 },
    null,
    false,
  ]);
  expect(onProgress).toHaveBeenLastCalledWith(1);
  // The previous scene, "Home", wins over the fallback "Fight".
  await scenes.back('Fight');
  expect([shown(), scenes.previousScene]).toEqual(['Home', 'Away']);
});

test.each([
  ['fails', 'rejected'],
  ['is ignored', 'fulfilled'],
] as const)('a switch during another one %s', async (secondSceneSwitch, status) => {
  GFM.reset({ secondSceneSwitch });
  const scenes = new SceneManager();
  // The first call marks itself as loading before its first await, so the second one meets that
  // mark although both start together.
  const [, second] = await Promise.allSettled([scenes.loadScene('Home'), scenes.loadScene('Away')]);
  expect([second.status, shown(), scenes.isLoading]).toEqual([status, 'Home', false]);
});

test('a scene needs its bundles; without them the one before stays', async () => {
  GFM.reset({ sceneBundles: { Away: ['arena'], Fight: ['battle'] } });
  const scenes = new SceneManager();
  await scenes.loadScene('Home');
  await expect(scenes.loadScene('Away')).rejects.toThrow('arena');
  await scenes.preloadScene('Fight');
  expect([shown(), scenes.currentScene, scenes.isLoading]).toEqual(['Home', 'Home', false]);
  expect(Bundle.get('battle')).toBeDefined();
});

test('a scene may bring its own design size, and the notch stays where it is', () => {
  class Small extends BaseScene {
    protected setDesignResolutionSize = () => ({ width: 360, height: 800 });
  }
  const { root, screen } = resources.game;
  screen.resize(720, 1600, 1, [100, 0, 0, 0]);
  root.addChild(new Node('Small')).addComponent(Small);
  // The height of 1600 becomes 800, so the notch of 100 takes up 50 units and leaves 750.
  expect([screen.width, screen.height, screen.safeArea.height]).toEqual([360, 800, 750]);
});
