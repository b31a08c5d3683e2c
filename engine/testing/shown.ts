import type { Node } from '#engine/scene/Node';
import { Label } from '#engine/view/Label';
import { RichText } from '#engine/view/RichText';

/** The node and all below it that can be seen, in the order of the tree. */
export function shownIn(within: Node): Node[] {
  return within.activeInHierarchy ? [within, ...within.children.flatMap(shownIn)] : [];
}

export const textOn = (node: Node) => (node.getComponent(Label) ?? node.getComponent(RichText))?.text;

/** All that can be read in a node, in the order of the tree. */
export const textsIn = (within: Node): string[] => shownIn(within).flatMap((node) => textOn(node) || []);

/** The first shown node of this name or, failing that, what carries this text: a button, a card. */
export function findShown(within: Node, what: string): Node | null {
  const nodes = shownIn(within);
  return (
    nodes.find(({ name }) => name === what) ?? nodes.find((node) => textOn(node) === what)?.parent ?? null
  );
}

/** The names from the root down to a node, as "/Map/Cell#2"; the number tells siblings of one name apart. */
export function pathOf(node: Node): string {
  if (!node.parent) return '';
  const twin = node.parent.children.filter(({ name }) => name === node.name).indexOf(node);
  return `${pathOf(node.parent)}/${node.name}${twin > 0 ? `#${twin}` : ''}`;
}
