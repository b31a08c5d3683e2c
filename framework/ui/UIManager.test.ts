import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Node } from '#engine/scene/Node';
import { TestGame } from '#engine/testing/TestGame';
import type { NodeSpec } from '#engine/view/build';
import { captureConsole } from '#framework/bridge/hostFixture';
import { GFM } from '#framework/core/GFM';
import { program, startProgram } from '#framework/core/program';
import { BasePopup } from './BasePopup';
import { BaseUI } from './BaseUI';
import { PopupQueue } from './PopupQueue';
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
class Question extends BasePopup {
  override layer: UILayer = UILayer.Dialog;
}
class Result extends BasePopup {
  override ignoresStrayTaps = true;
}
class Tip extends BasePopup {
  override layer: UILayer = UILayer.Toast;
}
class Needless extends BasePopup {
  override onLoad() {
    this.closeSelf();
  }
  override async onOpen() {
    log.push('Needless opens');
  }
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
  startProgram();
  game = new TestGame({
    assets: {
      prefabs: {
        'prefab/First': popup(First),
        'prefab/Second': () => new Promise((resolve) => setTimeout(() => resolve(popup(Second)), 500)),
        'prefab/Needless': popup(Needless),
        'prefab/Stubborn': popup(Stubborn),
        'prefab/bare': { name: 'Bare' },
      },
    },
  });
  const app = game.root.addChild(new Node('App'));
  ui = new UIManager(app);
  captureConsole();
  log.length = 0;
});
afterEach(() => {
  game.dispose();
  vi.restoreAllMocks();
});

test.each([
  ['late', Second],
  ['at hand', First],
])('an open can be taken back, and made anew, with a prefab that is %s', async (_, screen) => {
  const opened = ui.open(screen);
  ui.cancelPendingOpens(screen);
  const again = ui.open(screen, 'again');
  await expect(opened).rejects.toMatchObject({ name: 'UIOpenCancelledError' });
  await game.play(1);
  expect([ui.getStackDepth(), (await again).openData]).toEqual([1, 'again']);
});

test('closing all takes back the opens that still wait, also one that begins meanwhile', async () => {
  const waiting = Promise.allSettled([ui.open(Second)]);
  const shop = await ui.open(Shop);
  let late: typeof waiting | undefined;
  vi.spyOn(shop, 'onClose').mockImplementation(async () => {
    late = Promise.allSettled([ui.open(Second)]);
  });
  await ui.closeAll();
  await game.play(1);
  const cancelled = [{ reason: { name: 'UIOpenCancelledError' } }];
  expect([await waiting, await late, ui.getStackDepth()]).toMatchObject([cancelled, cancelled, 0]);
});

test('what covers the scene makes way, also what is about to, but no result and not the screen to be kept', async () => {
  for (const screen of [Ground, Shop, Question, Result, First]) await ui.open(screen);
  const late = Promise.allSettled([ui.open(Second)]);
  void ui.uncoverScene(First);
  await game.play(1);
  expect([Ground, Shop, Question, Result, First, Second].map((screen) => ui.isOpen(screen))).toEqual([
    true,
    false,
    false,
    true,
    true,
    false,
  ]);
  expect(await late).toMatchObject([{ reason: { name: 'UIOpenCancelledError' } }]);
});

test('who waits for an answer has turned elsewhere once they open or close something, not when a result or a tip comes', async () => {
  const popup = await ui.open(First);
  const isStillThere = ui.watchFront();
  for (const screen of [Result, Tip]) await ui.open(screen);
  expect(isStillThere()).toBe(true);
  const opened = Promise.allSettled([ui.open(Second)]);
  expect(isStillThere()).toBe(false);
  ui.cancelPendingOpens(Second);
  await opened;
  expect(isStillThere()).toBe(true);
  void ui.close(popup);
  expect(isStillThere()).toBe(false);
});

test('a page that is brought up opens, or loses what stands above it, but for tips', async () => {
  await ui.open(First);
  void ui.bringUp(Shop);
  for (const screen of [Question, Tip]) await ui.open(screen);
  const late = Promise.allSettled([ui.open(Second)]);
  void ui.bringUp(Shop);
  await game.play(1);
  expect([First, Shop, Question, Tip, Second].map((screen) => ui.isOpen(screen))).toEqual([
    true,
    true,
    false,
    true,
    false,
  ]);
  await late;
});

