import { tone } from '#art/colours';
import { down } from '#art/paint';
import { picture } from '#art/recipes';
import { at, path, stroke } from '#art/shapes';
import type { Key, SkeletonRecipe } from '#art/skeleton';

const PATH = 'fishing/spine/pond_fx/xihu';
const LINK = 84;

const leaf = () => path('M0 0Q7 12 0 30Q-7 12 0 0Z', down(tone.lime[0], tone.leaf[1]), [tone.leaf[2], 1.2]);

/** One link of a hanging twig, from its top to its foot. */
const twig = () =>
  stroke(`M0 -52V${LINK - 52}`, tone.leaf[2], 2) +
  Array.from({ length: 6 }, (_, i) => at(0, i * 14 - 50, leaf(), 1, i % 2 ? 26 : -26)).join('');

const bough = () =>
  path('M-130 6Q-30-34 50-26T126-4Q70-18 20-12T-130 34Z', down(tone.bark[0], tone.bark[1]), [
    tone.bark[2],
    2,
  ]) +
  Array.from({ length: 13 }, (_, i) =>
    at(i * 18 - 104, (i - 8.5) ** 2 * 0.4 - 22, leaf(), 1.05, i % 2 ? -125 : -50),
  ).join('');

/** Where each twig hangs on the bough, and of how many links it is. */
const twigs = [
  [-138, 238, 3],
  [-100, 250, 4],
  [-62, 258, 3],
  [-22, 260, 2],
  [18, 256, 2],
  [48, 248, 1],
] as const;

const links = twigs.flatMap(([x, y, count], i) =>
  Array.from({ length: count }, (_, k) => ({
    name: `twig${i}_${k}`,
    bone: k === 0 ? { x, y } : { parent: `twig${i}_${k - 1}`, y: -LINK },
    // The breeze reaches each a little later than its neighbour.
    sway: Array.from(
      { length: 13 },
      (_, step): Key<[number]> => [
        step / 3,
        1 + 3 * Math.sin((step / 6) * Math.PI - i * 0.6 - k * 0.8),
        'steady',
      ],
    ),
  })),
);

/** A willow's bough that reaches in from the left, with twigs that sway. */
export const skeletons: Record<string, SkeletonRecipe> = {
  [PATH]: {
    parts: {
      bough: { ...picture(270, 110, bough), x: -70, y: 240 },
      twig: { ...picture(44, 110, twig), y: -52 },
    },
    bones: Object.fromEntries(links.map(({ name, bone }) => [name, bone])),
    slots: {
      ...Object.fromEntries(links.map(({ name }) => [name, { bone: name, shows: 'twig' }])),
      bough: { shows: 'bough' },
    },
    animations: {
      liushu: { bones: Object.fromEntries(links.map(({ name, sway }) => [name, { turn: sway }])) },
    },
  },
};

export const firstScreen = [PATH];
