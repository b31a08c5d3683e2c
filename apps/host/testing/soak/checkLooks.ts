import type { Node } from '#engine/scene/Node';
import { pathOf, shownIn, textOn } from '#engine/testing/shown';
import type { Findings } from './Findings';
import { kindOf } from './spots';

const JUNK = /NaN|undefined|\bnull\b|Infinity|\[object |<html|responseText/;

/** After every step: no text holds a programmer's word, and every node has a place and a size. */
export function checkLooks(root: Node, findings: Findings): void {
  const nameOf = (node: Node) => kindOf(node).split('/').slice(-3).join('/');
  for (const node of shownIn(root)) {
    if (!Number.isFinite(node.x + node.y + node.width + node.height + node.scaleX + node.opacity))
      findings.add(`no place or size: ${nameOf(node)}`, pathOf(node));
    const text = textOn(node) ?? '';
    if (JUNK.test(text)) findings.add(`junk text: ${nameOf(node)}`, text);
  }
}
