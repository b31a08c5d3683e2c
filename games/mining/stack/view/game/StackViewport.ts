/*
 * Works out where the stage sits inside a node, in the node's own coordinates. The size comes from
 * the node, or 720 by 1600 where it is zero, and a node with FillScreen adds the screen's
 * safe-area insets. The layout's centre is then shifted by the anchor.
 */
import { Game } from '#engine/scene/Game';
import type { Node } from '#engine/scene/Node';
import { FillScreen } from '#engine/view/Pin';
import { withoutGaps } from '#framework/core/helpers/record';
import { calculateStackLayout, type StackInsets, type StackLayoutBox } from './StackLayout';

/** The stage's place inside a node. One that fills the screen also keeps it clear of notches. */
export function getStackViewport(
  node: Node,
  insets: Partial<StackInsets> = {},
  designHeight = 1280,
): StackLayoutBox {
  const [width, height] = [node.width || 720, node.height || 1600];
  const measured = node.getComponent(FillScreen) ? safeInsets(width, height) : {};
  // Insets given by the caller win over the measured ones, side by side.
  const box = calculateStackLayout(width, height, { ...measured, ...withoutGaps(insets) }, designHeight);
  // With anchor 0 and width 720 this adds 360; with anchor 0.5 nothing.
  box.centerX += (0.5 - node.anchorX) * width;
  box.centerY += (0.5 - node.anchorY) * height;
  return box;
}

function safeInsets(width: number, height: number): StackInsets {
  const { screen } = Game.running;
  const safe = screen.safeArea;
  const [perX, perY] = [width / screen.width, height / screen.height];
  return {
    left: safe.x * perX,
    right: (screen.width - safe.x - safe.width) * perX,
    bottom: safe.y * perY,
    top: (screen.height - safe.y - safe.height) * perY,
  };
}
