import { afterEach, beforeEach, expect, test } from 'vitest';
import { TestGame } from '#engine/testing/TestGame';
import { build, type NodeSpec } from './build';
import { Graphics } from './Graphics';
import { Mask } from './Mask';

let game: TestGame;
beforeEach(() => {
  game = new TestGame();
});
afterEach(() => game.dispose());

// Each box is 100 × 60 around its middle, so (48, 28) lies in its upper right corner.
test.each<[string, Partial<NodeSpec>, boolean, boolean]>([
  ['a box', { mask: {} }, true, true],
  ['a rounded box', { mask: { radius: 20 } }, false, true],
  ['an ellipse', { mask: { shape: 'ellipse' } }, false, true],
  [
    'a drawn shape',
    { graphics: (pen) => pen.polygon(-50, -30, 50, -30, 50, 30).fill('#fff'), mask: { shape: 'drawn' } },
    true,
    false,
  ],
])('%s lets through what lies inside', (_name, spec, corner, left) => {
  const node = game.root.addChild(build({ name: 'Box', size: [100, 60], ...spec }));
  const mask = node.getComponent(Mask) as Mask;
  expect(mask.contains(48, 28)).toBe(corner);
  expect(mask.contains(-40, 0)).toBe(left);
  expect(mask.contains(0, -29)).toBe(true);
  expect(mask.contains(0, 31)).toBe(false);
  expect(mask.contains(51, 0)).toBe(false);
});

test('a drawing follows the size of its node, and its lines take no touch', () => {
  const node = build({ name: 'Pill', size: [40, 20], graphics: (pen) => pen.box(99).fill('#fff') });
  game.root.addChild(node);
  const graphics = node.getComponent(Graphics) as Graphics;
  expect(graphics.contains(45, 0)).toBe(false);
  node.setSize(100, 20);
  expect(graphics.contains(45, 0)).toBe(true);
  expect(graphics.contains(49, 9)).toBe(false);
  graphics.clear().circle(0, 0, 50).stroke('#000', 200);
  expect(graphics.contains(0, 0)).toBe(false);
});
