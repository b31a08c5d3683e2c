/*
 * Draws the bench's still pictures: the room, the counter, the utensils on it, the fire and one
 * pot for each way of cooking. Small functions return shapes as text, and larger scenes join them
 * with `+`, so the order of joining is the order of painting and later shapes cover earlier ones.
 * The scenes become recipes in `pictures`, keyed by the picture's path. Coordinates run from the
 * middle of a picture with y growing downwards, while burner and pot positions count y upwards and
 * are negated here.
 */
import { clear, colour, type Tone, tone } from '#art/colours';
import { dish, MEATS, WAYS } from '#art/dishes';
import { people, person } from '#art/faces';
import { ball, down, glow } from '#art/paint';
import { kitchenFishes, pantry } from '#art/pantry';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, box, circle, clipped, each, ellipse, faded, gleam, path, scattered, stroke } from '#art/shapes';
import { awning, honey, steel, tomato } from '#games/restaurant/ui/kit.art';
import { flame, onBurner } from './bits.art';
import { pots, SURFACE } from './pots.art';
import { SIDES } from './puppet.art';
import { bigSpatula, emptyPlate, oilCan, shadow, spiceRack } from './utensils.art';
import { standingWaiter } from './waiter.art';

/** The bench as the cook sees it: the counter in front, and the dining room through the hatch. */

const BENCH = 'restaurant/ui/cook/bench/img_bench_';
/**
 * Offsets centred on 0: `row(5, 32)` gives -64, -32, 0, 32 and 64, and an even count leaves 0 out.
 */
const row = (count: number, step: number) =>
  Array.from({ length: count }, (_, i) => (i - (count - 1) / 2) * step);

/**
 * Serves as sky, clip and frame of a window, so the three stay aligned when the outline changes.
 */
const ARCH = 'M-62 52 V-6 A62 56 0 0 1 62 -6 V52Z';
const seaWindow = (index: number): Shapes =>
  path(ARCH, down('#9fdcff', '#e8f8ff')) +
  clipped(
    path(ARCH, colour.white),
    at(index * 26 - 30, -22, ellipse(0, 0, 26, 9, colour.white) + circle(-4, -8, 11, colour.white)) +
      box(0, 38, 130, 36, 0, down(tone.water[1], tone.water[2])) +
      stroke('M-44 30 q8 -5 16 0 M14 38 q8 -5 16 0', colour.white, 2.5) +
      (index === 1
        ? path('M22 16 V-10 L40 16Z', colour.white) + path('M14 19 H44 L38 26 H20Z', tomato[1])
        : ''),
  ) +
  stroke('M0 -62 V52 M-62 0 H62', honey[1], 4) +
  path(ARCH, 'none', [honey[2], 10]) +
  path(ARCH, 'none', [honey[0], 5.5]);

/**
 * The cord reaches 70 above the middle. Hung at y -38 in the dining room, it ends at -108, where
 * the awning, painted last, covers its end.
 */
const lantern = (): Shapes =>
  circle(0, 0, 56, glow('#fff3b0c0', '#fff3b000')) +
  stroke('M0 -70 V-20', honey[2], 2.5) +
  ellipse(0, 0, 25, 21, ball('#ffb08a', tomato[1], tomato[1]), [tomato[2], 2.5]) +
  ellipse(0, 0, 12, 21, 'none', [clear(tomato[2], 0.5), 1.6]) +
  each(SIDES, (side) => box(0, side * 21, 20, 7, 2, tone.gold[1], [tone.gold[2], 1.6])) +
  stroke('M0 26 v12', tone.gold[1], 4);

/**
 * The guests come first, so that the table top and cloth hide their lower halves. A side of -1
 * picks the first guest of a pair and 1 the second: table 2 seats people 4 and 5, wrapped round
 * the list's length. The stripes lean outwards by a fourteenth of their x, as the cloth widens
 * towards its hem. Dishes are taken from places 1 to 3, so `MEATS` and `WAYS` need at least four
 * entries each.
 */
const table = (index: number): Shapes =>
  each(SIDES, (side) =>
    at(side * 40, -34, person(people[(index * 2 + (side + 1) / 2) % people.length]!), 0.62),
  ) +
  path('M-78 4 L-84 44 H84 L78 4Z', down('#ffe9dc', colour.white), [tomato[2], 2]) +
  each(row(5, 32), (x) => path(`M${x - 8} 6 h16 l${x / 14} 37 h-16Z`, clear(tomato[1], 0.55))) +
  ellipse(0, 4, 79, 14, colour.white, [tomato[2], 2]) +
  at(0, -4, dish(MEATS[index + 1]!, WAYS[index + 1]!), 0.26);

