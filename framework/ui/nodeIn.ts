import type { Node } from '#engine/scene/Node';

/** A node's name or path, or `optional(…)` for one that some prefabs do without. */
export type NodeName = string | { optional: string };

export const optional = (name: string): NodeName => ({ optional: name });

/** Tests listen here, so that a misspelt name fails them even while the console is silenced. */
export const missingNodeListeners = new Set<(warning: string) => void>();

/** Warns that the code asks for something that the prefab lacks. What was destroyed lacks everything. */
export function warnOfMissing(within: Node, what: string): void {
  if (!within.isValid) return;
  const warning = `[UI] "${within.name}" has no ${what}`;
  console.warn(warning);
  for (const listener of missingNodeListeners) listener(warning);
}

/** The node at this path below another, or else the first of this name anywhere below it. Warns if there is none. */
export function nodeIn(within: Node, name: NodeName): Node | null {
  const path = typeof name === 'string' ? name : name.optional;
  const node = within.child(path) ?? within.find(path);
  if (!node && typeof name === 'string') warnOfMissing(within, `node "${name}"`);
  return node;
}
