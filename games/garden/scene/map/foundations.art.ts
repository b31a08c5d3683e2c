/*
 * Builds the pictures shown for buildings that don't stand yet: a signpost with the building's
 * emblem among flowers, and a cloud with a question mark for a reserved place. Emblems are drawn
 * about 0, 0 with y down, go onto the sign's board, and the whole is lowered by FOUNDATION so that
 * its foot meets the foundation on the map. Within a picture, what is joined later covers what
 * came before.
 */
import { colour, type Tone, tone } from '#art/colours';
import { fish } from '#art/fish';
import { flowers } from '#art/flowers';
import { awning, board } from '#art/house';
import { across, ball, down } from '#art/paint';
import { heart } from '#art/props';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { around, at, box, circle, each, ellipse, path, shade, stroke } from '#art/shapes';
import { FOUNDATION } from './places.art';

// What stands on a foundation before anything is built: a small sign among wild flowers says what may come.

const [WIDTH, HEIGHT] = [210, 208];

/**
 * Outlines take the third colour of the tone they are given, 3 units wide.
 */
const ink = (of: Tone): [string, number] => [of[2], 3];

/** What the buildings are known by, in a box of 60 units. */
const emblems: Record<string, () => Shapes> = {
  windmill: () =>
    path('M-9 30 L-6 -4 H6 L9 30Z', across(...tone.milk), ink(tone.wood)) +
    at(0, -6, around(4, path('M-2 -2 L-9 -27 Q0 -32 8 -26 L3 0Z', down(...tone.red), ink(tone.red)), 20)) +
    circle(0, -6, 5, tone.gold[1], [tone.gold[2], 2]),
  pavilion: () =>
    each([-18, 18], (x) => box(x, 14, 6, 32, 2, across(...tone.wood), [tone.wood[2], 2])) +
    path('M-32 2 Q-10 -6 0 -30 Q10 -6 32 2Z', down(...tone.teal), ink(tone.teal)) +
    circle(0, -30, 5, tone.gold[1], [tone.gold[2], 2]),
  leisure_area: () =>
    stroke('M16 -4 Q34 -4 30 8 Q26 16 14 14', tone.blue[2], 6) +
    path('M-22 -10 H20 Q20 24 -1 26 Q-22 24 -22 -10Z', down('#ffffff', tone.blue[0]), ink(tone.blue)) +
    stroke('M-10 -18 q-6 -6 0 -12 M4 -18 q-6 -6 0 -12', tone.blue[1], 4),
  // The jets come first so that the bowl hides where they begin.
  fountain: () =>
    stroke('M0 10 Q-4 -30 -20 -12 M0 10 Q4 -30 20 -12 M0 10 V-26', '#5fb9f0', 6) +
    path('M-30 10 H30 Q24 28 0 28 Q-24 28 -30 10Z', down(...tone.stone), ink(tone.stone)),
  flower_workshop: () => at(0, 0, flowers.pinkRose(), 0.62),
  // The rim is one circle stroked twice: 4 wide over 9 leaves a dark edge of 2.5 on both sides.
  // Three strokes run right through the hub and so look like six spokes.
  waterwheel: () =>
    around(8, box(0, -24, 12, 9, 2, tone.wood[0], [tone.wood[2], 2])) +
    circle(0, 0, 20, 'none', [tone.wood[2], 9]) +
    circle(0, 0, 20, 'none', [tone.wood[1], 4]) +
    around(3, stroke('M0 -19 V19', tone.wood[2], 4)) +
    circle(0, 0, 5, tone.gold[1], [tone.gold[2], 2]),
  flower_shop: () =>
    box(0, 12, 46, 32, 3, down(...tone.milk), ink(tone.wood)) +
    at(0, 14, flowers.tulip(), 0.26) +
    at(0, -22, awning(58, 24, tone.pink)),
  swing: () =>
    stroke('M-24 28 L-18 -26 H18 L24 28', tone.wood[2], 7) +
    stroke('M-24 28 L-18 -26 H18 L24 28', tone.wood[1], 3) +
    stroke('M-10 -24 V12 M10 -24 V12', tone.gold[2], 3) +
    box(0, 13, 28, 7, 3, tone.red[1], [tone.red[2], 2]),
  pond: () => at(0, 0, fish(), 0.62),
  mentor_hall: () =>
    path('M0 -16 Q-16 -26 -30 -18 V18 Q-16 12 0 22 Q16 12 30 18 V-18 Q16 -26 0 -16Z', down(...tone.milk), [
      tone.indigo[2],
      3.5,
    ]) +
    stroke('M0 -16 V20 M-22 -8 Q-14 -11 -7 -7 M-22 3 Q-14 0 -7 4 M22 -8 Q14 -11 7 -7', tone.indigo[1], 3),
  love_tree: () => at(0, 0, heart(), 0.62),
};

