/*
 * Checks which places a guide's highlight leaves dim and which it lights. `dimOf` runs the real
 * geometry and renderer on a bare node and answers for a point with the opacity of each drawn
 * shape that covers it: `[]` is clear, `[165]` is dimmed once, and two entries mean an overlap.
 * The cases probe single points, a walk across the soft edge, a target off the screen and a joined
 * outline.
 */
import { expect, test } from 'vitest';
import type { Rect } from '#engine/scene/geometry';
import { Node } from '#engine/scene/Node';
import { Graphics } from '#engine/view/Graphics';
import { isInside } from '#engine/view/outlines';
import type { GuideHighlightStyle } from '#games/garden/tasks/guides/GuideStep';
import { getTargetRect, isScreenPointInShape } from './GuideGeometry';
import { GuideHighlightRenderer } from './GuideHighlightRenderer';

const screen = { width: 800, height: 1000 };
/** In the middle of the screen. */
const box = { x: 300, y: 450, width: 200, height: 100 };

/** Gives the opacities of all that lies over a point, counted from the screen's middle. */
function dimOf(style: GuideHighlightStyle, boxes: Rect[] = [box]) {
  const overlay = new Node();
  GuideHighlightRenderer.render(overlay, getTargetRect(boxes, screen, style), screen, style);
  const shapes = overlay.children.flatMap((node) => node.getComponent(Graphics)!.shapes);
  return (x: number, y: number) =>
    shapes.filter(({ outline }) => isInside(outline, x, y)).map(({ opacity }) => opacity);
}

/**
 * Width 0 leaves out the soft edge, so a point is either clear or at the full 165, which is the a5
 * of the default dim colour.
 */
const hard = { softEdge: { width: 0 } };

// The box reaches 100 to each side of the middle and 50 up and down. For the diamond, 45/100 +
// 25/50 = 0.95 lies inside and 55/100 + 25/50 = 1.05 outside. The corner radius of 500 is cut to
// 50, half the height.
test.each<[GuideHighlightStyle, lit: [number, number], dim: [number, number]]>([
  [{}, [99, 49], [101, 0]],
  [{ padding: -12 }, [87, 37], [89, 0]],
  [{ shape: 'roundedRect', cornerRadius: 500 }, [60, 45], [90, 40]],
  [{ shape: 'circle', padding: 10 }, [58, 1], [50, 50]],
  [{ shape: 'diamond' }, [45, 25], [55, 25]],
])('the hole of %j lights %j and dims %j', (style, lit, dim) => {
  const over = dimOf({ ...style, ...hard });
  expect([over(...lit), over(...dim)]).toEqual([[], [165]]);
});

test.each<GuideHighlightStyle>([
  {},
  { shape: 'circle' },
  { shape: 'diamond', softEdge: { cornerRadius: 12 } },
  { shape: 'roundedRect', cornerRadius: 500 },
])('from outside to the middle of %j the dim only ever gets lighter, without gap or overlap', (style) => {
  const over = dimOf(style);
  const layers = Array.from({ length: 200 }, (_, step) => over(140.3 - step * 0.7, 70.1 - step * 0.35));
  expect(layers.filter((opacities) => opacities.length > 1)).toEqual([]);
  const dims = layers.map(([opacity = 0]) => opacity);
  expect(dims).toEqual([...dims].sort((a, b) => b - a));
  // Ten values: the full 165, the eight rings of the default soft edge from 163 down to 2, and the
  // clear 0.
  expect([dims[0], dims.at(-1), new Set(dims).size]).toEqual([165, 0, 10]);
});

test('a target outside the screen leaves all of it dim', () => {
  const over = dimOf({ shape: 'diamond' }, [{ ...box, x: -900 }]);
  expect([over(-399, 1), over(0, 400), over(399, -499)]).toEqual([[165], [165], [165]]);
});

test('the hull of two plots is lit and touchable between them, not in the corners of its box', () => {
  const style: GuideHighlightStyle = {
    shape: 'parallelogram',
    unionMode: 'diamondHull',
    unionTargetKeys: ['daduzaru.land.1'],
    ...hard,
  };
  const boxes = [box, { ...box, x: 400, y: 400 }];
  const { screenRect, screenPolygon } = getTargetRect(boxes, screen, style);
  // Touches count from the screen's corner and drawn points from its middle, so (450, 475) here is
  // the same spot as (50, -25) there.
  const hits = (x: number, y: number) =>
    isScreenPointInShape({ x, y }, screenRect, style.shape, screenPolygon);
  const over = dimOf(style, boxes);
  expect([hits(450, 475), over(50, -25), hits(580, 530), over(180, 30)]).toEqual([true, [], false, [165]]);
});
