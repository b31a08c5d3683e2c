import type { Rect } from '#engine/scene/geometry';

/** The corners of a shape, as x, y, x, y, … */
export type Outline = readonly number[];

export function rectangle({ x, y, width, height }: Rect, radius = 0): Outline {
  const r = Math.min(radius, width / 2, height / 2);
  const [right, top] = [x + width, y + height];
  if (r <= 0) return [x, y, right, y, right, top, x, top];
  return [
    ...arc(x + r, y + r, r, r, 180, 270),
    ...arc(right - r, y + r, r, r, 270, 360),
    ...arc(right - r, top - r, r, r, 0, 90),
    ...arc(x + r, top - r, r, r, 90, 180),
  ];
}

export function ellipse(x: number, y: number, radiusX: number, radiusY: number): Outline {
  return arc(x, y, radiusX, radiusY, 0, 360).slice(0, -2);
}

/** From one angle to the other, counter-clockwise when it grows. */
export function arc(
  x: number,
  y: number,
  radiusX: number,
  radiusY: number,
  from: number,
  to: number,
): number[] {
  // Keeps the corners within a tenth of a unit of the true curve.
  const steps = Math.max(
    2,
    Math.ceil((Math.abs(to - from) / 360) * 8 * Math.sqrt(Math.max(radiusX, radiusY))),
  );
  const points: number[] = [];
  for (let i = 0; i <= steps; i++) {
    const angle = ((from + ((to - from) * i) / steps) * Math.PI) / 180;
    points.push(x + radiusX * Math.cos(angle), y + radiusY * Math.sin(angle));
  }
  return points;
}

/** Whether a point lies inside a closed outline. */
export function isInside(outline: Outline, x: number, y: number): boolean {
  let inside = false;
  let [lastX, lastY] = outline.slice(-2) as [number, number];
  for (let i = 0; i < outline.length; i += 2) {
    const [atX, atY] = [outline[i] as number, outline[i + 1] as number];
    if (atY > y !== lastY > y && x < atX + ((y - atY) * (lastX - atX)) / (lastY - atY)) inside = !inside;
    [lastX, lastY] = [atX, atY];
  }
  return inside;
}
