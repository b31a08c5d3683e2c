import type { Node } from '#engine/scene/Node';
import { type NodeName, nodeIn } from './nodeIn';

/** Shows or hides the first node of this name or path somewhere below another. */
export function setShown(within: Node, name: NodeName, isShown: boolean): void {
  const node = nodeIn(within, name);
  if (node) node.active = isShown;
}
