/*
 * Plays a decoded movie on a 2D canvas, paced by the clock instead of by counting callbacks. A
 * movie has to be mounted first, which also sizes the canvas; starting then runs an
 * animation-frame loop that redraws the whole canvas whenever the frame number changes. That
 * number is shared state: the drawing methods read it to pick each layer's frame, and a caller can
 * compare it to learn that the canvas has changed. Layers with a matte take a detour over two
 * spare canvases.
 */
import type { Movie } from './movieWorker';
import type { MovieColor, MovieFrame, MovieLayer, MovieMatrix, MovieShape } from './readMovie';
import type { SvgaPlayer } from './SvgaFacility';

/**
 * Indexed by the number in the file, so the order matters: 1 gives round. A number outside the
 * list falls back to the first entry where it is used.
 */
const LINE_CAPS = ['butt', 'round', 'square'] as const;
const LINE_JOINS = ['miter', 'round', 'bevel'] as const;

/** Draws an SVGA movie on a 2D canvas, round and round. */
export class MoviePlayer implements SvgaPlayer {
  currentFrame = 0;
  private readonly _canvas: HTMLCanvasElement;
  private readonly _pen: CanvasRenderingContext2D;
  private _movie: Movie | null = null;
  private _request = 0;
  /** For a layer and its matte. */
  private _spares: [CanvasRenderingContext2D, CanvasRenderingContext2D] | undefined;

  constructor(canvas: HTMLCanvasElement) {
    this._canvas = canvas;
    this._pen = penOf(canvas);
  }

  async mount(movie: object): Promise<void> {
    this._movie = movie as Movie;
    const { width, height } = this._movie.params;
    Object.assign(this._canvas, { width, height });
  }

  start(): void {
    if (!this._movie) return;
    // Without this a second start would leave two loops running, and stop could cancel only the
    // one that asked last.
    cancelAnimationFrame(this._request);
    const { fps, frames } = this._movie.params;
    const startedAt = performance.now();
    const play = () => {
      this._request = requestAnimationFrame(play);
      // Taken from the elapsed time, so a slow display skips frames and keeps the speed. At 20 fps
      // and 40 frames, 2.5 seconds give 50 % 40 = 10.
      const frame = Math.floor(((performance.now() - startedAt) / 1000) * fps) % frames;
      if (frame !== this.currentFrame) this._draw(frame);
    };
    // The loop draws only on a change, and the current frame may already be 0, so the first
    // picture has to be drawn here.
    this._draw(0);
    play();
  }

  stop(): void {
    cancelAnimationFrame(this._request);
    this.currentFrame = 0;
    this.clear();
  }

  clear(): void {
    this._pen.clearRect(0, 0, this._canvas.width, this._canvas.height);
  }

  destroy(): void {
    // The loop must end before the movie goes, since drawing relies on having one.
    this.stop();
    this._movie = null;
  }

  private _draw(index: number): void {
    this.currentFrame = index;
    this.clear();
    for (const layer of this._movie!.layers) {
      // Cut out on a canvas apart, because masking on the main one would also erase the layers
      // below.
      if (layer.matte) this._pen.drawImage(this._cutOut(layer, layer.matte), 0, 0);
      else this._drawLayer(this._pen, layer);
    }
  }

  private _drawLayer(pen: CanvasRenderingContext2D, { image, frames }: MovieLayer): void {
    // A layer may have fewer frames than the movie; past its end it isn't drawn.
    const frame = frames[this.currentFrame];
    if (frame && frame.alpha > 0) drawFrame(pen, frame, this._movie!.images.get(image));
  }

  /** The layer as far as its matte is opaque. */
  private _cutOut(layer: MovieLayer, matte: MovieLayer): HTMLCanvasElement {
    this._spares ??= [penOf(document.createElement('canvas')), penOf(document.createElement('canvas'))];
    const [result, mask] = this._spares;
    // To be given a size clears a canvas.
    for (const { canvas } of this._spares)
      Object.assign(canvas, { width: this._canvas.width, height: this._canvas.height });
    this._drawLayer(result, layer);
    this._drawLayer(mask, matte);
    // Keeps the layer only where the mask has been painted. The mode stays set until the next call
    // resizes the canvas, which resets it.
    result.globalCompositeOperation = 'destination-in';
    result.drawImage(mask.canvas, 0, 0);
    return result.canvas;
  }
}

const penOf = (canvas: HTMLCanvasElement) => canvas.getContext('2d') as CanvasRenderingContext2D;

function drawFrame(pen: CanvasRenderingContext2D, frame: MovieFrame, image: ImageBitmap | undefined): void {
  const { alpha, size, transform, clipPath, shapes } = frame;
  pen.save();
  pen.globalAlpha = alpha;
  turn(pen, transform);
  // Clips after the transform, so the path is in the layer's own coordinates and limits both
  // picture and shapes.
  if (clipPath) pen.clip(new Path2D(clipPath));
  if (image) pen.drawImage(image, 0, 0, size.width, size.height);
  for (const shape of shapes) drawShape(pen, shape);
  pen.restore();
}

function drawShape(pen: CanvasRenderingContext2D, shape: MovieShape): void {
  const { style, transform } = shape;
  if (!style) return;
  const path = pathOf(shape);
  pen.save();
  // Adds to the layer's transform, which is still in force.
  turn(pen, transform);
  if (style.fill) {
    pen.fillStyle = cssColor(style.fill);
    pen.fill(path);
  }
  if (style.stroke && style.strokeWidth > 0) {
    pen.strokeStyle = cssColor(style.stroke);
    pen.lineWidth = style.strokeWidth;
    pen.lineCap = LINE_CAPS[style.lineCap] ?? 'butt';
    pen.lineJoin = LINE_JOINS[style.lineJoin] ?? 'miter';
    // The canvas ignores a limit of zero.
    pen.miterLimit = style.miterLimit;
    if (style.dash > 0 || style.gap > 0) pen.setLineDash([style.dash, style.gap]);
    pen.lineDashOffset = style.dashOffset;
    pen.stroke(path);
  }
  pen.restore();
}

function pathOf({ outline, rect, ellipse }: MovieShape): Path2D {
  if (outline) return new Path2D(outline.d);
  const path = new Path2D();
  if (ellipse) path.ellipse(ellipse.x, ellipse.y, ellipse.radiusX, ellipse.radiusY, 0, 0, 2 * Math.PI);
  if (rect) {
    const { x, y, width, height } = rect;
    // Keeps the corners from overlapping: a 100 by 40 rectangle with radius 30 gets 20.
    const radius = Math.min(rect.radius, width / 2, height / 2);
    path.moveTo(x + radius, y);
    path.arcTo(x + width, y, x + width, y + height, radius);
    path.arcTo(x + width, y + height, x, y + height, radius);
    path.arcTo(x, y + height, x, y, radius);
    path.arcTo(x, y, x + width, y, radius);
    path.closePath();
  }
  return path;
}

function turn(pen: CanvasRenderingContext2D, matrix: MovieMatrix | undefined): void {
  if (matrix) pen.transform(matrix.a, matrix.b, matrix.c, matrix.d, matrix.tx, matrix.ty);
}

/**
 * Red, green and blue are fractions of one: 0.5 becomes 50%.
 */
const cssColor = ({ r, g, b, a }: MovieColor): string => `rgb(${r * 100}% ${g * 100}% ${b * 100}% / ${a})`;
