/*
 * Builds the stock pictures as SVG strings, layering `fish` and small parts drawn here. The
 * entries of `kitchenFishes` and `pantry` put their markup together when called, while shared
 * parts such as `checks`, `glints` and `grub` are strings made once as the module loads. Order in
 * a string is paint order, so a later shape covers an earlier one. Each part is drawn about its
 * own (0, 0), and `at` moves, scales and turns it into place.
 */
import { clear, colour, type Tone, tone } from './colours';
import { fish } from './fish';
import { across, ball, down, slant } from './paint';
import { crown, sparkle, starForm } from './props';
import type { Shapes } from './recipes';
import { around, at, box, circle, clipped, each, ellipse, faded, gleam, path, stroke } from './shapes';

/** What a cook keeps in stock: the fish that the pond lacks, plates, seasonings and the means of mischief. */

const salmon: Tone = ['#ffc9a8', '#ff8a66', '#b8483a'];
/**
 * Odd dots drop by 5 and every dot sinks 1.2 more than the last, so the row zigzags down the back:
 * y is -19, -12.8, -16.6, -10.4, -14.2.
 */
const freckles = (paint: string) =>
  each([-12, -2, 8, 18, 26], (x, i) => circle(x, -19 + (i % 2) * 5 + i * 1.2, 1.9, paint));
/**
 * Bands start 9 units apart but are 10 wide, so neighbours overlap and no gap shows. They run past
 * the outline above and below, and the clip trims them to it.
 */
const rainbow = clipped(
  path('M-52 2 Q-37 -30 4 -26.5 Q29 -23 36.5 0 Q29 23 2 26.5 Q-37 30 -52 2Z', colour.white),
  each([tone.rose, tone.orange, tone.gold, tone.leaf, tone.blue, tone.violet], (of, i) =>
    stroke(`M${-14 + i * 9} -30 q11 30 0 60`, of[1], 10),
  ),
);
const glints = at(-46, -32, sparkle(), 0.2) + at(36, 36, sparkle(), 0.16);

/** Like `fish`, 110 units long. */
export const kitchenFishes = {
  salmon: () => fish(salmon, tone.stone, freckles(salmon[2])),
  tuna: () => fish(tone.indigo, tone.gold, stroke('M-16 4 Q10 8 34 0', tone.gold[0], 3)),
  supreme: () => fish(tone.gold, tone.red, freckles('#fffbe4')) + at(-26, -32, crown(), 0.3, -18) + glints,
  rainbow: () => fish(tone.blush, tone.violet, rainbow) + glints,
};

/** `pattern` is drawn on a round plate, which is then tilted. */
const plate = (rim: Tone, pattern: Shapes): Shapes =>
  ellipse(0, 6, 46, 36, rim[2], [rim[2], 2.5]) +
  at(
    0,
    0,
    circle(0, 0, 47, slant(colour.white, rim[0])) +
      clipped(circle(0, 0, 47, colour.white), pattern) +
      circle(0, 0, 47, 'none', [rim[2], 2.6]) +
      circle(0, 0, 29, down('#eceef5', colour.white, colour.white), [rim[1], 2]) +
      gleam('M-41 -10 A42 42 0 0 1 -14 -40 L-11 -35 A37 37 0 0 0 -36 -8Z', 0.8),
    [1, 0.78],
  );

const blossom = around(5, circle(0, -3.6, 3, tone.pink[1])) + circle(0, 0, 2, tone.gold[0]);
/**
 * The bars are faded one by one, so crossings come out denser: two layers at 0.5 cover 0.75. Their
 * length of 100 overshoots the plate's 94, and `plate` clips the rest.
 */
const checks = each(
  [-40, -24, -8, 8, 24, 40],
  (v) => faded(0.5, box(v, 0, 8, 100, 0, tone.blue[1])) + faded(0.5, box(0, v, 100, 8, 0, tone.blue[1])),
);
const saucer = (of: Tone) =>
  ellipse(0, 25, 45, 19, of[1], [of[2], 2.5]) +
  ellipse(0, 20, 46, 19, down(colour.white, of[0]), [of[2], 2.5]);
/**
 * The foot is at (0, 0), the point that `at` turns about, so a tilted needle stays attached where
 * it is placed.
 */
const needle = path('M0 0 Q-6 -11 0 -24 Q6 -11 0 0Z', across(tone.pine[0], tone.pine[1]), [
  tone.pine[2],
  1.8,
]);
const sprig =
  stroke('M0 46 V-24', tone.bark[2], 3.5) +
  each([-20, -6, 8, 22], (y) => at(0, y, needle, 0.95, -48) + at(0, y + 4, needle, 0.95, 48)) +
  at(0, -20, needle);
