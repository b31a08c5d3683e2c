/*
 * Draws the fountain's stone for three levels and builds one skeleton whose animations, named
 * after the levels, throw drops of water over it. The tables in `levels` turn into jets through
 * `spray`, and `animation` samples each jet's flight into position and fade keys. All levels share
 * one pool of drop bones, as large as the biggest level needs; a level with fewer jets hides the
 * rest. The stone slot swaps in the second or third level's picture, while the first level leaves
 * it empty.
 */
import { clear, colour, tone } from '#art/colours';
import { flowers } from '#art/flowers';
import { basin } from '#art/house';
import { across, ball } from '#art/paint';
import { picture, type Shapes } from '#art/recipes';
import { at, circle, each, ellipse, path, shade, stroke } from '#art/shapes';
import { type AnimationRecipe, type Key, type SkeletonRecipe, standing } from '#art/skeleton';
import { onGrounds, WIDTHS } from './grounds.art';

/**
 * The foot is at the origin and the tip 66 above it, with up being negative, so size 1.1 stands
 * about 73 high and an angle leans it around its foot.
 */
const crystal = (x: number, y: number, size: number, angle = 0): Shapes =>
  at(
    x,
    y,
    path('M-9 0 L-15 -44 L0 -66 L15 -44 L9 0Z', across(colour.white, tone.water[1], tone.violet[1]), [
      tone.indigo[2],
      2.6,
    ]) + stroke('M0 -64 V-2 M-14 -44 L0 -36 L14 -44', clear(colour.white, 0.8), 2),
    size,
    angle,
  );

/** The stone part: plain, then with petals, then with crystals. Each level covers the first one's outline. */
export function fountainStone(level: number): Shapes {
  // `level` must be 1, 2 or 3; anything else gives undefined here, which the `!` hides from the
  // type check.
  const of = [tone.stone, tone.blush, tone.violet][level - 1]!;
  // Sets things along the front of the lower basin, on an ellipse of half-width 88: x 0 lands at y
  // 30, x 80 at about 5.5. An x beyond 88 would make the root NaN.
  const rim = (thing: (x: number, y: number) => Shapes) =>
    each([-80, -46, 0, 46, 80], (x) => thing(x, -12 + 42 * Math.sqrt(1 - (x / 88) ** 2)));
  const top = [
    circle(0, -100, 8, ball(...tone.gold), [tone.gold[2], 2.4]),
    at(0, -110, flowers.pinkRose(), 0.56),
    at(0, -108, basin(52, 9, tone.gold)) +
      crystal(-10, -106, 0.6, -26) +
      crystal(10, -106, 0.6, 26) +
      crystal(0, -104, 1.1),
  ][level - 1]!;
  return (
    shade(96, 42) +
    at(0, -14, basin(176, 26, of)) +
    path('M-13 -12 L-9 -62 H9 L13 -12Z', across(...of), [of[2], 3]) +
    at(0, -66, basin(level > 1 ? 104 : 84, 13, of)) +
    path('M-8 -66 L-5 -96 H5 L8 -66Z', across(...of), [of[2], 2.6]) +
    top +
    (level === 2 ? rim((x, y) => at(x, y, flowers[x % 80 ? 'daisy' : 'pinkRose'](), 0.28)) : '') +
    (level === 3 ? rim((x, y) => crystal(x, y + 6, 0.44)) : '')
  );
}

/** What the skeleton puts in front of the first level's picture, which the map shows at every level. */
const grander = (level: number) =>
  standing(WIDTHS[level - 1]!, 290, () => onGrounds(level, fountainStone(level)), 92);

/** Seconds of a round. */
const ROUND = 1.6;
/**
 * Steps in a round, so a flight has 11 keys, 0.16 seconds apart.
 */
const KEYS = 10;

/** A drop of water: from where it rises, how far and high it flies, and when in the round it starts. */
interface Jet {
  /**
   * Height of the spring. Up is positive here, unlike in the pictures above.
   */
  fromY: number;
  /**
   * Sideways distance at the end of the flight; negative goes left.
   */
  reach: number;
  height: number;
  /**
   * How far below its spring the drop ends.
   */
  drop: number;
  /**
   * The share of its flight that a drop has behind it at time 0, from 0 up to but not including 1;
   * not seconds.
   */
  start: number;
  size: number;
}

/** Water that springs up all around, in drops that follow each other. */
const spray = (
  fromY: number,
  reach: number,
  height: number,
  drop: number,
  arms: number,
  size: number,
): Jet[] =>
  Array.from({ length: arms * 3 }, (_, i) => {
    const arm = i % arms;
    // Spreads the arms evenly from -1 to 1: four arms give -1, -1/3, 1/3 and 1, so a reach of 44
    // becomes -44, -14.7, 14.7 and 44. A single arm goes straight up, which also avoids 0 / 0.
    const side = arms === 1 ? 0 : (arm / (arms - 1)) * 2 - 1;
    return { fromY, reach: side * reach, height, drop, start: (i * 0.382) % 1, size };
  });

