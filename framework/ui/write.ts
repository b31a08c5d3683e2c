import type { Node } from '#engine/scene/Node';
import { Label } from '#engine/view/Label';
import { nodeIn } from './nodeIn';

/** Sets the text of the first label of this name or path somewhere below a node, if there is one. */
export function write(within: Node, name: string, text: string | number): void {
  nodeIn(within, name)
    ?.getComponent(Label)
    ?.set({ text: String(text) });
}
