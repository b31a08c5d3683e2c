import { Pixels, SpriteFrame } from '#engine/assets/SpriteFrame';
import { Game } from '#engine/scene/Game';
import type { Sprite } from '#engine/view/Sprite';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { destroySvgaSlot, type SvgaSlot } from './SvgaLiteRuntime';

/** A playing movie as a picture, which any number of sprites can show. It owns the slot. */
export class SvgaTexture {
  readonly frame: SpriteFrame;
  readonly slot: SvgaSlot;
  private _uploadedFrame = -1;

  constructor(slot: SvgaSlot) {
    const { canvas } = slot;
    this.slot = slot;
    this.frame = new SpriteFrame('svga', new Pixels(canvas.width, canvas.height, canvas));
  }

  /** To be called in each frame. The canvas is uploaded only when the player has drawn something new. */
  drawInto(sprite: Sprite): void {
    const { currentFrame } = this.slot.player;
    if (currentFrame !== this._uploadedFrame) this.frame.pixels.version += 1;
    this._uploadedFrame = currentFrame;
    if (sprite.frame !== this.frame) void setPicture(sprite, this.frame);
  }

  destroy(): void {
    destroySvgaSlot(this.slot);
    Game.running.assets.free(this.frame);
  }
}
