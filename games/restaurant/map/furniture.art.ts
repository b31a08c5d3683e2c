/*
 * Draws the single pieces of furniture as strings of shapes, which the kitchens' painter places
 * with at(). Shapes are joined with +, and what comes later covers what came before, so the order
 * within a piece matters: shadow first, outlines and trimmings last. Here y goes down, unlike in
 * the floor plans, and boxes are given by their middle.
 */
import { catHead } from '#art/cat';
import { clear, colour, mix, type Tone, tone } from '#art/colours';
import { dish, type Meat, rawPiece, type Way } from '#art/dishes';
import { fish } from '#art/fish';
import { foliage } from '#art/nature';
import { across, ball, down, glow } from '#art/paint';
import type { Shapes } from '#art/recipes';
import { at, box, circle, clipped, each, ellipse, faded, gleam, path, stroke } from '#art/shapes';
import { cookers } from '#games/restaurant/ui/cookers.art';
import { awning, cash, honey, ladle, spatula, steel } from '#games/restaurant/ui/kit.art';

/** What furnishes the kitchen, seen from the front and a little from above. Each piece is drawn about (0, 0). */

const SIDES = [-1, 1] as const;
/**
 * From light to dark: the first two shade a surface, the last is for outlines.
 */
const walnut: Tone = ['#b9733f', '#8c4f2a', '#54290f'];

/**
 * Counts from 0 and leaves out the end: upTo(3) gives 0, 1, 2, and upTo(0) an empty list.
 */
export const upTo = (count: number): number[] => Array.from({ length: count }, (_, i) => i);
/**
 * A flat pill, since its radius is half its height, set 4 to the right of the piece. It must come
 * first in a piece, or it would darken what stands on it.
 */
const shadow = (y: number, w: number, h = 22): Shapes => box(4, y, w, h, h / 2, clear('#5a2a10', 0.18));

/** A counter whose cooks stand at y = 0. */
export const counter = (w: number, of: Tone): Shapes =>
  shadow(118, w + 14) +
  box(0, 100, w - 8, 36, 8, down(mix(of[0], colour.white, 0.45), of[0]), [honey[2], 2.5]) +
  box(0, 62, w, 72, 12, honey[1], [honey[2], 2.5]) +
  box(0, 58, w, 66, 12, down('#ffe6b8', honey[0]), [honey[2], 2.5]) +
  stroke(`M${14 - w / 2} 31 H${w / 2 - 14}`, clear(colour.white, 0.7), 2.5);

/** Lies where a stove may stand one day. */
export const choppingBoard = (): Shapes =>
  box(0, 0, 74, 38, 9, down(...tone.wood), [tone.wood[2], 2]) + at(0, -3, rawPiece('tri'), 0.5);

/**
 * The origin is the place of the sitter's avatar. The front cushion reaches from 24 to 50 and so
 * covers the tops of the legs, which begin at 44; the arms come last and overlap the sides of the
 * back.
 */
export const armchair = (of: Tone): Shapes =>
  shadow(56, 88, 18) +
  each(SIDES, (side) => box(side * 28, 52, 8, 16, 3, walnut[1], [walnut[2], 1.5])) +
  box(0, -4, 78, 80, 28, down(...of), [of[2], 2.5]) +
  box(0, 37, 74, 26, 11, down(of[0], of[1]), [of[2], 2.5]) +
  each(SIDES, (side) => box(side * 39, 27, 15, 44, 7.5, across(of[0], of[1]), [of[2], 2.5]));

export function table(of: Tone, meat: Meat, way: Way): Shapes {
  // Serves twice, as the white cloth and as the shape that clips the checks to it.
  const top = ellipse(0, 18, 42, 27, colour.white);
  // Five upright and five level stripes, both see-through, so that their crossings come out
  // darker. The level ones lie at -10, 4, 18, 32 and 46, centred on the cloth's middle at 18.
  const checks = each(upTo(5), (i) => {
    const stripe = clear(of[1], 0.38);
    return box(i * 20 - 40, 18, 10, 60, 0, stripe) + box(0, i * 14 - 10, 90, 7, 0, stripe);
  });
  // The ellipse 7 lower than the top shows as the hanging edge of the cloth. The outline is drawn
  // again after the checks, which would otherwise lie over it.
  return (
    shadow(66, 56, 14) +
    box(0, 52, 10, 28, 3, walnut[1], [walnut[2], 2]) +
    ellipse(0, 64, 19, 5.5, walnut[1], [walnut[2], 2]) +
    ellipse(0, 25, 42, 27, of[1], [of[2], 2]) +
    top +
    clipped(top, checks) +
    ellipse(0, 18, 42, 27, 'none', [of[2], 2]) +
    at(-3, 17, dish(meat, way), 0.27) +
    at(22, -5, cookers.hang(), 0.22)
  );
}

