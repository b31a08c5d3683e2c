import { type Container, Sprite as FlatSprite } from 'pixi.js';
import { Mask } from '#engine/view/Mask';
import { Sprite } from '#engine/view/Sprite';
import { BatchView } from './BatchView';
import { stencilShape } from './drawing';
import type { NodeView } from './NodeView';
import type { Shape } from './Shape';
import { textureOf } from './textures';

/** Larger pictures aren't painted again for their mask. */
const LARGEST_CUT = 256;

/** A filled shape that is not seen itself. */
class Stencil extends BatchView {
  readonly reach = null;
  readonly #mask: Mask;

  constructor(mask: Mask) {
    super();
    this.#mask = mask;
  }

  protected look(): Shape[] {
    return [stencilShape(this.#mask.outlines)];
  }
}

/**
 * Brings a mask to bear on its node's view. A stencil interrupts the batch four times, so a picture that is alone
 * behind its mask, as avatars are, is painted in its final shape instead.
 */
export class Clip {
  readonly mask: Mask;
  readonly #view: NodeView;
  readonly #stencil: Stencil;
  readonly #veil = new FlatSprite();
  #picture: NodeView | null = null;

  constructor(view: NodeView, mask: Mask) {
    this.#view = view;
    this.mask = mask;
    this.#stencil = new Stencil(mask);
  }

  /** To be called when the mask, or what lies directly behind it, has changed. */
  update(): void {
    if (this.#view.destroyed) return;
    const picture = this.#onlyPicture();
    if (picture !== this.#picture) this.#picture?.uncut(this.mask);
    this.#picture = picture;
    picture?.cutOut(this.mask);
    if (picture) this.#cutBy(null);
    else this.#cutBy(this.mask.frame ? this.#veil : this.#stencil);
  }

  end(): void {
    this.#picture?.uncut(this.mask);
    this.#cutBy(null);
    this.#stencil.destroy();
    this.#veil.destroy();
  }

  #cutBy(shape: Container | null): void {
    // Setting a mask has the whole batch built anew.
    if (shape !== (this.#view.mask ?? null)) {
      this.#view.mask = null;
      for (const former of [this.#stencil, this.#veil]) former.removeFromParent();
      if (shape) this.#view.setMask({ mask: this.#view.addChild(shape), channel: 'alpha' });
    }
    this.#stencil.changed();
    const { frame, node } = this.mask;
    if (!frame) return;
    const { x, y, width, height } = node.box;
    this.#veil.texture = textureOf(frame);
    this.#veil.position.set(x, y + height);
    this.#veil.scale.set(width / frame.rect.w, -height / frame.rect.h);
  }

  #onlyPicture(): NodeView | null {
    const { mask } = this;
    if (mask.shape === 'box' && mask.radius === 0 && !mask.frame) return null;
    const below = mask.node.children.filter((child) => child.active);
    const only = this.#view.shown ? this.#view : (below[0]?.drawn as NodeView | undefined);
    if (!only || below.length !== (only === this.#view ? 0 : 1)) return null;
    const { shown, node } = only;
    const isAlone =
      only === this.#view ||
      (!node.getComponent(Mask)?.enabled && node.children.every((child) => !child.active));
    const isSmall = Math.max(node.width, node.height) <= LARGEST_CUT;
    return isAlone && isSmall && shown instanceof Sprite && !shown.frame?.slice ? only : null;
  }
}
