import { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import type { ChatMessage } from '#games/restaurant/chat/ChatMessage';

/** Shows one chat line after another. Its node is anchored at its upper left, and as high as the line needs. */
export abstract class ChatCellBase extends Component {
  /** The line that it shows; the model's own record. */
  data: ChatMessage | null = null;
  /** For a cell whose height changes after `bind`. */
  onHeightChanged: (() => void) | null = null;

  bind(line: ChatMessage): void {
    this.data = line;
    this.onBind(line);
  }

  unBind(): void {
    this.onUnBind?.();
    this.data = this.onHeightChanged = null;
  }

  measureHeight(): number {
    return this.node.height;
  }

  /** Fills the cell and gives its node its height. */
  protected abstract onBind(line: ChatMessage): void;

  /** Ends what still runs for the old line. */
  protected onUnBind?(): void;

  protected part(name: string): Node {
    const node = this.node.find(name);
    if (!node) throw new Error(`"${this.node.name}" has no "${name}"`);
    return node;
  }
}
