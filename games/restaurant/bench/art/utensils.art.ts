/*
 * Builds the counter's tools as strings of vector shapes out of the shared shape helpers. The
 * functions keep no state: strings joined with + paint in that order, so a later shape covers an
 * earlier one. Fills take the lighter entries of a tone and outlines its third. One tool can be
 * built from another, as the rack is from three shakers.
 */
import { clear, colour, type Tone, tone } from '#art/colours';
import { across, down } from '#art/paint';
import type { Shapes } from '#art/recipes';
import { at, box, circle, each, ellipse, gleam, path, stroke } from '#art/shapes';
import { honey, spatula, steel, tomato } from '#games/restaurant/ui/kit.art';

/** The tools, as they stand on the counter and as they move in the effects. Each is drawn around its middle. */

export const bigSpatula = (): Shapes => at(0, -6, spatula(), [1.45, 1.12]);

/** Its spout ends at (-38, -48). */
export const oilCan = (): Shapes =>
  stroke('M12 -22 Q40 -22 32 4 Q30 14 22 18', tone.gold[2], 8) +
  stroke('M12 -22 Q40 -22 32 4 Q30 14 22 18', '#fff3c8', 4) +
  stroke('M0 -38 Q-8 -54 -36 -48', steel[2], 9) +
  stroke('M0 -38 Q-8 -54 -36 -48', steel[0], 4.5) +
  path(
    'M-10 -30 H10 V-16 Q32 0 30 28 Q28 46 0 46 Q-28 46 -30 28 Q-32 0 -10 -16Z',
    across('#fffdf0', '#fff0c0'),
    [tone.gold[2], 3],
  ) +
  path(
    'M-21 2 Q0 9 21 2 Q28 14 26 28 Q24 42 0 42 Q-24 42 -26 28 Q-28 14 -21 2Z',
    down('#ffdf5a', '#f5a012'),
  ) +
  path('M2 12 Q11 23 10 27 A8 8 0 0 1 -6 27 Q-7 23 2 12Z', '#fffbe4') +
  gleam('M-22 26 Q-24 4 -10 -8 Q-18 8 -16 28Z', 0.8) +
  box(0, -33, 26, 14, 5, down(...tomato), [tomato[2], 2.5]);

/** 84 units tall. */
export const shaker = (of: Tone): Shapes =>
  path('M-17 -20 H17 L23 32 Q23 42 0 42 Q-23 42 -23 32Z', across(of[0], of[1], of[1]), [of[2], 3]) +
  box(0, 14, 30, 24, 7, colour.cream, [of[2], 2]) +
  each(
    [
      [-6, 11],
      [6, 11],
      [0, 19],
    ] as const,
    ([x, y]) => circle(x, y, 3, of[2]),
  ) +
  stroke('M-12 -12 L-13 -3', clear(colour.white, 0.8), 4) +
  path('M-19 -18 V-26 Q-19 -42 0 -42 Q19 -42 19 -26 V-18 Q0 -13 -19 -18Z', across(...steel), [
    steel[2],
    2.5,
  ]) +
  each([-8, 0, 8], (x) => circle(x, x ? -31 : -34, 1.9, steel[2]));

/**
 * The middle shaker comes after its neighbours and overlaps them a little: they reach to about 19
 * units from the centre, it to 23. The board comes last because it must hide the feet: they end
 * near y 34, and it covers 19 to 49.
 */
export const spiceRack = (): Shapes =>
  at(-40, -4, shaker(tone.leaf), 0.92) +
  at(40, -4, shaker(tone.rose), 0.92) +
  at(0, -10, shaker(tone.milk), 1.02) +
  box(0, 34, 136, 30, 8, down(honey[0], honey[1]), [honey[2], 3]) +
  stroke('M-56 34 H56', clear(honey[2], 0.35), 2);

/** 124 units wide. */
export const emptyPlate = (rim: Tone): Shapes =>
  ellipse(0, 5, 58, 25, rim[1], [rim[2], 2.5]) +
  ellipse(0, 0, 61, 26, down(colour.white, rim[0]), [rim[2], 2.5]) +
  ellipse(0, 0, 53, 21.5, 'none', [rim[1], 3]) +
  ellipse(0, 1, 40, 15, down('#e9ecf4', colour.white));

/**
 * Its height is 0.3 of its width, so `rx` 50 gives 15. Put it before the tool's own shapes, or it
 * tints them.
 */
export const shadow = (y: number, rx: number): Shapes => ellipse(3, y, rx, rx * 0.3, clear('#4a3a50', 0.2));
