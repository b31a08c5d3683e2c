import { earcut } from 'pixi.js';
import type { Point } from '#engine/scene/geometry';
import type { Graphics, Paint } from '#engine/view/Graphics';
import type { Outline } from '#engine/view/outlines';
import type { Easel } from './Easel';
import { rampOf } from './ramps';
import type { Shape } from './Shape';
import { tintOf } from './tint';

/** The triangles of one or more shapes. */
interface Mesh {
  positions: number[];
  uvs: number[];
  indices: number[];
}

/** How many corners make a quarter of a line's round end. */
const END_STEPS = 4;
/** Keeps the tip of a very sharp corner from shooting out. */
const SHARPEST = 0.25;

interface Corner {
  x: number;
  y: number;
  /** Where the edge goes when it is moved outwards (or to the right of a line) by one unit. */
  outX: number;
  outY: number;
}

/** Says how far along its colours a point lies, from 0 to 1. */
type Along = (x: number, y: number) => number;

/**
 * Turns a drawing into triangles. The outermost pixel of a shape fades away, which makes its edge smooth at the
 * price of a few triangles. Neighbours in the same paint become one shape.
 */
export function drawnShapes({ shapes, smooth }: Graphics, { scale }: Easel): Shape[] {
  const drawn: (Shape & { form: Mesh })[] = [];
  const soft = smooth ? 0.5 / scale : 0;
  let last = { paint: '' as Paint, opacity: 0 };
  for (const { outline, closed, paint, opacity, lineWidth } of shapes) {
    // A line thinner than a pixel is drawn a pixel wide, but weaker.
    const strength = (opacity / 255) * (lineWidth > 0 ? Math.min(1, lineWidth * scale) : 1);
    if (last.paint !== paint || last.opacity !== strength) {
      const tint = tintOf(typeof paint === 'string' ? paint : '#ffffff', strength);
      drawn.push({ texture: rampOf(paint), form: emptyMesh(), tint, madeForScale: 'edges' });
      last = { paint, opacity: strength };
    }
    const mesh = (drawn.at(-1) as (typeof drawn)[number]).form;
    const along = alongOf(outline, paint);
    if (lineWidth > 0) addLine(mesh, outline, closed, lineWidth / 2, soft, along);
    else addFilled(mesh, outline, soft, along);
  }
  return drawn;
}

/** A filled shape with hard edges, as a stencil needs it. */
export function stencilShape(outlines: readonly Outline[]): Shape {
  const mesh = emptyMesh();
  for (const outline of outlines) addFilled(mesh, outline, 0, () => 0.5);
  return { texture: rampOf('#ffffff'), form: mesh };
}

const emptyMesh = (): Mesh => ({ positions: [], uvs: [], indices: [] });

/** Adds a point and returns its number. The left half of every paint's texture is clear. */
function addPoint(mesh: Mesh, x: number, y: number, isClear: boolean, along: Along): number {
  mesh.positions.push(x, y);
  mesh.uvs.push(isClear ? 0.25 : 0.75, along(x, y));
  return mesh.positions.length / 2 - 1;
}

function addQuad({ indices }: Mesh, a: number, b: number, c: number, d: number): void {
  indices.push(a, b, c, a, c, d);
}

function addFilled(mesh: Mesh, outline: Outline, soft: number, along: Along): void {
  const corners = cornersOf(outline, true);
  if (corners.length < 3) return;
  const isSoft = soft > 0 && !isUprightBox(corners);
  const inset = isSoft ? soft : 0;
  const inner = corners.map(({ x, y, outX, outY }) =>
    addPoint(mesh, x - outX * inset, y - outY * inset, false, along),
  );
  const at = (i: number) => inner[i] as number;
  if (isConvex(corners)) for (let i = 2; i < inner.length; i++) mesh.indices.push(at(0), at(i - 1), at(i));
  else mesh.indices.push(...earcut(corners.flatMap(({ x, y }) => [x, y])).map(at));
  if (!isSoft) return;
  const outer = corners.map(({ x, y, outX, outY }) =>
    addPoint(mesh, x + outX * soft, y + outY * soft, true, along),
  );
  joinRings(mesh, inner, outer, true);
}

