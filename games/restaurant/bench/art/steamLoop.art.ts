/*
 * Describes the steamer's loop for `cookLoop`. `breath` runs four times a loop, once a second, and
 * moves pot and lid; dish and pieces follow slightly later, and the jets blow at the same rate.
 */
import { clear, colour, tone } from '#art/colours';
import { ball } from '#art/paint';
import { picture } from '#art/recipes';
import { box, clipped, each, ellipse, stroke } from '#art/shapes';
import { honey } from '#games/restaurant/ui/kit.art';
import { bits } from './bits.art';
import { cookLoop, inPot, rising } from './loop.art';
import { pots } from './pots.art';
import { crowd, hump, life, SPINES, wave } from './puppet.art';

/** The steamer breathes: it swells, puffs from between its tiers, and the lid behind it rattles. */

const breath = (t: number) => wave(t, 4);

/**
 * The 18 pairs of diagonals reach beyond the lid on both sides, so the weave has no gaps once it
 * is clipped.
 */
const lid = picture(
  230,
  130,
  () =>
    ellipse(0, 0, 112, 62, honey[1], [honey[2], 3.5]) +
    ellipse(0, -2, 99, 52, ball('#ffeac0', honey[0]), [honey[2], 2.5]) +
    clipped(
      ellipse(0, -2, 98, 51, colour.white),
      each(Array.from({ length: 18 }), (_, i) =>
        stroke(`M${i * 20 - 220} -60 l120 120 M${i * 20 - 100} -60 l-120 120`, clear(honey[1], 0.8), 3),
      ),
    ) +
    box(0, -14, 44, 14, 7, tone.leaf[1], [tone.leaf[2], 2.5]),
);

/**
 * The lid is listed before the pot, so it is drawn behind it, yet hangs on it; `puppet` puts the
 * pot's bone first.
 */
export const skeletons = {
  [`${SPINES}/evaporate/evaporate`]: cookLoop({
    way: 'steam',
    pot: pots.steam,
    parts: { lid, steam: bits.steam, wisp: bits.wisp },
    moves: {
      pot: (t) => ({ y: 2.5 * breath(t), tall: 1 + 0.022 * breath(t), wide: 1 - 0.014 * breath(t) }),
      // The phase of -0.15 is a lag of 0.15 seconds behind the pot.
      dish: (t) => ({ y: 2 * wave(t, 4, -0.15) }),
      piece: (t) => ({ tall: 1 + 0.07 * wave(t, 4, -0.15) }),
    },
    behind: {
      lid: inPot(
        'lid',
        (t) => ({ y: 5 * Math.max(0, breath(t)), turn: 6 + 2.5 * wave(t, 12) * Math.max(0, breath(t)) }),
        { x: -8, y: 48 },
      ),
    },
    under: rising('steam', 8, { size: 1.05, height: 150, opacity: 0.9 }),
    over: {
      ...crowd('jet', 4, (i) => {
        const side = i % 2 ? 1 : -1;
        const blow = (t: number) => {
          // At t = 0 the share is 0.9, which is the rest in `life`; the puff starts at t = 0.025,
          // just after the breath begins to rise.
          const age = life(t, 4, 0.9);
          return {
            x: side * 40 * age,
            y: 30 * age * age,
            size: (i < 2 ? 0.55 : 0.4) * (0.3 + age),
            opacity: 0.95 * hump(age),
          };
        };
        // Both pairs sit on the seam between the tiers, which curves down towards the front: y =
        // -30 at the sides, and -68 at x = 104.
        return inPot('steam', blow, { x: side * (i < 2 ? 140 : 104), y: i < 2 ? -30 : -68 });
      }),
      ...rising('wisp', 2, { height: 70 }),
    },
  }),
};
