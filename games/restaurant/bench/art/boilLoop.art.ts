/*
 * Describes the looping animation of the boiling pot. `cookLoop` receives the pot, the pictures of
 * the loose parts, the movements of pot, fish and pieces, and the cast that plays in the broth.
 * The movements are functions of `t`, the share of the loop that has passed, and have to end where
 * they began.
 */
import { tone } from '#art/colours';
import { down } from '#art/paint';
import { picture } from '#art/recipes';
import { ellipse, path, stroke } from '#art/shapes';
import { bits, dome } from './bits.art';
import { bubbles, cookLoop, inPot, rising } from './loop.art';
import { pots } from './pots.art';
import { crowd, hump, life, SPINES, wave } from './puppet.art';

/** The broth rolls: fat bubbles, rings, and chillies that drift round while the fish bobs. */

const FLOATING = 8;

export const skeletons = {
  [`${SPINES}/boil/boil`]: cookLoop({
    way: 'boil',
    pot: pots.boil,
    parts: {
      bubble: dome(['#fff0c8', '#ffa94a', tone.red[2]]),
      chilli: picture(
        40,
        20,
        () =>
          path('M-17 3 Q-2 -9 12 -4 Q14 3 8 4 Q-4 7 -17 3Z', down(...tone.rose), [tone.rose[2], 1.6]) +
          stroke('M12 -1 l5 -3', tone.leaf[2], 3),
      ),
      scallion: picture(20, 14, () => ellipse(0, 0, 7, 4.5, tone.lime[0], [tone.leaf[2], 2.6])),
      ripple: bits.ripple,
      steam: bits.steam,
    },
    moves: {
      // It widens as it gets lower and narrows as it gets taller, by less than one percent.
      pot: (t) => ({ tall: 1 + 0.008 * wave(t, 8), wide: 1 - 0.005 * wave(t, 8) }),
      dish: (t) => ({ x: 3 * wave(t, 1), y: 4 * wave(t, 3) }),
      // `side` shifts the phase, so the pieces don't bob in step.
      piece: (t, side) => ({
        x: 3 * wave(t, 2, side / 4),
        y: 5 * wave(t, 4, side / 4),
        turn: 10 * wave(t, 2, side / 3),
      }),
    },
    under: {
      ...crowd('ripple', 2, (i) =>
        inPot('ripple', (t) => {
          // The two rings are half a life apart, and `hump` fades a ring out before it starts
          // again small.
          const age = life(t, 2, i / 2);
          return { y: -4, size: 1.1 + age, wide: 1.05, tall: 0.92, opacity: 0.7 * hump(age) };
        }),
      ),
      // Each drifts to the place of the next of its sort, so that the loop closes.
      ...crowd('spice', FLOATING, (i) =>
        inPot(i % 2 ? 'scallion' : 'chilli', (t) => {
          // Piece 0 ends at 2/8, where piece 2 starts, and piece 7 at 9/8, one full round past
          // piece 1. The step of 2 keeps chillies and scallions apart, since they alternate.
          const round = (i + 2 * t) / FLOATING;
          return { x: 106 * wave(round, 1), y: 39 * wave(round, 1, 0.25) - 4, turn: 25 * wave(round, 4) };
        }),
      ),
      ...bubbles(9, 3, 1.1),
      ...rising('steam', 5, { size: 0.75, height: 110, opacity: 0.7 }),
    },
  }),
};
