import { clear, tone } from '#art/colours';
import type { MovieRecipe } from '#art/movie';
import { slant } from '#art/paint';
import { gem, sparkle } from '#art/props';
import { type PictureRecipe, picture } from '#art/recipes';
import { around, at, circle } from '#art/shapes';

/** An avatar covers the inner 156 units of a frame. */
const ring = picture(
  200,
  200,
  () =>
    circle(0, 0, 82, 'none', [tone.gold[2], 13]) +
    circle(0, 0, 82, 'none', [slant(tone.gold[0], tone.gold[1]), 8]) +
    circle(0, 0, 80, 'none', [clear(tone.gold[0], 0.8), 1.5]),
);

const gems = picture(200, 200, () =>
  [tone.water, tone.pink].map((of, i) => around(3, at(0, -83, gem(of), 0.3), 60 * i)).join(''),
);

/** The avatar frame that some members wear: gems that circle on a golden ring. */
export const avatarFrameMovie: MovieRecipe = {
  size: 200,
  seconds: 3,
  parts: { ring, gems, glint: picture(40, 40, () => at(0, 0, sparkle(), 0.4)) },
  layers: [
    { part: 'ring' },
    { part: 'gems', pose: (share) => ({ turn: 120 * share }) },
    ...[-1, 1].map((side) => ({
      part: 'glint',
      pose: (share: number) => ({
        x: 60 * side,
        y: 58 * side,
        scale: Math.max(0, side * Math.sin(4 * Math.PI * share)),
      }),
    })),
  ],
};

/** The same at rest, for devices that play no movies. */
export const pictures: Record<string, PictureRecipe> = {
  'mining/avatar_frame': picture(200, 200, () => ring.draw() + gems.draw()),
};
