import { EventTarget } from './EventTarget';
import type { Rect } from './geometry';

/**
 * How much of the game can be seen. The design size always fits, so one direction shows more than it.
 * Everything here is in design units, except the canvas and its pixel ratio.
 */
export class Screen extends EventTarget<{ resize: [] }> {
  designWidth: number;
  designHeight: number;
  canvasWidth: number;
  canvasHeight: number;
  /** Physical pixels per canvas pixel. */
  pixelRatio = 1;
  /** What no notch or round corner covers, from the lower left. */
  safeArea: Rect;

  constructor(designWidth: number, designHeight: number) {
    super();
    this.designWidth = designWidth;
    this.designHeight = designHeight;
    this.canvasWidth = designWidth;
    this.canvasHeight = designHeight;
    this.safeArea = { x: 0, y: 0, width: designWidth, height: designHeight };
  }

  /** Canvas pixels per design unit. */
  get scale(): number {
    return Math.min(this.canvasWidth / this.designWidth, this.canvasHeight / this.designHeight);
  }

  get width(): number {
    return this.canvasWidth / this.scale;
  }

  get height(): number {
    return this.canvasHeight / this.scale;
  }

  setDesignSize(width: number, height: number): void {
    const before = this.scale;
    this.designWidth = width;
    this.designHeight = height;
    // The same part of the canvas stays covered.
    for (const side of ['x', 'y', 'width', 'height'] as const) this.safeArea[side] *= before / this.scale;
    this.emit('resize');
  }

  /** Takes a new canvas size, and the canvas pixels that are covered at its top, right, bottom and left. */
  resize(
    width: number,
    height: number,
    pixelRatio = 1,
    covered: [number, number, number, number] = [0, 0, 0, 0],
  ) {
    this.canvasWidth = width;
    this.canvasHeight = height;
    this.pixelRatio = pixelRatio;
    const [top, right, bottom, left] = covered.map((pixels) => pixels / this.scale) as [
      number,
      number,
      number,
      number,
    ];
    this.safeArea = {
      x: left,
      y: bottom,
      width: this.width - left - right,
      height: this.height - top - bottom,
    };
    this.emit('resize');
  }
}
