import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Node } from '#engine/scene/Node';
import { textsIn } from '#engine/testing/shown';
import { TestGame } from '#engine/testing/TestGame';
import { Label } from '#engine/view/Label';
import { captureConsole } from '#framework/bridge/hostFixture';
import { startProgram } from '#framework/core/program';
import { Toast } from './Toast';
import { UILayer } from './UILayer';
import { UIManager } from './UIManager';

let game: TestGame;
let layer: Node;
let written: () => string;
beforeEach(() => {
  written = captureConsole();
  startProgram();
  game = new TestGame();
  layer = new UIManager(game.root).getLayerRoot(UILayer.Toast);
  Toast.setup(layer, { centerOffset: -90 });
});
afterEach(() => {
  game.dispose();
  vi.restoreAllMocks();
});

const heights = () => layer.children.map((toast) => toast.toWorld().y);

test('toasts stack with the newest on top, and close the gap when one has faded', async () => {
  Toast.show('one', 1);
  Toast.show('');
  Toast.show('two');
  Toast.show('three', 2, -220);
  expect(heights()).toEqual([710 - 88, 710, 710 + 88 - 220]);
  await game.play(1.2);
  expect(layer.children.map(({ opacity }) => opacity)).toEqual([230, 230, 230]);
  await game.play(0.4);
  expect([textsIn(layer), heights()]).toEqual([
    ['two', 'three'],
    [710 - 44, 710 + 44 - 220],
  ]);
  expect(Toast.latestActiveNode).toBe(layer.children[1]);
  await game.play(1);
  expect([layer.children, Toast.latestActiveNode]).toEqual([[], null]);
});

test.each([
  ['1', 200, 72],
  ['1\n2', 200, 108],
])('the box grows with its text, within bounds (%#)', (text, width, height) => {
  Toast.show(text);
  expect(layer.find('bg')).toMatchObject({ width, height });
});

test.each(['long '.repeat(50), '很长'.repeat(40), 'x'.repeat(200)])(
  'a long text is wrapped to the screen (%#)',
  (text) => {
    Toast.show(text);
    const box = layer.find('bg')!;
    const { block } = layer.find('label')!.ensure(Label);
    expect(box.width).toBeLessThan(game.screen.width);
    expect(block.width).toBeLessThan(box.width);
    expect(block.height).toBeLessThan(box.height);
  },
);

test('a toast that cannot be built fails neither its caller nor the next one', () => {
  vi.spyOn(layer, 'addChild').mockImplementationOnce(() => {
    throw new Error('broken');
  });
  Toast.show('one');
  expect(written()).toContain('[Toast] show failed:');
  Toast.show('one');
  expect(heights()).toEqual([710]);
});
