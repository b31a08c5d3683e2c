/*
 * Draws the countdown's lifebuoy from shapes laid over one another: the white ring, 33 wide,
 * covers all but 3.5 of the red one at either edge, and the four red bands span radius 111.5 to
 * 144.5, just the white ring's width.
 */
import { clear, colour, tone } from '#art/colours';
import { countdown } from '#art/digits';
import { ball } from '#art/paint';
import { around, circle, path } from '#art/shapes';
import type { SkeletonRecipe } from '#art/skeleton';

/** A lifebuoy around deep water. */
const buoy = () =>
  circle(0, 0, 116, ball('#3fa0e4', '#1d4f8c')) +
  circle(0, 0, 128, 'none', [tone.red[2], 40]) +
  circle(0, 0, 128, 'none', [colour.white, 33]) +
  around(
    4,
    path('M-55 -133.5 A144.5 144.5 0 0 1 55 -133.5 L43 -103 A111.5 111.5 0 0 0 -43 -103Z', tone.red[1]),
    45,
  ) +
  circle(0, 0, 135, 'none', [clear(colour.white, 0.35), 6]);

export const skeletons: Record<string, SkeletonRecipe> = { 'fishing/spine/count_down': countdown(buoy) };