/** A warm haze sets the room back, so that the waiter and the pot stand out. */
const diningRoom = (): Shapes =>
  box(0, 0, 720, 240, 0, down('#ffe3b8', '#fff2d8')) +
  each(row(18, 40), (x) => box(x, 0, 18, 240, 0, clear('#ffd29a', 0.35))) +
  box(0, 86, 720, 76, 0, down(honey[1], '#c9844a')) +
  each(row(15, 48), (x) => stroke(`M${x} 50 V120`, clear(honey[2], 0.4), 2)) +
  box(0, 48, 730, 9, 0, honey[0], [honey[2], 2]) +
  each([-240, 0, 240], (x, i) => at(x, -16, seaWindow(i), 0.92)) +
  each(SIDES, (side) => at(side * 120, -38, lantern())) +
  each([-240, 0, 240], (x, i) => at(x, 66, table(i))) +
  box(0, 0, 720, 240, 0, clear('#fff0d8', 0.24)) +
  box(0, -92, 720, 40, 0, down('#7a3a1a50', '#7a3a1a00')) +
  at(0, -103, awning(720, 40, 18));

/**
 * The darker disc, 2 lower, shows as the knob's thickness, and the bar is turned by 30 degrees.
 */
const knob = (): Shapes =>
  circle(0, 2, 15, tomato[2]) +
  circle(0, 0, 15, ball(...steel), [steel[2], 2.5]) +
  at(0, 0, box(0, 0, 7, 26, 3.5, tone.slate[1]), 1, 30);
/**
 * The button is painted before the dome, which covers its foot.
 */
const serviceBell = (): Shapes =>
  shadow(14, 28) +
  ellipse(0, 11, 27, 8, tone.slate[1], [tone.slate[2], 2]) +
  circle(0, -21, 4.5, tone.gold[1], [tone.gold[2], 2]) +
  path('M-22 8 C-22 -26 22 -26 22 8 Q0 16 -22 8Z', ball(...tone.gold), [tone.gold[2], 2.5]) +
  gleam('M-15 2 Q-14 -11 -4 -13 Q-10 -7 -10 3Z', 0.8);

/**
 * The lower box sticks out by 7 at the near edge and reads as the board's thickness.
 */
const choppingBoard = (): Shapes =>
  box(0, 7, 132, 116, 20, honey[2]) +
  box(0, 0, 132, 116, 20, down(honey[0], honey[1]), [honey[2], 3]) +
  at(-14, -6, pantry.rosemary(), 0.8, -20) +
  at(26, 22, pantry.butter(), 0.6);

/**
 * Wider at the near edge than at the far one, which makes the hob look as if it lies flat.
 */
const HOB =
  'M-146 -50 H146 Q166 -50 168 -30 L186 124 Q188 146 164 146 H-164 Q-188 146 -186 124 L-168 -30 Q-166 -50 -146 -50Z';
/**
 * One outline drawn three times: 6 lower as the edge, in full as the steel body, and shrunk to
 * 0.94 by 0.92 as the dark top. The burner and its glow lie on that top, so they must come after
 * it.
 */
const hob = (): Shapes =>
  at(0, 6, path(HOB, steel[2])) +
  path(HOB, down(steel[0], steel[1]), [steel[2], 3]) +
  at(0, 3, path(HOB, down(tone.slate[2], tone.slate[1]), [tone.slate[2], 3]), [0.94, 0.92]) +
  ellipse(0, 70, 140, 58, '#2b3147', [tone.slate[0], 2.5]) +
  ellipse(0, 78, 160, 62, glow('#ff9a3cd0', '#ff7a2e80', '#ff7a2e00')) +
  each(SIDES, (side) =>
    stroke(`M${side * 112} 96 L${side * 142} 120 M${side * 124} 44 L${side * 152} 34`, '#1f2436', 11),
  );

