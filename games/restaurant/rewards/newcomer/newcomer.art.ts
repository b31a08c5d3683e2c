/*
 * Draws the gift popup's pictures from code: a header, a cell, a decorative line and a fallback
 * fish. Shapes are joined with +, and later ones lie over earlier ones. Coordinates start from the
 * picture's middle with y growing downwards, the opposite of the prefabs. The header's right fish
 * is placed like the left one and then mirrored, so the two stay symmetrical.
 */
import { catHead } from '#art/cat';
import { clear, colour, tone } from '#art/colours';
import { fish } from '#art/fish';
import { down, glow } from '#art/paint';
import { kitchenFishes } from '#art/pantry';
import { gift, sparkle } from '#art/props';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, box, circle, each, ellipse, path, stroke } from '#art/shapes';
import { chefHat, honey } from '#games/restaurant/ui/kit.art';

/**
 * Each entry holds x, y and scale.
 */
const SPARKLES = [
  [-236, -40, 0.34],
  [-92, -96, 0.24],
  [100, -104, 0.3],
  [246, -30, 0.26],
] as const;

/** The house's cat looks over the sign, between leaping fish. */
const header = (): Shapes =>
  ellipse(0, 10, 280, 135, glow('#fff3b0c0', '#ffe27a40', '#ffe27a00')) +
  at(-158, -6, kitchenFishes.salmon(), 1.3, 38) +
  at(0, 0, at(-158, -6, kitchenFishes.rainbow(), 1.3, 38), [-1, 1]) +
  at(-236, 84, gift(tone.teal), 0.8, -14) +
  at(236, 84, gift(), 0.8, 14) +
  at(0, 6, catHead(), 1.45) +
  at(0, -76, chefHat(), 1) +
  each(SPARKLES, ([x, y, size]) => at(x, y, sparkle(), size));

/**
 * The honey box lies 3 lower than the white one and shows as a rim below it. The water field ends
 * 32 below the middle, which leaves the strip under it free for the quantity.
 */
const cell = (): Shapes =>
  box(0, 2, 158, 137, 20, honey[1]) +
  box(0, -1, 158, 137, 20, down('#ffffff', '#fff1d6'), [honey[1], 2.5]) +
  box(0, -15, 142, 94, 14, down(tone.water[0], '#9fe0f7')) +
  ellipse(0, -15, 66, 44, glow('#ffffffd0', '#ffffff00')) +
  circle(-58, 14, 4, 'none', [colour.white, 1.5]) +
  circle(58, -46, 5, 'none', [colour.white, 1.5]);

/**
 * The line has its diamond at the right end; the prefab mirrors the second copy, so both diamonds
 * point at the greeting.
 */
export const pictures: Record<string, PictureRecipe> = {
  'restaurant/ui/hall_rewards/img_newcomer_header': picture(580, 300, header),
  'restaurant/ui/hall_rewards/img_newcomer_cell': picture(162, 144, cell),
  'restaurant/ui/hall_rewards/img_newcomer_deco_line': picture(
    162,
    16,
    () => stroke('M-74 0 H56', clear(honey[1], 0.8), 3) + path('M62 0 L70 -7 L78 0 L70 7Z', honey[1]),
  ),
  'restaurant/ui/hall_rewards/img_fish_placeholder': picture(120, 100, () => fish(tone.orange, tone.gold)),
};
