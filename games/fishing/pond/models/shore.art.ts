/*
 * Paints the sky and the far shore as one flat drawing and hangs it on a single tilted square.
 * Small functions draw a tree, a hut or a bush around an origin near its foot, and `put` repeats
 * them at listed spots and sizes. The shapes are strings joined in painting order, so what comes
 * later covers what came before: sky first, then peaks, hills, the path, the pale bank and the
 * plants on it.
 */
import { type Tone, tone } from '#art/colours';
import { chance, grid, type ModelRecipe, mesh, type Swatch, times, v3 } from '#art/model';
import { ball, down, glow } from '#art/paint';
import { picture, type Shapes } from '#art/recipes';
import { at, box, circle, each, ellipse, faded, path, stroke } from '#art/shapes';

/** The far shore, painted on a backdrop that faces the camera. The water covers its foot. */

type Spot = [x: number, y: number, size: number];

/**
 * A tone holds a light, a full and a deep colour. `solid` and `puffs` use the deep one for the
 * outline.
 */
const { leaf, red, gold, blue, stone, wood } = tone;
const pine: Tone = ['#8fdc86', '#3fae62', '#2a8050'];
const blossom: Tone = ['#ffd0e0', '#ff86b3', '#d4508a'];
const plaster: Tone = ['#ffffff', '#fff6df', '#ecd0a0'];

/** A negative size mirrors. */
const put = (spots: Spot[], shapes: Shapes) =>
  each(spots, ([x, y, size]) => at(x, y, shapes, [size, Math.abs(size)]));
/**
 * The fill runs from light at the top to full at the bottom.
 */
const solid = (d: string, [light, full, deep]: Tone) => path(d, down(light, full), [deep, 2]);
/**
 * Here a spot's third number is a radius. Circles overlap in the order of the list, so the last
 * stands in front.
 */
const puffs = (spots: Spot[], of: Tone) =>
  each(spots, ([x, y, r]) => circle(x, y, r, ball(...of), [of[2], 2]));
const shadow = (width: number) => faded(0.25, ellipse(4, 1, width, 9, '#2f7a35'));

/**
 * The trunk's foot is at the origin and the tree grows towards negative y, so a spot is the place
 * where it stands. The fruit comes last, or the crown would hide it.
 */
const tree = (crown: Tone, fruit?: Tone) =>
  shadow(46) +
  solid('M-10 0Q-4-30-7-60H7Q4-30 11 0Q0 4-10 0', wood) +
  puffs(
    [
      [-32, -72, 30],
      [32, -74, 29],
      [0, -66, 30],
      [0, -104, 39],
    ],
    crown,
  ) +
  (fruit
    ? puffs(
        [
          [-16, -116, 5],
          [15, -98, 5],
          [-36, -72, 5],
          [34, -78, 5],
          [2, -56, 5],
        ],
        fruit,
      )
    : '');

/**
 * Built like a crown without a trunk, with the largest puff last, in front of the two beside it.
 */
const bush = (of: Tone) =>
  puffs(
    [
      [-24, -12, 17],
      [24, -11, 16],
      [0, -19, 23],
    ],
    of,
  );

const cloud = (colours: Swatch) =>
  path('M-62 20a21 21 0 0 1 4-42a36 36 0 0 1 68-14a26 26 0 0 1 42 18a19 19 0 0 1 6 38z', down(...colours));

/**
 * The foot is a straight line at y 0, so something painted later has to cover it; in `land` the
 * hills do.
 */
const peak = (top: string, foot: string) =>
  path('M-150 0C-90-20-80-170-14-176C44-180 50-96 84-84C120-72 120-20 170 0z', down(top, foot)) +
  faded(0.3, stroke('M-62-118Q-48-156-20-162', '#ffffff', 7));

/**
 * The head is around the origin and the stem hangs 40 below it, so a spot gives the height of the
 * head, not of the foot.
 */
const cattail = () =>
  stroke('M0 40V-26', leaf[2], 2) +
  solid('M-4-16a4 4 0 0 1 8 0v16a4 4 0 0 1-8 0z', ['#d08a50', '#9a5a30', '#74421f']);

/**
 * Seven blades, 8 wide at the foot, fan out: their feet start 5 apart but their tips are 13 apart,
 * from -39 to 39.
 */
const rushes = () =>
  times(7, (i) =>
    solid(
      `M${i * 5 - 19} 0Q${i * 7 - 24} -34 ${i * 13 - 39} ${-46 - chance(i) * 22}Q${i * 7 - 14} -28 ${i * 5 - 11} 0z`,
      leaf,
    ),
  ).join('') +
  put(
    [
      [-9, -58, 1],
      [10, -68, 1],
    ],
    cattail(),
  );

/**
 * The roof follows the wall because its lower edge, at -42, has to hide the wall's top at -48.
 */
const hut = () =>
  shadow(62) +
  solid('M-40 0V-48H40V0z', plaster) +
  solid('M-10 0v-22a10 10 0 0 1 20 0v22z', wood) +
  puffs(
    [
      [-25, -26, 7],
      [25, -26, 7],
    ],
    blue,
  ) +
  solid('M-62-52Q-36-58-26-86H26Q36-58 62-52Q56-40 40-42H-40Q-56-40-62-52', red) +
  solid('M-32-92q32 6 64 0l-4 9h-56z', gold);

