/*
 * Describes the pan's loop for `cookLoop`. One envelope, `shaking`, drives pot, dish and pieces,
 * so they stir together and lie still between shakes.
 */
import { tone } from '#art/colours';
import { bits, dome } from './bits.art';
import { bubbles, cookLoop, rising, spatter } from './loop.art';
import { pots } from './pots.art';
import { hump, SPINES, span, wave } from './puppet.art';

/** The pan is shaken twice a loop, which makes the fish slide and hop; butter foams and spits. */

const shaking = (t: number) => hump(span((t * 2) % 1, 0.5, 0.95));

/**
 * The path says `fry`, but `way: 'pan'` picks the surface and the `jian_` skins. The 24 keys a
 * second matter: at 12, the pieces' 24-round tremble would be sampled just where it crosses 0 and
 * vanish.
 */
export const skeletons = {
  [`${SPINES}/fry/fry`]: cookLoop({
    way: 'pan',
    pot: pots.pan,
    keysPerSecond: 24,
    parts: { bubble: dome(['#fffbe4', '#ffe27a', tone.gold[2]]), drop: bits.drop, wisp: bits.wisp },
    moves: {
      pot: (t) => ({
        x: 9 * shaking(t) * wave(t, 12),
        y: 5 * shaking(t),
        turn: 1.6 * shaking(t) * wave(t, 12, 0.25),
      }),
      // The dish hangs on the pot, so its opposite sign makes it lag behind the pan.
      dish: (t) => ({ x: -6 * shaking(t) * wave(t, 12, 0.1), y: 8 * shaking(t) * Math.abs(wave(t, 6)) }),
      piece: (t, side) => ({
        y: 14 * shaking(t) * Math.abs(wave(t, 6, side * 0.1)),
        turn: 1.5 * wave(t, 24) + 8 * shaking(t) * wave(t, 12),
      }),
    },
    under: { ...bubbles(10, 4, 0.55), ...rising('wisp', 4, { height: 100, opacity: 0.7 }) },
    over: spatter(6, 62),
  }),
};
