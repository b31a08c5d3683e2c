import type { Node } from '#engine/scene/Node';

/** The node at this path below another, or else the first of this name anywhere below it. */
export function nodeIn(within: Node, name: string): Node | null {
  return within.child(name) ?? within.find(name);
}
