/*
 * Builds two skeletons for one move. The first holds the idle prompts, with their glows and stars,
 * and a `turnover` animation in which the spatula strokes; the second holds the fish, its swoosh
 * and the splashes, and lasts the same 0.9 seconds. Motions are functions of t from 0 to 1, which
 * `puppet` samples into keys. The `foods` table feeds the parts, the skins and the food slot's
 * `holds` alike, so the three agree.
 */
import { cookedPiece, MEATS, WAYS, type Way } from '#art/dishes';
import { glow } from '#art/paint';
import { picture } from '#art/recipes';
import { at, circle, stroke } from '#art/shapes';
import { bits, burst } from './bits.art';
import { FOOD_SKINS } from './loop.art';
import { braking, crowd, hump, type Motion, puppet, SPINES, smooth, solid, span, wave } from './puppet.art';
import { bigSpatula, oilCan } from './utensils.art';

/** The flip: the spatula that asks for it and makes the stroke, and the fish's somersault. */

/** The number of each cut's part, as in the bench's tables. */
const FOOD_PARTS: Record<Way, number[]> = {
  pan: [13, 8, 18, 1],
  fry: [11, 6, 16, 2],
  roast: [12, 7, 17, 3],
  steam: [15, 10, 20, 5],
  boil: [14, 9, 19, 4],
};
/**
 * For `pan` and the first meat this gives skin `jian_1` and part `food13`. A row of FOOD_PARTS
 * needs a number for each of MEATS, in the same order, or a part is called `foodundefined`.
 */
const foods = WAYS.flatMap((way) =>
  MEATS.map((meat, i) => ({
    way,
    meat,
    skin: `${FOOD_SKINS[way]}_${i + 1}`,
    part: `food${FOOD_PARTS[way][i]}`,
  })),
);

/**
 * Both factors are 0 at either end, so the swings swell, die away and join up when the idle
 * repeats.
 */
const wiggle: Motion = (t) => ({ turn: 11 * wave(t, 3) * hump(t) });
const halo: Motion = (t) => ({ size: 1.1 + 0.15 * wave(t, 2), opacity: 0.85 });

/** In from the right, under the dish, up with a jerk at half time, and out. */
const strokeOfSpatula: Motion = (t) => {
  const [slid, jerk, gone] = [
    braking(span(t, 0, 0.4)),
    braking(span(t, 0.46, 0.62)),
    smooth(span(t, 0.72, 1)),
  ];
  // The three spans don't overlap, so the spatula rests between them: x goes 190, 50, 140 and y
  // goes -10, -26, 18.
  return {
    x: 190 - 140 * slid + 90 * gone,
    y: -10 - 16 * slid + 44 * jerk,
    turn: 72 + 8 * slid - 38 * jerk,
    size: 1.5,
    opacity: solid(t),
  };
};

const somersault: Motion = (t) => {
  const air = span(t, 0, 0.78);
  // The height is a parabola that peaks at 165 halfway through `air`, at t = 0.39. `tall` is a
  // cosine, going 1, -1, 1, so the fish is upside down at the top and upright again when it lands
  // at 0.78; then it fades.
  return {
    y: 4 * 165 * air * (1 - air),
    turn: 16 * wave(air, 1),
    size: 0.9 + 0.12 * hump(air),
    tall: wave(smooth(air), 1, 0.25),
    opacity: 1 - span(t, 0.78, 0.88),
  };
};

/**
 * `glow`, `you` and the stars have no `turnover` motion, so `puppet` hides them while the spatula
 * strokes.
 */
export const skeletons = {
  [`${SPINES}/tip/tip`]: puppet({
    usedByCode: { slots: ['chan', 'chan_g', 'you', 'you_g', 'you_g2'] },
    seconds: { idle: 1.12, turnover: 0.9 },
    parts: {
      chan: picture(72, 132, bigSpatula, { resolution: 1.8 }),
      you: picture(86, 132, oilCan),
      halo: picture(120, 120, () => circle(0, 0, 60, glow('#fff3a0', '#ffc93cc0', '#ffc93c00'))),
      star: bits.star,
    },
    cast: {
      ...Object.fromEntries(
        ['chan_g', 'you_g', 'you_g2', 'glow'].map((name) => [name, { shows: 'halo', plays: { idle: halo } }]),
      ),
      you: { shows: 'you', plays: { idle: wiggle } },
      chan: { shows: 'chan', plays: { idle: wiggle, turnover: strokeOfSpatula } },
      ...crowd('star', 2, (i) => ({
        shows: 'star',
        x: i ? 22 : -28,
        y: i ? 8 : 50,
        plays: { idle: (t) => ({ size: 0.7 * Math.max(0, wave(t, 1, i / 2)) }) },
      })),
    },
  }),
  [`${SPINES}/turnover/turnover`]: puppet({
    usedByCode: { slots: ['food'] },
    seconds: { animation: 0.9 },
    parts: {
      // Seen only while the server's picture is missing, which takes their place and size.
      ...Object.fromEntries(
        foods.map(({ part, meat, way }) => [
          part,
          picture(157, 105, () => at(0, -6, cookedPiece(meat, way), 1.4), { resolution: 0.6 }),
        ]),
      ),
      swoosh: picture(190, 190, () =>
        stroke('M-82 22 A85 85 0 0 1 -30 -80 M82 -22 A85 85 0 0 1 30 80', '#ffffff', 7),
      ),
      drop: bits.drop,
      star: bits.star,
      ripple: bits.ripple,
    },
    skins: Object.fromEntries(foods.map(({ skin, part }) => [skin, { food: part }])),
    cast: {
      ripple: {
        shows: 'ripple',
        plays: { animation: (t) => ({ size: 1.2 + span(t, 0.74, 1), opacity: hump(span(t, 0.74, 1)) }) },
      },
      swoosh: {
        shows: 'swoosh',
        plays: {
          // Takes its height from the fish so that the two stay together, and is brightest at t =
          // 0.38, near the top of the leap.
          animation: (t) => ({ y: somersault(t).y, turn: -420 * t, opacity: 0.9 * hump(span(t, 0.1, 0.66)) }),
        },
      },
      food: { shows: 'food1', holds: foods.map(({ part }) => part), plays: { animation: somersault } },
      ...burst('drop', { animation: 'animation', count: 8, from: 0, to: 0.55, reach: 130, arc: 90 }),
      ...burst('star', { animation: 'animation', count: 6, from: 0.66, to: 1, reach: 140, arc: 30 }),
    },
  }),
};
