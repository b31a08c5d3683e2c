import type { Node } from '#engine/scene/Node';
import { LayoutMetrics } from './LayoutMetrics';

const SIDES = { left: -1, right: 1 } as const;

/** Moves what stands at the sides of a bar outward when the screen is wider than the design. */
export class EdgePinner {
  private readonly _places = new Map<Node, { x: number; side: number }>();

  /** Keeps the nodes' places as they are now; a second call changes nothing. The side defaults to the nearer one. */
  remember(nodes: readonly (Node | null)[], side?: keyof typeof SIDES): void {
    for (const node of nodes) {
      if (!node || this._places.has(node)) continue;
      this._places.set(node, { x: node.x, side: side ? SIDES[side] : Math.sign(node.x) });
    }
  }

  apply(spread = LayoutMetrics.edgeSpread()): void {
    for (const [node, { x, side }] of this._places) if (node.isValid) node.x = x + side * spread;
  }
}
