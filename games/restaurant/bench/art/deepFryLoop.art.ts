/*
 * Describes the looping animation of the deep fryer. The basket's movement is worked out once, in
 * `inBasket`, and shared by the basket, the dish and, for its height, the pieces, so that they
 * rise together. Foam and bubbles are listed before the basket and the spatter goes over the food.
 */
import { tone } from '#art/colours';
import { picture } from '#art/recipes';
import { at, circle, each } from '#art/shapes';
import { bits, dome } from './bits.art';
import { bubbles, cookLoop, inPot, rising, spatter } from './loop.art';
import { basket, fryer } from './pots.art';
import { hump, SPINES, span, spread, wave } from './puppet.art';

/** The oil seethes and spits; once a loop the basket is lifted and shaken. */

const lifted = (t: number) => Math.min(1, 1.6 * hump(span(t, 0.7, 1)));
/**
 * The sideways shake is scaled by the lift, so it is absent until 0.7 of the loop; the small
 * tremble goes on throughout.
 */
const inBasket = (t: number) => ({ x: 4 * lifted(t) * wave(t, 12), y: 15 * lifted(t) + 1.5 * wave(t, 12) });

/**
 * Distances start at 0.62 of the radius, which leaves the middle open. Seeds 0 and 100 use
 * separate runs of 70 numbers, so the two foams differ.
 */
const foam = (seed: number) =>
  picture(250, 110, () =>
    each(Array.from({ length: 70 }), (_, i) => {
      const [angle, far] = [2 * Math.PI * spread(i + seed), 0.62 + 0.38 * spread(i + seed, 0.755)];
      return circle(Math.cos(angle) * 112 * far, Math.sin(angle) * 45 * far, 2.5 + (i % 4), '#fff6c8', [
        '#e8a11c',
        1.2,
      ]);
    }),
  );

export const skeletons = {
  [`${SPINES}/deepfry/deepfry`]: cookLoop({
    way: 'fry',
    pot: fryer,
    parts: {
      basket: { ...picture(330, 124, () => at(-40, 10, basket())), x: 40, y: 10 },
      foam0: foam(0),
      foam1: foam(100),
      bubble: dome(['#fffbe4', '#ffd24a', tone.gold[2]]),
      drop: bits.drop,
      wisp: bits.wisp,
    },
    moves: {
      // The fryer itself stands still.
      pot: () => ({}),
      dish: inBasket,
      // Only the basket's height is taken over, not its shake.
      piece: (t, side) => ({ y: inBasket(t).y + 2 * wave(t, 16, side / 4), turn: 6 * wave(t, 12, side / 4) }),
    },
    under: {
      foam0: inPot('foam0', (t) => ({ opacity: 0.55 + 0.45 * wave(t, 12) })),
      foam1: inPot('foam1', (t) => ({ opacity: 0.55 - 0.45 * wave(t, 12) })),
      ...bubbles(10, 4, 0.75),
      basket: inPot('basket', inBasket),
      ...rising('wisp', 3, { height: 90, opacity: 0.6 }),
    },
    over: spatter(10, 84),
  }),
};
