/*
 * Draws four cards of one size, a scene for each. A scene is a sum of shapes in which later ones
 * lie over earlier ones, so the order of the terms decides what hides what. Parts such as the hat,
 * the hook and the angler have helpers of their own, which the scenes place by coordinates.
 */
import { clear, colour, type Tone, tone } from '#art/colours';
import { people, person } from '#art/faces';
import { fish } from '#art/fish';
import type { FlowerName } from '#art/flowers';
import { apple, bush, cloud, fence, plot, tree } from '#art/nature';
import { down } from '#art/paint';
import { plant } from '#art/plants';
import { gem, rock } from '#art/props';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, box, circle, each, ellipse, faded, path, shade, stroke } from '#art/shapes';

/** The pictures on the cards of the start page: what each game looks like at its best. */
const WIDTH = 480;
/**
 * The origin is the middle of the picture, which therefore spans -240 to 240 across and -180 to
 * 180 down. Backgrounds run on to 244 and 184, so that no gap shows at the edges.
 */
const HEIGHT = 360;

const scene = (draw: () => Shapes): PictureRecipe => picture(WIDTH, HEIGHT, draw, { resolution: 1.5 });

/** A band across the whole picture, from one height to another. */
const band = (top: number, bottom: number, ...colours: string[]): Shapes =>
  box(0, (top + bottom) / 2, WIDTH + 8, bottom - top, 0, down(...colours));

/**
 * Fills the whole height, since the scenes paint their land or water over the lower part.
 */
const sky = (): Shapes =>
  band(-184, 184, '#8fd9ff', '#e3f7ff') + at(-150, -132, cloud(), 0.8) + at(120, -146, cloud(), 0.62);

function garden(): Shapes {
  // Listed from the back row to the front, because nearer beds must be painted later. Neighbouring
  // rows are 48 apart and shifted by 92, which makes a diamond grid. A bed without a flower would
  // show only its plot.
  const beds: [x: number, y: number, flower?: FlowerName][] = [
    [0, 8, 'whiteLily'],
    [-92, 56, 'redRose'],
    [92, 56, 'lavender'],
    [0, 104, 'tulip'],
    [-184, 104, 'calendula'],
    [184, 104, 'iris'],
    [-92, 152, 'sunflower'],
    [92, 152, 'pinkRose'],
  ];
  // All the plots come before the first plant; drawn bed by bed, a plot in front could cover the
  // flower behind it.
  return (
    sky() +
    path('M-244 -50 Q-120 -112 20 -70 T244 -84 V184 H-244Z', down('#c3ec80', '#8fd053')) +
    at(-180, -28, tree(tone.leaf, apple), 0.66) +
    at(186, -26, tree(tone.pink), 0.6) +
    each([-92, -20, 52, 124], (x) => at(x, -40, fence(), 0.6)) +
    at(-96, -30, bush(tone.pine, 'daisy'), 0.5) +
    each(beds, ([x, y]) => at(x, y, plot('planted'), 0.94)) +
    each(beds, ([x, y, flower]) => (flower ? at(x, y + 6, plant(flower, 'bloom'), 0.62) : ''))
  );
}

/**
 * The cooks and their hats come before the counter, whose bands start at 16 and hide what reaches
 * below. The pot's rim follows its body to cover the upper edge, then come the soup, the fish in
 * it and the steam.
 */