/**
 * Each stem rises 14 from its foot and the flower's middle lies 2 higher, so the blossom covers
 * the end of the stem.
 */
const wildFlowers = each(
  [
    [-58, -8, 'daisy'],
    [-40, 14, 'violet'],
    [-16, 12, 'daisy'],
    [22, 14, 'calendula'],
    [48, 10, 'daisy'],
    [62, -10, 'tulip'],
  ] as const,
  ([x, y, name]) => stroke(`M${x} ${y} v-14`, tone.leaf[2], 3) + at(x, y - 16, flowers[name](), 0.2),
);

/**
 * An emblem of 60 units shrinks by 0.82 here and by 0.74 in `spot`, which leaves about 36 in the
 * picture.
 */
const signpost = (emblem: Shapes) =>
  shade(30, 9) +
  box(0, -18, 12, 42, 4, across(...tone.wood), [tone.wood[2], 3]) +
  at(0, -68, board(92, 74) + ellipse(0, 0, 36, 29, '#fff2d2') + at(0, 0, emblem, 0.82));

/**
 * The scale of 0.74 is for the sign alone; the flowers keep their size and, coming last, stand in
 * front of the post.
 */
const spot = (emblem: Shapes) => at(0, FOUNDATION, at(0, 0, signpost(emblem), 0.74) + wildFlowers);

/** The love tree's picture has a name of its own. */
const nameOf = (building: string) => (building === 'love_tree' ? 'lovetree' : building);

/**
 * The mark is stroked twice along the same path, blue 9 wide and then white 4 wide, so both
 * strokes have to change together. Its last piece, only 0.2 long, is the dot.
 */
const comingSoon = () =>
  at(0, FOUNDATION, shade(70, 26, 0.12)) +
  each(
    [
      [-46, 4, 30],
      [44, 6, 28],
      [-14, -14, 40],
      [20, -12, 36],
      [0, 12, 32],
    ] as const,
    ([x, y, r]) => circle(x, FOUNDATION - 18 + y, r, ball('#ffffff', '#f4f8ff', '#cfdff2'), ['#c3d5ec', 2]),
  ) +
  at(
    0,
    FOUNDATION - 26,
    stroke('M-11 -12 Q-10 -24 2 -24 Q14 -23 13 -12 Q12 -5 2 0 V6 M2 18 V18.2', '#9db6d6', 9),
  ) +
  at(
    0,
    FOUNDATION - 26,
    stroke('M-11 -12 Q-10 -24 2 -24 Q14 -23 13 -12 Q12 -5 2 0 V6 M2 18 V18.2', colour.white, 4),
  );

/**
 * An entry added to `emblems` gets its picture here, under its own key unless `nameOf` changes it.
 * The emblem is drawn when the recipe runs, not when the module loads.
 */
export const pictures: Record<string, PictureRecipe> = {
  ...Object.fromEntries(
    Object.entries(emblems).map(([building, emblem]) => [
      `daduzaru/building/garden_building_${nameOf(building)}_default`,
      picture(WIDTH, HEIGHT, () => spot(emblem())),
    ]),
  ),
  'daduzaru/building/garden_building_reserved_coming_soon': picture(WIDTH, HEIGHT, comingSoon),
};
