/*
 * Draws the five pots as strings of shapes, joined from back to front, so the order of the terms
 * decides what covers what. `pots` gives `cookLoop` a drawing function for each way, and SURFACE
 * gives the place where the drawing's (0, 0) goes. Inside the drawings y points down, while
 * SURFACE has y up. `wall` and `hoop` share one curve, which keeps bands on the round sides, and
 * `coals` is drawn dim in the grill and again, at full heat, by the roasting loop.
 */
import { clear, colour, mix, type Tone, tone } from '#art/colours';
import type { Way } from '#art/dishes';
import { across, ball, down, glow } from '#art/paint';
import type { Shapes } from '#art/recipes';
import { at, box, circle, clipped, each, ellipse, faded, gleam, path, scattered, stroke } from '#art/shapes';
import { honey, steel, tomato } from '#games/restaurant/ui/kit.art';
import { SIDES } from './puppet.art';

/**
 * The five pots, large, in the colours of their icons. (0, 0) is the middle of what the fish lies on; the near edge of
 * each pot's foot stands on the same line of the burner.
 */

/** Where that middle is on the bench, y up. The stove's code puts the dish there. */
export const SURFACE: Record<Way, { x: number; y: number }> = {
  pan: { x: -4, y: -94 },
  steam: { x: 1.5, y: -86 },
  fry: { x: 1.5, y: -59 },
  boil: { x: 1.5, y: -59 },
  roast: { x: 1.5, y: -59 },
};

const IRON = '#262c40';
/**
 * The slate tone, read by index for fills; IRON above is a single darker colour, used mainly for
 * outlines.
 */
const iron = tone.slate;
/**
 * Includes `to` when the step divides the range: -132 to 132 by 24 gives 12 numbers. Otherwise it
 * stops short, as -220 to 130 by 20 ends at 120.
 */
const steps = (from: number, to: number, step: number) =>
  Array.from({ length: Math.floor((to - from) / step) + 1 }, (_, i) => from + i * step);

/**
 * The front of a round vessel: straight sides, and a lower edge that bulges down by `ry`. Its flat
 * top edge has to be hidden by a rim or another tier drawn later. The lowest point is top + depth
 * + ry, so 0 + 78 + 62 = 140 for the boiling pot.
 */
const wall = (rx: number, ry: number, top: number, depth: number, of: Tone): Shapes =>
  path(
    `M${-rx} ${top} v${depth} a${rx} ${ry} 0 0 0 ${2 * rx} 0 v${-depth}Z`,
    across(of[1], of[0], of[1], of[1], mix(of[1], of[2], 0.6)),
    [of[2], 3.5],
  );
/**
 * The front half of a ring, with the same arc as `wall`. Give it the wall's radii, or nearly, or
 * it leaves the side it should hug.
 */
const hoop = (rx: number, ry: number, y: number, paint: string, width: number): Shapes =>
  stroke(`M${-rx} ${y} a${rx} ${ry} 0 0 0 ${2 * rx} 0`, paint, width);

/** The grill's coals and grate; `heat` is 0 to 1. */
export function coals(heat: number): Shapes {
  const bed = ellipse(
    0,
    2,
    134,
    57,
    glow(mix('#ff9a2e', '#fff3a0', heat), mix('#e0481f', '#ff8a2a', heat), mix('#5a1a14', '#b8301a', heat)),
  );
  // Sizes run through 0.8, 0.95 and 1.1 and the angle grows by 37 degrees a coal, which hides that
  // they are all one shape.
  const coal = (i: number) =>
    at(
      0,
      0,
      box(0, 0, 30, 19, 8, down('#5a4448', mix('#3a2428', '#d6401c', heat)), [
        clear('#ffb52e', 0.4 + heat * 0.5),
        1.6,
      ]),
      0.8 + (i % 3) * 0.15,
      i * 37,
    );
  // Bars spread towards the viewer: the outermost goes from x = 116 at the far edge to 145 at the
  // near one. A thinner light line, 1 to the left, gives each a shine.
  const bars = each(
    steps(-132, 132, 24),
    (x) =>
      stroke(`M${x * 0.88} -60 L${x * 1.1} 62`, IRON, 7) +
      stroke(`M${x * 0.88 - 1} -60 L${x * 1.1 - 1} 62`, steel[1], 3),
  );
  // The bars run past the bed, so they are clipped with the coals; the outline comes last,
  // unclipped, and covers the cut edge.
  return (
    bed +
    clipped(ellipse(0, 2, 134, 57, colour.white), scattered(34, 270, 112, coal) + bars) +
    ellipse(0, 2, 134, 57, 'none', [IRON, 3])
  );
}

/**
 * Serves as the clip for the net and as the rim. The rim is stroked 8 wide in dark and then 4 wide
 * in light, which leaves a dark edge of 2 on both sides.
 */