function restaurant(): Shapes {
  // Nine columns by five rows. Odd rows shift by 31, half of the 62 between bricks: number 13 is
  // column 4 of row 1, so it lies at x 4 * 62 - 250 + 31 = 29 and y 38 - 166 = -128.
  const bricks = Array.from({ length: 45 }, (_, i) => [i % 9, Math.floor(i / 9)] as const);
  return (
    band(-184, 184, '#ffd9a0', '#ffb977') +
    each(bricks, ([column, row]) =>
      box(
        column * 62 - 250 + (row % 2) * 31,
        row * 38 - 166,
        58,
        34,
        7,
        (column + row) % 2 ? '#ffe9c9' : '#fff3dd',
        ['#f0cf9e', 2],
      ),
    ) +
    at(-150, -42, person(people[1]!), 1.15) +
    at(150, -42, person(people[2]!), 1.15) +
    at(-150, -96, chefHat(), 1.05) +
    at(150, -96, chefHat(), 1.05) +
    band(20, 184, '#d98d52', '#9a5530') +
    band(16, 34, '#ffe3bd', '#f1bd82') +
    at(0, 160, shade(190, 24, 0.28)) +
    path('M-158 104 H158 V140 Q150 172 0 174 Q-150 172 -158 140Z', down(tone.slate[0], tone.slate[1]), [
      tone.slate[2],
      4,
    ]) +
    stroke('M118 62 L214 34', tone.wood[2], 22) +
    stroke('M120 58 L212 31', tone.wood[1], 12) +
    path('M-134 60 Q-128 134 0 138 Q128 134 134 60Z', down(tone.slate[1], tone.slate[2]), ['#262f47', 4]) +
    ellipse(0, 60, 136, 38, down('#414a63', '#2a3146'), [tone.slate[0], 7]) +
    ellipse(0, 64, 114, 27, down('#ffcf6a', '#e98a2c')) +
    at(-6, 42, fish(tone.red), 1.25, -8) +
    each([-46, 4, 52], (x) => faded(0.55, stroke(`M${x} -22 q-12 -16 0 -30 q12 -15 0 -30`, colour.white, 8)))
  );
}

/**
 * Drawn around its own origin; the restaurant puts it 54 above the cook's.
 */
const chefHat = (): Shapes =>
  path(
    'M-26 22 L-30 -4 A19 19 0 0 1 -18 -34 A24 24 0 0 1 18 -34 A19 19 0 0 1 30 -4 L26 22 Q0 30 -26 22Z',
    down(colour.white, '#f3e9dc'),
    [tone.milk[2], 2.5],
  ) + stroke('M-26 12 Q0 20 26 12', tone.milk[2], 2);

/**
 * Hangs a catch on a rope that runs from height -72 down to (x, y). The dashes over the plain rope
 * look like its twist. The catch sits 40 below the end and is drawn before the claw, so that the
 * prongs close over it.
 */
function hook(fromX: number, x: number, y: number, catches: Shapes): Shapes {
  return (
    stroke(`M${fromX} -72 L${x} ${y}`, '#e9d2a0', 6) +
    path(`M${fromX} -72 L${x} ${y}`, 'none', ['#a67c4a', 2.5, '7 7']) +
    at(x, y + 40, catches) +
    at(
      x,
      y,
      path('M-24 32 Q-32 4 0 0 Q32 4 24 32', 'none', ['#d7dcea', 9]) +
        circle(0, 0, 9, tone.stone[1], [tone.stone[2], 3]),
    )
  );
}

/**
 * The soil starts at -60, above the sky's end at -40, and the ragged grass from -64 covers that
 * seam. The planks follow the hooks because they span -75 to -41 and so hide where the ropes begin
 * at -72.
 */
function mining(): Shapes {
  const pebbles: [x: number, y: number][] = [
    [-214, 10],
    [-70, 4],
    [42, 38],
    [214, 44],
    [-130, 84],
    [88, 150],
    [-20, 160],
    [200, 128],
  ];
  return (
    band(-184, -40, '#5a4a8a', '#8a6aa8') +
    band(-60, 184, '#9a6a50', '#6b4336', '#4a2c2a') +
    each(pebbles, ([x, y]) => at(x, y, rock(tone.soil), 0.3)) +
    path(
      'M-244 -64 H244 V-40 Q222 -24 200 -38 T150 -36 T100 -40 T50 -34 T0 -40 T-50 -34 T-100 -40 T-150 -36 T-200 -40 T-244 -36Z',
      down(tone.leaf[0], tone.leaf[1]),
      [tone.leaf[2], 3],
    ) +
    hook(-110, -62, 56, rock(tone.gold)) +
    hook(110, 132, 24, at(0, 4, gem(tone.blue), 1.05)) +
    each([-110, 110], (x) =>
      at(x, -58, box(0, 0, 104, 34, 10, down(tone.wood[0], tone.wood[1]), [tone.wood[2], 3])),
    ) +
    at(-110, -124, person(people[14]!), 0.92) +
    at(110, -124, person(people[3]!), 0.92) +
    at(-186, 66, gem(tone.pink), 0.8) +
    at(-170, 140, rock(tone.stone, tone.gold), 0.8) +
    at(36, 112, gem(tone.violet), 1) +
    at(160, 138, rock(tone.gold), 0.62)
  );
}

