/*
 * Draws the rare fish's shadow as two pictures, because FishingShadowSwim turns the tail apart
 * from the body.
 */
import { tone } from '#art/colours';
import { sparkle } from '#art/props';
import { type PictureRecipe, picture } from '#art/recipes';
import { at, each, path, sticker } from '#art/shapes';

/**
 * Body, fins and tail share this one colour, so that they pass for a single fish where the two
 * pictures overlap.
 */
const SHADOW = '#14306a';

/** A big fish seen from above, with a golden shimmer around it. */
const body = () =>
  each([1, -1], (side) => at(0, 0, path('M-70 36 Q-40 92 6 88 Q-12 62 -14 40Z', SHADOW), [1, side])) +
  path('M-150 0 Q-140 -54 -50 -54 Q50 -48 140 -10 V10 Q50 48 -50 54 Q-140 54 -150 0Z', SHADOW);

export const pictures: Record<string, PictureRecipe> = {
  'fishing/ui/rare/shadow_body': picture(
    330,
    210,
    () => sticker(body(), 4, tone.gold[0]) + at(-124, -70, sparkle(), 0.5) + at(84, 62, sparkle(), 0.36),
  ),
  'fishing/ui/rare/shadow_tail': picture(130, 150, () =>
    sticker(path('M-44 -9 Q0 -20 52 -62 Q44 -20 24 0 Q44 20 52 62 Q0 20 -44 9Z', SHADOW), 4, tone.gold[0]),
  ),
};
