import type { TouchEvent } from '#engine/input/TouchEvent';
import { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import { swingScale } from '#engine/tween/swingScale';

/** Tells its node's listeners of a "click" when a finger is pressed and released on it. */
export class Button extends Component {
  interactable = true;
  /** How large the node gets while it is pressed; 1 for no effect. */
  zoom = 0.94;

  #finger: number | null = null;
  #shown = false;

  override onLoad(): void {
    this.listen(this.node, 'touch-start', this.#press);
    this.listen(this.node, 'touch-move', this.#move);
    this.listen(this.node, 'touch-end', this.#release);
    this.listen(this.node, 'touch-cancel', this.#cancel);
  }

  override onDisable(): void {
    this.#finger = null;
    this.#show(false);
  }

  #press(touch: TouchEvent): void {
    if (!this.interactable || !this.enabled || this.#finger !== null || this.#isInnerButtons(touch)) return;
    this.#finger = touch.id;
    this.#show(true);
  }

  #move(touch: TouchEvent): void {
    if (touch.id === this.#finger) this.#show(this.node.hits(touch.x, touch.y));
  }

  #release(touch: TouchEvent): void {
    if (touch.id !== this.#finger) return;
    const hit = this.#isOn(touch);
    this.#cancel(touch);
    if (hit && this.interactable) this.node.emit('click');
  }

  #cancel(touch: TouchEvent): void {
    if (touch.id !== this.#finger) return;
    this.#finger = null;
    this.#show(false);
  }

  /** A button on a card that is a button too has the finger to itself. */
  #isInnerButtons({ target }: TouchEvent): boolean {
    for (let node: Node | null = target; node && node !== this.node; node = node.parent)
      if (node.getComponent(Button)?.enabled && node.hasListener('click')) return true;
    return false;
  }

  /** The zoomed-out button must not lose a finger at its edge. */
  #isOn(touch: TouchEvent): boolean {
    if (this.node.hits(touch.x, touch.y)) return true;
    const { x, y, width, height } = this.node.worldBounds();
    const slack = 0.05 * Math.max(width, height);
    return (
      touch.x > x - slack &&
      touch.x < x + width + slack &&
      touch.y > y - slack &&
      touch.y < y + height + slack
    );
  }

  #show(pressed: boolean): void {
    if (this.zoom === 1 || pressed === this.#shown) return;
    this.#shown = pressed;
    swingScale(this, this.node, [pressed ? this.zoom : 1], 'quadOut');
  }
}
