import type { SpriteFrame } from '#engine/assets/SpriteFrame';
import { viewWith } from './View';

export const spriteValues = {
  frame: null as SpriteFrame | null,
  color: '#ffffff',
  grey: false,
  /** Gives the node the size of each picture it gets. */
  ownSize: false,
};

/** A picture, stretched to its node's box; one with nine-slice borders keeps them. */
export class Sprite extends viewWith(spriteValues) {
  protected override changed(name: string): void {
    super.changed(name);
    if (this.ownSize && this.frame) this.node?.setSize(this.frame.width, this.frame.height);
  }

  override onLoad(): void {
    this.changed('ownSize');
  }
}
