import { ViewContainer } from 'pixi.js';
import type { Rect } from '#engine/scene/geometry';
import { Piece } from './Piece';
import type { Shape } from './Shape';

const isSame = (scale: number, other: number) => Math.abs(scale - other) <= scale * 1e-4;

/** A display object that shows a list of shapes. They are made when it is first seen, for the scale it has then. */
export abstract class BatchView extends ViewContainer {
  override readonly renderPipeId = 'shapes';
  /** Whether it stands in the batch: what is off the screen doesn't. */
  override batched = false;
  readonly pieces: Piece[] = [];
  /** Whether it shows something that was made for another scale than it has now. */
  isBlurred = false;
  /** The scale for which its look was made. */
  #scale = 1;
  /** The scale that it has now, had a frame ago, and had when it last stood still. */
  #lastScale = 0;
  #scaleBefore = 0;
  #restScale = 0;
  #stale = true;
  #painted = false;
  #mindsScale = false;

  constructor() {
    super({});
    this.allowChildren = true;
  }

  /** The rectangle outside which it shows nothing, or null when that isn't known. */
  abstract get reach(): Rect | null;

  /** What it shows at so many screen pixels per unit. */
  protected abstract look(scale: number): Shape[];

  /** To be called when what `look` draws has changed. */
  changed(): void {
    this.#stale = true;
    this.onViewUpdate();
  }

  /**
   * Brings its pieces up to date, given the screen's pixels per unit of the world. Says whether they still fit
   * where they stand in the batch.
   */
  refresh(pixels: number): boolean {
    // Most of what moves is plain pictures, which look the same at any scale.
    if (!this.#stale && !this.#mindsScale) return true;
    const { a, b } = this.groupTransform;
    const scale = pixels * Math.sqrt(a * a + b * b);
    // What is still growing is painted at full size, so that it needn't be painted in every frame.
    const wanted = isSame(scale, this.#restScale) ? scale : Math.max(scale, pixels);
    const isFar = wanted > this.#scale * 1.5 || wanted < this.#scale / 2;
    const fits = this.#stale || isFar ? this.#remake(wanted) : true;
    this.#lastScale = scale;
    this.isBlurred = this.#mindsScale && !isSame(scale, this.#scale);
    const isOnPixels = this.#painted && b === 0 && !this.isBlurred;
    for (const piece of this.pieces) piece.roundPixels = isOnPixels ? 1 : 0;
    return fits;
  }

  /**
   * To be called after each frame that shows it blurred. Once its scale has stopped changing, it has itself
   * painted for exactly that. Says whether that is settled.
   */
  sharpenAtRest(): boolean {
    const isAtRest = isSame(this.#lastScale, this.#scaleBefore);
    this.#scaleBefore = this.#lastScale;
    if (isAtRest && this.isBlurred) {
      this.#restScale = this.#lastScale;
      this.changed();
    }
    return isAtRest;
  }

  #remake(scale: number): boolean {
    this.#stale = false;
    this.#scale = scale;
    const shapes = this.look(scale);
    this.#painted = shapes.some((shape) => shape.madeForScale === 'painted');
    this.#mindsScale = shapes.some((shape) => shape.madeForScale);
    let fits = shapes.length === this.pieces.length;
    this.pieces.length = Math.min(this.pieces.length, shapes.length);
    shapes.forEach((shape, i) => {
      this.pieces[i] ??= new Piece(this);
      if (!this.pieces[i].show(shape)) fits = false;
    });
    return fits;
  }

  protected override updateBounds(): void {
    const { x, y, width, height } = this.reach ?? { x: 0, y: 0, width: 0, height: 0 };
    this._bounds.set(x, y, x + width, y + height);
  }
}
