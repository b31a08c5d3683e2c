import type { Node } from '#engine/scene/Node';
import { Label } from '#engine/view/Label';

/** Writes one line into a node's label. The node gets as wide as the text, which is cut off at `maxWidth`. */
export function writeClamped(node: Node, text: string, maxWidth: number): void {
  const label = node.ensure(Label).set({ overflow: 'none', text: text.replace(/\s+/g, ' ') });
  if (node.width <= maxWidth) return;
  label.overflow = 'clamp';
  node.width = maxWidth;
}