/** The bug that rivals put into pots, about 55 units long. */
export const grub =
  each([18, 7, -4], (x, i) => circle(x, 8 - (i % 2) * 5, 9, ball(...tone.lime), [tone.leaf[2], 2])) +
  stroke('M-17 -8 l-3 -9 M-9 -8 l3 -9', tone.leaf[2], 2) +
  circle(-13, 0, 12, ball(...tone.lime), [tone.leaf[2], 2]) +
  each([-17, -9], (x) => circle(x, -2, 2.2, colour.ink)) +
  stroke('M-17 4 q4 4 8 0', colour.ink, 1.6);

/** Each fits a box of 100 units around (0, 0). */
export const pantry = {
  plate_grid: () => plate(tone.blue, checks),
  // The pattern shows only between the inner disc at 29 and the rim at 47, and 38 is midway.
  // Blossoms sit every 45 degrees, and the half step of 22.5 puts a leaf between each two.
  plate_flower: () =>
    plate(tone.blush, around(8, at(0, -38, blossom)) + around(8, ellipse(0, -38, 4, 2, tone.leaf[1]), 22.5)),
  plate_gold: () =>
    plate(
      tone.gold,
      circle(0, 0, 39, 'none', [slant(...tone.gold), 17]) +
        around(12, at(0, -38, path(starForm(5, 4, 0.45), '#fffbe4'))),
    ) + at(33, -30, sparkle(), 0.26),
  // The front, side and top faces share the corner (8, 0), so it has to move in all three paths at
  // once.
  butter: () =>
    saucer(tone.blue) +
    path('M-32 -8 L8 0 V28 L-32 19Z', down('#ffe27a', '#ffcb45'), [tone.gold[2], 2.5]) +
    path('M8 0 L32 -14 V13 L8 28Z', '#f5b52e', [tone.gold[2], 2.5]) +
    path('M-32 -8 L-8 -21 L32 -14 L8 0Z', '#fff3b0', [tone.gold[2], 2.5]) +
    ellipse(0, -20, 12, 9, ball('#fffbe4', '#ffe27a'), [tone.gold[2], 2.2]) +
    stroke('M5 -19 q-5 5 -9 0 q0 -5 5 -4', tone.gold[2], 1.8),
  wasabi: () =>
    saucer(tone.stone) +
    at(
      12,
      -8,
      each([-28, 0, 28], (turn) => at(0, -14, needle, 0.8, turn)) +
        path('M-11 -14 Q0 -20 11 -14 Q13 14 0 34 Q-13 14 -11 -14Z', across(...tone.leaf), [
          tone.leaf[2],
          2.4,
        ]) +
        each([-6, 3, 12], (y) => stroke(`M-6 ${y} q4 3 9 0`, tone.leaf[2], 1.8)),
      1,
      28,
    ) +
    path('M-33 22 Q-36 -6 -10 -10 Q16 -8 16 22 Q-8 33 -33 22Z', ball(...tone.lime), [tone.leaf[2], 2.6]) +
    stroke('M-10 -8 Q-24 6 -21 24 M-10 -8 V27 M-10 -8 Q6 6 3 25', clear(tone.lime[2], 0.7), 2) +
    gleam('M-29 12 Q-28 0 -19 -4 Q-25 4 -25 13Z'),
  // The leaning stems cross near (-1, 25). The band comes last and covers y 25 to 33, so it seems
  // to tie them there.
  rosemary: () =>
    at(-10, 0, sprig, 0.88, -20) +
    at(10, -1, sprig, 0.98, 22) +
    box(-1, 29, 16, 8, 4, tone.red[1], [tone.red[2], 2]),
  // Sweep flag 0 makes the side arcs bite into the ticket; 1 would make them bulge out. Eyes and
  // mouth are centred on x -8, like the star, and must move with it.
  coupon: () =>
    at(
      0,
      0,
      path('M-42 -26 H42 V-8 A8 8 0 0 0 42 8 V26 H-42 V8 A8 8 0 0 0 -42 -8Z', down(...tone.violet), [
        tone.violet[2],
        3,
      ]) +
        path('M20 -22 V22', 'none', [colour.white, 2.4, '3 6']) +
        at(-8, 2, path(starForm(21), down(...tone.stone), [tone.slate[2], 2.4])) +
        each([-13, -3], (x) => circle(x, 0, 1.9, tone.slate[2])) +
        stroke('M-13 9 q5 -6 10 0', tone.slate[2], 2),
      1,
      -12,
    ),
  bug_jar: () =>
    box(0, 9, 72, 72, 22, across('#f2fdff', tone.water[0]), [tone.water[2], 3]) +
    at(-1, 14, grub) +
    stroke('M-27 -6 V8', clear(colour.white, 0.9), 4) +
    box(0, -33, 58, 18, 6, down(...tone.wood), [tone.wood[2], 3]),
};
