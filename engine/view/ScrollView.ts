import type { TouchEvent } from '#engine/input/TouchEvent';
import { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import type { Easing } from '#engine/tween/easing';

const SLOP = 10;
/** Slower than this (units a second), a fling has ended. */
const REST = 20;

/**
 * Lets a finger move the child "Content" behind its node's box. A drag takes the touch from whatever is under the
 * finger. `offset` counts from the top (or the left). Tells its node's listeners "scrolled" and "scroll-ended".
 */
export class ScrollView extends Component {
  horizontal = false;
  inertia = true;
  /** How much speed a fling loses in a second, from 0 to 1. */
  brake = 0.75;
  /** Whether the content can be pulled over its end, from which it springs back. */
  elastic = false;

  #content: Node | null = null;
  #offset = 0;
  #speed = 0;
  #finger: number | null = null;
  #sinceMove = 0;
  #moving = false;

  get content(): Node {
    this.#content ??= this.node.find('Content');
    if (!this.#content) throw new Error(`The scroll view "${this.node.name}" has no node "Content"`);
    return this.#content;
  }

  set content(content: Node) {
    this.#content = content;
  }

  get maxOffset(): number {
    const { content, node } = this;
    const over = this.horizontal
      ? content.width * content.scaleX - node.width
      : content.height * content.scaleY - node.height;
    return Math.max(0, over);
  }

  get offset(): number {
    return this.#offset;
  }

  /** Jumps there; a running fling goes on from the new place. */
  set offset(offset: number) {
    this.#place(Math.min(this.maxOffset, Math.max(0, offset)));
  }

  override onLoad(): void {
    this.listen(this.node, 'capture-start', this.#touchStart);
    this.listen(this.node, 'capture-move', this.#watch);
    this.listen(this.node, 'touch-move', this.#drag);
    this.listen(this.node, 'touch-end', this.#release);
    this.listen(this.node, 'touch-cancel', this.#release);
    this.listen(this.node, 'resized', this.refresh);
    this.listen(this.content, 'resized', this.refresh);
    this.refresh();
  }

  override onDisable(): void {
    this.#finger = null;
    this.stop();
  }

  override update(seconds: number): void {
    this.#sinceMove += seconds;
    if (!this.#moving || this.#finger !== null) return;
    const wanted = Math.min(this.maxOffset, Math.max(0, this.#offset));
    if (this.#offset !== wanted) {
      const rest = (this.#offset - wanted) * 0.5 ** (seconds / 0.06);
      this.#speed = 0;
      this.#place(Math.abs(rest) < 0.5 ? wanted : wanted + rest);
    } else if (Math.abs(this.#speed) > REST) {
      this.#place(this.#limit(this.#offset + this.#speed * seconds));
      this.#speed *= (1 - this.brake) ** (seconds * 2);
    } else this.stop();
  }

  /** Ends a fling where it is. */
  stop(): void {
    this.#speed = 0;
    if (!this.#moving) return;
    this.#moving = false;
    this.node.emit('scroll-ended');
  }

  async scrollTo(offset: number, seconds = 0, easing: Easing = 'quadOut'): Promise<void> {
    this.stop();
    if (seconds > 0)
      await this.tween(this as { offset: number })
        .to(seconds, { offset }, easing)
        .run();
    else this.offset = offset;
  }

  /** Puts the content right again after the sizes have changed. */
  refresh(): void {
    if (this.#finger === null) this.offset = this.#offset;
  }

  #touchStart(touch: TouchEvent): void {
    if (this.#finger !== null) return;
    // The finger that stops a fling must not also press what it lands on.
    if (this.#moving) {
      this.stop();
      this.#hold(touch);
    }
  }

  #watch(touch: TouchEvent): void {
    if (this.#finger !== null || touch.target === this.node) return;
    if (this.#wants(touch)) this.#hold(touch);
  }

  #wants(touch: TouchEvent): boolean {
    const [along, across] = this.#split(touch.x - touch.startX, touch.y - touch.startY);
    return (
      Math.abs(along) > SLOP && Math.abs(along) >= Math.abs(across) && (this.elastic || this.maxOffset > 0)
    );
  }

  #hold(touch: TouchEvent): void {
    this.#finger = touch.id;
    this.#moving = true;
    this.#speed = 0;
    touch.giveTo(this.node);
  }

  #drag(touch: TouchEvent): void {
    if (this.#finger === null && this.#wants(touch)) this.#hold(touch);
    if (touch.id !== this.#finger) return;
    const [along] = this.#split(touch.dx, touch.dy);
    const outside = this.#offset < 0 || this.#offset > this.maxOffset;
    this.#place(this.#limit(this.#offset + along * (outside ? 0.4 : 1)));
    const speed = along / Math.max(this.#sinceMove, 1 / 120);
    this.#speed = this.#speed * 0.4 + speed * 0.6;
    this.#sinceMove = 0;
  }

  #release(touch: TouchEvent): void {
    if (touch.id !== this.#finger) return;
    this.#finger = null;
    // A finger that rested before it left throws nothing.
    if (!this.inertia || this.#sinceMove > 0.1) this.#speed = 0;
  }

  /** Finger moves along and across the scrolling direction; up and left scroll on. */
  #split(x: number, y: number): [number, number] {
    return this.horizontal ? [-x, y] : [y, x];
  }

  #limit(offset: number): number {
    return this.elastic ? offset : Math.min(this.maxOffset, Math.max(0, offset));
  }

  #place(offset: number): void {
    const { content, node } = this;
    const moved = offset !== this.#offset;
    this.#offset = offset;
    if (this.horizontal) {
      content.x = node.box.x - offset + content.anchorX * content.width * content.scaleX;
    } else {
      const top = node.box.y + node.height;
      content.y = top + offset - (1 - content.anchorY) * content.height * content.scaleY;
    }
    if (moved) this.node.emit('scrolled', offset);
  }
}
