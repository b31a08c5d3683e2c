/*
 * Draws three medals, a silver coin and a faceless avatar as recipes keyed by picture path. The
 * order of the medal table is the ranking, since its index gives each picture its number.
 */
import { colour, type Tone, tone } from '#art/colours';
import { ball, down } from '#art/paint';
import { starForm } from '#art/props';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, circle, clipped, ellipse, path, stroke } from '#art/shapes';

/** What the report and the hub both show of a ranking. */

const MEDALS: [metal: Tone, digit: string][] = [
  [tone.gold, 'M-4 -4 L1 -8 V8'],
  [tone.stone, 'M-5 -4 C-4 -10 6 -9 5 -3 C4 0 -2 4 -5 8 H5'],
  [tone.wood, 'M-5 -6 C0 -11 9 -4 -1 -0.5 C10 1 2 12 -5 6'],
];

/**
 * The digit is stroked twice, 6 wide in the dark tone and then 3 wide in white, which leaves an
 * outline of 1.5 on either side.
 */
const medal = (of: Tone, digit: string): Shapes =>
  path('M-14 -20 H14 L6 -4 H-6Z', down(tone.red[0], tone.red[1]), [tone.red[2], 2]) +
  at(
    0,
    4,
    circle(0, 0, 16, ball(...of), [of[2], 2]) + stroke(digit, of[2], 6) + stroke(digit, colour.white, 3),
  );

const silverCoin = (): Shapes =>
  circle(0, 0, 14.5, ball(colour.white, tone.stone[0], tone.stone[1]), [tone.stone[2], 2]) +
  path(starForm(8.5), colour.white, [tone.stone[2], 1.3]);

/**
 * The shoulders reach 52 below the middle, past the disc's radius of 36, so the figure is clipped
 * to the disc.
 */
function nobody(): Shapes {
  const disc = circle(0, 0, 36, '#f6e3c4');
  return disc + clipped(disc, circle(0, -7, 13, '#d9b78c') + ellipse(0, 31, 25, 21, '#d9b78c'));
}

/**
 * Index 0 becomes ic_rank_1, so moving a row of the table changes which rank gets which metal.
 */
export const pictures: Record<string, PictureRecipe> = {
  ...Object.fromEntries(
    MEDALS.map(([of, digit], i) => [
      `restaurant/ui/hall_rewards/ic_rank_${i + 1}`,
      picture(48, 44, () => medal(of, digit), { resolution: 2 }),
    ]),
  ),
  'restaurant/ui/hall_rewards/ic_silver_coin': picture(32, 32, silverCoin, { resolution: 2 }),
  'restaurant/ui/hall_rewards/img_avatar_placeholder': picture(72, 72, nobody),
};
