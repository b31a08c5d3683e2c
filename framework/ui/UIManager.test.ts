import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Node } from '#engine/scene/Node';
import { TestGame } from '#engine/testing/TestGame';
import type { NodeSpec } from '#engine/view/build';
import { BasePopup } from './BasePopup';
import { BaseUI } from './BaseUI';
import { PopupQueue } from './PopupQueue';
import { Toast } from './Toast';
import { UILayer } from './UILayer';
import { UIManager } from './UIManager';

const log: string[] = [];
class Screen extends BaseUI {
  override onPause() {
    log.push(`${this.constructor.name} pauses`);
  }
  override onResume() {
    log.push(`${this.constructor.name} resumes`);
  }
}
class Ground extends Screen {
  override layer: UILayer = UILayer.Scene;
}
class Shop extends Screen {}
class First extends BasePopup {}
class Second extends BasePopup {}
class Strict extends BasePopup {
  override requirePrefab = true;
}
class Stubborn extends BasePopup {
  override onClose(): Promise<void> {
    return Promise.reject(new Error('stuck'));
  }
}

const popup = (type: new () => BaseUI): NodeSpec => ({
  name: type.name,
  with: [type],
  children: [{ name: 'Mask' }, { name: 'Content', size: [600, 600] }],
});

let game: TestGame;
let ui: UIManager;
beforeEach(() => {
  game = new TestGame({
    assets: {
      prefabs: {
        'prefab/First': popup(First),
        'prefab/Second': () => new Promise((resolve) => setTimeout(() => resolve(popup(Second)), 500)),
        'prefab/Stubborn': popup(Stubborn),
        'prefab/broken': () => Promise.reject(new Error('broken')),
        'prefab/bare': { name: 'Bare' },
      },
    },
  });
  const app = game.root.addChild(new Node('App'));
  ui = new UIManager(app, { screens: { First, Second, Strict } });
  PopupQueue.setup(ui);
  Toast.setup(ui.getLayerRoot(UILayer.Toast));
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  vi.spyOn(console, 'error').mockImplementation(() => {});
  vi.spyOn(console, 'log').mockImplementation(() => {});
  log.length = 0;
});
afterEach(() => {
  game.dispose();
  vi.restoreAllMocks();
});

test('pauses what lies on lower layers and resumes the highest layer left', async () => {
  await ui.open(Ground);
  await ui.open(Shop);
  const first = await ui.open<First>('First');
  expect(log.splice(0)).toEqual(['Ground pauses', 'Ground pauses', 'Shop pauses']);
  const closed = ui.close(first);
  await game.play(0.3);
  await closed;
  expect(log.splice(0)).toEqual(['Shop resumes']);
  await ui.close(Shop);
  expect(log).toEqual(['Ground resumes']);
});

test('two quick opens give one screen, also while its prefab still loads', async () => {
  const opened = [ui.open(Second, 1), ui.open('Second', 2)];
  await game.play(0.6);
  const [one, two] = await Promise.all(opened);
  expect(one).toBe(two);
  expect([ui.getStackDepth(), one?.openData]).toEqual([1, 1]);
});

test('an open that still waits can be taken back', async () => {
  const opened = ui.open(Second);
  ui.cancelPendingOpens(Second);
  const again = ui.open(Second, 'again');
  await expect(opened).rejects.toMatchObject({ name: 'UIOpenCancelledError' });
  await game.play(1);
  expect([ui.getStackDepth(), (await again).openData]).toEqual([1, 'again']);
});

test.each([
  ['', '[UI] Required prefab not found: resources/prefab/Strict'],
  ['prefab/broken', '[UI] Required prefab not found: resources/prefab/broken'],
  ['prefab/bare', '[UI] prefab Strict loaded but missing required component'],
])('a required prefab that is missing, broken or bare (%s) fails the open', async (path, message) => {
  if (path) ui.setPendingPrefabPath(Strict, path);
  await expect(ui.open(Strict)).rejects.toThrow(message);
  expect([ui.getStackDepth(), ui.getLayerRoot(UILayer.Popup).children.length]).toEqual([0, 0]);
});

test('a popup whose close fails still leaves the screen, and is closed once', async () => {
  const stubborn = await ui.open(Stubborn);
  const closed = ui.close(stubborn);
  await ui.close(stubborn);
  await expect(closed).rejects.toThrow('stuck');
  expect(stubborn.isValid).toBe(false);
});

test('the host hears of the first popup and of the last', async () => {
  const hooks = { acquire: vi.fn(), release: vi.fn() };
  ui.popupNativeUiHooks = hooks;
  await ui.open(Shop);
  const first = await ui.open(First);
  expect(hooks.acquire.mock.calls).toEqual([['First_1']]);
  void ui.close(first);
  expect(hooks.release.mock.calls).toEqual([['First_1']]);
});

test('closing down to a screen or a layer leaves what lies below', async () => {
  await ui.open(Ground);
  await ui.open(Shop);
  await ui.open(First);
  void ui.closeToUI(Ground);
  await game.play(1);
  expect(ui.getTopUI()).toBeInstanceOf(Ground);
  await ui.open(First);
  void ui.closeAboveLayer(UILayer.FullScreen);
  await game.play(1);
  expect(ui.getStackDepth()).toBe(1);
});

test('the content pops in, and a tap on the mask closes', async () => {
  const first = await ui.open(First);
  const content = first.node.child('Content')!;
  expect(content.scale).toBe(0.5);
  await game.play(0.4);
  expect(content.scale).toBe(1);
  await game.tap(first.node.child('Mask'));
  await game.play(0.3);
  expect(ui.isOpen('First')).toBe(false);
});

test('queued popups follow each other, also past one that fails or just vanishes', async () => {
  PopupQueue.enqueue(Strict);
  PopupQueue.enqueue('First', 'a');
  PopupQueue.enqueue('Second', 'b');
  await game.play(0.1);
  expect([ui.getTopUI()?.openData, PopupQueue.size]).toEqual(['a', 2]);
  ui.getTopUI()?.node.destroy();
  await game.play(0.6);
  expect([ui.getTopUI()?.openData, PopupQueue.size]).toEqual(['b', 1]);
  ui.getTopUI()?.closeSelf();
  await game.play(0.3);
  expect([PopupQueue.size, ui.getStackDepth()]).toEqual([0, 0]);
});

test('toasts stack in the middle of the screen and fade by themselves', async () => {
  Toast.show('one');
  Toast.show('one');
  Toast.show('two');
  const toasts = ui.getLayerRoot(UILayer.Toast);
  expect(toasts.children.length).toBe(2);
  const [one, two] = toasts.children.map((node) => node.toWorld().y) as [number, number];
  expect(two).toBeGreaterThan(one);
  expect((one + two) / 2).toBe(800);
  await game.play(2.6);
  expect(toasts.children.length).toBe(0);
});
