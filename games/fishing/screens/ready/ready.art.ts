/*
 * Draws the round ready button: a translucent disc, a gold knob on it, and the fish mark raised to
 * leave room for the prefab's label.
 */
import { clear, colour, tone } from '#art/colours';
import { type PictureRecipe, picture } from '#art/recipes';
import { at, circle } from '#art/shapes';
import { knob } from '#art/ui';
import { fishMark } from '#games/fishing/ui/shared.art';

export const pictures: Record<string, PictureRecipe> = {
  'fishing/ui/btn/btn_main_action': picture(
    240,
    240,
    () =>
      circle(0, 0, 117, clear(colour.white, 0.3), [clear(colour.white, 0.7), 3]) +
      at(0, -5, knob(98, tone.gold)) +
      at(0, -36, fishMark(colour.white, tone.gold[2]), 1.35),
  ),
};
