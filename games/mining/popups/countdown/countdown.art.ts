/*
 * Draws the art of the countdown in code: the cogwheel that is handed to the count_down skeleton,
 * and the wooden board behind the title. The shapes are joined from back to front, so their order
 * matters: the gold disc of 128 has to come before the purple one of 96.
 */
import { clear, colour, tone } from '#art/colours';
import { countdown } from '#art/digits';
import { ball, down } from '#art/paint';
import { gem } from '#art/props';
import { type PictureRecipe, picture } from '#art/recipes';
import { around, at, box, circle, each } from '#art/shapes';
import type { SkeletonRecipe } from '#art/skeleton';
import { iron, plank, rivet } from '#games/mining/ui/kit.art';

/** A winch's cogwheel, set with stones. */
const cog = () =>
  around(12, box(0, -132, 38, 30, 7, down(...tone.gold), [tone.gold[2], 3])) +
  circle(0, 0, 128, ball(...tone.gold), [tone.gold[2], 4]) +
  circle(0, 0, 120, 'none', [clear(colour.white, 0.5), 3]) +
  circle(0, 0, 96, ball('#7a5cc0', '#2a1d4d'), [iron[2], 6]) +
  around(4, at(0, -112, gem(tone.water), 0.34)) +
  around(4, rivet(0, -112, 7, iron), 45);

/**
 * The key is the path under which the skeleton is asked for, so it can't be renamed here alone.
 */
export const skeletons: Record<string, SkeletonRecipe> = { 'mining/spine/count_down': countdown(cog) };

export const pictures: Record<string, PictureRecipe> = {
  'mining/ui/room/countdown/countdown_title': picture(
    320,
    92,
    () =>
      box(0, 5, 310, 76, 20, '#3a1d12') +
      at(0, -2, plank(310, 76, ['#b9733f', '#8c4f2a', '#54290f'], 20)) +
      each([-1, 1], (side) => rivet(side * 132, -2, 6)),
  ),
};
