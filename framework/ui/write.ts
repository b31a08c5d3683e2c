import type { Node } from '#engine/scene/Node';
import { Label } from '#engine/view/Label';
import { type NodeName, nodeIn, warnOfMissing } from './nodeIn';

/** Sets the text of the first label of this name or path somewhere below a node. */
export function write(within: Node, name: NodeName, text: string | number): void {
  const node = nodeIn(within, name);
  const label = node?.getComponent(Label);
  if (label) label.text = String(text);
  else if (node) warnOfMissing(node, 'label');
}
