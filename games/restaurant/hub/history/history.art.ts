/*
 * Draws the frame behind a dish and one tag for each way that an order's seasoning can turn out.
 */
import { tone } from '#art/colours';
import { down } from '#art/paint';
import { type PictureRecipe, picture } from '#art/recipes';
import { box } from '#art/shapes';
import { tag } from '#art/ui';
import { honey } from '#games/restaurant/ui/kit.art';

/**
 * Each key ends a picture's name and has to equal the badge value that the row appends to its
 * path.
 */
const BADGES = { burst: tone.red, dark: tone.night, premium: tone.gold };

export const pictures: Record<string, PictureRecipe> = {
  'restaurant/ui/hub/dialog/bg_qz_history_dish': picture(116, 112, () =>
    box(0, 0, 113, 109, 18, down('#fff6df', honey[0]), [honey[1], 2]),
  ),
  ...Object.fromEntries(
    Object.entries(BADGES).map(([name, of]) => [
      `restaurant/ui/hub/dialog/bg_qz_history_badge_${name}`,
      picture(120, 38, () => tag(116, 32, of)),
    ]),
  ),
};
