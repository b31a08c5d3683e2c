import { coin, sparkle } from '#art/props';
import { picture } from '#art/recipes';
import { at } from '#art/shapes';
import type { AnimationRecipe, SkeletonRecipe } from '#art/skeleton';
import { note } from '#games/restaurant/ui/kit.art';

const PIECES = Array.from({ length: 9 }, (_, i) => `piece${i}`);
const LANDED = 0.86;
const forPieces = <T>(entries: (name: string, i: number) => [string, T][]) =>
  Object.fromEntries(PIECES.flatMap(entries));
const leaves = (i: number) => 0.2 + i * 0.03;
const lands = (i: number) => leaves(i) + 0.42;

/** The pieces burst out of the start. A quick pull to the middle marker and a late one to the end make the arc. */
const flight: AnimationRecipe = {
  bones: {
    ...forPieces<NonNullable<AnimationRecipe['bones']>[string]>((name, i) => {
      const [turn, reach] = [i * 2.4, 90 + (i % 3) * 60];
      const motion: NonNullable<AnimationRecipe['bones']>[string] = {
        move: [
          [0, 0, 0, 'fast'],
          [0.24, Math.cos(turn) * reach, Math.sin(turn) * reach],
        ],
        turn: [
          [0, 0, 'steady'],
          [lands(i), i % 2 ? 200 : -160],
        ],
        scale: [
          [0, 0.2, 0.2, 'fast'],
          [0.2, 1, 1, 'slow'],
          [lands(i), 0.5, 0.5],
        ],
      };
      return [[name, motion]];
    }),
    glint: {
      scale: [
        [0, 0, 0],
        [lands(0), 0, 0, 'fast'],
        [LANDED - 0.06, 1.3, 1.3],
        [LANDED + 0.04, 0, 0],
      ],
    },
  },
  slots: forPieces((name, i) => [[name, { show: [[lands(i), null]] }]]),
  pulls: forPieces((name, i) => [
    [
      `${name}Mid`,
      [
        [leaves(i), 0],
        [lands(i), 1],
      ],
    ],
    [
      `${name}End`,
      [
        [leaves(i), 0, 'slow'],
        [lands(i), 1],
      ],
    ],
  ]),
};

export const skeletons: Record<string, SkeletonRecipe> = {
  'restaurant/spine/flyMoney/flyMoney': {
    parts: {
      note: picture(170, 106, () => at(0, 0, note(), 1.85), { resolution: 0.6 }),
      coin: picture(130, 130, () => at(0, 0, coin(), 1.2), { resolution: 0.6 }),
      glint: picture(170, 170, () => at(0, 0, sparkle(), 1.6), { resolution: 0.6 }),
    },
    bones: {
      moneyDotA: { x: 400, y: -400 },
      moneyDotB: { x: 190, y: -290 },
      moneyDotC: {},
      glint: { parent: 'moneyDotA' },
      ...forPieces((name) => [[name, { parent: 'moneyDotC' }]]),
    },
    pulls: forPieces((bone) => [
      [`${bone}Mid`, { bone, towards: 'moneyDotB' }],
      [`${bone}End`, { bone, towards: 'moneyDotA' }],
    ]),
    slots: {
      ...forPieces((bone, i) => [[bone, { bone, shows: i % 3 === 1 ? 'coin' : 'note' }]]),
      glint: { bone: 'glint', shows: 'glint' },
    },
    animations: { animation: flight },
    usedByCode: { bones: ['moneyDotA', 'moneyDotB', 'moneyDotC'] },
  },
};
