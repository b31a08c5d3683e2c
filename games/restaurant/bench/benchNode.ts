import type { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';

/** The node of this name below a view of the bench. Throws if the prefab has none. */
export function benchNode({ node }: Component, name: string): Node {
  const found = node.find(name);
  if (!found) throw new Error(`"${node.name}" has no "${name}"`);
  return found;
}