/**
 * The origin is near the rim of the pot. The leaves come first, so that the pot hides their lower
 * ends.
 */
export const plant = (pot: Tone = tone.red): Shapes =>
  shadow(34, 58, 14) +
  foliage(
    [
      [-20, -24, 19],
      [20, -26, 19],
      [0, -48, 22],
      [0, -18, 20],
    ],
    tone.leaf,
  ) +
  path('M-23 2 H23 L17 36 H-17Z', across(...pot), [pot[2], 2.5]) +
  box(0, 3, 52, 12, 4, down(pot[0], pot[1]), [pot[2], 2.5]);

/** A paper lantern that hangs from (0, 0). */
export const lantern = (drop: number, of: Tone = tone.red): Shapes =>
  circle(0, drop + 24, 84, glow('#fff0b0b0', '#ffe08a40', '#ffe08a00')) +
  stroke(`M0 0 V${drop + 62}`, walnut[2], 2.5) +
  box(0, drop + 24, 22, 54, 3, tone.gold[1], [tone.gold[2], 2]) +
  ellipse(0, drop + 24, 28, 22, ball('#ffd9a0', of[1], of[2]), [of[2], 2.5]) +
  ellipse(0, drop + 24, 14, 22, 'none', [clear(of[2], 0.5), 1.5]) +
  box(0, drop + 64, 7, 16, 3, tone.gold[1]);

/**
 * The jar's foot is close to y = 0, so it can be scaled about the origin and still stand on its
 * shelf.
 */
const jar = (of: Tone): Shapes =>
  box(0, -16, 25, 30, 8, across(...of), [of[2], 2]) +
  box(0, -15, 16, 11, 2, colour.cream) +
  box(0, -33, 19, 7, 2, honey[0], [honey[2], 2]);

/**
 * The jars are 33 apart and centred: four stand at -49.5, -16.5, 16.5 and 49.5 on a board 154
 * wide. Every second one is drawn at 0.85.
 */
export const shelf = (tones: readonly Tone[]): Shapes =>
  each(tones, (of, i) => at((i - (tones.length - 1) / 2) * 33, -3, jar(of), i % 2 ? 0.85 : 1)) +
  box(0, 1, tones.length * 33 + 22, 10, 4, down(...honey), [honey[2], 2]);

/**
 * Four tools 37 apart, at -55, -18, 19 and 56, each given half a turn to hang from the rail.
 */
export const toolRail = (): Shapes =>
  box(0, -34, 150, 7, 3, steel[1], [steel[2], 2]) +
  each([spatula(), ladle(), spatula(), ladle()], (tool, i) => at(i * 37 - 55, -2, tool, 0.62, 180));

/** A window on the harbour. */
export function harbourWindow(w: number, of: Tone): Shapes {
  // The pane is both painted and used to clip the view. Within it the sun reaches down to 21 while
  // the water starts at 16 and is painted later, so the sun seems to dip into the sea.
  const glass = box(0, 0, w, 92, 12, down('#9fdcff', '#fff3d0'));
  const boat =
    path('M-15 0 H15 L9 9 H-9Z', tone.red[1]) + path('M1 -3 V-28 L17 -3Z M-2 -3 V-20 L-13 -3Z', colour.white);
  return (
    box(0, 0, w + 14, 106, 16, down(...honey), [honey[2], 2.5]) +
    glass +
    clipped(
      glass,
      circle(-w / 4, 6, 15, '#ffe27a') +
        box(0, 32, w, 32, 0, down(tone.water[1], tone.water[2])) +
        at(w / 5, 18, boat),
    ) +
    box(0, 0, w, 92, 12, 'none', [honey[2], 2]) +
    box(0, 52, w + 28, 10, 4, down(...honey), [honey[2], 2]) +
    at(0, -46, awning(w + 24, 30, 7, of))
  );
}

/** The serving hatch, with its sill at y = 0. */
export const hatch = (of: Tone): Shapes =>
  box(0, -46, 154, 106, 16, down(...honey), [honey[2], 2.5]) +
  box(0, -46, 140, 92, 12, glow('#ffc878', '#c9743a'), [honey[2], 2]) +
  box(0, 4, 168, 11, 4, down(...honey), [honey[2], 2]) +
  at(0, -100, awning(164, 28, 7, of));