/** What plays at each level: more water, and higher. */
const levels: Record<string, Jet[]> = {
  LV1: spray(106, 44, 30, 36, 4, 0.42),
  LV2: [...spray(106, 50, 50, 38, 5, 0.45), ...spray(72, 80, 20, 62, 4, 0.42)],
  LV3: [...spray(106, 60, 78, 40, 6, 0.5), ...spray(72, 86, 34, 62, 6, 0.45)],
};

/**
 * The levels have 12, 27 and 36 jets, so there are 36 drops.
 */
const most = Math.max(...Object.values(levels).map((jets) => jets.length));
const names = Array.from({ length: most }, (_, i) => `drop ${i}`);

function animation(jets: readonly Jet[]): AnimationRecipe {
  const bones: AnimationRecipe['bones'] = {};
  const slots: AnimationRecipe['slots'] = {};
  for (const [i, name] of names.entries()) {
    const jet = jets[i];
    if (!jet) {
      // LV1 has no jets for the last 24 drops; a single key at 0 keeps each of them invisible.
      slots[name] = { fade: [[0, 0]] };
      continue;
    }
    const moments = Array.from({ length: KEYS + 1 }, (_, key) => {
      // Wraps within the round, so the last key repeats the first one's place and the loop closes.
      // A start of 0.382 reaches 0.982 at key 6 and is back at 0.082 at key 7.
      const way = (jet.start + key / KEYS) % 1;
      return { time: (key / KEYS) * ROUND, way };
    });
    bones[name] = {
      move: moments.map(({ time, way }): Key<[number, number]> => {
        // An arc that peaks halfway, minus a fall that grows with the square. For LV1's 106, 30
        // and 36, halfway gives 106 + 30 - 9 = 127 and the end comes down to 70.
        const y = jet.fromY + 4 * jet.height * way * (1 - way) - jet.drop * way ** 2;
        return [time, jet.reach * way, y, 'steady'];
      }),
    };
    // Unseen while it jumps back to its spring.
    slots[name] = {
      fade: moments.map(
        ({ time, way }): Key<[number]> => [time, way < 0.04 || way > 0.9 ? 0 : 0.95, 'steady'],
      ),
    };
  }
  return { bones, slots };
}

const fountain: SkeletonRecipe = {
  parts: {
    LV2: grander(2),
    LV3: grander(3),
    drop: picture(26, 38, () =>
      at(
        0,
        2,
        path(
          'M0 -14 C8 -4 10 2 9 5 A9 9 0 0 1 -9 5 C-10 2 -8 -4 0 -14Z',
          ball('#ffffff', '#a9e6fb', '#5cc0ea'),
          [clear(tone.water[2], 0.8), 1.6],
        ) + circle(-3, 2, 2.2, colour.white),
      ),
    ),
    ripple: picture(150, 64, () => ellipse(0, 0, 72, 29, 'none', [clear(colour.white, 0.7), 3])),
  },
  bones: {
    ripple: { y: 14 },
    ...Object.fromEntries(names.map((name, i) => [name, { scale: levels.LV3?.[i]?.size ?? 0.8 }])),
  },
  slots: {
    stone: { holds: ['LV2', 'LV3'] },
    ripple: { bone: 'ripple', shows: 'ripple' },
    ...Object.fromEntries(names.map((name) => [name, { bone: name, shows: 'drop' }])),
  },
  animations: Object.fromEntries(
    Object.entries(levels).map(([name, jets]) => {
      // The ripple's fade is 0 at both ends of the round, so its jump from full size back to 0.4
      // stays unseen when the animation repeats.
      const { bones, slots } = animation(jets);
      // The level's name is both the animation's name and the part that the stone slot shows, so
      // the keys of `levels` and of `parts` have to agree.
      return [
        name,
        {
          bones: {
            ...bones,
            ripple: {
              scale: [
                [0, 0.4, 0.4],
                [ROUND, 1.05, 1.05],
              ],
            },
          },
          slots: {
            ...slots,
            stone: { show: [[0, name === 'LV1' ? null : name]] },
            ripple: {
              fade: [
                [0, 0],
                [ROUND * 0.3, 0.9],
                [ROUND, 0],
              ],
            },
          },
        },
      ];
    }),
  ),
};

/** The water of the fountain; its foot is the middle of the foundation. */
export const skeletons: Record<string, SkeletonRecipe> = {
  'spine/daduzaru/buildings/fountain/fountain': fountain,
};
