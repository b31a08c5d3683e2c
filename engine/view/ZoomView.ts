import { onPanAndPinch } from '#engine/input/onPanAndPinch';
import type { WheelTurn } from '#engine/input/WheelTurn';
import { Component } from '#engine/scene/Component';
import type { Point } from '#engine/scene/geometry';
import type { Node } from '#engine/scene/Node';

const WHEEL_STEP = 1.12;
/** A place in the content counts from its middle, in shares of its size. */
const MIDDLE: Point = { x: 0, y: 0 };

/**
 * Lets fingers and the mouse pan and zoom the child "Content" behind its node's box; both are anchored at their
 * middle. The content's edges never come inside the box, and where it is smaller than the box it stays centred.
 */
export class ZoomView extends Component {
  minZoom = 1;
  maxZoom = 4;
  /** A finger that has moved less than this may still mean a tap. */
  slop = 10;
  /** What stays in its place while it zooms: the point between the fingers, or the content's middle. */
  focus: 'fingers' | 'middle' = 'fingers';
  /** Whether a finger or the wheel counts at this world point. */
  accepts: (at: Point) => boolean = () => true;
  /** Makes the content as large as a zoom says; it may set its size in place of its scale. */
  enlarge: (content: Node, zoom: number) => void = (content, zoom) => content.setScale(zoom, zoom);
  /** The last finger has left. If the whole gesture was one tap, this is its world point. */
  onEnd: (tap: Point | null) => void = () => {};

  #zoom = 1;
  #content: Node | null = null;

  get content(): Node {
    this.#content ??= this.node.find('Content');
    if (!this.#content) throw new Error(`The zoom view "${this.node.name}" has no node "Content"`);
    return this.#content;
  }

  set content(content: Node) {
    this.#content = content;
  }

  get zoom(): number {
    return this.#zoom;
  }

  /** Zooms about the middle of the box. */
  set zoom(zoom: number) {
    this.#show(zoom, this.#placeAt(MIDDLE), MIDDLE);
  }

  override onLoad(): void {
    let start = { zoom: 1, place: MIDDLE };
    const view = this;
    onPanAndPinch(this, {
      get slop() {
        return view.slop;
      },
      accepts: (at) => this.accepts(at),
      pan: ({ x, y }) => this.#moveTo(this.content.x + x, this.content.y + y),
      beginPinch: (middle) => {
        start = { zoom: this.#zoom, place: this.#placeAt(middle) };
      },
      pinch: (ratio, middle) => this.#zoomAt(start.zoom * ratio, start.place, middle),
      end: (tap) => this.onEnd(tap),
    });
    this.listen(this.node, 'wheel', this.#wheel);
    for (const node of [this.node, this.content]) this.listen(node, 'resized', this.#keepInside);
    this.refresh();
  }

  /** Enlarges the content anew, after what `enlarge` depends on has changed. */
  refresh(): void {
    this.#show(this.#zoom, MIDDLE, this.#position);
  }

  get #position(): Point {
    return { x: this.content.x, y: this.content.y };
  }

  get #size(): [width: number, height: number] {
    const { width, height, scaleX, scaleY } = this.content;
    return [Math.max(1, width * scaleX), Math.max(1, height * scaleY)];
  }

  #placeAt({ x, y }: Point): Point {
    const [width, height] = this.#size;
    return { x: (x - this.content.x) / width, y: (y - this.content.y) / height };
  }

  #wheel(turn: WheelTurn): void {
    if (!this.enabled || turn.dy === 0 || !this.accepts(turn)) return;
    turn.stop();
    const at = this.node.toLocal(turn.x, turn.y);
    this.#zoomAt(this.#zoom * WHEEL_STEP ** -Math.sign(turn.dy), this.#placeAt(at), at);
  }

  #zoomAt(zoom: number, place: Point, at: Point): void {
    if (this.focus === 'fingers') this.#show(zoom, place, at);
    else this.#show(zoom, MIDDLE, this.#position);
  }

  /** Zooms, and brings a place of the content to a point of the box, as far as the edges allow. */
  #show(zoom: number, place: Point, at: Point): void {
    this.#zoom = Math.min(this.maxZoom, Math.max(this.minZoom, zoom));
    this.enlarge(this.content, this.#zoom);
    const [width, height] = this.#size;
    this.#moveTo(at.x - place.x * width, at.y - place.y * height);
  }

  #keepInside(): void {
    this.#moveTo(this.content.x, this.content.y);
  }

  #moveTo(x: number, y: number): void {
    const [width, height] = this.#size;
    this.content.setPosition(within(x, width - this.node.width), within(y, height - this.node.height));
  }
}

/** Keeps an offset from the middle within what the content has to spare. */
function within(offset: number, spare: number): number {
  return spare > 0 ? Math.min(spare / 2, Math.max(-spare / 2, offset)) : 0;
}
