import { Component } from '#engine/scene/Component';
import { build } from '#engine/view/build';
import { setPicture } from '#framework/ui/pictures/setPicture';

type Size = readonly [width: number, height: number];

const COUNT_SECONDS = 0.7;

const glyphOf = (sign: string) => `restaurant/ui/order/ic_settle_num_${sign === '+' ? 'plus' : sign}`;

/** An amount in golden digits, from its node's left edge. */
export class GlyphNumber extends Component {
  plus: Size = [40, 41];
  digit: Size = [50, 66];
  /** A longer number shrinks to this. */
  maxWidth = Infinity;
  /** Whether 0 has a plus sign too. */
  signsZero = true;

  private _text = '';

  /** What the glyphs read. */
  get text(): string {
    return this._text;
  }

  /** Counts up from 0, like a till. The node has its final size throughout, so nothing beside it moves. */
  countTo(amount: number): void {
    const width = [...this._textOf(amount)].reduce((sum, sign) => sum + this._sizeOf(sign)[0], 0);
    this.node.scale = Math.min(1, this.maxWidth / width);
    this.node.setSize(width, this.digit[1]);
    const count = { value: 0 };
    const draw = () => this._draw(this._textOf(Math.round(count.value)));
    draw();
    void this.tween(count).to(COUNT_SECONDS, { value: amount }, 'quadOut', draw).run();
  }

  private _textOf(amount: number): string {
    return amount > 0 || this.signsZero ? `+${amount}` : '0';
  }

  private _sizeOf(sign: string): Size {
    return sign === '+' ? this.plus : this.digit;
  }

  private _draw(text: string): void {
    const { node } = this;
    this._text = text;
    let left = node.box.x;
    for (const [i, sign] of [...text].entries()) {
      const glyph = node.children[i] ?? node.addChild(build({ name: `D_${i}` }));
      glyph.setSize(...this._sizeOf(sign));
      glyph.x = left + glyph.width / 2;
      left += glyph.width;
      void setPicture(glyph, glyphOf(sign));
    }
    for (const [i, glyph] of node.children.entries()) glyph.active = i < text.length;
  }
}