/** (0, 0) is at y -104 of the bench. */
const counter = (): Shapes =>
  box(0, 36, 720, 270, 0, down('#e8ddd2', '#fbf5ea', '#fffaf0')) +
  faded(
    0.35,
    scattered(46, 720, 240, (i) => ellipse(0, 40, 3 + (i % 3), 1.6, i % 2 ? honey[1] : steel[1])),
  ) +
  box(0, -96, 720, 44, 0, '#8fcfc0') +
  each(row(18, 40), (x, i) =>
    box(x, -92, 37, 30, 4, i % 2 ? down(colour.white, '#eaf7f2') : down(tone.teal[0], '#8fe0c8')),
  ) +
  box(0, -66, 720, 18, 0, down('#5a3a2a38', '#5a3a2a00')) +
  box(0, -146, 730, 62, 0, down(honey[1], honey[0], honey[0]), [honey[2], 3]) +
  stroke('M-340 -166 h120 M-90 -130 h150 M40 -164 h50 M200 -126 h130', clear(honey[2], 0.22), 2) +
  box(0, -111, 730, 14, 0, down(honey[1], '#c9844a'), [honey[2], 3]) +
  each([-162, -54, 54, 162], (x) => at(x, -150, shadow(12, 56) + emptyPlate(tone.blue), 0.85)) +
  // The rare fish are a picture of their own, since they fly into the pot.
  at(286, -146, shadow(14, 58) + emptyPlate(tone.violet), 1.1) +
  at(278, -40, serviceBell(), 1.2) +
  at(278, 78, choppingBoard()) +
  hob() +
  box(0, 184, 730, 38, 0, down(tomato[0], tomato[1], tomato[1]), [tomato[2], 3]) +
  box(0, 165, 730, 8, 0, down(colour.white, steel[1]), [steel[2], 2]) +
  each([-70, 0, 70], (x) => at(x, 185, knob(), 0.85));

/**
 * From the bottom plate to the top one: each is painted 10 higher than the last, from y 16 up to
 * -14, so the gold one ends on top.
 */
const stack: Tone[] = [tone.blue, tone.blush, tone.blue, tone.gold];
/**
 * The tail at the lower right belongs to the outline. Its tip at y 33 stays 2 inside the picture's
 * edge at 35, just enough for half of the 3-wide line.
 */
const BUBBLE =
  'M-38 -33 H38 Q58 -33 58 -13 V-1 Q58 13 48 17 L47 33 L28 19 H-38 Q-58 19 -58 -1 V-13 Q-58 -33 -38 -33Z';

/**
 * In the fire, `row` only supplies nine turns and its values go unused. The places come from
 * `onBurner`: flame 0 stands far right at about (110, -7) and flame 8, the last, in the middle at
 * about (0, 16), nearest to the viewer. A pot is shifted by its surface's distance from the node,
 * so a surface at (-2, -114) would leave it at (0, 0). If the node moves, both numbers in that
 * shift have to follow.
 */
export const pictures: Record<string, PictureRecipe> = {
  [`${BENCH}bg_far`]: picture(720, 240, diningRoom),
  [`${BENCH}counter`]: picture(720, 400, counter),
  [`${BENCH}waiter`]: picture(230, 270, () => at(0, 22, standingWaiter(), 1.12), { resolution: 0.8 }),
  [`${BENCH}chat_bubble`]: picture(
    120,
    70,
    () => path(BUBBLE, down(colour.white, colour.cream), [colour.line, 3]),
    { slice: [26, 24, 40, 38] },
  ),
  [`${BENCH}plates`]: picture(
    140,
    110,
    () =>
      shadow(28, 62) +
      each(stack, (of, i) => at(i % 2 ? 2 : -1, 16 - i * 10, emptyPlate(of))) +
      at(0, -17, pantry.plate_gold(), [1.3, 0.74]),
  ),
  [`${BENCH}seasoning`]: picture(146, 132, () => shadow(44, 66) + spiceRack()),
  [`${BENCH}oil`]: picture(86, 132, () => shadow(44, 32) + oilCan()),
  [`${BENCH}spatula`]: picture(72, 132, () => shadow(48, 18) + bigSpatula()),
  [`${BENCH}rare_fish`]: picture(
    150,
    116,
    () => at(12, -16, kitchenFishes.rainbow(), 0.8, 12) + at(-4, 6, kitchenFishes.supreme(), 0.92, -4),
  ),
  [`${BENCH}fire`]: picture(260, 90, () =>
    each(row(9, 1), (_, i) => at(onBurner(i, 9, 118).x, -onBurner(i, 9, 118).y, flame(), 0.42)),
  ),
  [`${BENCH}burnt`]: picture(160, 100, () =>
    ellipse(0, 0, 78, 48, glow('#2b1a12e0', '#2b1a12b0', '#2b1a1200')),
  ),
  // The pots' nodes stand at (-2, -114) of the bench.
  ...Object.fromEntries(
    WAYS.map((way) => [
      `${BENCH}pot_${way}`,
      picture(420, 260, () => at(SURFACE[way].x + 2, -114 - SURFACE[way].y, pots[way]())),
    ]),
  ),
};
