/*
 * Checks that Pin aligns its node again when a listener changes the anchor in the middle of a
 * resize, and after a move to another parent.
 */
import { expect, test } from 'vitest';
import { Node } from '#engine/scene/Node';
import { TestGame } from '#engine/testing/TestGame';
import { Pin } from './Pin';

test('a pinned node keeps its edges when its anchor moves while it is resized', () => {
  const game = new TestGame();
  const parent = game.root.addChild(new Node());
  const node = parent.addChild(new Node());
  node.addComponent(Pin, { left: 0, right: 0, top: 0, bottom: 10 });
  // Counts from 100 above its lower edge, however high it is.
  node.on('resized', () => node.setAnchor(0.5, 100 / node.height));
  for (const height of [400, 1000]) {
    parent.setSize(200, height);
    // For 400 the height is 390 and the anchor 100 / 390, so y is 10 + 100 above the parent's
    // lower edge, give or take a rounding error.
    expect([node.height, Math.round(node.y - parent.box.y)]).toEqual([height - 10, 110]);
  }
  game.dispose();
});

test('a pinned node follows the parent that it has now', () => {
  const game = new TestGame();
  const [first, second] = [game.root.addChild(new Node()), game.root.addChild(new Node())];
  const node = first.addChild(new Node());
  node.addComponent(Pin, { top: 10 });
  second.addChild(node);
  second.height = 400;
  // The node has no height, so this is -200 + 400 - 10.
  expect(node.y).toBe(190);
  game.dispose();
});
