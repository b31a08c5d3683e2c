/*
 * Builds the mine's furniture as strings of shapes, which are joined with `+` so that what comes
 * later is painted over what came before. Small parts such as rivets, planks and pickaxes are
 * drawn about a point of their own, and the larger pieces place, mirror and scale them with `at`.
 * Heights grow downwards, so a negative y is above that point. At the end, a table ties some of
 * the pieces to resource paths; its recipes draw only when they are called.
 */
import { clear, colour, mix, type Tone, tone } from '#art/colours';
import { across, ball, down, glow, slant } from '#art/paint';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, box, circle, each, gleam, path, stroke } from '#art/shapes';

/** The mine's look: timber and iron under an evening sky, lit by lanterns. */

export const timber: Tone = ['#dba266', '#a96a3a', '#63381d'];
/**
 * Light, full and deep, in that order: the drawings take the last for rims and feed all three to
 * `down` or `slant` as a gradient.
 */
export const iron: Tone = ['#c3cbe0', '#7f8aab', '#3d4563'];

/**
 * Factors for both a position and a scale, so that one drawing serves left and right, or top and
 * bottom, as its own mirror image.
 */
const SIDES = [-1, 1] as const;

/**
 * The highlight is white whatever the tone, so `of[0]` has no effect here.
 */
export const rivet = (x: number, y: number, r = 4, of: Tone = tone.gold): Shapes =>
  circle(x, y, r, ball(colour.white, of[1], of[2]), [of[2], 1.4]);

/** A sawn board with its grain, about (0, 0). */
export const plank = (w: number, h: number, of: Tone = timber, r = 8): Shapes =>
  box(0, 0, w, h, r, down(of[0], of[1], mix(of[1], of[2], 0.3)), [of[2], 3]) +
  stroke(`M${-w / 2 + r} ${-h / 2 + 4} H${w / 2 - r}`, clear(colour.white, 0.4), 2) +
  stroke(
    `M${-w * 0.42} ${h * 0.18} q${w * 0.1} -3 ${w * 0.22} 0 M${w * 0.14} ${-h * 0.12} q${w * 0.12} 3 ${w * 0.26} 0`,
    clear(of[2], 0.3),
    2,
  );

/** A pickaxe in a box of 100 units, its head to the upper right. */
export const pickaxe = (head: Tone = iron): Shapes =>
  at(
    0,
    0,
    box(0, 8, 12, 96, 6, across(...tone.wood), [tone.wood[2], 3]) +
      box(0, 40, 15, 24, 5, across(...tone.red), [tone.red[2], 2.5]) +
      path('M-50 -14 Q-30 -46 0 -46 Q30 -46 50 -14 Q26 -28 0 -27 Q-26 -28 -50 -14Z', down(...head), [
        head[2],
        3,
      ]) +
      gleam('M-38 -26 Q-22 -42 0 -42 L0 -37 Q-20 -37 -38 -26Z', 0.7) +
      box(0, -36, 20, 26, 5, slant(...tone.gold), [tone.gold[2], 2.5]),
    0.92,
    38,
  );

/** A lit lantern that hangs from (0, 0), 70 units tall. */
export const lantern = (light = '#ffd76a'): Shapes =>
  circle(0, 42, 74, glow(clear(light, 0.6), clear(light, 0.2), clear(light, 0))) +
  circle(0, 8, 7, 'none', [iron[2], 3]) +
  box(0, 43, 30, 36, 11, glow(colour.white, mix(light, colour.white, 0.5), light), [iron[2], 3]) +
  path('M0 32 Q9 44 5 50 Q0 55 -5 50 Q-9 44 0 32Z', down('#ffb52e', '#ff8a2a')) +
  path('M-17 27 Q-14 14 0 13 Q14 14 17 27Z', down(...iron), [iron[2], 2.5]) +
  box(0, 63, 34, 8, 3, down(...iron), [iron[2], 2.5]);

