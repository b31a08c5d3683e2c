import { clear, colour, mix, type Tone, tone } from '#art/colours';
import { across, down, glow } from '#art/paint';
import { sparkle } from '#art/props';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, box, circle, each, ellipse, faded, path, scattered, stroke } from '#art/shapes';
import { lantern, plank, rivet, timber } from '#games/mining/ui/kit.art';
import { crystal, ores } from '#games/mining/ui/ores.art';

/** The cave in which the tower grows. Its middle stays dark and calm, so that the pale blocks stand out. */

/** How far below the backdrop's middle the room puts the tower's foot. */
const GROUND = 425;
const SIDES = [-1, 1] as const;

/** The top of a square seen from a corner, as the tower's blocks are. */
const diamond = (half: number) => `M0 ${half / 2} L${half} 0 L0 ${-half / 2} L${-half} 0Z`;

/** Crystals that light up the rock around them. */
const cluster = (of: Tone): Shapes =>
  circle(0, -34, 130, glow(clear(of[1], 0.5), clear(of[1], 0.14), clear(of[1], 0))) +
  at(-26, 4, crystal(of), 0.7, -28) +
  at(26, 4, crystal(of), 0.8, 24) +
  at(0, 6, crystal(of), 1.15);

/** One side of the shaft; the nearer the wall, the further out it stands. */
const wall = (x: number, fill: string, rim: string) =>
  path(
    `M400 -820 H${x - 70} l34 150 l-18 90 l52 130 l-14 120 l40 140 l-26 110 l22 150 l-34 130 l18 120 l-40 140 l10 360 H400Z`,
    fill,
    [rim, 3],
  );

const shaft = () =>
  wall(170, down('#2b2058', '#3d2c78', '#47338a'), '#54419b55') +
  wall(250, down('#241a4c', '#33246a', '#3a2974'), '#5a46a566') +
  wall(322, down('#1b133c', '#281b55', '#2c1d5c'), '#6350b066');

const prop = () =>
  box(346, -170, 34, 1320, 6, across(timber[1], timber[2]), ['#3a1d12', 3]) +
  at(312, -200, plank(110, 22)) +
  rivet(346, -200, 5) +
  stroke('M278 -190 v26', '#3d4563', 3);

const floor = () =>
  path(`M-380 400 Q-200 330 0 322 Q200 330 380 400 V820 H-380Z`, down('#4b368c', '#33235f', '#1d143f'), [
    '#6a55b8',
    3,
  ]) +
  ellipse(0, GROUND + 40, 380, 190, glow('#ffd9a070', '#c79bff28', '#c79bff00')) +
  at(
    0,
    620,
    scattered(26, 700, 320, (i) => ellipse(0, 0, 8 + (i % 4) * 5, 4 + (i % 3) * 2, '#6a55b840'), 5),
  );

/** One round step of the dais. */
const step = (r: number, [light, full, deep]: Tone) =>
  ellipse(0, 26, r, r / 2.2, across(full, deep), [deep, 2]) +
  box(0, 13, 2 * r, 26, 0, across(full, deep)) +
  ellipse(0, 0, r, r / 2.2, down(mix(light, full, 0.45), light), [deep, 2]);

/** Round and roomy, because the tower's foot drifts sideways on it as the camera follows the top. */
const dais = () =>
  ellipse(0, 66, 310, 140, glow('#0e0826b0', '#0e082660', '#0e082600')) +
  at(0, 30, step(252, ['#7a68bd', '#54439a', '#2f2463'])) +
  step(212, ['#a391e0', '#6f5cba', '#3b2e7a']) +
  ellipse(0, 0, 196, 87, 'none', [clear(tone.gold[0], 0.6), 2.5]) +
  each([-180, -124, -44, 44, 124, 180], (x) => rivet(x, 13 + Math.sqrt(212 ** 2 - x * x) / 2.2, 4.5));

const cave = () =>
  box(0, 0, 720, 1600, 0, down('#171036', '#221850', '#32246e', '#4a3590', '#32246e')) +
  ellipse(0, 200, 300, 620, glow('#9f86ff48', '#9f86ff00')) +
  each(SIDES, (side) => at(0, side * 36, shaft(), [side, 1])) +
  at(
    0,
    -120,
    scattered(46, 680, 1000, (i) =>
      faded(0.25 + (i % 4) * 0.15, at(0, 0, sparkle(i % 3 ? '#cdbcff' : '#fff0b8'), 0.06 + (i % 5) * 0.035)),
    ),
  ) +
  each(SIDES, (side) => at(0, 0, prop(), [side, 1])) +
  each(SIDES, (side) => at(side * 278, -168, lantern())) +
  // Fades out behind the room's bars.
  box(0, -500, 720, 600, 0, down('#171036f0', '#171036b0', '#17103600')) +
  floor() +
  at(292, 372, cluster(tone.violet), 1.05) +
  at(-306, 480, cluster(tone.water), 0.85) +
  at(0, GROUND, dais()) +
  at(-268, 570, ores.gold_large!(), 0.8) +
  at(-200, 596, ores.copper_small!(), 0.6);

/** The target of the first block: a lit plate exactly as large as the foundation. */
const pad = () =>
  path(diamond(218), glow('#fffbe6', '#ffe9a8', '#ffc25e'), [colour.white, 5]) +
  path(diamond(176), 'none', [clear(tone.gold[2], 0.55), 3]) +
  path(diamond(96), 'none', [clear(tone.gold[2], 0.35), 3]) +
  at(0, 0, sparkle(colour.white), [1.4, 0.7]);

export const pictures: Record<string, PictureRecipe> = {
  'mining/ui/stack/stack_bg': picture(720, 1600, cave, { resolution: 1 }),
  'mining/ui/stack/stack_base_glow': picture(448, 224, pad, { resolution: 1 }),
};
