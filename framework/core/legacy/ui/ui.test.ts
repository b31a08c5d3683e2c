/*
 * Shows and closes small screens in a test game, whose prefabs come from memory, and reads the
 * result from the scene's layers. A class's name ties it together: `show` loads the prefab by it,
 * and the prefab's node bears it too. Each test starts with a new scene and fresh services.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Node } from '#engine/scene/Node';
import { TestGame } from '#engine/testing/TestGame';
import { build, type NodeSpec } from '#engine/view/build';
import { Label } from '#engine/view/Label';
import { FillScreen } from '#engine/view/Pin';
import { captureConsole } from '#framework/bridge/hostFixture';
import { GFM } from '#framework/core/GFM';
import { legacyServices } from '#framework/core/legacy/legacyServices';
import { program } from '#framework/core/program';
import { BaseUI } from './BaseUI';
import { FullScene, HalfScene, Permanent, PopUp } from './kinds';
import { LoadingUI } from './LoadingUI';

class World extends FullScene(BaseUI) {}
class Bag extends HalfScene(BaseUI) {}
class Shop extends HalfScene(BaseUI) {}
class Hud extends Permanent(BaseUI) {}
class Tip extends PopUp(BaseUI) {
  static override maskClose = true;
}
/**
 * Without a mixin it counts as a pop-up, but nothing ever makes its node active.
 */
class Kindless extends BaseUI {}
const SCREENS = [World, Bag, Shop, Hud, Tip, Kindless];

let game: TestGame;
let prefabs: Record<string, NodeSpec>;
const newScene = () => game.showScene(build({ name: 'Scene', with: [FillScreen] }));
beforeEach(() => {
  captureConsole();
  GFM.reset({ legacyServices });
  // The path is `resUrl` and the class's name; the mixins keep the base's "prefab/", since it is
  // not empty.
  prefabs = Object.fromEntries(
    SCREENS.map((type) => [`prefab/${type.name}`, { name: type.name, size: [720, 1600], with: [type] }]),
  );
  game = new TestGame({ assets: { prefabs } });
  newScene();
  // Needs the scene. As that has no "Canvas", the layers lie directly under it, where `screens`
  // looks.
  GFM.UIMgr.init();
});
afterEach(() => {
  game.dispose();
  vi.restoreAllMocks();
});

/** From back to front; hidden ones in brackets. */
const screens = () =>
  game
    .scene!.children.flatMap((layer): readonly Node[] => (layer.name === 'waiting' ? [] : layer.children))
    .map(({ name, active }) => (active ? name : `(${name})`));
const screen = (name: string) => game.root.find(name)!.getComponent(BaseUI)!;

test('each kind has its layer and shows only its newest screen, once', async () => {
  // The second call finds the first still loading and returns, so there is one `Tip`.
  await Promise.all([Tip.show(), Tip.show()]);
  // The second `Bag` changes nothing: it is still on its stack, though hidden under `Shop`.
  for (const type of [World, Bag, Shop, Bag, Hud]) await type.show();
  expect(screens()).toEqual(['Hud', '(Bag)', 'Shop', 'World', 'Tip']);
  await Kindless.show();
  expect(screens().slice(-2)).toEqual(['(Tip)', '(Kindless)']);
  // `Hud` is only hidden, not destroyed, but its stack is emptied, so the manager no longer knows
  // it.
  GFM.UIMgr.closeAllUI();
  expect([screens(), GFM.UIMgr.isExistUI('Hud')]).toEqual([['(Hud)'], false]);
});

// A screen's own `hide` shows the one below again; the class's goes through `closeUI`, which
// leaves it hidden.
test.each([
  ['its own hide', () => screen('Shop').hide(), ['Bag']],
  ["its class's hide", () => Shop.hide(), ['(Bag)']],
])('closing the top by %s', async (_, close, left) => {
  await Bag.show();
  await Shop.show();
  close();
  expect(screens()).toEqual(left);
});

test('a permanent screen is only hidden, and comes back with new data', async () => {
  await Hud.show(1);
  const hud = screen('Hud');
  GFM.UIMgr.hideAllPermaentUI();
  expect(screens()).toEqual(['(Hud)']);
  await Hud.show(2);
  // The same component took the new data; no second `Hud` was built.
  expect([screens(), hud._initData]).toEqual([['Hud'], 2]);
});

test('the mask closes only a screen that asks for it', async () => {
  await Bag.show();
  await Tip.show();
  await game.tap(screen('Tip').node);
  await game.tap(screen('Bag').node);
  expect(screens()).toEqual(['Bag']);
});

test('neither a failed load nor a scene that went bars a screen', async () => {
  const prefab = prefabs['prefab/Bag']!;
  // The failed load must clear the loading mark, or the later `show` would return early.
  delete prefabs['prefab/Bag'];
  await Bag.show();
  expect(screens()).toEqual([]);
  prefabs['prefab/Bag'] = prefab;
  await Bag.show();
  // The old `Bag` leaves its stack as its scene ends, and the next `show` makes the layers anew.
  newScene();
  await Bag.show();
  expect(screens()).toEqual(['Bag']);
});

test('the waiting layer shows its message only to developers', () => {
  const text = game.root.find('desL')!;
  GFM.UIMgr.showWaiting(7);
  expect(text.activeInHierarchy).toBe(false);
  program.DEBUG = true;
  GFM.UIMgr.showWaiting(7);
  // No schema is set here, so `msgName` throws and the number itself is shown.
  expect([text.activeInHierarchy, text.getComponent(Label)?.text]).toEqual([true, '7']);
  GFM.UIMgr.closeWaiting();
  expect(text.activeInHierarchy).toBe(false);
});

test('there is one loading overlay until it is hidden', () => {
  const first = LoadingUI.show();
  expect(LoadingUI.show()).toBe(first);
  LoadingUI.hide();
  expect([first.isValid, LoadingUI.show().isValid]).toEqual([false, true]);
});