/** The silver coin; the gold one is that of all the games. */
export const silverCoin = (): Shapes =>
  circle(0, 4, 43, tone.stone[2]) +
  circle(0, 0, 43, ball(colour.white, tone.stone[0], tone.stone[1]), [tone.stone[2], 3]) +
  circle(0, 0, 33, 'none', [tone.stone[1], 3]) +
  path('M-21 -5 L-11 -18 H11 L21 -5 L0 21Z', down(colour.white, tone.water[0]), [tone.stone[2], 3]) +
  stroke('M-21 -5 H21 M-7 -5 L0 21 L7 -5', tone.stone[1], 2);

/** A window: a sheet in a timber frame with iron corners. */
export function timberWindow(
  w: number,
  h: number,
  sheet: readonly string[] = ['#fffaf0', '#ffeccb'],
): Shapes {
  // Drawn for the top left, with its outer corner at (0, 0) and its arms reaching 52 units right
  // and down. The other three corners are flips of it.
  const corner =
    path(
      'M0 46 V26 Q0 0 26 0 H46 Q52 0 52 6 V16 Q52 22 46 22 H32 Q22 22 22 32 V46 Q22 52 16 52 H6 Q0 52 0 46Z',
      slant(...iron),
      [iron[2], 3],
    ) +
    rivet(40, 11) +
    rivet(11, 40) +
    rivet(15, 15, 3);
  // The order is shadow, frame, sheet, then irons, which have to lie over the frame's edge. Each
  // iron starts 2 units outside the frame and is scaled by the opposite of its side, so that its
  // arms point inwards: at w = 178 the right ones start at x = 91 and reach back to 39.
  return (
    box(0, 6, w, h, 28, clear('#1c1230', 0.3)) +
    box(0, 0, w, h, 28, down(timber[0], timber[1], mix(timber[1], timber[2], 0.3)), [timber[2], 4]) +
    box(0, 0, w - 10, h - 10, 24, 'none', [clear('#ffe2b0', 0.5), 2]) +
    box(0, 0, w - 38, h - 38, 14, down(...sheet), [timber[2], 3]) +
    box(0, 0, w - 47, h - 47, 11, 'none', [clear(timber[1], 0.2), 5]) +
    each(SIDES, (x) => each(SIDES, (y) => at(x * (w / 2 + 2), y * (h / 2 + 2), corner, [-x, -y])))
  );
}

/** The board that carries a window's title, 400 units wide, on two crossed pickaxes. */
export const titleBoard = (): Shapes =>
  each(SIDES, (side) => at(side * 206, -8, pickaxe(), [side * 1.05, 1.05])) +
  box(0, 7, 400, 84, 20, mix(timber[2], '#1c1230', 0.3)) +
  plank(400, 84, ['#b9733f', '#8c4f2a', '#54290f'], 20) +
  box(0, 0, 384, 68, 14, 'none', [tone.gold[1], 2.5]) +
  each(SIDES, (side) => rivet(side * 176, 0, 6));

/**
 * The keys must match the paths in specs.ts. Slices have to clear whatever may not stretch: the
 * window's lower irons end about 62 units from the picture's bottom edge, within the 66 of the
 * smallest slice. The glass keeps 28 on each side, hence its least size of 56.
 */
export const pictures: Record<string, PictureRecipe> = {
  'mining/ui/kit/window': picture(190, 196, () => at(0, -3, timberWindow(178, 178)), {
    slice: [66, 66, 66, 72],
  }),
  'mining/ui/kit/title': picture(530, 130, () => at(0, 6, titleBoard())),
  'mining/ui/kit/glass': picture(
    64,
    64,
    () => box(0, 0, 61, 61, 24, down('#3a2c66d8', '#251b47d8'), [clear('#ffe2b0', 0.55), 2]),
    { slice: [28, 28, 28, 28] },
  ),
  'mining/ui/kit/silver': picture(64, 64, () => at(0, -1, silverCoin(), 0.66)),
};
