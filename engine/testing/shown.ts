import type { Node } from '#engine/scene/Node';
import { Label } from '#engine/view/Label';
import { RichText } from '#engine/view/RichText';

const shownIn = (within: Node) => [...within.walk()].filter((node) => node.activeInHierarchy);
const textOf = (node: Node) => (node.getComponent(Label) ?? node.getComponent(RichText))?.text;

/** All that can be read in a node, in the order of the tree. */
export const textsIn = (within: Node): string[] => shownIn(within).flatMap((node) => textOf(node) || []);

/** The first shown node of this name or, failing that, what carries this text: a button, a card. */
export function findShown(within: Node, what: string): Node | null {
  const nodes = shownIn(within);
  return (
    nodes.find(({ name }) => name === what) ?? nodes.find((node) => textOf(node) === what)?.parent ?? null
  );
}
