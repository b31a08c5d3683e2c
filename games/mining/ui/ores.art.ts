/*
 * Draws each ore and chest of the catalogue and turns it into an icon. A mineral has one drawing
 * function that takes a size from 0 to 3, and `ores` pairs it with the four size names; the chests
 * are one drawing in different tones. `oreIcon` looks a kind up in `ores`, adds the rim and scales
 * it, and `pictures` does this for each key of the table. Nothing is drawn until a recipe runs.
 */
import { clear, colour, mix, type Tone, tone } from '#art/colours';
import { across, ball, down, slant } from '#art/paint';
import { gem, sparkle } from '#art/props';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, box, circle, clipped, each, ellipse, faded, gleam, path, sticker, stroke } from '#art/shapes';
import { iron, rivet, timber } from './kit.art';

/**
 * Ores fill a box of 100 units. The smallest are 16 pixels wide on a phone, so each mineral has an outline of its
 * own as well as a colour: a dull pebble, a green-flecked block, a white spike, a soft lump, a cut gem.
 */

const rubble: Tone = ['#b9b0a8', '#8a807c', '#4d4448'];
/**
 * This tone and the three below colour both the mineral itself and the bands of its chest, so a
 * change shows in both.
 */
const copper: Tone = ['#ffb98a', '#e5703a', '#8f3618'];
const silver: Tone = ['#ffffff', '#d3dcf2', '#66739c'];
const gold: Tone = ['#fff6b0', '#ffc928', '#b86a08'];
const diamond: Tone = ['#e2fdff', '#4fdcff', '#1673c4'];

/**
 * Order matters: the first spots are the ones that smaller ores get.
 */
type Spots = readonly (readonly [x: number, y: number, size: number])[];
/**
 * The ores pass their size as `count`: a mini has no glint, a small one has the first, and a large
 * one has all three.
 */
const glints = (count: number, spots: Spots) =>
  each(spots.slice(0, count), ([x, y, size]) => at(x, y, sparkle('#ffffff'), size));

/** `size` is 0 for the smallest to 3 for the largest: the larger, the more there is to see. */
function stone(size: number): Shapes {
  // Used three times below: as the body, as the mask for the shading, and as the rim.
  const outline =
    'M-46 14 Q-46 -8 -32 -24 Q-18 -39 4 -37 Q28 -35 39 -16 Q49 0 45 18 Q41 36 14 38 L-20 37 Q-44 35 -46 14Z';
  // Indexed by size, so it needs an entry for each of 0 to 3. The largest lengthens the medium's
  // crack and adds a second one.
  const cracks = ['', '', 'M10 -37 L4 -20 L14 -10', 'M10 -37 L4 -20 L14 -10 L9 2 M-45 10 L-30 12 L-24 22'];
  // The shade runs out to the edges of the box and would spill over without the clip. The rim
  // comes last, to cover the ends of the cracks and the edge of the shade.
  return (
    path(outline, ball(...rubble)) +
    clipped(
      path(outline, colour.white),
      faded(0.3, path('M-50 22 Q0 40 50 0 V50 H-50Z', rubble[2])) +
        gleam('M-36 -12 Q-24 -33 0 -31 Q-8 -18 -36 -12Z', 0.3),
    ) +
    each(
      [
        [-14, 4, 5],
        [24, 8, 4],
        [4, 20, 3],
      ] as const,
      ([x, y, r]) => ellipse(x, y, r * 1.3, r, clear(rubble[2], 0.35)),
    ) +
    stroke(cracks[size]!, rubble[2], 3) +
    path(outline, 'none', [rubble[2], 4.5])
  );
}

