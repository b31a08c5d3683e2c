import { colour, tone } from './colours';
import { pop } from './motion';
import { picture, type Shapes } from './recipes';
import { circle, stroke } from './shapes';
import type { Key, SkeletonRecipe } from './skeleton';

const STROKES: Record<string, string> = {
  '+': 'M-30 4 H30 M0 -26 V34',
  0: 'M0 -54 Q32 -54 32 0 Q32 54 0 54 Q-32 54 -32 0 Q-32 -54 0 -54Z',
  1: 'M-22 -34 L6 -54 V54',
  2: 'M-30 -32 Q-24 -55 2 -54 Q32 -52 30 -24 Q28 -4 -30 54 H34',
  3: 'M-28 -42 Q-16 -55 2 -54 Q30 -52 29 -28 Q27 -5 -6 -4 Q34 -4 33 24 Q31 54 -2 54 Q-20 54 -32 42',
  4: 'M16 54 V-54 L-38 24 H38',
  5: 'M28 -54 H-22 L-27 -6 Q-12 -16 4 -15 Q34 -12 34 20 Q32 54 -2 54 Q-20 54 -32 42',
  6: 'M22 -52 Q-32 -58 -32 14 Q-32 54 1 54 Q33 54 33 21 Q33 -11 2 -11 Q-24 -11 -32 14',
  7: 'M-32 -54 H32 Q2 -10 -8 54',
  8: 'M0 -54 A28 25 0 0 1 0 -4 A33 29 0 0 0 0 54 A33 29 0 0 0 0 -4 A28 25 0 0 1 0 -54Z',
  9: 'M-22 52 Q32 58 32 -14 Q32 -54 -1 -54 Q-33 -54 -33 -21 Q-33 11 -2 11 Q24 11 32 -14',
};

/** A fat golden digit or plus sign, in a box of 120 by 156 units. Drawn by hand, since pictures have no fonts. */
export function digit(sign: number | '+'): Shapes {
  const line = STROKES[sign] ?? '';
  return stroke(line, '#9a4f0c', 38) + stroke(line, tone.gold[1], 28) + stroke(line, '#fff6c8', 16);
}

const SECONDS = [0, 1, 2, 3, 4];
type Scale = Key<[number, number]>;

/** The animation "count_down": from 5 to 1 on a dial of 300 units, which makes a quarter turn each second. */
export const countdown = (dial: () => Shapes): SkeletonRecipe => ({
  parts: {
    dial: picture(300, 300, dial, { resolution: 1 }),
    ripple: picture(150, 150, () => circle(0, 0, 71, 'none', [colour.white, 4])),
    ...Object.fromEntries(SECONDS.map((at) => [`digit_${5 - at}`, picture(120, 156, () => digit(5 - at))])),
  },
  bones: { ripple: {}, dial: {}, digit: {} },
  slots: {
    ripple: { bone: 'ripple', shows: 'ripple' },
    dial: { bone: 'dial', shows: 'dial' },
    digit: { bone: 'digit' },
  },
  animations: {
    count_down: {
      bones: {
        dial: { turn: [...SECONDS, 5].map((at) => [at, -90 * at, 'fast']) },
        digit: {
          scale: SECONDS.flatMap((at) =>
            pop(0, 1, 0.5, 0.4).map(([time, ...rest]): Scale => [time + at, ...rest]),
          ),
        },
        ripple: {
          scale: SECONDS.flatMap((at): Scale[] => [
            [at, 2, 2, 'fast'],
            [at + 0.99, 3, 3],
          ]),
        },
      },
      slots: {
        digit: { show: SECONDS.map((at) => [at, `digit_${5 - at}`]) },
        ripple: {
          fade: SECONDS.flatMap((at): Key<[number]>[] => [
            [at, 0.9],
            [at + 0.99, 0],
          ]),
        },
      },
    },
  },
});