const BASKET =
  'M-92 -46 H92 Q102 -46 104 -36 L118 34 Q120 44 108 44 H-108 Q-120 44 -118 34 L-104 -36 Q-102 -46 -92 -46Z';

/** The fryer's wire basket, which hangs in the oil. */
export const basket = (): Shapes =>
  clipped(
    path(BASKET, colour.white),
    each(steps(-220, 130, 20), (x) =>
      stroke(`M${x} -50 l100 100 M${x + 100} -50 l-100 100`, clear('#a8661a', 0.35), 2),
    ),
  ) +
  stroke('M104 -34 L150 -46', steel[2], 9) +
  stroke('M104 -34 L150 -46', steel[0], 4) +
  path(BASKET, 'none', [steel[2], 8]) +
  path(BASKET, 'none', [steel[0], 4]) +
  at(
    170,
    -51,
    box(0, 0, 58, 20, 10, down(...tomato), [tomato[2], 3]) + box(-2, -4, 38, 4, 2, clear(colour.white, 0.6)),
    1,
    -15,
  );

/**
 * The feet come first and the vat last, since each hides part of what is behind it: the housing
 * starts at y = 42, but the vat reaches down to 68. The gold panel spans 98 ± 17, which is where
 * the two lines at 81 and 115 come from.
 */
export const fryer = (): Shapes =>
  each(SIDES, (side) => box(side * 112, 136, 36, 16, 6, iron[2], [IRON, 2.5])) +
  box(0, 88, 292, 92, 18, across(steel[1], steel[0], steel[1], mix(steel[1], steel[2], 0.5)), [
    steel[2],
    3.5,
  ]) +
  box(0, 98, 288, 34, 0, down(tone.gold[0], tone.gold[1])) +
  stroke('M-145 81 H145 M-145 115 H145', tone.gold[2], 2.5) +
  circle(0, 98, 22, down(colour.white, steel[0]), [steel[2], 3]) +
  stroke('M-13 101 A13 13 0 0 1 0 85', tone.leaf[1], 4) +
  stroke('M2 85 A13 13 0 0 1 13 101', tomato[1], 4) +
  stroke('M0 101 L8 91', IRON, 3) +
  circle(0, 101, 3.5, IRON) +
  each([-112, -90], (x, i) => circle(x, 98, 7, ball(...(i ? tone.leaf : tomato)), [steel[2], 2])) +
  each([84, 98, 112], (x) => stroke(`M${x} 90 v16`, tone.gold[2], 4)) +
  path(
    'M-112 -66 H112 Q126 -66 129 -52 L152 50 Q156 68 136 68 H-136 Q-156 68 -152 50 L-129 -52 Q-126 -66 -112 -66Z',
    down(steel[0], colour.white, steel[1]),
    [steel[2], 3.5],
  ) +
  path(
    'M-106 -55 H106 Q116 -55 118 -45 L137 43 Q139 54 126 54 H-126 Q-139 54 -137 43 L-118 -45 Q-116 -55 -106 -55Z',
    down('#d9820f', '#ffc233', '#ffdf6e'),
    [tone.gold[2], 3],
  ) +
  faded(0.5, ellipse(-60, 26, 44, 8, '#fff8d0') + ellipse(70, -22, 26, 4, '#fff8d0'));

/**
 * `cookLoop` shifts a pot up by 20 in a picture of 420 by 260, so a drawing has room from -210 to
 * 210 across and from -110 to 150 down.
 */
