/*
 * Makes one node that takes the clicks and draws its own background and label. The node's size is
 * the touch area, while the height asked for is kept apart for drawing. A new button has neither
 * fill nor text, so its owner must call paint before it can be seen.
 */
import type { Node } from '#engine/scene/Node';
import { Button } from '#engine/view/Button';
import { build } from '#engine/view/build';
import { Graphics } from '#engine/view/Graphics';
import { Label } from '#engine/view/Label';
import type { Place } from '#framework/ui/kit/specs';
import { line, TEXT } from './frameSpec';

const LEAST_TOUCH_HEIGHT = 96;

/** A plain rounded button of the framed screen. */
export class FlatButton {
  private readonly _node: Node;
  private readonly _label: Label;
  private readonly _height: number;

  constructor(parent: Node, name: string, [x, y, width, height]: Place, action: () => void) {
    // A button 50 high gets a node 96 high for touches, but is still drawn 50 high.
    const size = [width, Math.max(height, LEAST_TOUCH_HEIGHT)] as const;
    this._height = height;
    this._node = parent.addChild(build({ name, x, y, size, button: true, blocksTouch: true }));
    this._label = this._node
      .addChild(build(line(`${name}Label`, 0, 0, width - 20, height > 60 ? 24 : 19, TEXT)))
      .ensure(Label);
    this._node.on('click', action);
  }

  set enabled(enabled: boolean) {
    this._node.ensure(Button).interactable = enabled;
  }

  paint(text: string, fill = '#202f46', color = TEXT): void {
    const [width, height] = [this._node.width, this._height];
    this._node
      .ensure(Graphics)
      .clear()
      .rect(-width / 2, -height / 2, width, height, 16)
      .fill(fill);
    this._label.set({ text, color });
  }
}