/**
 * A wave centred on x and twice `width` long: the first half rises, and `t` mirrors it into a dip.
 * With x 70 and width 30 it runs from 40 to 100.
 */
const ripple = (x: number, y: number, width: number): Shapes =>
  stroke(`M${x - width} ${y} q${width / 2} -10 ${width} 0 t${width} 0`, clear(colour.white, 0.6), 4);

/**
 * `side` is 1 for a rod that points right and -1 for left. `towards` is where the line ends, in
 * the scene's coordinates and not relative to the angler.
 */
const angler = (
  who: (typeof people)[number],
  x: number,
  side: 1 | -1,
  towards: [x: number, y: number],
): Shapes => {
  // The angler at -168 with side 1 has the rod's tip at -72, and the one at 168 with side -1 has
  // it at 72.
  const [tipX, tipY] = [x + side * 96, -138];
  return (
    at(x, -54, person(who), 1.08) +
    stroke(`M${x + side * 26} -8 L${tipX} ${tipY}`, tone.bark[2], 7) +
    stroke(`M${x + side * 26} -8 L${tipX} ${tipY}`, tone.bark[0], 3) +
    stroke(
      `M${tipX} ${tipY} Q${(tipX + towards[0]) / 2} ${tipY + 10} ${towards[0]} ${towards[1]}`,
      colour.white,
      2,
    )
  );
};

/**
 * The jetties are built in layers: legs, then anglers, then the deck. The legs start at 9 and the
 * deck spans -1 to 25, so it hides their tops. The water begins at -34 and covers the lower edge
 * of the hills.
 */
function fishing(): Shapes {
  const planks: Tone = tone.wood;
  return (
    sky() +
    path('M-244 -60 Q-130 -104 10 -70 T244 -80 V0 H-244Z', down('#a8df6c', '#7fc64a')) +
    band(-34, 184, ...tone.water) +
    each(
      [
        [-60, 40, 40],
        [70, 20, 30],
        [120, 120, 44],
        [-150, 150, 36],
        [10, 160, 30],
      ] as const,
      ([x, y, w]) => ripple(x, y, w),
    ) +
    each([-168, 168], (x) =>
      each([-46, 46], (leg) => box(x + leg, 44, 14, 70, 5, down(planks[1], planks[2]), [planks[2], 2])),
    ) +
    angler(people[4]!, -168, 1, [-14, 64]) +
    angler(people[7]!, 168, -1, [14, 18]) +
    each([-168, 168], (x) => box(x, 12, 150, 26, 8, down(planks[0], planks[1]), [planks[2], 3])) +
    ellipse(0, 96, 74, 16, clear(colour.white, 0.65)) +
    ellipse(0, 98, 52, 10, tone.water[1]) +
    at(2, 46, fish(tone.orange, tone.gold), 1.2, -58) +
    each(
      [
        [-48, 62, 7],
        [52, 54, 6],
        [-34, 34, 5],
        [62, 78, 8],
        [-66, 84, 6],
      ] as const,
      ([x, y, r]) => circle(x, y, r, clear(colour.white, 0.85)),
    )
  );
}

export const pictures: Record<string, PictureRecipe> = {
  card_garden: scene(garden),
  card_restaurant: scene(restaurant),
  card_mining: scene(mining),
  card_fishing: scene(fishing),
};
