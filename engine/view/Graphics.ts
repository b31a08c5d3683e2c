import { arc, ellipse, isInside, type Outline, rectangle } from './outlines';
import { View } from './View';

/** One colour, or several in equal steps from top to bottom or, with `across`, from left to right. */
export type Paint = string | readonly string[] | { readonly across: readonly string[] };

export interface PaintedShape {
  readonly outline: Outline;
  readonly closed: boolean;
  readonly paint: Paint;
  readonly opacity: number;
  /** How wide its line is; 0 for a filled shape. */
  readonly lineWidth: number;
}

/**
 * Simple shapes, drawn with a pen: `pen.clear().circle(0, 0, 20).fill('#fff', 128).stroke('#000', 2)`.
 * `fill` and `stroke` paint the shapes named since the last `clear` or painting. Opacity is 0 to 255.
 */
export class Graphics extends View {
  readonly shapes: PaintedShape[] = [];
  /** Draws it, now and again whenever its node gets another size. */
  draw: ((pen: Graphics) => void) | null = null;
  /** False leaves edges hard, for see-through shapes that meet: their smoothed edges would show as seams. */
  smooth = true;

  #path: { outline: Outline; closed: boolean }[] = [];
  #painted = false;

  override onLoad(): void {
    if (!this.draw) return;
    this.listen(this.node, 'resized', this.#redraw);
    this.#redraw();
  }

  clear(): this {
    this.shapes.length = 0;
    this.#path = [];
    this.changed('shapes');
    return this;
  }

  /** Its node's own box; a large radius makes a pill. */
  box(radius = 0): this {
    return this.#add(rectangle(this.node.box, radius));
  }

  rect(x: number, y: number, width: number, height: number, radius = 0): this {
    return this.#add(rectangle({ x, y, width, height }, radius));
  }

  circle(x: number, y: number, radius: number): this {
    return this.ellipse(x, y, radius, radius);
  }

  ellipse(x: number, y: number, radiusX: number, radiusY: number): this {
    return this.#add(ellipse(x, y, radiusX, radiusY));
  }

  /** A closed shape from its corners: x, y, x, y, … */
  polygon(...corners: number[]): this {
    return this.#add(corners);
  }

  /** An open line through these points; its ends are round. */
  line(...points: number[]): this {
    return this.#add(points, false);
  }

  /** An open line along a circle, counter-clockwise when the angle grows. */
  arc(x: number, y: number, radius: number, fromAngle: number, toAngle: number): this {
    return this.#add(arc(x, y, radius, radius, fromAngle, toAngle), false);
  }

  fill(paint: Paint, opacity = 255): this {
    return this.#paint(paint, opacity, 0);
  }

  stroke(paint: Paint, lineWidth = 1, opacity = 255): this {
    return this.#paint(paint, opacity, lineWidth);
  }

  /** Whether a point of the node's space lies in one of the filled shapes. */
  contains(x: number, y: number): boolean {
    return this.shapes.some(({ lineWidth, outline }) => lineWidth === 0 && isInside(outline, x, y));
  }

  #add(outline: Outline, closed = true): this {
    if (this.#painted) this.#path = [];
    this.#painted = false;
    this.#path.push({ outline, closed });
    return this;
  }

  #paint(paint: Paint, opacity: number, lineWidth: number): this {
    this.#painted = true;
    for (const { outline, closed } of this.#path)
      this.shapes.push({ outline, closed, paint, opacity, lineWidth });
    this.changed('shapes');
    return this;
  }

  #redraw(): void {
    this.clear();
    this.draw?.(this);
  }
}
