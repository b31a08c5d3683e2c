/*
 * Builds four one-shot skeletons: oil, seasoning, a plate and a rare fish going in. The first two
 * have an `add` animation and a `smoke` one, and an actor that plays in one is hidden in the other
 * by `puppet`. `held` times both the oil can and the shaker, and the stream and grains have spans
 * chosen to fall while these are over the pot. The plate and the fish share `shine` and bursts of
 * stars.
 */
import { clear, tone } from '#art/colours';
import { across, glow } from '#art/paint';
import { kitchenFishes, pantry } from '#art/pantry';
import { picture } from '#art/recipes';
import { at, box, circle, ellipse, stroke } from '#art/shapes';
import { rays } from '#art/ui';
import { bits, burst, cloud, puffs } from './bits.art';
import {
  type Actor,
  braking,
  crowd,
  hump,
  type Motion,
  puppet,
  SPINES,
  smooth,
  solid,
  span,
  spread,
  wave,
} from './puppet.art';
import { oilCan, shaker } from './utensils.art';

/** What oil, seasoning, a plate and a rare fish look like as they go in. (0, 0) is the dish, or the stack of plates. */

const light = picture(
  190,
  190,
  () => circle(0, 0, 80, glow('#fffbe4', '#ffe27a90', '#ffe27a00')) + rays(94, '#ffe98f'),
);
/**
 * Plays under the name `animation`, so in a skeleton without one of that name it would never be
 * seen.
 */
const shine = (size: number): Actor => ({
  shows: 'light',
  plays: {
    // Grows fast from 0.4 of `size` and slows down, while the light fades: at t = 0.5 its opacity
    // is 0.75.
    animation: (t) => ({
      size: size * (0.4 + 0.6 * braking(t)),
      turn: 70 * t,
      opacity: solid(t) * (1 - t * t),
    }),
  },
});

/** In from the side, over the pot from 0.25 to 0.8, and away again. */
const held = (t: number) => braking(span(t, 0, 0.25)) - smooth(span(t, 0.82, 1));

/** Tilted so, the can's spout is right above the dish. */
const pouring: Motion = (t) => ({
  x: 160 - 88 * held(t),
  y: 20 + 112 * held(t),
  turn: (58 + 3 * wave(t, 3)) * held(t),
  size: 1.2,
  opacity: solid(t),
});
/**
 * `head` is how far the front of the oil has fallen and `tail` how far its end has. The part is
 * 124 high and placed by its middle, so y and `tall` must change together: with head 0.5 and tail
 * 0 it is half as tall at y = 93 and hangs from 124 to 62; with head 1 and tail 0.5 it lies from
 * 62 to 0. When the two are equal there is no oil, and it is hidden.
 */
const stream: Motion = (t) => {
  const [head, tail] = [span(t, 0.22, 0.34), span(t, 0.72, 0.84)];
  return {
    y: 124 * (1 - (head + tail) / 2),
    tall: head - tail,
    wide: 1 + 0.2 * wave(t, 6),
    opacity: head > tail ? 1 : 0,
  };
};

/**
 * Everything is scaled by `held`, the five shakes too, so the shaker comes in and leaves without
 * jerking. Over the pot it is at x = -34, y = 116, nearly upside down.
 */
const sprinkling: Motion = (t) => ({
  x: -170 + 136 * held(t),
  y: 20 + 96 * held(t) + 13 * wave(t, 5) * held(t),
  turn: -138 * held(t),
  size: 1.15,
  opacity: solid(t),
});

/**
 * The keys become skin names and parts of part names, so their spelling, `cermic` included, shows
 * in the finished skeleton.
 */
const spices = { green: tone.leaf, red: tone.rose, cermic: tone.milk };
/**
 * Uses the second colour as fill and the third as edge, so a tone needs at least three.
 */
const grain = (of: readonly string[]) =>
  picture(14, 12, () => at(0, 0, ellipse(0, 0, 5, 3.2, of[1]!, [of[2]!, 1.4])));

