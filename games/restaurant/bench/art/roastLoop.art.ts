/*
 * Describes the grill's loop for `cookLoop`. A hot picture of the coals is laid over the dim ones
 * in the pot, and its changing opacity makes the glow. Licks and sparks are particles whose ages
 * come from `life`.
 */
import { picture } from '#art/recipes';
import { bits, cloud } from './bits.art';
import { cookLoop, inPot, nearRim, rising } from './loop.art';
import { coals, pots } from './pots.art';
import { crowd, hump, life, SPINES, solid, span, spread, wave } from './puppet.art';

/** The coals glow and fade, flames lick through the grate, sparks fly, and each piece is turned over once. */

export const skeletons = {
  [`${SPINES}/bake/bake`]: cookLoop({
    way: 'roast',
    pot: pots.roast,
    parts: {
      embers: picture(276, 124, () => coals(1)),
      spark: bits.spark,
      smoke: cloud(['#eee8e6', '#d8d0d0', '#b9aeb0']),
    },
    moves: {
      pot: () => ({}),
      dish: (t) => ({ y: wave(t, 12) }),
      piece: (t, side) => {
        // Repeats the half-loop offset of `pieceMotion`, so `over` follows the piece's own age.
        // The turn falls between 0.42 and 0.56, while the piece lies on the grate and its cooked
        // picture is fading in.
        const over = span((t + (side > 0 ? 0.5 : 0)) % 1, 0.42, 0.56);
        return { y: 40 * hump(over), tall: wave(over, 1, 0.25) };
      },
    },
    under: {
      embers: inPot('embers', (t) => ({ opacity: 0.55 + 0.35 * wave(t, 2) + 0.1 * wave(t, 9) })),
      ...rising('smoke', 4, { size: 0.7, opacity: 0.6, rounds: 1, height: 160 }),
      ...crowd('lick', 9, (i) =>
        inPot(
          'flame',
          (t) => {
            // These show the `flame` part but are called `lick`, since `flame0` and so on would
            // replace the burner's flames in the cast.
            const age = life(t, 3, spread(i, 0.43));
            return {
              size: 0.5 + 0.3 * spread(i, 0.29),
              tall: hump(age),
              turn: 9 * wave(age, 2),
              opacity: solid(age),
            };
          },
          nearRim(i, 118, 50),
        ),
      ),
    },
    over: crowd('spark', 10, (i) =>
      inPot(
        'spark',
        (t) => {
          const age = life(t, 2, spread(i, 0.43));
          // The sway needn't be a whole number of rounds: a spark is transparent at both ends of
          // its age, so its jump back isn't seen.
          return {
            x: 16 * wave(age, 1.5, spread(i)),
            y: 150 * age,
            size: 1.2 - 0.6 * age,
            opacity: solid(age),
          };
        },
        nearRim(i + 30),
      ),
    ),
  }),
};
