import { tone } from '#art/colours';
import { bells, type FlowerName, flowers } from '#art/flowers';
import { pop } from '#art/motion';
import { bud, habits, mound, seed, shoot, stalk } from '#art/plants';
import { picture } from '#art/recipes';
import { at } from '#art/shapes';
import { type AnimationRecipe, type Bone, type Key, type SkeletonRecipe, standing } from '#art/skeleton';

/** Swings to and fro so many times within these seconds, and ends as it began. */
const swing = (degrees: number, times: number, seconds = 8): Key<[number]>[] =>
  Array.from({ length: times * 2 + 1 }, (_, i) => [(i * seconds) / (times * 2), i % 2 ? degrees : -degrees]);

/** From back to front. They fan out, so that a plant in bloom fills its bed without hiding the one behind. */
const fan = {
  'far left': { x: -20, y: 2, angle: 46, scale: 0.64 },
  'far right': { x: 20, y: 2, angle: -46, scale: 0.64 },
  left: { x: -9, y: 2, angle: 25, scale: 0.84 },
  right: { x: 9, y: 2, angle: -25, scale: 0.84 },
  middle: {},
} satisfies Record<string, Bone>;
const stalks = Object.keys(fan);
type Scale = Key<[number, number]>[];

const fadeOut = (from: number): Key<[number]>[] => [
  [from, 1],
  [from + 0.28, 0],
];

/** One flower's plant: a shoot, then stalks that carry buds and later blossoms. */
function plant(name: FlowerName): SkeletonRecipe {
  const { height, neck, green } = habits[name];
  const hidden: Scale = [[0, 0, 0]];

  /** A stage in which the stalks grow to `size`, with `head` on top. */
  const grown = (head: 'bud' | 'blossom', from: number, size: number, headSize: number): AnimationRecipe => ({
    bones: {
      shoot: { scale: hidden },
      tuft: { scale: pop(0, size, 0.6, from) },
      ...Object.fromEntries(
        stalks.map((side, i) => [`${side} head`, { scale: pop(0.1 + i * 0.06, headSize) }]),
      ),
    },
    slots: Object.fromEntries(
      stalks.map((side) => [`${side} head`, { show: [[0, head]] as [number, string][] }]),
    ),
  });

  return {
    parts: {
      seeds: standing(
        60,
        40,
        () => at(-10, -10, seed(tone.bark), 1.2, -24) + at(10, -11, seed(tone.wood), 1.2, 20),
        4,
      ),
      mound: standing(64, 30, () => mound(56), 14),
      shoot: standing(72, 54, () => shoot(green), 6),
      stalk: standing(92, Math.max(height, 84) + 14, () => stalk(name), 8),
      bud: standing(52, 60, () => bud(name), 10),
      blossom: { ...picture(108, 108, name === 'lilyOfTheValley' ? bells : flowers[name]), y: neck },
    },
    bones: {
      plant: { scale: 1.9 },
      shoot: { parent: 'plant', y: 4 },
      tuft: { parent: 'plant' },
      ...Object.fromEntries(
        Object.entries(fan).flatMap(([side, bone]) => [
          [side, { parent: 'tuft', ...bone }],
          [`${side} head`, { parent: side, y: height, scale: 0.8 }],
        ]),
      ),
    },
    slots: {
      ...Object.fromEntries(
        stalks.flatMap((side) => [
          [side, { bone: side, shows: 'stalk' }],
          [`${side} head`, { bone: `${side} head`, shows: 'blossom' }],
        ]),
      ),
      shoot: { bone: 'shoot', shows: 'shoot' },
      seeds: { bone: 'plant' },
      mound: { bone: 'plant', shows: 'mound' },
    },
    animations: {
      level_1: {
        bones: {
          tuft: { scale: hidden },
          shoot: { scale: pop(0.7, 1.3, 0.6) },
        },
        slots: {
          seeds: {
            show: [
              [0, 'seeds'],
              [0.75, null],
            ],
          },
        },
      },
      level_2: grown('bud', 0.2, 0.7, 1.25),
      level_3: grown('blossom', 0.7, 1, 1),
      // Plays beside the others for as long as the plant stands.
      sway: {
        bones: {
          shoot: { turn: swing(4, 3) },
          tuft: { turn: swing(1.6, 2) },
          ...Object.fromEntries(
            stalks.flatMap((side, i) => [
              [side, { turn: swing(2.2, 3 + (i % 2)) }],
              [`${side} head`, { turn: swing(3.6, 4 - (i % 2)) }],
            ]),
          ),
        },
      },
      level_4: {
        bones: {
          shoot: { scale: hidden },
          tuft: {
            scale: [
              [0, 1, 1],
              [0.14, 1.12, 0.82],
              [0.32, 0.94, 1.1],
              [0.5, 1, 1],
            ],
          },
          ...Object.fromEntries(
            stalks.map((side, i) => [
              `${side} head`,
              {
                move: [
                  [0.2 + i * 0.03, 0, 0, 'fast'],
                  [0.75 + i * 0.03, 0, -26],
                ],
                scale: [
                  [0.2, 1, 1],
                  [0.45, 1.25, 1.25],
                  [0.95, 0.8, 0.8],
                ],
              },
            ]),
          ),
        },
        slots: {
          // The blossoms alone are taken to the warehouse.
          mound: { fade: fadeOut(0) },
          ...Object.fromEntries(
            stalks.flatMap((side) => [
              [side, { fade: fadeOut(0.2) }],
              [`${side} head`, { fade: fadeOut(0.75) }],
            ]),
          ),
        },
      },
    },
  };
}

/** The flowers that can be planted, by id, with the names that their resources carry. */
const kinds: [id: number, resource: string, flower: FlowerName][] = [
  [1001, 'tulip', 'tulip'],
  [1002, 'red_rose', 'redRose'],
  [1003, 'pink_rose', 'pinkRose'],
  [1004, 'white_lily', 'whiteLily'],
  [1005, 'calendula', 'calendula'],
  [1006, 'lavender', 'lavender'],
  [1007, 'lily_of_the_valley', 'lilyOfTheValley'],
  [1008, 'sunflower', 'sunflower'],
  [1009, 'iris', 'iris'],
];

export const skeletons = Object.fromEntries(
  kinds.map(([id, resource, flower]) => {
    const file = `flower_${id}_${resource}`;
    return [`spine/daduzaru/flowers/${file}/${file}`, plant(flower)];
  }),
);
