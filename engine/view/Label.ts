import type { Point } from '#engine/scene/geometry';
import { cornerOf } from '#engine/text/cornerOf';
import { clampText, shrinkText } from '#engine/text/fitText';
import { layoutText } from '#engine/text/layoutText';
import type { TextBlock } from '#engine/text/TextBlock';
import { textValues } from '#engine/text/TextStyle';
import { viewWith } from './View';

export const labelValues = {
  ...textValues,
  text: '',
  /**
   * `none`: the node takes the text's size. `clamp`: what doesn't fit the box is cut off. `shrink`: the text
   * gets smaller until it fits the box. `grow`: the box keeps its width and takes the height of the lines.
   */
  overflow: 'none' as 'none' | 'clamp' | 'shrink' | 'grow',
  /** Whether lines break at the box's width; `grow` always does, `none` never. */
  wrap: false,
  /** Colours from top to bottom of each line, in place of `color`. */
  gradient: null as readonly string[] | null,
};

/** Plain text. Its node's size is right as soon as the text is set. */
export class Label extends viewWith(labelValues) {
  #block: TextBlock | null = null;
  /** The size of the node that the block is for, as far as it matters. */
  #laidOutFor = '';
  #watchesSize = false;

  /** The text as it is laid out in the node's present size. */
  get block(): TextBlock {
    const { width, height } = this.node;
    const size = { none: '', grow: `${width}`, clamp: `${width} ${height}`, shrink: `${width} ${height}` }[
      this.overflow
    ];
    if (!this.#block || size !== this.#laidOutFor) this.#block = this.#layOut();
    this.#laidOutFor = size;
    return this.#block;
  }

  /** The top left of the block in the node. */
  get corner(): Point {
    return cornerOf(this.block, this.node.box, this.values);
  }

  protected override arrange(): void {
    this.#block = null;
    this.#fitNode();
    if (this.overflow !== 'grow' || this.#watchesSize) return;
    this.#watchesSize = true;
    this.listen(this.node, 'resized', this.#fitNode);
  }

  #fitNode(): void {
    const { block, node, overflow } = this;
    if (overflow === 'none') node.setSize(block.width, block.height);
    if (overflow === 'grow') node.height = block.height;
  }

  #layOut(): TextBlock {
    const { text, overflow, wrap, gradient, values } = this;
    const { width, height } = this.node;
    // A box that has no size yet holds nothing back.
    if (width === 0 || overflow === 'none') return layoutText([{ text }], values, undefined, gradient);
    if (overflow === 'grow') return layoutText([{ text }], values, width, gradient);
    if (overflow === 'shrink') return shrinkText(text, values, { width, height }, wrap, gradient);
    const shown = clampText(text, values, { width, height }, wrap);
    return layoutText([{ text: shown }], values, undefined, gradient);
  }
}
