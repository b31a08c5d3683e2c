/*
 * Draws the backgrounds of the report: two boards that differ in tone and sign, the plate behind
 * the summary and the one behind a row. The board's coloured head is 54 high, and its sign sits
 * left of the middle to leave room for the title.
 */
import { clear, colour, mix, type Tone, tone } from '#art/colours';
import { down } from '#art/paint';
import { crown, trophy } from '#art/props';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, box, path } from '#art/shapes';

/** A board with its sign in a coloured head, where the caption goes. */
const board = (of: Tone, sign: Shapes): Shapes =>
  box(0, 0, 292, 528, 22, down(mix(of[0], colour.white, 0.2), mix(of[0], colour.white, 0.55)), [of[2], 3]) +
  path('M-146 -210 V-242 Q-146 -264 -124 -264 H124 Q146 -264 146 -242 V-210Z', down(of[0], of[1]), [
    of[2],
    3,
  ]) +
  at(-56, -238, sign, 0.44);

/**
 * The shapes are a few units smaller than their pictures, so that the outlines aren't cut off at
 * the edge.
 */
export const pictures: Record<string, PictureRecipe> = {
  'restaurant/ui/hall_rewards/img_board_family': picture(296, 532, () => board(tone.orange, trophy())),
  'restaurant/ui/hall_rewards/img_board_personal': picture(296, 532, () => board(tone.blue, crown())),
  'restaurant/ui/hall_rewards/img_summary_bg': picture(268, 84, () =>
    box(0, 0, 265, 81, 18, down('#fffdf0', '#fff0bd'), [tone.gold[1], 2.5]),
  ),
  'restaurant/ui/hall_rewards/img_row_bg': picture(270, 88, () =>
    box(0, 0, 268, 86, 18, colour.white, [clear(colour.line, 0.35), 2]),
  ),
};
