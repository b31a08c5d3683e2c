/*
 * Draws the pictures for the seat cells: a coloured plate, a grey one and the bar behind the count
 * of free seats. Both plates come from one function and differ only in their tones, so a change of
 * shape reaches both.
 */
import { clear, colour, type Tone, tone } from '#art/colours';
import { ball, down } from '#art/paint';
import { type PictureRecipe, picture } from '#art/recipes';
import { around, box, circle } from '#art/shapes';

/** A dinner plate with a dotted rim, on which the kind's cooker stands. */
const plate = (rim: Tone, well: Tone) =>
  picture(
    144,
    144,
    () =>
      circle(0, 3, 67, clear('#3a1408', 0.2)) +
      circle(0, -1, 66, down(rim[0], rim[1]), [rim[2], 3]) +
      around(20, circle(0, -60, 2.2, clear(colour.white, 0.85))) +
      circle(0, -1, 53, ball(colour.white, well[0], well[1]), [rim[2], 2]),
  );

/**
 * The keys are the picture paths. The bar is drawn 64 wide but shown 146 wide in the cell, so its
 * slice margins keep the round ends from being stretched.
 */
export const pictures: Record<string, PictureRecipe> = {
  'restaurant/ui/cook/img_cook_seat_frame': plate(tone.gold, tone.cream),
  'restaurant/ui/cook/img_cook_seat_frame_gray': plate(tone.stone, [
    colour.white,
    tone.stone[0],
    tone.stone[1],
  ]),
  'restaurant/ui/cook/img_cook_seat_remain': picture(
    64,
    42,
    () => box(0, 0, 60, 38, 19, down(tone.soil[1], tone.soil[2]), [tone.wood[0], 2]),
    { slice: [24, 20, 24, 20] },
  ),
};
