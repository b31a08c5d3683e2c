import type { DestroyOptions } from 'pixi.js';
import type { Rect } from '#engine/scene/geometry';
import type { Node } from '#engine/scene/Node';
import { Graphics } from '#engine/view/Graphics';
import { Mask } from '#engine/view/Mask';
import { View } from '#engine/view/View';
import { BatchView } from './BatchView';
import { Easel } from './Easel';
import { lookOf } from './looks';
import type { Shape } from './Shape';

/** Stands for a node on the screen: its place, what it shows itself, and the views of its children. */
export class NodeView extends BatchView {
  readonly node: Node;
  /** The component that the node shows. */
  shown: View | null = null;
  readonly #easel = new Easel(() => this.changed());
  #hasFailed = false;

  constructor(node: Node) {
    super();
    this.node = node;
    node.drawn = this;
    this.fade();
  }

  get reach(): Rect | null {
    return (this.shown && lookOf(this.shown)?.reach?.(this.shown)) ?? null;
  }

  /** The drawing library asks for this after `move`. */
  override updateLocalTransform(): void {
    const { a, b, c, d, x0, y0 } = this.node.localMatrix();
    this.localTransform.set(a, b, c, d, x0, y0);
  }

  move(): void {
    this._onUpdate();
    // What was cut out by the mask of its parent must be cut anew.
    if (this.#easel.cut && this.#easel.cut.node !== this.node) this.changed();
  }

  fade(): void {
    const { active, veiled, opacity } = this.node;
    this.visible = active && !veiled && opacity > 0;
    this.alpha = opacity / 255;
  }

  /** Looks up what the node shows. */
  inspect(): void {
    const isStencil = this.node.getComponent(Mask)?.shape === 'drawn';
    const isShown = (component: object): component is View =>
      component instanceof View &&
      component.enabled &&
      lookOf(component) !== null &&
      !(isStencil && component instanceof Graphics);
    this.shown = this.node.components.find(isShown) ?? null;
    this.changed();
  }

  /** Shows only what the mask leaves of its picture. */
  cutOut(mask: Mask): void {
    this.#easel.cut = mask;
    this.changed();
  }

  /** Shows all of its picture again, unless another mask cuts it by now. */
  uncut(mask: Mask): void {
    if (this.#easel.cut !== mask) return;
    this.#easel.cut = null;
    this.changed();
  }

  protected look(scale: number): Shape[] {
    this.#easel.begin(scale);
    try {
      return (this.shown && lookOf(this.shown)?.shapes(this.shown, this.#easel)) ?? [];
    } catch (error) {
      // One bad colour from a server must not cost the whole picture.
      if (!this.#hasFailed) console.error(`[Engine] Drawing "${this.node.name}" failed:`, error);
      this.#hasFailed = true;
      return [];
    }
  }

  override destroy(options?: DestroyOptions): void {
    this.node.drawn = undefined;
    this.#easel.destroy();
    super.destroy(options);
  }
}
