/*
 * Opens screens whose pictures load slowly, stall or fail, and checks when they appear, in which
 * order they lie, and what the player can do meanwhile. A fresh game and manager are made for each
 * test, with a loader steered by `isOnline` and `downloadMs`. Shop and Page need the sheet and
 * have to wait, while Notice has no picture and serves as the quick screen beside them.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Node } from '#engine/scene/Node';
import { TestGame } from '#engine/testing/TestGame';
import { hostSays, installHost } from '#framework/bridge/hostFixture';
import { GFM } from '#framework/core/GFM';
import { AndroidBackManager } from './AndroidBackManager';
import { BasePopup } from './BasePopup';
import { BaseUI } from './BaseUI';
import { showWaitingSign } from './showWaitingSign';
import { UIManager } from './UIManager';

class Shop extends BaseUI {}
class Notice extends BaseUI {}
class Page extends BasePopup {
  override closeOnBackKey = true;
}

let game: TestGame;
let manager: UIManager;
let isOnline: boolean;
let downloadMs: number;

/** The shop has a picture, whose sheet takes a second. */
beforeEach(() => {
  vi.spyOn(console, 'warn').mockReturnValue();
  isOnline = true;
  downloadMs = 1000;
  // Both settings are read when a download starts, so a test has to change them before it opens a
  // screen.
  const image = async () => {
    if (!isOnline) throw new Error('offline');
    await new Promise((resolve) => setTimeout(resolve, downloadMs));
    return { width: 8, height: 8, image: 'pixels' };
  };
  const pictures = { awning: { width: 8, height: 8, sheet: 0, x: 0, y: 0, w: 8, h: 8 } };
  GFM.reset();
  game = new TestGame({
    assets: {
      manifest: {
        sheets: [{ file: 'shop', width: 8, height: 8 }],
        pictures,
        skeletons: {},
        sounds: {},
        data: {},
      },
      loader: { image, text: async () => '' },
      prefabs: {
        'prefab/Shop': { name: 'Shop', with: [Shop], children: [{ name: 'Awning', sprite: 'awning' }] },
        'prefab/Page': { name: 'Page', with: [Page], children: [{ name: 'Content', sprite: 'awning' }] },
        'prefab/Notice': { name: 'Notice', with: [Notice] },
      },
    },
  });
  manager = new UIManager(game.root.addChild(new Node()));
});
afterEach(() => {
  game.dispose();
  vi.restoreAllMocks();
});

test('a screen waits for its pictures, and one that was asked for later still lies on top', async () => {
  void manager.open(Shop);
  void manager.open(Notice);
  await game.play(0.9);
  expect(manager.isOpen(Shop)).toBe(false);
  await game.play(0.2);
  // Shop was held back by its sheet for a second, but the order of the calls decides which lies on
  // top.
  expect([manager.isOpen(Shop), manager.getTopUI()?.constructor]).toEqual([true, Notice]);
});

test.each([
  ['stalls', true],
  ['fails', false],
])(
  'a screen whose sheet %s opens after two seconds at most, and holds up nobody longer',
  async (_, stalls) => {
    isOnline = stalls;
    // Ten minutes, so the sheet can't come during the test, and only the limit on waiting can open
    // Shop.
    downloadMs = 600_000;
    void manager.open(Shop);
    void manager.open(Notice);
    await game.play(2.1);
    expect([manager.getUI(Shop)?.node.veiled, manager.getTopUI()?.constructor]).toEqual([false, Notice]);
    await manager.close(Notice);
    // The sheet is still not there, yet a tenth of a second is enough: Shop's wait is over and
    // doesn't delay later screens.
    void manager.open(Notice);
    await game.play(0.1);
    expect(manager.isOpen(Notice)).toBe(true);
  },
);

test('the back key takes back a page that is on its way, and is free again afterwards', async () => {
  const sent = installHost();
  AndroidBackManager.init();
  const press = () => hostSays('DaDuzaru_AndroidBack');
  // The rejection is turned into its name at once, so that it can be compared below and doesn't go
  // unhandled.
  const opening = manager.open(Page).catch((error) => error.name);
  press();
  expect([await opening, manager.isOpen(Page)]).toEqual(['UIOpenCancelledError', false]);
  void manager.open(Page);
  await game.play(2);
  expect(manager.isOpen(Page)).toBe(true);
  press();
  await game.play(1);
  expect(manager.isOpen(Page)).toBe(false);
  press();
  // The host gets an answer for each press: the first took back the opening, the second closed the
  // page, and the third found nothing to do.
  expect(sent.map(({ data }) => data)).toEqual([true, true, false].map((handled) => ({ handled })));
});

const sign = () => game.root.find('WaitingSign');

test('a long wait shows a sign that takes no touches, and ends when the last of those under way has come', async () => {
  const tapped = vi.fn();
  const below = game.root.addChild(new Node());
  below.setSize(720, 1600);
  below.setPosition(360, 800);
  below.toBack();
  below.on('touch-end', tapped);
  downloadMs = 3000;
  void manager.open(Shop);
  await game.play(0.9);
  expect(sign()).toBeNull();
  await game.play(0.5);
  // The sign comes after one second and fades in over a quarter, so it is fully visible at 1.4.
  expect(sign()?.opacity).toBe(255);
  await game.tap(sign());
  expect(tapped).toHaveBeenCalledOnce();
  // This wait starts at about 1.4 seconds and ends at about 4.4. At 3.4 Shop is open and the sign
  // stands for this one alone; at 4.6 it is gone.
  showWaitingSign(new Promise((resolve) => setTimeout(resolve, 3000)));
  await game.play(2);
  expect([manager.isOpen(Shop), sign()?.isValid]).toEqual([true, true]);
  await game.play(1.2);
  expect(sign()).toBeNull();
});

test('the sign goes with an open that is taken back, and never comes for a short one', async () => {
  downloadMs = 600_000;
  // Taking the opening back rejects this promise, which would otherwise go unhandled.
  manager.open(Shop).catch(() => {});
  await game.play(1.5);
  expect(sign()).not.toBeNull();
  manager.cancelPendingOpens(Shop);
  void manager.open(Notice);
  await game.settle();
  expect(sign()).toBeNull();
});
