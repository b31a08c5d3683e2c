import { tone } from '#art/colours';
import { slant } from '#art/paint';
import { heart, sparkle } from '#art/props';
import { type PictureRecipe, picture } from '#art/recipes';
import { at, circle } from '#art/shapes';

export const pictures: Record<string, PictureRecipe> = {
  'restaurant/ui/cook/boost/boost_entry_avatar_frame': picture(
    60,
    60,
    () =>
      circle(0, 0, 23, 'none', [slant(...tone.pink), 5]) +
      at(18, 18, heart(), 0.2, 14) +
      at(-19, -19, sparkle(), 0.18),
  ),
};