function copperOre(size: number): Shapes {
  const [light, full, deep] = copper;
  // The whole silhouette is filled first, so that no gap shows between the three faces painted on
  // it. They meet at (4, -2), where the light edges meet too.
  const block =
    path('M-42 -18 L-4 -40 L42 -24 L44 20 L6 42 L-40 24Z', full) +
    path('M-42 -18 L-4 -40 L42 -24 L4 -2Z', slant('#ffe0c4', light)) +
    path('M-42 -18 L4 -2 L6 42 L-40 24Z', down(mix(light, full, 0.55), full)) +
    path('M4 -2 L42 -24 L44 20 L6 42Z', down(mix(full, deep, 0.2), mix(full, deep, 0.55))) +
    path(
      'M-36 8 q8 -8 15 0 q9 2 4 12 q-10 4 -19 -2Z M18 10 q8 -11 16 -7 q3 10 -6 14 q-8 3 -10 -7Z',
      tone.teal[1],
      [tone.teal[2], 2],
    ) +
    stroke('M-36 -16 L4 -2 L36 -21', clear(colour.white, 0.7), 2.5) +
    path('M-42 -18 L-4 -40 L42 -24 L44 20 L6 42 L-40 24Z', 'none', [deep, 4.5]);
  // The two smaller sizes look the same: one block that fills the box.
  if (size < 2) return block;
  // The main block shrinks to 0.92 and moves up and left to make room for a small one at the lower
  // right. Only the largest has a third, at the lower left.
  return (
    at(-4, -5, block, 0.92) + at(29, 27, block, 0.42, 14) + (size > 2 ? at(-31, 30, block, 0.34, -18) : '')
  );
}

/** A six-sided crystal that stands on (0, 0), 80 units tall. */
export const crystal = ([light, full, deep]: Tone): Shapes =>
  path('M-13 0 L-18 -56 L0 -80 L18 -56 L13 0Z', full) +
  path('M-13 0 L-18 -56 L0 -80 L-4 -52 L-3 0Z', light) +
  path('M13 0 L18 -56 L0 -80 L8 -52 L6 0Z', mix(full, deep, 0.4)) +
  path('M-13 0 L-18 -56 L0 -80 L18 -56 L13 0Z', 'none', [deep, 3.5]);

function silverOre(size: number): Shapes {
  // The x of the foot, the scale and the turn in degrees, from the middle spike outwards. The
  // first three make a whole cluster by themselves.
  const spikes = [
    [0, 0.94, 2],
    [-9, 0.68, -32],
    [9, 0.71, 32],
    [-13, 0.41, -64],
    [13, 0.42, 64],
  ] as const;
  // Reversed so that the upright spike is painted last, in front of the others; `slice` has made a
  // copy, so the list keeps its order. A spike is widened by 1.25: the middle one is 80 * 0.94 =
  // 75 units tall and, from its foot at y = 33, ends at about -42. The mound comes after the
  // spikes, as it hides their feet.
  return (
    each(spikes.slice(0, size < 2 ? 3 : 5).reverse(), ([x, scale, turn]) =>
      at(x, 33, crystal(silver), [scale * 1.25, scale], turn),
    ) +
    path('M-30 42 Q-34 26 -14 24 Q0 18 14 24 Q34 26 30 42 Q0 46 -30 42Z', down(silver[1], tone.stone[1]), [
      silver[2],
      4,
    ]) +
    glints(size, [
      [-6, -18, 0.24],
      [30, -8, 0.18],
      [-32, 0, 0.15],
    ])
  );
}

function goldOre(size: number): Shapes {
  const outline =
    'M-45 12 Q-50 -8 -33 -15 Q-33 -38 -10 -36 Q4 -46 20 -33 Q42 -33 39 -10 Q52 4 42 21 Q40 40 16 37 Q0 45 -16 37 Q-42 39 -45 12Z';
  // The body's shading ends in an orange of its own, while `gold[2]` serves the lower shade, the
  // folds and the rim. From size 2 on, there are two more folds.
  return (
    path(outline, ball(gold[0], gold[1], '#f09a14')) +
    clipped(
      path(outline, colour.white),
      faded(0.35, path('M-50 20 Q-20 34 6 24 Q34 20 50 -6 V50 H-50Z', gold[2])),
    ) +
    stroke(
      `M-33 -15 Q-24 -14 -20 -7 M39 -10 Q30 -8 26 0${size > 1 ? ' M-12 18 Q-2 22 6 14 M20 -33 Q14 -28 14 -21' : ''}`,
      clear(gold[2], 0.7),
      3,
    ) +
    gleam('M-25 -20 Q-22 -32 -8 -29 Q0 -36 6 -32 Q-6 -18 -25 -20Z', 0.85) +
    gleam('M-39 4 Q-40 -6 -31 -7 Q-31 2 -39 4Z', 0.7) +
    path(outline, 'none', [gold[2], 4.5]) +
    glints(size, [
      [26, -24, 0.3],
      [-26, 18, 0.18],
      [8, 0, 0.16],
    ])
  );
}

