import { onDrag } from '#engine/input/onDrag';
import type { WheelTurn } from '#engine/input/WheelTurn';
import { Component } from '#engine/scene/Component';
import type { Point } from '#engine/scene/geometry';
import type { Node } from '#engine/scene/Node';
import type { Easing } from '#engine/tween/easing';
import { stopTweens } from '#engine/tween/tweens';

/** Slower than this (units a second), a fling has ended. */
const REST = 20;
/** Slower than this, it seems to stand, and a finger means what it lands on. */
const CREEP = 120;

/**
 * Lets a finger or the mouse wheel move the child "Content" behind its node's box. A drag takes the touch from
 * whatever is under the finger. `offset` counts from the top (or the left). Tells its node's listeners "scrolled"
 * and "scroll-ended".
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
  #isHeld = false;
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
    this.#place(this.#inside(offset));
  }

  override onLoad(): void {
    onDrag(this, {
      // The finger that stops a fling must not also press what it lands on.
      catches: () => this.#moving && Math.abs(this.#speed) > CREEP,
      claims: (way) => this.#wants(way),
      begin: () => this.#hold(),
      move: (step) => this.#drag(step),
      end: () => this.#release(),
    });
    this.listen(this.node, 'wheel', this.#wheel);
    this.listen(this.node, 'resized', this.refresh);
    this.listen(this.content, 'resized', this.refresh);
    this.refresh();
  }

  override onDisable(): void {
    this.#isHeld = false;
    this.#endFling();
  }

  override update(seconds: number): void {
    this.#sinceMove += seconds;
    if (!this.#moving || this.#isHeld) return;
    const wanted = this.#inside(this.#offset);
    if (this.#offset !== wanted) {
      const rest = (this.#offset - wanted) * 0.5 ** (seconds / 0.06);
      this.#speed = 0;
      this.#place(Math.abs(rest) < 0.5 ? wanted : wanted + rest);
    } else if (Math.abs(this.#speed) > REST) {
      const ahead = this.#offset + this.#speed * seconds;
      const reached = this.#limit(ahead);
      this.#speed *= reached === ahead ? (1 - this.brake) ** (seconds * 2) : 0;
      this.#place(reached);
    } else this.#endFling();
  }

  /** Ends a fling or a `scrollTo` where it is. */
  stop(): void {
    stopTweens(this);
    this.#endFling();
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
    if (!this.#isHeld) this.offset = this.#offset;
  }

  #endFling(): void {
    this.#speed = 0;
    if (!this.#moving || this.#isHeld) return;
    this.#moving = false;
    this.node.emit('scroll-ended');
  }

  #wants(way: Point): boolean {
    const [along, across] = this.#split(way);
    return Math.abs(along) >= Math.abs(across) && (this.elastic || this.maxOffset > 0);
  }

  #hold(): void {
    this.#isHeld = true;
    this.stop();
    this.#moving = true;
    this.#sinceMove = 1 / 60;
  }

  #drag(step: Point): void {
    const [along] = this.#split(step);
    const outside = this.#offset < 0 || this.#offset > this.maxOffset;
    this.#place(this.#limit(this.#offset + along * (outside ? 0.4 : 1)));
    const speed = along / Math.max(this.#sinceMove, 1 / 120);
    this.#speed = this.#speed * 0.4 + speed * 0.6;
    this.#sinceMove = 0;
  }

  #release(): void {
    this.#isHeld = false;
    // A finger that rested before it left throws nothing.
    if (!this.inertia || this.#sinceMove > 0.1) this.#speed = 0;
  }

  #wheel({ dx, dy, stop }: WheelTurn): void {
    if (!this.enabled || this.#isHeld) return;
    const { x, y } = this.node.toWorld();
    const [along, across] = this.#split(this.node.toLocal(x + dx, y + dy));
    // Most wheels only turn up and down, and must move a strip all the same.
    const way = this.horizontal && Math.abs(across) > Math.abs(along) ? across : along;
    const offset = this.#inside(this.#offset + way);
    if (offset === this.#offset) return;
    stop();
    this.stop();
    this.#place(offset);
    this.node.emit('scroll-ended');
  }

  /** Finger moves along and across the scrolling direction; up and left scroll on. */
  #split({ x, y }: Point): [number, number] {
    return this.horizontal ? [-x, y] : [y, x];
  }

  #limit(offset: number): number {
    return this.elastic ? offset : this.#inside(offset);
  }

  #inside(offset: number): number {
    return Math.min(this.maxOffset, Math.max(0, offset));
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