test('a prefab that is set for the next open is used once', async () => {
  ui.setPendingPrefabPath(Shop, 'prefab/bare');
  expect((await ui.open(Shop)).node.name).toBe('Bare');
  await ui.close(Shop);
  expect((await ui.open(Shop)).node.name).toBe('Shop');
});

test('what lies below goes on when a screen is destroyed without a close, but not when the game ends', async () => {
  await ui.open(Shop);
  await ui.open(Ground);
  (await ui.open(First)).node.destroy();
  expect(log.splice(0)).toEqual(['Shop pauses', 'Ground pauses', 'Shop resumes']);
  game.dispose();
  expect(log).toEqual([]);
});

test('a popup whose close fails still leaves the screen, and is closed once', async () => {
  await ui.open(Shop);
  const stubborn = await ui.open(Stubborn);
  const closed = ui.close(stubborn);
  await ui.close(stubborn);
  await expect(closed).rejects.toThrow('stuck');
  expect([stubborn.isValid, log]).toEqual([false, ['Shop pauses', 'Shop resumes']]);
});

test('a screen that closes itself while it loads never counts as open', async () => {
  await ui.open(Shop);
  const needless = await ui.open(Needless);
  expect([ui.isOpen(Needless), log]).toEqual([false, []]);
  await game.play(0.2);
  expect(needless.isValid).toBe(false);
});

test.each([
  ['on the screen', First],
  ['still loading', Second],
])('the queue ends with its game, with a popup %s', async (_, screen) => {
  const open = vi.spyOn(ui, 'open');
  PopupQueue.setup(ui);
  for (const queued of [screen, Question]) PopupQueue.enqueue(queued);
  await game.play(0.1);
  // As `dispose` does, which would also stop the clock that brings the late prefab.
  game.root.destroy();
  await game.play(1);
  expect([open.mock.calls.length, PopupQueue.size]).toEqual([1, 0]);
});

test('an open whose prefab comes after the end of its game is taken back', async () => {
  const opened = Promise.allSettled([ui.open(Second)]);
  game.root.destroy();
  await game.play(1);
  expect(await opened).toMatchObject([{ reason: { name: 'UIOpenCancelledError' } }]);
});

type Seconds = { asks?: number; celebrates?: number };
class Ledger extends BasePopup {
  override async onOpen(seconds: Seconds) {
    await super.onOpen(seconds);
    if (seconds.asks) await GFM.HttpUtil.get('http://a.test/ledger');
    await this.wait(seconds.celebrates ?? 0);
  }
}

test.each<[string, Seconds, boolean, boolean]>([
  ['waits for a slow server', { asks: 4 }, true, false],
  ['has an answer and celebrates', { asks: 0.2, celebrates: 4 }, false, false],
  ['waits for nobody', { celebrates: 4 }, false, false],
  ['is closed meanwhile', { asks: 9 }, true, true],
])('the waiting sign over an open screen that %s', async (_, seconds, isShown, isClosed) => {
  program.fetch = async () => {
    await new Promise((resolve) => setTimeout(resolve, (seconds.asks ?? 0) * 1000));
    return Response.json({ code: 0 });
  };
  const sign = () => game.root.find('WaitingSign') !== null;
  const ledger = await ui.open(Ledger, seconds);
  await game.play(2);
  expect(sign()).toBe(isShown);
  if (isClosed) void ui.close(ledger);
  await game.play(isClosed ? 0.2 : 3);
  expect(sign()).toBe(false);
});

test('the host hears of each popup and dialog, and of its close before it has gone', async () => {
  const hooks = { acquire: vi.fn(), release: vi.fn() };
  await ui.open(Stubborn);
  ui.popupNativeUiHooks = hooks;
  for (const screen of [Shop, First, Question]) await ui.open(screen);
  expect(hooks.acquire.mock.calls).toEqual([['First_1'], ['Question_2']]);
  // It was there before anybody listened.
  ui.getUI(Stubborn)?.node.destroy();
  for (const screen of [Shop, Question, First]) void ui.close(screen);
  expect(hooks.release.mock.calls).toEqual([['Question_2'], ['First_1']]);
  await game.play(0.2);
  expect(hooks.release).toHaveBeenCalledTimes(2);
});