/**
 * The gem is the same at each size; only the number of glints tells them apart.
 */
const diamondOre = (size: number): Shapes =>
  at(0, 0, gem(diamond), 1.05) +
  glints(size, [
    [28, -30, 0.32],
    [8, 12, 0.18],
    [-36, 18, 0.2],
  ]);

/** A closed treasure chest; its bands and the stone on its lock tell which. */
export const chest = (body: Tone = timber, bands: Tone = gold, jewel: Tone = tone.rose): Shapes =>
  box(0, 18, 88, 44, 7, down(body[1], mix(body[1], body[2], 0.5)), [body[2], 4]) +
  path('M-44 -2 V-14 Q-44 -38 -20 -38 H20 Q44 -38 44 -14 V-2Z', down(body[0], body[1]), [body[2], 4]) +
  stroke('M-42 -19 H42 M-42 21 H42', clear(body[2], 0.4), 2) +
  each(
    [-28, 28],
    (x) =>
      box(x, 1, 13, 78, 5, across(...bands), [bands[2], 2.5]) +
      rivet(x, -24, 2.4, bands) +
      rivet(x, 28, 2.4, bands),
  ) +
  box(0, -1, 94, 11, 5, down(...bands), [bands[2], 2.5]) +
  path('M-13 -11 H13 V10 Q13 17 0 22 Q-13 17 -13 10Z', down(...bands), [bands[2], 2.5]) +
  circle(0, 3, 7, ball(colour.white, jewel[1], jewel[2]), [jewel[2], 1.5]) +
  gleam('M-18 -33 H18 V-28 H-18Z', 0.45);

/**
 * These names become the first half of the kinds, and so of the picture paths: `copper` with the
 * third size name gives `copper_medium`, drawn at size 2.
 */
const minerals = { stone, copper: copperOre, silver: silverOre, gold: goldOre, diamond: diamondOre };

/** By kind of the ore catalogue. */
export const ores: Record<string, () => Shapes> = {
  ...Object.fromEntries(
    Object.entries(minerals).flatMap(([mineral, draw]) =>
      ['mini', 'small', 'medium', 'large'].map((spec, size) => [`${mineral}_${spec}`, () => draw(size)]),
    ),
  ),
  // The exception among the mineral chests: the mineral's tone is on the body, and the bands are
  // iron.
  chest_stone: () => chest(rubble, iron, tone.leaf),
  chest_copper: () => chest(tone.teal, copper, tone.gold),
  chest_silver: () => chest(tone.indigo, silver, tone.water),
  chest_gold: () => chest(tone.rose, gold, tone.teal),
  chest_diamond: () => chest(tone.violet, diamond, tone.pink),
  // Timber with gold bands and a rose jewel. It shares its bands with the gold chest, so body and
  // jewel must keep the two apart.
  chest_unknown: () => chest(),
};

/** An ore with a dark rim, which sets it off from any soil. Minis get more margin, as the board enlarges them. */
export const oreIcon = (kind: string): PictureRecipe =>
  picture(80, 80, () =>
    at(0, 0, sticker(ores[kind]!(), 2.5, '#2c1a22'), kind.endsWith('mini') ? 0.66 : 0.78),
  );

/**
 * The paths must be those that `orePicture` in specs.ts builds, such as `mining/ore/gold_mini`.
 */
export const pictures: Record<string, PictureRecipe> = Object.fromEntries(
  Object.keys(ores).map((kind) => [`mining/ore/${kind}`, oreIcon(kind)]),
);