function addLine(
  mesh: Mesh,
  outline: Outline,
  closed: boolean,
  half: number,
  soft: number,
  along: Along,
): void {
  const corners = cornersOf(outline, closed);
  const [first, last] = [corners[0], corners.at(-1)];
  if (!first || !last || corners.length < 2) return;
  const sections = corners.map((corner) => ({ ...corner, half }));
  if (!closed && half > 2 * soft) {
    sections.unshift(...roundEnd(first, half, -1));
    sections.push(...roundEnd(last, half, 1).reverse());
  }
  const rings = [-1, -1, 1, 1].map((side, ring) => {
    const isClear = ring === 0 || ring === 3;
    return sections.map(({ x, y, outX, outY, half }) => {
      const out = side * (isClear ? half + soft : Math.max(0, half - soft));
      return addPoint(mesh, x + outX * out, y + outY * out, isClear, along);
    });
  });
  for (let i = 0; i < 3; i++) joinRings(mesh, rings[i] as number[], rings[i + 1] as number[], closed);
}

/** The sections of a half disc at the end of a line, from its tip on. */
function roundEnd(end: Corner, half: number, direction: 1 | -1) {
  return Array.from({ length: END_STEPS }, (_, i) => {
    const turn = (i / END_STEPS) * (Math.PI / 2);
    const ahead = direction * half * Math.cos(turn);
    return { ...end, x: end.x - end.outY * ahead, y: end.y + end.outX * ahead, half: half * Math.sin(turn) };
  });
}

function joinRings(mesh: Mesh, one: number[], other: number[], closed: boolean): void {
  for (let i = closed ? 0 : 1; i < one.length; i++) {
    const before = (i || one.length) - 1;
    addQuad(mesh, one[before] as number, one[i] as number, other[i] as number, other[before] as number);
  }
}

function cornersOf(outline: Outline, closed: boolean): Corner[] {
  const points: [number, number][] = [];
  for (let i = 0; i < outline.length; i += 2) {
    const point: [number, number] = [outline[i] as number, outline[i + 1] as number];
    if (!isSame(point, points.at(-1))) points.push(point);
  }
  if (closed && points.length > 1 && isSame(points[0], points.at(-1))) points.pop();
  const ways = points.map((point, i) => {
    const next = points[(i + 1) % points.length] as [number, number];
    const length = Math.hypot(next[0] - point[0], next[1] - point[1]);
    return { x: (next[0] - point[0]) / length, y: (next[1] - point[1]) / length };
  });
  const side = closed && areaOf(points) < 0 ? -1 : 1;
  return points.map(([x, y], i) => {
    const isEnd = !closed && (i === 0 || i === points.length - 1);
    const before = ways[closed || i > 0 ? (i || points.length) - 1 : 0] as Point;
    const after = isEnd ? before : (ways[i] as Point);
    const reach = side / Math.max(1 + before.x * after.x + before.y * after.y, SHARPEST);
    return { x, y, outX: (before.y + after.y) * reach, outY: -(before.x + after.x) * reach };
  });
}

function isSame(one: readonly number[] | undefined, other: readonly number[] | undefined): boolean {
  return !!one && !!other && Math.abs(one[0]! - other[0]!) + Math.abs(one[1]! - other[1]!) < 1e-6;
}

/** Positive when the corners go counter-clockwise. */
function areaOf(points: readonly [number, number][]): number {
  let area = 0;
  let [lastX, lastY] = points.at(-1) ?? [0, 0];
  for (const [x, y] of points) {
    area += lastX * y - x * lastY;
    [lastX, lastY] = [x, y];
  }
  return area / 2;
}

function isUprightBox(corners: readonly Corner[]): boolean {
  return (
    corners.length === 4 &&
    corners.every(({ x, y }, i) => {
      const next = corners[(i + 1) % 4] as Corner;
      return x === next.x || y === next.y;
    })
  );
}

function isConvex(corners: readonly Corner[]): boolean {
  const turns = corners.map((corner, i) => {
    const next = corners[(i + 1) % corners.length] as Corner;
    const last = corners[(i + 2) % corners.length] as Corner;
    return (next.x - corner.x) * (last.y - next.y) - (next.y - corner.y) * (last.x - next.x);
  });
  return turns.every((turn) => turn >= -1e-6) || turns.every((turn) => turn <= 1e-6);
}

/** Says how far along its colours a point of a shape lies, as a place in the paint's texture. */
function alongOf(outline: Outline, paint: Paint): Along {
  if (typeof paint === 'string') return () => 0.5;
  const isAcross = 'across' in paint;
  const count = (isAcross ? paint.across : paint).length;
  const places = outline.filter((_, i) => i % 2 === (isAcross ? 0 : 1));
  const [low, high] = [Math.min(...places), Math.max(...places)];
  const from = isAcross ? low : high;
  const length = isAcross ? high - low || 1 : low - high || 1;
  return (x, y) => (0.5 + (((isAcross ? x : y) - from) / length) * (count - 1)) / count;
}
