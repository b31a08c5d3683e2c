import type { Point, Rect } from '#engine/scene/geometry';
import { isInside } from '#engine/view/outlines';
import { clamp } from '#framework/core/helpers/numbers';
import type { GuideAnchor, GuideHighlightStyle } from '#games/garden/tasks/guides/GuideStep';

export interface Size {
  width: number;
  height: number;
}

/**
 * What a step highlights, in screen space (origin at the lower left) and in the overlay's own (origin in the middle).
 * Only a hull of diamonds has polygons: its top, right, bottom and left corner.
 */
export interface GuideTargetRect {
  screenRect: Rect;
  localRect: Rect;
  screenPolygon?: Point[];
  localPolygon?: Point[];
}

type Padding = GuideHighlightStyle['padding'];

/** From the left and from the bottom, as shares of a box. */
const ANCHORS: Record<GuideAnchor, readonly [number, number]> = {
  center: [0.5, 0.5],
  top: [0.5, 1],
  bottom: [0.5, 0],
  left: [0, 0.5],
  right: [1, 0.5],
  topLeft: [0, 1],
  topRight: [1, 1],
  bottomLeft: [0, 0],
  bottomRight: [1, 0],
};

export function normalizePadding(padding: Padding = 0): Exclude<Padding, number | undefined> {
  return typeof padding === 'number'
    ? { left: padding, right: padding, top: padding, bottom: padding }
    : padding;
}

export function getAnchorPosition(rect: Rect, anchor: GuideAnchor = 'center', offset?: Point): Point {
  const [across, up] = ANCHORS[anchor];
  return {
    x: rect.x + rect.width * across + (offset?.x ?? 0),
    y: rect.y + rect.height * up + (offset?.y ?? 0),
  };
}

/** The middles of a box's top, right, bottom and left edge. */
export const diamondIn = (rect: Rect): Point[] =>
  (['top', 'right', 'bottom', 'left'] as const).map((edge) => getAnchorPosition(rect, edge));

/** Clockwise from the upper left. */
export const cornersOf = (rect: Rect): Point[] =>
  (['topLeft', 'topRight', 'bottomRight', 'bottomLeft'] as const).map((at) => getAnchorPosition(rect, at));

export const flatten = (points: readonly Point[]): number[] => points.flatMap(({ x, y }) => [x, y]);

export function clampScreenRect({ x, y, width, height }: Rect, screen: Size): Rect {
  const [left, bottom] = [clamp(x, 0, screen.width), clamp(y, 0, screen.height)];
  return {
    x: left,
    y: bottom,
    width: clamp(x + width, left, screen.width) - left,
    height: clamp(y + height, bottom, screen.height) - bottom,
  };
}

export function worldRectToGuideRect(rect: Rect, screen: Size, padding?: Padding): GuideTargetRect {
  const { left, right, top, bottom } = normalizePadding(padding);
  const { x, y, width, height } = rect;
  const padded = { x: x - left, y: y - bottom, width: width + left + right, height: height + top + bottom };
  const screenRect = clampScreenRect(padded, screen);
  return { screenRect, localRect: { ...screenRect, ...toLocal(screenRect, screen) } };
}

/** The area around the boxes of a step's targets, its own first. */
export function getTargetRect(
  boxes: readonly Rect[],
  screen: Size,
  style: GuideHighlightStyle,
): GuideTargetRect {
  const isUnion = Boolean(style.unionTargetKeys?.length);
  if (isUnion && style.unionMode === 'diamondHull') return getDiamondHull(boxes, screen, style.padding);
  const box = boundsOf(boxes.flatMap(cornersOf));
  return worldRectToGuideRect(
    style.shape === 'circle' && !isUnion ? squareIn(box) : box,
    screen,
    style.padding,
  );
}

/** Edges count as inside. */
export function isScreenPointInRect({ x, y }: Point, rect: Rect): boolean {
  return x >= rect.x && x <= rect.x + rect.width && y >= rect.y && y <= rect.y + rect.height;
}

/** Round shapes count their whole box, which is kinder to a finger. */
export function isScreenPointInShape(
  point: Point,
  rect: Rect,
  shape: GuideHighlightStyle['shape'] = 'rect',
  polygon: readonly Point[] = [],
): boolean {
  if (!isScreenPointInRect(point, rect)) return false;
  if (shape === 'parallelogram' && polygon.length > 0) return isInside(flatten(polygon), point.x, point.y);
  if (shape !== 'diamond') return true;
  const middle = getAnchorPosition(rect);
  return Math.abs(point.x - middle.x) / rect.width + Math.abs(point.y - middle.y) / rect.height <= 0.5;
}

/** Keeps the middle of a node, in the overlay's space, where all of it can be seen; one too large is centred. */
export function clampLocalPosition({ x, y }: Point, node: Size, screen: Size, margin = 8): Point {
  const reach = (side: keyof Size) => Math.max(0, (screen[side] - node[side]) / 2 - margin);
  return { x: clamp(x, -reach('width'), reach('width')), y: clamp(y, -reach('height'), reach('height')) };
}

function toLocal({ x, y }: Point, screen: Size): Point {
  return { x: x - screen.width / 2, y: y - screen.height / 2 };
}

function boundsOf(points: readonly Point[]): Rect {
  const [xs, ys] = [points.map(({ x }) => x), points.map(({ y }) => y)];
  const [x, y] = [Math.min(...xs), Math.min(...ys)];
  return { x, y, width: Math.max(...xs) - x, height: Math.max(...ys) - y };
}

function squareIn(box: Rect): Rect {
  const side = Math.min(box.width, box.height);
  const { x, y } = getAnchorPosition(box);
  return { x: x - side / 2, y: y - side / 2, width: side, height: side };
}

/** Plots lie as diamonds in their boxes; this is the four-cornered shape around several. */
function getDiamondHull(boxes: readonly Rect[], screen: Size, padding: Padding): GuideTargetRect {
  const { left, right, top, bottom } = normalizePadding(padding);
  const points = boxes.flatMap(diamondIn);
  const farthest = (dx: number, dy: number, further: number): Point => {
    const along = ({ x, y }: Point) => x * dx + y * dy;
    const { x, y } = points.reduce((best, point) => (along(point) > along(best) ? point : best));
    return { x: x + dx * further, y: y + dy * further };
  };
  const screenPolygon = [
    farthest(0, 1, top),
    farthest(1, 0, right),
    farthest(0, -1, bottom),
    farthest(-1, 0, left),
  ];
  return {
    ...worldRectToGuideRect(boundsOf(screenPolygon), screen),
    screenPolygon,
    localPolygon: screenPolygon.map((point) => toLocal(point, screen)),
  };
}
