/*
 * Darkens the screen around a guide's target and leaves a hole of the wanted shape. Up to four
 * rectangles fill the space around the target's box, corner pieces then narrow the box to the
 * shape, and rings fade the dim inwards; a border may follow on top. The corner pieces, the rings
 * and the border take their points from one `holeQuarters` call, so their edges meet.
 */
import type { Point, Rect } from '#engine/scene/geometry';
import { Node } from '#engine/scene/Node';
import { Graphics } from '#engine/view/Graphics';
import type { GuideHighlightStyle } from '#games/garden/tasks/guides/GuideStep';
import { cornersOf, flatten, type GuideTargetRect, type Size } from './GuideGeometry';
import { holeQuarters, inset, joined, rounded } from './holeOutlines';

const DIM_COLOR = '#000000a5';
const BORDER_COLOR = '#ffe88a';

const CORNERS = ['TopLeft', 'TopRight', 'BottomRight', 'BottomLeft'];
const CORNER_MASKS: Record<string, string> = {
  diamond: 'GuideDiamondMask',
  parallelogram: 'GuideParallelogramMask',
  roundedRect: 'GuideRoundedMask',
  circle: 'GuideCircleMask',
};

/** Draws the dim of a guide's step with the hole around its target. */
export class GuideHighlightRenderer {
  static render(overlay: Node, area: GuideTargetRect, screen: Size, style: GuideHighlightStyle): void {
    const { shape = 'rect', dimColor = DIM_COLOR, border } = style;
    if (shape === 'none') return;
    const pen = (name: string, smooth = false) =>
      overlay.addChild(new Node(name)).addComponent(Graphics, { smooth });
    const dim = (name: string, points: Point[]) =>
      pen(name)
        .polygon(...flatten(points))
        .fill(...split(dimColor));

    for (const [name, piece] of Object.entries(
      piecesAround(shape === 'fullScreen' ? null : area.localRect, screen),
    ))
      if (piece.width > 0 && piece.height > 0) dim(`GuideMask${name}`, cornersOf(piece));
    if (shape === 'fullScreen' || area.localRect.width <= 0 || area.localRect.height <= 0) return;

    const quarters = holeQuarters(area, style);
    // Quarter i must belong to corner i, so both lists run in the order of `CORNERS`. A plain
    // rectangle has one point per quarter and needs no corner piece, which is why `CORNER_MASKS`
    // has no entry for it.
    for (const [i, corner] of cornersOf(area.localRect).entries())
      if (quarters[i]!.length > 1) dim(`${CORNER_MASKS[shape]}${CORNERS[i]}`, [corner, ...quarters[i]!]);
    const outline = joined(quarters);
    if ((style.softEdge?.width ?? 1) > 0)
      drawSoftEdge(pen('GuideSoftEdge'), outline, dimColor, style.softEdge);
    if (!border?.width || border.width < 0) return;
    const [color, opacity] = split(border.color ?? BORDER_COLOR);
    pen('GuideHighlightBorder', true)
      .polygon(...flatten(outline))
      .stroke(color, border.width, opacity);
  }
}

/**
 * Y grows upwards from the screen's middle. On an 800 by 1000 screen, a hole of 200 by 100 in the
 * middle gives strips 450 high above and below, and 300 wide at the sides. A hole past the
 * screen's edge gives a negative size, which the caller leaves out.
 */
function piecesAround(hole: Rect | null, { width, height }: Size): Record<string, Rect> {
  const [x, y] = [-width / 2, -height / 2];
  if (!hole) return { FullScreen: { x, y, width, height } };
  const [right, top] = [hole.x + hole.width, hole.y + hole.height];
  return {
    Top: { x, y: top, width, height: height / 2 - top },
    Bottom: { x, y, width, height: hole.y - y },
    Left: { ...hole, x, width: hole.x - x },
    Right: { ...hole, x: right, width: width / 2 - right },
  };
}

/** Rings inside the hole, from the dim's colour at its edge to clear. */
function drawSoftEdge(
  pen: Graphics,
  outline: Point[],
  dimColor: string,
  edge: GuideHighlightStyle['softEdge'],
): void {
  const { width = 18, steps = 8, cornerRadius = 0, cornerSegments = 4 } = edge ?? {};
  const rings = Math.max(1, Math.floor(steps));
  const [color, opacity] = split(dimColor);
  // The edges must have equally many points, as point i of one is joined to point i of the next.
  // So ring 0 is rounded too, with radius 0: it stays on the hole's outline but gets the same
  // count.
  const edges = Array.from({ length: rings + 1 }, (_, ring) => {
    const points = inset(outline, (width * ring) / rings);
    if (cornerRadius <= 0) return points;
    return rounded(points, (cornerRadius * ring) / rings, Math.max(1, Math.floor(cornerSegments)));
  });
  for (let ring = 0; ring < rings; ring++) {
    const [outer, inner] = [edges[ring]!, edges[ring + 1]!];
    for (const [i, point] of outer.entries())
      pen.polygon(...flatten([outer.at(i - 1)!, point, inner[i]!, inner.at(i - 1)!]));
    // The opacity is taken at the ring's middle and eased by a smoothstep: 8 rings from 165 start
    // at 163, pass 98 and 67 halfway, and end at 2.
    const t = (ring + 0.5) / rings;
    pen.fill(color, Math.round(opacity * (1 - t * t * (3 - 2 * t))));
  }
}

/** "#rrggbbaa" as a pen wants it. */
function split(color: string): [color: string, opacity: number] {
  // A colour without the last two digits is opaque, 255; an ending of a5 gives 165.
  return [color.slice(0, 7), Number.parseInt(color.slice(7) || 'ff', 16)];
}
