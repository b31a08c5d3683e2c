import { tone } from '#art/colours';
import { type PictureRecipe, picture } from '#art/recipes';
import { at } from '#art/shapes';
import { sign } from '#art/signs';
import { familyBadge, topBarIcons } from '#art/topBar';

const badges = Array.from({ length: 12 }, (_, i) => [
  `restaurant/ui/top/level/ic_family_level_${i + 1}`,
  picture(60, 60, () => at(0, 0, familyBadge(i + 1), 0.6)),
]);

export const pictures: Record<string, PictureRecipe> = {
  ...topBarIcons('restaurant/ui/top'),
  'restaurant/ui/top/ic_family_home': picture(30, 30, () => at(0, 0, sign('home', tone.slate), 0.68)),
  ...Object.fromEntries(badges),
};