export const skeletons = {
  [`${SPINES}/addOil/add_oil`]: puppet({
    seconds: { add: 1.1, smoke: 0.7 },
    parts: {
      can: picture(86, 132, oilCan, { resolution: 1.5 }),
      stream: picture(16, 124, () =>
        box(0, 0, 10, 122, 5, across('#fff3a0', '#ffc233'), [tone.gold[2], 1.6]),
      ),
      drop: bits.drop,
      ripple: bits.ripple,
      steam: bits.steam,
      flame: bits.flame,
    },
    cast: {
      ...crowd('ripple', 2, (i) => {
        // The first ring starts at 0.32, about when the oil arrives, and the second 0.22 later,
        // ending at 0.97. The hump below is 0 outside these spans, which hides a ring before and
        // after.
        const age = (t: number) => span(t, 0.32 + i * 0.22, 0.75 + i * 0.22);
        return {
          shows: 'ripple',
          y: -8,
          plays: { add: (t) => ({ size: 0.3 + 1.7 * age(t), opacity: hump(age(t)) }) },
        };
      }),
      stream: { shows: 'stream', plays: { add: stream } },
      ...burst('drop', { animation: 'add', count: 10, from: 0.33, to: 0.9, reach: 120, arc: 74, size: 1.1 }),
      can: { shows: 'can', plays: { add: pouring } },
      ...puffs('steam', 'smoke', 150),
      ...crowd('flame', 5, (i) => {
        // The flames start up to 0.06 apart but die together at 0.62; after that `tall` and
        // opacity are both 0.
        const flare = (t: number) => hump(span(t, 0.06 * spread(i), 0.62));
        // The middle flame is the largest: 0.85, 1.1, 1.35, 1.1, 0.85. With the turns from 18 to
        // -18 degrees they fan outwards.
        const size = 1.35 - 0.25 * Math.abs(i - 2);
        return {
          shows: 'flame',
          x: (i - 2) * 38,
          y: -20,
          plays: {
            smoke: (t) => ({ size, tall: flare(t), turn: (2 - i) * 9, opacity: Math.min(1, 3 * flare(t)) }),
          },
        };
      }),
    },
  }),

  [`${SPINES}/season/add`]: puppet({
    seconds: { add: 1.2, smoke: 0.7 },
    parts: {
      ...Object.fromEntries(
        Object.entries(spices).flatMap(([name, of]) => [
          [`shaker_${name}`, picture(54, 92, () => shaker(of), { resolution: 1.5 })],
          [`grain_${name}`, grain(of)],
        ]),
      ),
      shaker: picture(54, 92, () => shaker(tone.gold)),
      grain: grain(tone.gold),
      aroma: cloud(['#fbffe6', '#eef8c4', '#cfe48a']),
      star: bits.star,
    },
    skins: Object.fromEntries(
      Object.keys(spices).map((name) => [name, { shaker: `shaker_${name}`, grain: `grain_${name}` }]),
    ),
    cast: {
      ...crowd('grain', 18, (i) => {
        const fall: Motion = (t) => {
          // Grains leave 0.026 apart. The last, number 17, falls from 0.662 to 0.962, so more
          // grains or a longer gap would run past the end.
          const age = span(t, 0.22 + i * 0.026, 0.52 + i * 0.026);
          // Squaring the age makes a grain speed up as it drops from 78 to between -10 and -46,
          // uneven so that they don't land in a line. It is hidden until its age is above 0, or
          // all 18 would wait in the air.
          return {
            x: (spread(i) - 0.5) * 130 * age,
            y: 78 - (88 + 36 * spread(i, 0.37)) * age * age,
            turn: 300 * age + i * 40,
            opacity: age > 0 ? 1 - span(t, 0.93, 1) : 0,
          };
        };
        return { shows: 'grain', plays: { add: fall } };
      }),
      shaker: { shows: 'shaker', plays: { add: sprinkling } },
      ...puffs('aroma', 'smoke', 120),
      ...burst('star', { animation: 'smoke', count: 6, from: 0, to: 0.9, reach: 120, arc: 50 }),
    },
  }),

  // Shown at 0.38 of this size.
  [`${SPINES}/plate/skeleton`]: puppet({
    seconds: { animation: 1.1 },
    parts: { plate: picture(150, 130, () => at(0, 0, pantry.plate_gold(), 1.5)), light, star: bits.star },
    cast: {
      light: { ...shine(3), y: 150 },
      plate: {
        shows: 'plate',
        plays: {
          // `wide` is a cosine, so the plate spins once about its upright axis, mirrored halfway,
          // and slows to a stop at 0.7. It has risen from 40 to 190 by 0.5 and fades from 0.8.
          animation: (t) => ({
            y: 40 + 150 * braking(span(t, 0, 0.5)),
            size: 2.3,
            wide: wave(braking(span(t, 0, 0.7)), 1, 0.25),
            opacity: 1 - span(t, 0.8, 1),
          }),
        },
      },
      ...burst('star', {
        animation: 'animation',
        count: 8,
        from: 0.3,
        to: 1,
        reach: 260,
        arc: 60,
        size: 2,
        y: 170,
      }),
    },
  }),

  // Shown at 0.56 of this size.
  [`${SPINES}/rareFish/endchess`]: puppet({
    seconds: { animation: 1.1 },
    parts: {
      light,
      star: bits.star,
      drop: bits.drop,
      fish: picture(150, 120, () => at(0, 0, kitchenFishes.supreme(), 1.2)),
      rainbow: picture(190, 104, () =>
        [tone.rose, tone.orange, tone.gold, tone.leaf, tone.blue, tone.violet]
          .map((of, i) =>
            stroke(
              `M${i * 6 - 88} 44 a${88 - i * 6} ${88 - i * 6} 0 0 1 ${176 - i * 12} 0`,
              clear(of[1], 0.9),
              6.4,
            ),
          )
          .join(''),
      ),
    },
    cast: {
      light: shine(3.6),
      rainbow: {
        shows: 'rainbow',
        plays: { animation: (t) => ({ y: 130 * braking(t), size: 2.7 * braking(t), opacity: solid(t) }) },
      },
      fish: {
        shows: 'fish',
        plays: {
          // The leap peaks at 170 at t = 0.425 and is over at 0.85. The fade ends at 0.9, so the
          // fish is already about half transparent when it comes down to the dish.
          animation: (t) => ({
            y: 170 * hump(span(t, 0, 0.85)),
            turn: -40 + 100 * t,
            size: 0.6 + 0.9 * hump(t),
            opacity: solid(span(t, 0, 0.9)),
          }),
        },
      },
      ...burst('drop', {
        animation: 'animation',
        count: 10,
        from: 0,
        to: 0.65,
        reach: 240,
        arc: 150,
        size: 1.9,
      }),
      ...burst('star', {
        animation: 'animation',
        count: 9,
        from: 0.1,
        to: 1,
        reach: 320,
        arc: 130,
        size: 1.7,
      }),
    },
  }),
};
