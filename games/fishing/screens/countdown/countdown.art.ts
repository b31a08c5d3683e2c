import { clear, colour, tone } from '#art/colours';
import { pop } from '#art/motion';
import { ball } from '#art/paint';
import { picture } from '#art/recipes';
import { around, circle, path, stroke } from '#art/shapes';
import type { Key, SkeletonRecipe } from '#art/skeleton';

/** Strokes of the digits, in the order in which they show. */
const DIGITS = [
  'M28 -54 H-22 L-27 -6 Q-12 -16 4 -15 Q34 -12 34 20 Q32 54 -2 54 Q-20 54 -32 42',
  'M16 54 V-54 L-38 24 H38',
  'M-28 -42 Q-16 -55 2 -54 Q30 -52 29 -28 Q27 -5 -6 -4 Q34 -4 33 24 Q31 54 -2 54 Q-20 54 -32 42',
  'M-30 -32 Q-24 -55 2 -54 Q32 -52 30 -24 Q28 -4 -30 54 H34',
  'M-22 -34 L6 -54 V54',
];
const seconds = DIGITS.map((_, i) => i);

const digit = (line: string) =>
  picture(
    120,
    156,
    () => stroke(line, '#9a4f0c', 38) + stroke(line, tone.gold[1], 28) + stroke(line, '#fff6c8', 16),
  );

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

export const skeletons: Record<string, SkeletonRecipe> = {
  'fishing/spine/count_down': {
    parts: {
      buoy: picture(300, 300, buoy, { resolution: 1 }),
      ripple: picture(150, 150, () => circle(0, 0, 71, 'none', [colour.white, 4])),
      ...Object.fromEntries(DIGITS.map((line, i) => [`digit_${DIGITS.length - i}`, digit(line)])),
    },
    bones: { ripple: {}, buoy: {}, digit: {} },
    slots: {
      ripple: { bone: 'ripple', shows: 'ripple' },
      buoy: { bone: 'buoy', shows: 'buoy' },
      digit: { bone: 'digit' },
    },
    animations: {
      count_down: {
        bones: {
          buoy: { turn: [0, 1, 2, 3, 4, 5].map((at) => [at, -90 * at, 'fast']) },
          digit: { scale: seconds.flatMap((at) => pop(0, 1, 0.5, 0.4).map(later(at))) },
          ripple: {
            scale: seconds.flatMap((at): Key<[number, number]>[] => [
              [at, 2, 2, 'fast'],
              [at + 0.99, 3, 3],
            ]),
          },
        },
        slots: {
          digit: { show: seconds.map((at) => [at, `digit_${DIGITS.length - at}`]) },
          ripple: {
            fade: seconds.flatMap((at): Key<[number]>[] => [
              [at, 0.9],
              [at + 0.99, 0],
            ]),
          },
        },
      },
    },
  },
};

function later(by: number) {
  return ([time, ...rest]: Key<[number, number]>): Key<[number, number]> => [time + by, ...rest];
}
