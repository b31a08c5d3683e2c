import type { Node } from '#engine/scene/Node';
import { nodeIn } from './nodeIn';

/** Shows or hides the first node of this name or path somewhere below another, if there is one. */
export function setShown(within: Node, name: string, isShown: boolean): void {
  const node = nodeIn(within, name);
  if (node) node.active = isShown;
}
