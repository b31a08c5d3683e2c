import type { Node } from '#engine/scene/Node';
import { Button } from '#engine/view/Button';

/** Clicks the first button at or above a node: under an overlay, the finger itself never gets there. */
export function clickNearestButton(node: Node | null): void {
  if (node?.getComponent(Button)) node.emit('click');
  else if (node) clickNearestButton(node.parent);
}
