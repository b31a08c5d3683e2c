/*
 * Drives the timer on a label inside a test game, first through a whole countdown and then through
 * single readings in each format. The server's clock enters through the stored `serverTimeOffset`.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Node } from '#engine/scene/Node';
import { TestGame } from '#engine/testing/TestGame';
import { Label } from '#engine/view/Label';
import { LocalStorage } from '#framework/core/LocalStorage';
import { startProgram } from '#framework/core/program';
import { CountdownTimer } from './CountdownTimer';

let game: TestGame;
let timer: CountdownTimer;
beforeEach(() => {
  startProgram();
  game = new TestGame();
  const node = game.root.addChild(new Node('Clock'));
  timer = node.addComponent(CountdownTimer, { label: node.addComponent(Label), onComplete: vi.fn() });
});
afterEach(() => {
  game.dispose();
  // An offset stored by one case would otherwise shift the readings of the next.
  LocalStorage.clear();
});

test('shows the time left at once, and tells of its end once', async () => {
  timer.setDuration(2.5);
  expect(timer.label?.text).toBe('00:02');
  await game.play(4);
  expect([timer.label?.text, timer.isRunning]).toEqual(['00:00', false]);
  expect(timer.onComplete).toHaveBeenCalledOnce();

  // A stopped countdown runs past its end without a call, so the count stays at the one from
  // before.
  timer.setDuration(1);
  timer.stop();
  await game.play(2);
  expect(timer.onComplete).toHaveBeenCalledOnce();
});

test.each([
  ['HH:MM:SS', 0, '1:02:05'],
  ['MM:SS', 0, '62:05'],
  ['HH:MM:SS', 3600, '02:05'],
  ['HH:MM:SS', 'broken', '1:02:05'],
] as const)("as %s, with the server's clock %j seconds ahead, it reads %s", (format, offset, text) => {
  LocalStorage.set('serverTimeOffset', offset);
  timer.format = format;
  // The extra half second keeps the reading at 3725 whole seconds although a moment passes. With
  // the server 3600 seconds ahead, 125 are left, which is 02:05.
  timer.setTarget(Date.now() / 1000 + 3725.5);
  expect(timer.label?.text).toBe(text);
});
