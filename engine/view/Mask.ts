import type { SpriteFrame } from '#engine/assets/SpriteFrame';
import { Graphics } from './Graphics';
import { ellipse, isInside, type Outline, rectangle } from './outlines';
import { viewWith } from './View';

export const maskValues = {
  /** `drawn` takes the filled shapes of its node's `Graphics`, which then aren't seen themselves. */
  shape: 'box' as 'box' | 'ellipse' | 'drawn',
  /** Rounds the corners of the box. */
  radius: 0,
  /** Cuts by the alpha of this picture, stretched to the box, as well. */
  frame: null as SpriteFrame | null,
};

/** Whatever its node and the nodes below it show is seen only inside this shape, and touched only there. */
export class Mask extends viewWith(maskValues) {
  get outlines(): readonly Outline[] {
    const { box } = this.node;
    if (this.shape === 'box') return [rectangle(box, this.radius)];
    if (this.shape === 'ellipse') {
      const { x, y, width, height } = box;
      return [ellipse(x + width / 2, y + height / 2, width / 2, height / 2)];
    }
    const drawn = this.node.getComponent(Graphics)?.shapes ?? [];
    return drawn.filter((shape) => shape.lineWidth === 0).map((shape) => shape.outline);
  }

  /** Whether something at this point of the node's space can be seen. */
  contains(x: number, y: number): boolean {
    return this.outlines.some((outline) => isInside(outline, x, y));
  }
}
