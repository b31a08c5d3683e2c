/*
 * Runs one set of screen tests in each of four games, because they share the screen manager but
 * differ in a few habits. Every test boots the game's own profile with an empty scene and made-up
 * screens in place of the real ones. The screens write their pauses, resumes and closes into
 * `heard`, and `drawn` lists what stands in the node tree from back to front. Most work takes game
 * time, so it is awaited through `done`, while shorter plays catch screens halfway.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { profile as fishing } from '#apps/fishing/profile';
import { profile as garden } from '#apps/garden/profile';
import { type BootedGame, bootGame } from '#apps/host/testing/bootGame';
import { Launcher } from '#apps/host/testing/Launcher';
import { profile as mining } from '#apps/mining/profile';
import { profile as restaurant } from '#apps/restaurant/profile';
import { textsIn } from '#engine/testing/shown';
import type { NodeSpec } from '#engine/view/build';
import { captureConsole } from '#framework/bridge/hostFixture';
import { App } from '#framework/core/App';
import type { GameProfile } from '#framework/core/GameProfile';
import { BasePopup } from '#framework/ui/BasePopup';
import { BaseUI } from '#framework/ui/BaseUI';
import { panel, popup } from '#framework/ui/kit/specs';
import { PopupQueue } from '#framework/ui/PopupQueue';
import { Toast } from '#framework/ui/Toast';
import { UILayer } from '#framework/ui/UILayer';
import type { ScreenClass, UIManager } from '#framework/ui/UIManager';

// The screens, the popup queue and the back key of each booted game, with made-up screens in an empty scene.

const heard: string[] = [];

/** Notes what its manager tells it. */
class Noting extends BasePopup {
  override onPause() {
    heard.push(`${this.constructor.name} pauses`);
  }
  override onResume() {
    heard.push(`${this.constructor.name} resumes`);
  }
  /**
   * Noted at the start of closing, before the rest of the work, so the line is there while the
   * screen is still on its way out.
   */
  override onClose() {
    heard.push(`${this.constructor.name} closes`);
    return super.onClose();
  }
}
/**
 * This class and the ones below differ mainly in their layer and in whether the back key closes
 * them. Their class names identify them in `heard` and `drawn`.
 */
class Hud extends Noting {
  override layer: UILayer = UILayer.Scene;
}
class Page extends Noting {
  override layer: UILayer = UILayer.FullScreen;
  override closeOnBackKey = true;
}
/**
 * Keeps the layer a popup has by default, which stands between full screens and dialogs.
 */
class Shop extends Noting {}
/**
 * Its prefab takes half a second to arrive, which lets the tests act while it loads.
 */
class Late extends Noting {
  override closeOnBackKey = true;
}
class Question extends Noting {
  override layer: UILayer = UILayer.Dialog;
}
/**
 * A dialog on the same delayed prefab as `Late`, so that the back key can be pressed before it is
 * there.
 */
class Slow extends Question {
  override prefabPath = 'prefab/Late';
}
class Guide extends Noting {
  override layer: UILayer = UILayer.Guide;
}
/**
 * Adds the name to the typed list of screens, so that `ui.open('Late')` compiles and is known to
 * return a `Late`.
 */
declare module '#framework/ui/screens' {
  interface Screens {
    Late: Late;
  }
}

/**
 * Refuses to open without its prefab, where other popups go on without one.
 */
class Strict extends BasePopup {
  override requirePrefab = true;
}
/**
 * Its `onOpen` is async, so the error arrives as a rejected promise and not as a throw.
 */
class Failing extends BaseUI {
  override async onOpen() {
    throw new Error('no data');
  }
}

const windowOf = (screen: ScreenClass) => popup(screen, panel(600, 600, screen.name, []));
/**
 * Covers the ways a prefab can turn out: ready at once, half a second late, failing to load, or
 * loaded without the screen's component. `setTimeout` hands its third argument to `resolve`.
 */
