import type { Point, Rect } from '#engine/scene/geometry';
import type { GuideHighlightStyle } from '#games/garden/tasks/guides/GuideStep';
import { cornersOf, diamondIn, type GuideTargetRect, getAnchorPosition } from './GuideGeometry';

/** The outline of the hole in a guide's dim, and the outlines inside it of which its soft edge is made. */

const TINY = 0.0001;
const ARC_SEGMENTS = { circle: 12, roundedRect: 10 };

/**
 * The hole's edge in four pieces, one for each corner of its box, clockwise from the upper left. Dim, soft edge and
 * border are all made of these points, so that no sliver of light shows between them.
 */
export function holeQuarters(
  { localRect: rect, localPolygon }: GuideTargetRect,
  style: GuideHighlightStyle,
): Point[][] {
  const { shape, cornerRadius = 16 } = style;
  const tips = shape === 'diamond' ? diamondIn(rect) : shape === 'parallelogram' && localPolygon;
  if (tips) return tips.map((tip, i) => [tips.at(i - 1)!, tip]);
  if (shape === 'circle') return arcs(rect, rect.width / 2, rect.height / 2, ARC_SEGMENTS.circle);
  const radius = shape === 'roundedRect' ? Math.min(cornerRadius, rect.width / 2, rect.height / 2) : 0;
  if (radius > 0) return arcs(rect, radius, radius, ARC_SEGMENTS.roundedRect);
  return cornersOf(rect).map((corner) => [corner]);
}

/** The pieces as one clockwise outline, without the points that two of them share. */
export function joined(quarters: readonly Point[][]): Point[] {
  const points = quarters.flat();
  return points.filter((point, i) => distance(point, points.at(i - 1)!) > TINY);
}

/** A clockwise outline with each edge moved inwards. */
export function inset(outline: readonly Point[], depth: number): Point[] {
  const normals = outline.map((from, i) => {
    const to = outline[(i + 1) % outline.length]!;
    const length = distance(from, to);
    return { x: (to.y - from.y) / length, y: (from.x - to.x) / length };
  });
  return outline.map(({ x, y }, i) => {
    const [a, b] = [normals.at(i - 1)!, normals[i]!];
    // Where the two moved edges meet.
    const mitre = depth / Math.max(TINY, 1 + a.x * b.x + a.y * b.y);
    return { x: x + (a.x + b.x) * mitre, y: y + (a.y + b.y) * mitre };
  });
}

/** Each corner as a curve of `segments` + 1 points, also where the radius is 0. */
export function rounded(outline: readonly Point[], radius: number, segments: number): Point[] {
  return outline.flatMap((corner, i) => {
    const neighbours = [outline.at(i - 1)!, outline[(i + 1) % outline.length]!];
    const cut = Math.min(radius, ...neighbours.map((other) => distance(corner, other) / 2));
    const [from, to] = neighbours.map((other) =>
      between(corner, other, cut / (distance(corner, other) || 1)),
    );
    return Array.from({ length: segments + 1 }, (_, step) => {
      const t = step / segments;
      return between(between(from!, corner, t), between(corner, to!, t), t);
    });
  });
}

function arcs(rect: Rect, radiusX: number, radiusY: number, segments: number): Point[][] {
  const middle = getAnchorPosition(rect);
  return cornersOf(rect).map((corner, quarter) => {
    const x = corner.x + Math.sign(middle.x - corner.x) * radiusX;
    const y = corner.y + Math.sign(middle.y - corner.y) * radiusY;
    return Array.from({ length: segments + 1 }, (_, step) => {
      const angle = Math.PI - ((quarter + step / segments) * Math.PI) / 2;
      return { x: x + radiusX * Math.cos(angle), y: y + radiusY * Math.sin(angle) };
    });
  });
}

const distance = (a: Point, b: Point) => Math.hypot(a.x - b.x, a.y - b.y);

const between = (a: Point, b: Point, share: number): Point => ({
  x: a.x + (b.x - a.x) * share,
  y: a.y + (b.y - a.y) * share,
});
