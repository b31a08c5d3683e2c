/*
 * Drives the map view with simulated fingers inside a TestGame, then checks where the map stands
 * and whether the house on it was tapped. The fixture is rebuilt before each test with the map at
 * 0, 0. Places are offsets from the middle of the window, so at full scale x stays within ±400 and
 * y within ±1000. Coasting and tweens advance through game.play, so time has to pass before their
 * result is read.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { onLongPress } from '#engine/input/onLongPress';
import type { Point } from '#engine/scene/geometry';
import { Node } from '#engine/scene/Node';
import { TestGame } from '#engine/testing/TestGame';
import { Button } from '#engine/view/Button';
import { GFM } from '#framework/core/GFM';
import { GardenMapViewCtrl } from './GardenMapViewCtrl';

let game: TestGame;
let view: GardenMapViewCtrl;
let content: Node;
const clicked = vi.fn();
let house: Node;

/** A window of 800 × 1000 onto a map of 1600 × 3000, with a house in its middle. */
beforeEach(() => {
  GFM.reset();
  game = new TestGame({ width: 800, height: 1000 });
  const node = game.root.addChild(new Node('MapView'));
  node.setSize(800, 1000);
  node.setPosition(400, 500);
  content = node.addChild(new Node('Content'));
  content.setSize(1600, 3000);
  house = content.addChild(new Node('House'));
  house.setSize(200, 200);
  house.addComponent(Button);
  clicked.mockClear();
  house.on('click', () => clicked());
  view = node.addComponent(GardenMapViewCtrl);
});
afterEach(() => game.dispose());

const place = () => [Math.round(content.x), Math.round(content.y)];
const MIDDLE = { x: 400, y: 500 };
const from = (point: Point, x: number, y: number) => ({ x: point.x + x, y: point.y + y });

test('a short move taps what it hits, a longer one moves the map and taps nothing', async () => {
  // A move of 6 by 6 is about 8.5 long, under the dragThreshold of 10, so it stays a tap.
  await game.drag(MIDDLE, from(MIDDLE, 6, 6));
  expect([place(), clicked.mock.calls.length]).toEqual([[0, 0], 1]);

  game.input.press(0, 400, 500);
  await game.play(0.02);
  // Drag distance counts from where the finger went down, so the map moves by all 30 and not by
  // the 20 past the threshold.
  game.input.move(0, 430, 500);
  await game.play(0.02);
  // The way that it took to notice the drag isn't lost.
  expect(place()).toEqual([30, 0]);
  await game.play(0.2);
  game.input.release(0, 430, 500);
  await game.play(1);
  expect([place(), clicked.mock.calls.length, house.scale]).toEqual([[30, 0], 1, 1]);
});

test('a drag outlives what it began on', async () => {
  game.input.press(0, 400, 500);
  // Moving 40 makes the view take the touch over from the house, so later moves still arrive once
  // the house is gone: 40 and 60 make 100.
  game.input.move(0, 400, 540);
  await game.play(0.02);
  house.destroy();
  game.input.move(0, 400, 600);
  await game.play(0.2);
  expect(place()).toEqual([0, 100]);
});

test('a thrown map coasts, slides along a border and comes to rest inside', async () => {
  // Coasting runs into the border at x = 400, which stops the sideways speed alone; y goes on
  // beyond the 200 of the drag.
  await game.drag(MIDDLE, from(MIDDLE, 350, 200), 0.2);
  await game.play(3);
  const rest = place();
  expect(rest[0]).toBe(400);
  expect(rest[1]).toBeGreaterThan(250);
  await game.play(1);
  expect(place()).toEqual(rest);
});

test('a second finger moves nothing, and neither does any while panning is off', async () => {
  // This finger keeps touchCount at 2 during the next drag, and the view moves the map only while
  // it is 1.
  game.input.press(1, 10, 10);
  await game.play(0.02);
  await game.drag(MIDDLE, from(MIDDLE, 100, 0));
  game.input.release(1, 10, 10);
  await game.play(0.02);
  expect(place()).toEqual([0, 0]);
  view.setPanEnabled(false);
  await game.drag(MIDDLE, from(MIDDLE, 100, 0));
  expect(place()).toEqual([0, 0]);
  view.setPanEnabled(true);
  await game.drag(MIDDLE, from(MIDDLE, 0, -100));
  expect(place()[1]).toBeLessThanOrEqual(-100);
});

test('a second finger taps nothing while the first moves the map, but does afterwards', async () => {
  const held = vi.fn();
  onLongPress(house, { ms: 200, slop: 12, allows: () => true, pressed: held });
  game.input.press(1, 10, 10);
  game.input.move(1, 50, 10);
  await game.play(0.02);
  await game.tap(house);
  game.input.release(1, 50, 10);
  // Outlasts the 200 ms of the long press, which would have fired by now if the press were still
  // held.
  await game.play(0.5);
  expect([clicked.mock.calls.length, held.mock.calls.length, house.scale]).toEqual([0, 0, 1]);
  await game.tap(house);
  expect(clicked).toHaveBeenCalledOnce();
});

test.each([
  ['the middle of a node', 100, -300, [-100, 300]],
  ['as far as the map reaches', 790, 1490, [-400, -1000]],
])('scrolls to %s', async (_, x, y, expected) => {
  const target = content.addChild(new Node());
  target.setPosition(x, y);
  view.scrollToNode(target, 0.35);
  await game.play(0.4);
  expect(place()).toEqual(expected);
  view.scrollToNodeWithOffset(target, 0, -50, 0);
  expect(place()).toEqual([expected[0], Math.max(-1000, (expected[1] ?? 0) + (y > 1000 ? 0 : 50))]);
});

test('zooms no further than the map covers the window, and keeps it covered', async () => {
  content.setPosition(400, 1000);
  view.setScale(0.1);
  await game.play(1);
  // At 0.5 the map is 800 × 1500: no wider than the window, so x is 0, and 500 higher, so y ends
  // at 250.
  expect([view.getScale(), place()]).toEqual([0.5, [0, 250]]);
  view.setScale(9, 0);
  expect(view.getScale()).toBe(2);
  // A map that is narrower than the window stays in its middle.
  content.scale = 0.4;
  view.scrollToWorldPoint({ x: 0, y: 500 }, 0);
  expect(place()[0]).toBe(0);
});