const flowers = () =>
  times(22, (i) => {
    // Flowers stand 21 apart from 150 to 591. Those numbered 11 to 17, at 381 to 507, are left out
    // to keep the path to the hut free.
    const x = 150 + i * 21;
    const isOnPath = x >= 380 && x <= 520;
    return isOnPath ? '' : circle(x, 572 + chance(i) * 20, 3, [plaster, gold, blossom][i % 3]![1]);
  }).join('');

/** The sky, with the sun at the height `sunY`. */
export const sky = (colours: Swatch, clouds: Swatch, sunY: number): Shapes =>
  box(360, 190, 1000, 660, 0, down(...colours)) +
  circle(150, sunY, 190, glow('#fffbe0', '#fff6c8cc', '#fff6c800')) +
  circle(150, sunY, 40, '#fffdf0') +
  put(
    [
      [580, 278, 0.95],
      [50, 262, 0.6],
      [340, 318, 0.5],
      [800, 250, 0.7],
    ],
    cloud(clouds),
  );

/**
 * Painted from far to near, so moving a term changes what hides what. The hills cover the feet of
 * the peaks, the hut stands on the upper end of the path, and the pale bank hides the path's lower
 * end. Several shapes run from -140 to 860 to fill the margin around the screen.
 */
export const land = (): Shapes =>
  put(
    [
      [-60, 500, 1],
      [270, 500, -0.8],
      [470, 500, 1.05],
      [760, 500, -1.1],
    ],
    peak('#9ccdf0', '#d4f0f2'),
  ) +
  put(
    [
      [90, 530, 0.85],
      [610, 530, -0.9],
      [370, 530, 0.55],
    ],
    peak('#74c8c4', '#b8ecd0'),
  ) +
  path('M-140 470Q20 440 200 488Q340 512 480 484T860 460V700H-140z', down('#a9e07c', '#86cd62')) +
  put(
    times(
      9,
      (i): Spot => [205 + i * 34 + chance(i) * 16, 516 + chance(i + 9) * 14, 0.24 + chance(i + 4) * 0.08],
    ),
    tree(['#b6e88a', '#7cc96a', '#62b060']),
  ) +
  path('M-140 500Q60 480 250 540Q340 562 460 530T860 510V860H-140z', down('#c8ee7e', '#8ed24e', '#6dbb42')) +
  path('M492 560Q470 580 420 584T372 620H450Q450 600 484 590T510 560z', down('#fff0c0', '#f6d896')) +
  at(500, 562, hut(), 0.85) +
  path('M-140 690Q40 610 200 604T400 598T620 618T860 690V860H-140z', down('#fff3c8', '#f3d28c', '#f3d28c'), [
    '#5fae3f',
    3,
  ]) +
  put(
    [
      [128, 586, 0.85],
      [596, 584, 0.75],
    ],
    tree(pine),
  ) +
  put(
    [
      [-60, 640, 1.3],
      [790, 650, 1.2],
    ],
    tree(leaf),
  ) +
  put(
    [
      [208, 584, 0.7],
      [682, 620, 1.25],
    ],
    tree(blossom, plaster),
  ) +
  at(40, 618, tree(leaf, red), 1.3) +
  put(
    [
      [122, 616, 0.8],
      [600, 618, 0.75],
    ],
    bush(leaf),
  ) +
  put(
    [
      [272, 598, 0.55],
      [-10, 650, 1],
      [730, 654, 0.9],
    ],
    bush(pine),
  ) +
  flowers() +
  put(
    [
      [176, 622, 0.62],
      [548, 622, -0.6],
      [74, 640, -0.7],
    ],
    rushes(),
  ) +
  put(
    [
      [222, 612, 0.8],
      [244, 615, 0.5],
      [500, 612, 0.6],
      [650, 636, 0.9],
    ],
    path('M-20 4Q-22-18-2-18T20 4Q0 10-20 4', ball(...stone), [stone[2], 2]),
  );

/** The drawing's units are those of a screen 720 wide, from its upper left; 140 more lie around it. */
export const shorePicture = (draw: () => Shapes) =>
  picture(1000, 1000, () => at(-360, -360, draw()), { resolution: 1.536 });

/**
 * The picture is 1000 units wide, so one unit of the drawing is 5.75 in the world.
 */
const SIZE = 5750;

function backdrop() {
  const shape = grid(1, 1, (u, v) => v3((u - 0.5) * SIZE, (v - 0.5) * SIZE));
  const uv = shape.getAttribute('uv');
  // Turns the picture over from top to bottom; without this the shore would hang upside down.
  for (let i = 0; i < uv.count; i++) uv.setY(i, 1 - uv.getY(i));
  // Takes up a point and a tilt of 40° first, so that the moves after it run along the tilted
  // axes.
  const atCamera = mesh('shore', shape)
    .translateY(1600)
    .translateZ(3300)
    .rotateX((-40 * Math.PI) / 180);
  // These steps go 4600 back and 2530 up as seen from that tilt, which puts the middle of the
  // square near (0, 581, -1850). Its lower edge ends near y -1620, far below the water.
  return atCamera.translateZ(-4600).translateY(2530);
}

export const models: Record<string, ModelRecipe> = {
  'fishing/models/background': {
    picture: shorePicture(
      () =>
        sky(['#6fcdfb', '#9be0ff', '#d2f4ff', '#fff6d8'], ['#ffffff', '#ffffff', '#e2f4ff'], 330) + land(),
    ),
    build: backdrop,
  },
};
