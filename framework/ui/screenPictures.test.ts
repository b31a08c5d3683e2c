import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Node } from '#engine/scene/Node';
import { TestGame } from '#engine/testing/TestGame';
import { startProgram } from '#framework/core/program';
import { BaseUI } from './BaseUI';
import { showWaitingSign } from './showWaitingSign';
import { Toast } from './Toast';
import { UIManager } from './UIManager';

class Shop extends BaseUI {}
class Notice extends BaseUI {}

let game: TestGame;
let manager: UIManager;
let isOnline: boolean;
let downloadMs: number;

/** The shop has a picture, whose sheet takes a second. */
beforeEach(() => {
  vi.spyOn(console, 'warn').mockReturnValue();
  isOnline = true;
  downloadMs = 1000;
  const image = async () => {
    if (!isOnline) throw new Error('offline');
    await new Promise((resolve) => setTimeout(resolve, downloadMs));
    return { width: 8, height: 8, image: 'pixels' };
  };
  const pictures = { awning: { width: 8, height: 8, sheet: 0, x: 0, y: 0, w: 8, h: 8 } };
  startProgram();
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
  expect([manager.isOpen(Shop), manager.getTopUI()?.constructor]).toEqual([true, Notice]);
});

test('a sheet that stalls holds the next screen back for a moment, and those after it not at all', async () => {
  downloadMs = 600_000;
  manager.open(Shop).catch(() => {});
  void manager.open(Notice);
  await game.play(2.1);
  expect([manager.isOpen(Shop), manager.isOpen(Notice)]).toEqual([false, true]);
  await manager.close(Notice);
  void manager.open(Notice);
  await game.play(0.1);
  expect(manager.isOpen(Notice)).toBe(true);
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
  expect(sign()?.opacity).toBe(255);
  await game.tap(sign());
  expect(tapped).toHaveBeenCalledOnce();
  showWaitingSign(new Promise((resolve) => setTimeout(resolve, 3000)));
  await game.play(2);
  expect([manager.isOpen(Shop), sign()?.isValid]).toEqual([true, true]);
  await game.play(1.2);
  expect(sign()).toBeNull();
});

test('the sign goes with an open that is taken back, and never comes for a short one', async () => {
  downloadMs = 600_000;
  manager.open(Shop).catch(() => {});
  await game.play(1.5);
  expect(sign()).not.toBeNull();
  manager.cancelPendingOpens(Shop);
  void manager.open(Notice);
  await game.settle();
  expect(sign()).toBeNull();
});

test('without its pictures it stays shut and the player is told; the next try opens it', async () => {
  const toast = vi.spyOn(Toast, 'show').mockReturnValue();
  isOnline = false;
  const refusal = manager.open(Shop).catch(String);
  await game.play(7);
  expect(await refusal).toContain('could not be loaded');
  expect([manager.isOpen(Shop), toast.mock.calls.length]).toEqual([false, 1]);
  isOnline = true;
  void manager.open(Shop);
  await game.play(1.1);
  expect(manager.isOpen(Shop)).toBe(true);
});
