import { clear, colour, tone } from '#art/colours';
import type { MovieRecipe } from '#art/movie';
import { down } from '#art/paint';
import { picture } from '#art/recipes';
import { box, circle } from '#art/shapes';

const [light, full, deep] = tone.teal;

/** Three rings leave the avatar one after the other. The avatar covers the inner two thirds. */
const wave: MovieRecipe = {
  size: 192,
  seconds: 1.2,
  parts: { ring: picture(192, 192, () => circle(0, 0, 91, clear(full, 0.3), [light, 6])) },
  layers: [0, 1, 2].map((ring) => ({
    part: 'ring',
    pose(share) {
      const way = (share + ring / 3) % 1;
      return { scale: 0.66 + 0.34 * way, opacity: 1 - way ** 1.5 };
    },
  })),
};

/** A level meter: bars on a disc, each with a beat of its own. */
const microphone: MovieRecipe = {
  size: 64,
  seconds: 0.8,
  parts: {
    disc: picture(64, 64, () => circle(0, 0, 28, down(full, deep), [colour.white, 5])),
    bar: picture(8, 18, () => box(0, 0, 7, 17, 3.5, colour.white)),
  },
  layers: [
    { part: 'disc' },
    // Two halves that move apart make a bar grow without stretching its round ends.
    ...[-1, 0, 1].flatMap((bar) =>
      [-1, 1].map((side) => ({
        part: 'bar',
        pose: (share: number) => ({
          x: 12 * bar,
          y: side * (bar ? 2.5 : 3.5) * (1 + Math.sin(2 * Math.PI * (share + bar * 0.3))),
        }),
      })),
    ),
  ],
};

export const movies: Record<string, MovieRecipe> = {
  'mining/room/mic-speaking/wave': wave,
  'mining/room/mic-speaking/microphone': microphone,
};
