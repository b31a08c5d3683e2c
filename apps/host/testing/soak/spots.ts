import { InputBlocker } from '#engine/input/InputBlocker';
import { Game } from '#engine/scene/Game';
import type { Point } from '#engine/scene/geometry';
import type { Node } from '#engine/scene/Node';
import { pathOf, shownIn } from '#engine/testing/shown';
import { Mask } from '#engine/view/Mask';
import type { Spot } from './script';

// What a finger can touch in the running game, and where.

const TOUCH_EVENTS = ['touch-start', 'touch-end', 'touch-move', 'capture-start', 'capture-move'] as const;

const takesTouches = (node: Node) =>
  TOUCH_EVENTS.some((event) => node.hasListener(event)) || node.getComponent(InputBlocker)?.enabled === true;

export const touchables = (within = Game.running.root) => shownIn(within).filter(takesTouches);

/** A path that is the same for all cells of a list and all plots. */
export const kindOf = (node: Node) => pathOf(node).replace(/#?\d+/g, '');

const pointIn = (node: Node, x: number, y: number) =>
  node.toWorld(node.box.x + x * node.width, node.box.y + y * node.height);

function topmost(node: Node, at: Point): Node | null {
  if (!node.activeInHierarchy) return null;
  const mask = node.getComponent(Mask);
  const local = mask?.enabled ? node.toLocal(at.x, at.y) : null;
  if (local && !mask?.contains(local.x, local.y)) return null;
  for (const child of [...node.children].reverse()) {
    const hit = topmost(child, at);
    if (hit) return hit;
  }
  return takesTouches(node) && node.hits(at.x, at.y) ? node : null;
}

/** Where a finger would hit the node itself; null if it is covered or out of sight. */
export function reach(node: Node): Spot | null {
  const { root, screen } = Game.running;
  for (const y of [0.5, 0.75, 0.25, 0.95, 0.05])
    for (const x of [0.5, 0.2, 0.8]) {
      const at = pointIn(node, x, y);
      const isInside = at.x > 0 && at.y > 0 && at.x < screen.width && at.y < screen.height;
      if (isInside && topmost(root, at) === node) return [pathOf(node), x, y];
    }
  return null;
}

/** Null if the node isn't shown, as happens in a script that was cut down. */
export function pointOf([path, x, y]: Spot): Point | null {
  const { root, screen } = Game.running;
  if (!path) return { x: x * screen.width, y: y * screen.height };
  const name = path.split('/').at(-1)!.replace(/#\d+$/, '');
  const node = shownIn(root).find((other) => other.name === name && pathOf(other).endsWith(path));
  return node ? pointIn(node, x, y) : null;
}