const prefabs = {
  'scene/Launcher': { name: 'Launcher', with: [Launcher] },
  ...Object.fromEntries([Page, Shop, Question].map((screen) => [`prefab/${screen.name}`, windowOf(screen)])),
  'prefab/Late': () => new Promise<NodeSpec>((resolve) => setTimeout(resolve, 500, windowOf(Late))),
  'prefab/broken': () => Promise.reject(new Error('broken')),
  'prefab/bare': { name: 'Bare' },
} as GameProfile['prefabs'];

// `waits` tells whether `open` also waits for the screen's `onOpen`. `toasts` is what remains of
// four calls, three with one text and one with another: the garden shows a repeated text twice,
// restaurant and mining once, and fishing keeps only the newest toast. `offset` is the toast's
// distance from the middle of the screen.
describe.each([
  { profile: garden, waits: false, toasts: ['钓鱼券', '钓鱼券', '入场券'], offset: 0 },
  { profile: restaurant, waits: false, toasts: ['钓鱼券', '入场券'], offset: -90 },
  { profile: mining, waits: true, toasts: ['钓鱼券', '入场券'], offset: -90 },
  { profile: fishing, waits: false, toasts: ['入场券'], offset: -90 },
])('in the $profile.name', ({ profile, waits, toasts, offset }) => {
  let booted: BootedGame;
  let ui: UIManager;
  let written: () => string;
  beforeEach(async () => {
    written = captureConsole();
    booted = await bootGame({ ...profile, firstScene: 'Launcher', prefabs, screens: { Shop, Late } });
    ui = App.instance.uiManager;
    // The list is shared by all tests, so what was noted earlier has to go; it is emptied in place
    // because the screens hold on to the same array.
    heard.length = 0;
  });
  afterEach(() => {
    booted.end();
    vi.restoreAllMocks();
  });

  /** Lets time pass for something that takes it. */
  const done = async <T>(work: Promise<T>): Promise<T> => {
    // Both run side by side, because the work may need the game time that `play` supplies.
    const [result] = await Promise.all([work, booted.game.play(1)]);
    return result;
  };
  const open = async (...screens: ScreenClass[]) => {
    // Opened one after another, so the order of the arguments is the order of opening.
    for (const screen of screens) await done(ui.open(screen));
  };
  /** From the back to the front. */
  const drawn = () =>
    [...booted.game.root.walk()].flatMap((node) => node.getComponent(BaseUI)?.constructor.name ?? []);

  test('screens stand on their layers whatever their order, and a tap reaches only the front one', async () => {
    await open(Question, Shop, Hud, Page);
    expect(drawn()).toEqual(['Hud', 'Page', 'Shop', 'Question']);
    // The top screen is the one opened last, not the one drawn in front, which is `Question`.
    expect(ui.getTopUI()).toBeInstanceOf(Page);
    // The tap is aimed at the button of `Page`, but `Question` lies over it and is the one that
    // closes.
    await booted.game.tap(ui.getUI(Page)!.node.find('BtnClose'));
    await booted.game.play(1);
    expect(drawn()).toEqual(['Hud', 'Page', 'Shop']);
  });

  test('lower layers pause, and the highest that is left goes on', async () => {
    await open(Hud, Page, Shop, Late);
    const both = ['Hud pauses', 'Page pauses'];
    // Every open pauses all lower layers anew: `Page` pauses `Hud`, then `Shop` and `Late` each
    // pause both. `Shop` is not paused by `Late`, as they share a layer.
    expect(heard.splice(0)).toEqual(['Hud pauses', ...both, ...both]);
    const closed = ui.close(Late);
    await booted.game.play(0.1);
    // The screen below resumes only when the closing is over, so after 0.1 seconds nothing but the
    // close has been noted.
    expect(heard.splice(0)).toEqual(['Late closes']);
    await done(closed);
    for (const screen of [Shop, Page]) await done(ui.close(screen));
    expect(heard).toEqual(['Shop resumes', 'Shop closes', 'Page resumes', 'Page closes', 'Hud resumes']);
  });

  // Closing down to a screen goes in the order of opening, while the other two ways go backwards
  // from the last opened. A target that is not open closes nothing.
  test.each([
    ['down to a screen', () => ui.closeToUI(Page), ['Question', 'Shop'], ['Hud', 'Page']],
    ['down to a screen that is not open', () => ui.closeToUI(Late), [], ['Hud', 'Page', 'Shop', 'Question']],
    ['above a layer', () => ui.closeAboveLayer(UILayer.FullScreen), ['Shop', 'Question'], ['Hud', 'Page']],
    ['all', () => ui.closeAll(), ['Shop', 'Question', 'Page', 'Hud'], []],
  ])('closing %s', async (_, close, order, left) => {
    await open(Hud, Page, Question, Shop);
    await done(close());
    expect(heard.filter((line) => line.endsWith('closes'))).toEqual(order.map((name) => `${name} closes`));
    expect(drawn()).toEqual(left);
  });

  test('quick opens give one screen with the first data, also while its prefab is late', async () => {
    // The second call comes while the prefab is loading and gets the same screen, and so does the
    // third, when it is open. Their data is dropped, so 1 stays.
    const [one, other] = await done(Promise.all([ui.open(Late, 1), ui.open('Late', 2)]));
    expect([one === other, (await ui.open(Late, 3)) === one]).toEqual([true, true]);
    expect([drawn(), one.openData]).toEqual([['Late'], 1]);
  });

  test('a popup that is closed on its way in can be opened again at once', async () => {
    // Not awaited, as the close has to come while the popup is still moving in. The last open must
    // bring a screen with the new data and leave no trace of the old one.
    void ui.open(Shop, 'old');
    await booted.game.play(0.1);
    void ui.close(Shop);
    const shop = await done(ui.open(Shop, 'new'));
    expect([drawn(), shop.openData]).toEqual([['Shop'], 'new']);
  });

  test.each([
    ['is missing', 'prefab/none', 'Shop', '[UI] Required prefab not found: resources/prefab/none'],
    ['fails', 'prefab/broken', 'Shop', '[UI] Required prefab not found: resources/prefab/broken'],
    [
      'lacks the component',
      'prefab/bare',
      'Bare',
      '[UI] prefab Strict loaded but missing required component',
    ],
  ])('a prefab that %s stops only a screen that requires it', async (_, path, nodeName, error) => {
    await open(Hud);
    // Sends both classes to the same prefab, so that they differ only in whether they require it.
    for (const screen of [Strict, Shop]) ui.setPendingPrefabPath(screen, path);
    await expect(ui.open(Strict)).rejects.toThrow(error);
    // The failed open must leave no node on its layer and must not have paused the screen below.
    expect([heard, ui.getLayerRoot(UILayer.Popup).children]).toEqual([[], []]);
    // Without the requirement the popup opens anyway: on a node of its own name if nothing was
    // loaded, or on the loaded node if only the component was lacking.
    expect((await ui.open(Shop)).node.name).toBe(nodeName);
  });

  test(
    waits ? 'an open waits for its screen, and fails with it' : 'an open does not wait for its screen',
    async () => {
      const opened = vi.fn();
      void ui.open(Shop).then(opened);
      await booted.game.play(0.1);
      // After 0.1 seconds the popup is still coming in. A game that waits has not resolved its
      // open yet; the others have.
      expect(opened).toHaveBeenCalledTimes(waits ? 0 : 1);
      await booted.game.play(0.3);
      expect(opened).toHaveBeenCalledOnce();

      const [{ status }] = await done(Promise.allSettled([ui.open(Failing)]));
      // Where the open waits, the error reaches the caller and the screen is removed. Elsewhere
      // the open succeeds, the screen stays and the error is only logged.
      expect([status, drawn()]).toEqual(waits ? ['rejected', ['Shop']] : ['fulfilled', ['Failing', 'Shop']]);
      expect(written().includes('[UI] Failing onOpen failed')).toBe(!waits);
    },
  );

  test('queued popups follow each other, also past one that fails or vanishes', async () => {
    const { game } = booted;
    for (const screen of [Strict, 'Late', Shop, Question, Page] as const) PopupQueue.enqueue(screen);
    await game.play(1);
    // `Strict` has failed for want of a prefab and is gone from the queue. The size of 4 is the
    // open `Late`, which still counts, and the three behind it.
    expect([drawn(), PopupQueue.size]).toEqual([['Late'], 4]);
    expect(written()).toContain('[PopupQueue] popup error (continue queue):');
    // Destroys the node without closing the screen, and the queue has to move on all the same.
    ui.getTopUI()?.node.destroy();
    await game.play(1);
    expect(drawn()).toEqual(['Shop']);
    ui.getTopUI()?.closeSelf();
    await game.play(0.1);
    // The next comes in while the last goes out.
    expect(drawn()).toEqual(['Shop', 'Question']);
    // Drops `Page`, which would otherwise follow when `Question` closes.
    PopupQueue.clear();
    await done(ui.close(Question));
    expect([drawn(), PopupQueue.size]).toEqual([[], 0]);
  });

  test('the queue waits for a popup that was open before', async () => {
    await open(Shop);
    // The queued `Shop` meets the one already open and makes no second one; closing that one
    // therefore leads straight to `Question`.
    for (const screen of [Shop, Question]) PopupQueue.enqueue(screen);
    await booted.game.play(1);
    expect(drawn()).toEqual(['Shop']);
    await done(ui.close(Shop));
    expect(drawn()).toEqual(['Question']);
  });

  test('the back key closes a screen that wants it after what covers it, and is then left to the host', async () => {
    const { host, game } = booted;
    const pressBack = async () => {
      host.tell({ type: 'DaDuzaru_AndroidBack' });
      await game.play(0.05);
      // The traffic keeps every earlier answer, so the last one belongs to this press.
      return host.traffic.filter(({ type }) => type === 'DaDuzaru_AndroidBackResult').at(-1)?.data;
    };
    // Only `Page` and `Late` want the back key. The first press closes `Question`, though it does
    // not ask for the key, because it covers `Late`. `Guide` stays throughout and stops nothing.
    await open(Hud, Page, Question, Guide, Late);
    expect(await pressBack()).toEqual({ handled: true });
    await game.play(1);
    expect(drawn()).toEqual(['Hud', 'Page', 'Late', 'Guide']);
    // The second press comes while the popup is still closing.
    expect([await pressBack(), await pressBack()]).toEqual([{ handled: true }, { handled: true }]);
    await game.play(1);
    // The extra press during the closing was answered as handled but closed nothing, so `Page` is
    // still there for this one.
    expect([drawn(), await pressBack()]).toEqual([['Hud', 'Page', 'Guide'], { handled: true }]);
    await game.play(1);
    // Neither of the two that are left wants the key, so the host is told that it was not handled.
    expect([drawn(), await pressBack()]).toEqual([['Hud', 'Guide'], { handled: false }]);
  });

  test('the back key takes back a dialog that still loads, and leaves the page below it', async () => {
    await open(Hud, Page);
    // The catch turns a rejection into a value, so the test goes on however the interrupted open
    // ends.
    const dialog = ui.open(Slow).catch((error) => error);
    booted.host.tell({ type: 'DaDuzaru_AndroidBack' });
    await done(dialog);
    expect(drawn()).toEqual(['Hud', 'Page']);
  });

  test("toasts repeat, stand and speak in the game's own way", async () => {
    const layer = ui.getLayerRoot(UILayer.Toast);
    Toast.show('钓鱼券');
    expect(Toast.latestActiveNode?.toWorld().y).toBe(booted.game.screen.height / 2 + offset);
    Toast.show('钓鱼券');
    Toast.showOnce('钓鱼券');
    Toast.show('入场券');
    expect(textsIn(layer)).toEqual(toasts);
    // By now the earlier toasts have gone, so `showOnce` may show a text that was already used.
    await booted.game.play(2.6);
    Toast.showOnce('入场券');
    expect(textsIn(layer)).toEqual(['入场券']);
  });
});
