/*
 * Draws the harvest and glow pictures, keyed by the sprite path under which nodes ask for them.
 * The first two numbers of a recipe are its width and height; OreItem repeats the 102 to 101
 * proportion when it sizes a diamond's glow.
 */
import { clear, colour } from '#art/colours';
import { glow } from '#art/paint';
import { coin, sparkle } from '#art/props';
import { type PictureRecipe, picture } from '#art/recipes';
import { around, at, box, circle } from '#art/shapes';
import { rays } from '#art/ui';

export const pictures: Record<string, PictureRecipe> = {
  'mining/board/badge': picture(196, 36, () =>
    box(0, 0, 192, 32, 16, '#21142eb8', [clear('#ffe2b0', 0.6), 1.5]),
  ),
  'mining/board/coin': picture(32, 32, () => at(0, -0.5, coin(), 0.3)),
  'mining/board/flash': picture(
    84,
    84,
    () =>
      circle(0, 0, 34, glow('#fffbe0e0', '#ffe98f60', '#ffe98f00')) +
      circle(0, 0, 18, 'none', ['#fff0b0', 3]) +
      around(6, at(0, -32, sparkle(), 0.18)),
  ),
  'mining/ui/stack/ore_diamond_glow': picture(
    102,
    101,
    () => rays(49, '#9cf0ff', 8) + around(2, at(0, -36, sparkle(colour.white), 0.13), 22),
  ),
};
