import { Game } from '#engine/scene/Game';
import type { Node } from '#engine/scene/Node';
import { clampLocalPosition, getAnchorPosition } from './GuideGeometry';

/** Moves a node as little as it takes for its whole box to be seen. */
export function keepOnScreen(node: Node | null): void {
  if (!node) return;
  const { screen } = Game.running;
  const box = node.worldBounds();
  const middle = getAnchorPosition(box, 'center', { x: -screen.width / 2, y: -screen.height / 2 });
  const kept = clampLocalPosition(middle, box, screen);
  const { x, y } = node.toWorld();
  node.setWorldPosition(x + kept.x - middle.x, y + kept.y - middle.y);
}
