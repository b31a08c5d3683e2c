import type { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import { nodeIn } from './nodeIn';

/** The component on the node of this name or path below another. Throws if the prefab has none. */
export function componentIn<T extends Component>(within: Node, name: string, type: abstract new () => T): T {
  const found = nodeIn(within, name)?.getComponent(type);
  if (!found) throw new Error(`"${within.name}" has no "${name}" with a ${type.name}`);
  return found;
}