/** The board for the revenue, whose figures the game writes. */
export const plaque = (): Shapes =>
  each(SIDES, (side) => stroke(`M${side * 70} -26 L0 -74`, walnut[2], 2.5)) +
  circle(0, -74, 5, tone.gold[1], [tone.gold[2], 2]) +
  box(0, 5, 218, 60, 18, clear('#5a2a10', 0.3)) +
  box(0, 0, 218, 60, 18, down(walnut[0], walnut[1]), [walnut[2], 3]) +
  box(0, 0, 206, 48, 13, clear(walnut[2], 0.35), [tone.gold[1], 2.5]) +
  at(-76, 0, cash(), 0.42);

/**
 * The line at -26 parts the two doors, and each has a handle of its own, at -52 and at 8. The note
 * with the fish is tilted by 8 degrees.
 */
export const fridge = (of: Tone): Shapes =>
  shadow(88, 116) +
  box(0, 0, 104, 180, 20, across(of[0], of[0], of[1]), [of[2], 3]) +
  stroke('M-52 -26 H52', of[2], 3) +
  each([-52, 8], (y) => box(-36, y, 7, 30, 3.5, steel[0], [steel[2], 2])) +
  at(
    14,
    12,
    box(0, 0, 34, 40, 3, colour.cream) + at(0, 2, fish(), 0.26) + circle(0, -18, 4, tone.red[1]),
    1,
    8,
  );

export function fishTank(w: number): Shapes {
  // Also the clip for all that is in the tank. The sand is wider than the glass, 0.6 of w to each
  // side against 0.5, and is cut off at the walls.
  const water = box(0, -20, w, 84, 12, down(...tone.water));
  // Places are fractions of the width, so weeds and fish spread out with the tank: at w = 190 the
  // weeds root at -76, -60.8 and 72.2.
  const weeds = each([-0.4, -0.32, 0.38], (x) =>
    stroke(`M${x * w} 20 q-9 -14 0 -24 t0 -22`, tone.pine[1], 6),
  );
  // A negative first scale mirrors the middle fish, which also swims higher, at -38 instead of
  // -12.
  const swimmers = each([tone.orange, tone.pink, tone.gold], (of, i) =>
    at((i - 1) * w * 0.25, i % 2 ? -38 : -12, fish(of), [i % 2 ? -0.4 : 0.4, 0.4]),
  );
  return (
    shadow(62, w + 20) +
    box(0, 42, w + 8, 42, 8, down(walnut[0], walnut[1]), [walnut[2], 2.5]) +
    water +
    clipped(water, ellipse(0, 24, w * 0.6, 12, '#ffe7bd') + weeds + swimmers) +
    box(0, -20, w, 84, 12, 'none', [tone.blue[2], 3]) +
    gleam(`M${12 - w / 2} -54 h16 l-12 50 h-6Z`, 0.6)
  );
}

/**
 * The first two fruits form the back row at -22, the next three the front row at -10, and this
 * order lets the front ones overlap. The slats come last and cover the foot of the front row.
 */
export const crate = (of: Tone): Shapes =>
  shadow(30, 92, 16) +
  box(0, -8, 80, 26, 4, tone.wood[2]) +
  each(
    [-13, 13, -26, 0, 26],
    (x, i) =>
      circle(x, i < 2 ? -22 : -10, 13.5, ball(...of), [of[2], 2]) +
      stroke(`M${x - 4} ${i < 2 ? -33 : -21} l4 3 l4 -4`, tone.leaf[2], 2.5),
  ) +
  each([4, 22], (y) => box(0, y, 86, 18, 3, down(tone.wood[0], tone.wood[1]), [tone.wood[2], 2]));

/** A sideboard with dishes that wait to be carried out. */
export const sideboard = (of: Tone, dishes: readonly (readonly [Meat, Way])[]): Shapes =>
  at(0, -58, counter(dishes.length * 84 + 26, of)) +
  each(dishes, ([meat, way], i) => at((i - (dishes.length - 1) / 2) * 84, -6, dish(meat, way), 0.4));

/**
 * The dashed seam runs 15 inside the edge: a rug of 620 by 256 has a seam of 590 by 226. The
 * slight fading lets the floor show through.
 */
export const rug = (w: number, h: number, of: Tone): Shapes =>
  faded(
    0.92,
    box(0, 0, w, h, 36, mix(of[0], colour.cream, 0.45), [of[1], 7]) +
      box(0, 0, w - 30, h - 30, 24, 'none', [colour.white, 3, '12 10']),
  );

/**
 * The tail starts inside the outline of the body and is drawn before it, so that its root is
 * hidden.
 */
export const nappingCat = (): Shapes =>
  ellipse(0, 22, 58, 24, down(...tone.pink), [tone.pink[2], 2.5]) +
  stroke('M36 14 q24 -6 16 -28', tone.stone[1], 9) +
  ellipse(8, 6, 36, 21, ball(...tone.stone), [tone.stone[2], 2.5]) +
  at(-20, -4, catHead(tone.stone), 0.55, -10);
