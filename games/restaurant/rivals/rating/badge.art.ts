import { clear, colour, grey, tone } from '#art/colours';
import { down, recoloured } from '#art/paint';
import { star } from '#art/props';
import { type PictureRecipe, picture } from '#art/recipes';
import { at, box, circle, faded, path, stroke } from '#art/shapes';

const warning =
  path(
    'M0 -19 Q3 -19 5 -15 L20 12 Q22 18 15 18 H-15 Q-22 18 -20 12 L-5 -15 Q-3 -19 0 -19Z',
    down(...tone.rose),
    [tone.rose[2], 2.5],
  ) +
  stroke('M0 -8 V4', colour.white, 5) +
  circle(0, 11.5, 2.8, colour.white);

export const pictures: Record<string, PictureRecipe> = {
  'restaurant/ui/rating/ic_rating_warn': picture(46, 46, () => warning),
  'restaurant/ui/rating/ic_star_gold': picture(46, 46, () => at(0, 1, star(), 0.46)),
  'restaurant/ui/rating/ic_star_gray': picture(46, 46, () =>
    faded(0.6, at(0, 1, recoloured(star(), grey), 0.46)),
  ),
  'restaurant/ui/rating/ic_badge_bg': picture(
    48,
    40,
    () => box(0, 0, 46, 38, 19, clear('#3f1e10', 0.6), [clear('#ffe2b0', 0.5), 1.5]),
    { slice: [21, 19, 21, 19] },
  ),
};
