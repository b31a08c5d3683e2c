/*
 * Holds the recipes for the top bar's pictures, keyed by the paths that the prefabs load. The
 * shared icons are spread first, so an entry below them wins if a path occurs twice.
 */
import { clear, tone } from '#art/colours';
import { down } from '#art/paint';
import { type PictureRecipe, picture } from '#art/recipes';
import { at, box } from '#art/shapes';
import { sign } from '#art/signs';
import { familyBadge, topBarIcons } from '#art/topBar';

/**
 * Indexes start at 0 but grades at 1: i = 0 gives ic_family_level_1, i = 11 gives
 * ic_family_level_12.
 */
const badges = Array.from({ length: 12 }, (_, i) => [
  `restaurant/ui/top/level/ic_family_level_${i + 1}`,
  picture(60, 60, () => at(0, 0, familyBadge(i + 1), 0.6)),
]);

/** It ends above the plaque, which must stay bright. */
const shade = down(...[0.74, 0.66, 0.2, 0, 0, 0, 0, 0, 0, 0, 0].map((opacity) => clear('#3a1408', opacity)));

export const pictures: Record<string, PictureRecipe> = {
  ...topBarIcons('restaurant/ui/top'),
  'restaurant/ui/top/ic_family_home': picture(30, 30, () => at(0, 0, sign('home', tone.slate), 0.68)),
  'restaurant/bg/bg_top_gradient': picture(16, 192, () => box(0, 0, 16, 192, 0, shade), { lossless: true }),
  ...Object.fromEntries(badges),
};