export const pots: Record<Way, () => Shapes> = {
  // The handle is drawn first, so the rim covers its inner end. The fat's colours carry alpha, so
  // the iron shows through.
  pan: () =>
    at(
      160,
      -60,
      box(-38, 0, 44, 18, 4, down(...steel), [steel[2], 3]) +
        box(12, 0, 76, 28, 14, down(...tone.orange), [tone.orange[2], 3]) +
        box(6, -6, 46, 5, 2.5, clear(colour.white, 0.55)) +
        circle(38, 0, 5, tone.orange[2]),
      1,
      -32,
    ) +
    path('M-150 0 Q-146 62 -88 88 Q0 116 88 88 Q146 62 150 0Z', across(iron[1], iron[0], iron[1], iron[2]), [
      IRON,
      3.5,
    ]) +
    ellipse(0, -2, 151, 76, down(steel[0], steel[1]), [IRON, 3.5]) +
    ellipse(0, -2, 142, 68, down(IRON, iron[2], iron[1]), [IRON, 2]) +
    ellipse(0, 7, 126, 55, ball(iron[1], mix(iron[1], iron[2], 0.6))) +
    path(
      'M-108 6 Q-112 -26 -56 -32 Q-10 -46 44 -34 Q112 -30 112 6 Q116 40 50 48 Q0 60 -52 48 Q-106 42 -108 6Z',
      ball('#ffd75ad8', '#f59a23b8'),
      ['#ffd75a80', 2],
    ) +
    gleam('M-130 -12 Q-112 -52 -44 -62 Q-100 -46 -120 -8Z', 0.35),
  fry: () => fryer() + basket(),
  // The white spots follow the wall's curve: at x = 0 one sits at 44 + 62 = 106, at x = 112 at
  // about 80, and there it is narrower, 8.7 instead of 13, as the side turns away. An x beyond 138
  // would make the square root NaN.
  boil: () =>
    each(
      SIDES,
      (side) =>
        box(side * 148, 26, 50, 26, 13, 'none', [tone.blue[2], 13]) +
        box(side * 148, 25, 50, 26, 13, 'none', [tone.blue[1], 7]),
    ) +
    wall(138, 62, 0, 78, tone.blue) +
    each([-112, -62, 0, 62, 112], (x) =>
      ellipse(
        x,
        44 + 62 * Math.sqrt(1 - (x / 138) ** 2),
        13 - Math.abs(x) / 26,
        13,
        clear(colour.white, 0.92),
      ),
    ) +
    hoop(138, 62, 9, clear(tone.blue[2], 0.35), 9) +
    ellipse(0, -2, 146, 67, down(colour.white, '#e4eefa'), [tone.blue[2], 3.5]) +
    ellipse(0, -2, 134, 57, down('#a9bfdc', '#e4eefa'), [tone.blue[2], 2]) +
    ellipse(0, 4, 129, 50, glow('#ffd07a', '#ff9a3c', '#e8552a'), [tone.red[2], 2]) +
    scattered(16, 190, 62, (i) => ellipse(0, 4, 5 + (i % 3) * 2, 2.5 + (i % 3), clear('#ffe98f', 0.75))),
  // The upper tier is drawn second and 3 wider, so it overlaps the lower one, which starts at 24,
  // by 2. The stitches at 75 and 102 lie where the bands come lowest in front, 13 + 63 and 40 +
  // 63. The ring of leaves stops at 330 degrees, because 360 would draw the first one twice.
  steam: () =>
    wall(140, 62, 24, 28, honey) +
    wall(143, 63, 0, 26, honey) +
    each([13, 40], (y) => hoop(141, 63, y, tone.leaf[2], 8) + hoop(141, 63, y, tone.leaf[1], 4.5)) +
    each([75, 102], (y) => each([-10, 0, 10], (x) => stroke(`M${x} ${y - 7} v15`, honey[2], 3))) +
    ellipse(0, -2, 146, 66, down('#ffeac0', honey[0]), [honey[2], 3.5]) +
    ellipse(0, -2, 133, 56, down(honey[2], honey[1]), [honey[2], 2.5]) +
    clipped(
      ellipse(0, -2, 132, 55, colour.white),
      ellipse(0, 10, 131, 53, honey[0]) +
        each(steps(-120, 120, 20), (x) => stroke(`M${x} -42 V70`, honey[1], 3)) +
        each(steps(0, 330, 30), (a) =>
          ellipse(
            Math.cos((a * Math.PI) / 180) * 92,
            8 + Math.sin((a * Math.PI) / 180) * 31,
            32,
            17,
            tone.leaf[1],
            [tone.leaf[2], 2.5],
          ),
        ) +
        ellipse(0, 8, 108, 39, glow(tone.lime[0], tone.leaf[0], tone.leaf[1])) +
        stroke(
          'M-112 8 H112 M-60 8 l-26 -20 M-60 8 l-26 22 M0 8 l-26 -32 M0 8 l-26 34 M60 8 l-26 -32 M60 8 l-26 34',
          clear(tone.leaf[2], 0.5),
          2.5,
        ),
    ),
  // The legs go behind the bowl and the grate on top. The vents rise a little to the sides, from y
  // = 98 to 93, along the bowl's curve. The heat stays low at 0.15 because the loop fades a hot
  // copy in over it.
  roast: () =>
    each(
      SIDES,
      (side) =>
        stroke(`M${side * 84} 90 L${side * 108} 132`, IRON, 15) +
        stroke(`M${side * 84} 90 L${side * 108} 132`, iron[0], 8) +
        box(side * 158, 14, 34, 22, 9, down(...honey), [honey[2], 3]),
    ) +
    path(
      'M-148 0 C-148 96 -80 138 0 138 C80 138 148 96 148 0Z',
      ball(tone.rose[0], tone.rose[1], tone.rose[1], tone.rose[2]),
      [tone.rose[2], 3.5],
    ) +
    gleam('M-126 54 Q-108 100 -60 116 Q-98 92 -110 62Z', 0.6) +
    each([-44, -22, 0, 22, 44], (x) =>
      box(x, 98 - Math.abs(x) / 9, 10, 24, 5, down('#ff8a2a', '#ffe98f'), [tone.rose[2], 2.5]),
    ) +
    ellipse(0, 0, 150, 69, down(iron[0], iron[1]), [IRON, 3.5]) +
    coals(0.15),
};
