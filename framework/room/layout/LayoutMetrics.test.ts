/*
 * Checks the room's layout sums on screens of given sizes, and how EdgePinner moves nodes by the
 * spread they yield. LayoutMetrics reads the running game's screen at each call, so every test
 * needs the TestGame made beforehand and may resize or replace it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Node } from '#engine/scene/Node';
import { TestGame } from '#engine/testing/TestGame';
import { startProgram } from '#framework/core/program';
import { EdgePinner } from './EdgePinner';
import { LayoutMetrics } from './LayoutMetrics';

let game: TestGame;
beforeEach(() => {
  startProgram();
  game = new TestGame();
});
afterEach(() => {
  game.dispose();
  vi.unstubAllGlobals();
});

// At 720 by 1280 a full sheet would take 870.4, but 1280 - 308 - 112 - 8 leaves 852, so the room
// decides. At a width of 900 the strip grows by 1.25 to 150.
test.each([
  { screen: [720, 1600], strip: 120, full: 1088, half: 752, mini: 84 },
  { screen: [720, 1280], strip: 120, full: 852, half: 601.6, mini: 84 },
  { screen: [900, 1600], strip: 150, full: 1088, half: 752, mini: 84 },
  // No phone is as low as this; the header stays whole even there.
  { screen: [720, 390], strip: 120, full: 91, half: 91, mini: 84 },
])('the sheet leaves room for the rest on a screen of $screen', ({ screen, strip, full, half, mini }) => {
  const [width = 0, height = 0] = screen;
  game.dispose();
  game = new TestGame({ width, height });
  expect(LayoutMetrics.micStripHeight).toBe(strip);
  const heights = (['full', 'half', 'mini'] as const).map(LayoutMetrics.sheetHeight);
  for (const [i, wanted] of [full, half, mini].entries()) expect(heights[i]).toBeCloseTo(wanted);
});

test('the sheet gives way to the keyboard', () => {
  // 1600 - 312 - 600 leaves 688. The least height of 91 limits the room, not the wanted height, so
  // a mini sheet keeps its 84.
  expect(LayoutMetrics.effectiveSheetHeight('full', 1088, 600)).toBe(688);
  expect(LayoutMetrics.effectiveSheetHeight('half', 752, 600)).toBe(752);
  expect(LayoutMetrics.effectiveSheetHeight('full', 1088, 1500)).toBe(91);
  expect(LayoutMetrics.effectiveSheetHeight('mini', 84, 600)).toBe(84);
  expect(LayoutMetrics.effectiveSheetHeight('half', 1600)).toBe(1480);
});

test('reads insets and the host’s lengths in design units', () => {
  // 360 pixels for 720 units is a scale of 0.5, so the lower inset of 17 becomes 34.
  game.screen.resize(360, 800, 2, [20, 0, 17, 0]);
  expect(LayoutMetrics.inputBarTotalHeight).toBe(112 + 34);
  expect([LayoutMetrics.bottomPad(), LayoutMetrics.bottomPad(300)]).toEqual([146, 300]);
  expect(LayoutMetrics.nativePxToDesign(900, 2400)).toBe(600);
  vi.stubGlobal('devicePixelRatio', 3);
  // Without the view's height the ratio and scale are used: 900 / 3 / 0.5 is 600.
  expect(LayoutMetrics.nativePxToDesign(900)).toBe(600);
  expect(LayoutMetrics.nativePxToDesign(-5, 2400)).toBe(0);
});

test('what stands at the sides moves outward, from where it stood first', () => {
  game.screen.resize(900, 1600);
  const nodes = [-200, 0, 300, -100].map((x) => {
    const node = game.root.addChild(new Node());
    node.x = x;
    return node;
  });
  const pinner = new EdgePinner();
  pinner.remember(nodes.slice(0, 3));
  pinner.remember(nodes.slice(3), 'right');
  pinner.apply();
  // Nodes already known keep their first place; otherwise the next apply would add the spread of
  // 90 a second time.
  pinner.remember(nodes);
  pinner.apply();
  expect(nodes.map(({ x }) => x)).toEqual([-290, 0, 390, -10]);
  pinner.apply(0);
  expect(nodes.map(({ x }) => x)).toEqual([-200, 0, 300, -100]);
});
