import { star } from '#art/props';
import { at, circle, faded } from '#art/shapes';
import type { VideoRecipe } from '#art/video';

/** A beating star on a half-clear disc, and a solid dot at the upper right by which one sees what is up. */
const beat: VideoRecipe = {
  width: 200,
  height: 200,
  // Two beats, so that even a slow machine records the star both large and small.
  seconds: 4,
  draw: (share) =>
    faded(0.5, circle(0, 0, 90, '#ffffff')) +
    circle(64, -64, 20, '#8040c0') +
    at(0, 0, star(), 0.9 - 0.4 * Math.cos(4 * Math.PI * share)),
};

export const videos: Record<string, VideoRecipe> = {
  'playground/beat': beat,
  'playground/beatStacked': { ...beat, stacked: true },
  'playground/beatZipped': { ...beat, zipped: true },
};
