import type { Node } from '#engine/scene/Node';
import { Label } from '#engine/view/Label';

/** Sets the text of the label of that name somewhere below a node. */
export function write(within: Node, label: string, text: string | number): void {
  within
    .find(label)
    ?.getComponent(Label)
    ?.set({ text: String(text) });
}
