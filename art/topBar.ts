import { clear, colour, mix, type Tone, tone } from './colours';
import { down } from './paint';
import { crown, star } from './props';
import { type PictureRecipe, picture, type Shapes } from './recipes';
import { at, circle, each, gleam, path } from './shapes';
import { type SignName, sign } from './signs';

/** A sign on a disc of glass, which lets the room shine through. */
const glassButton = (name: SignName) =>
  picture(56, 56, () => circle(0, 0, 24, clear(colour.white, 0.15)) + at(0, 0, sign(name, tone.slate), 0.76));

/** The icons that the top bar of every live room has, by their paths in a folder. */
export const topBarIcons = (folder: string): Record<string, PictureRecipe> => ({
  [`${folder}/ic_edit`]: picture(16, 16, () => at(0, 0, sign('pencil', tone.slate), 0.42)),
  [`${folder}/ic_share`]: glassButton('share'),
  [`${folder}/ic_more`]: glassButton('more'),
});

const SHIELD = 'M0 -30 Q14 -22 28 -23 V2 Q28 26 0 38 Q-28 26 -28 2 V-23 Q-14 -22 0 -30Z';
const WING = 'M22 -14 Q38 -16 47 -28 Q50 -14 42 -7 Q46 -6 47 -8 Q46 4 37 8 Q40 10 41 9 Q36 22 20 20Z';

/** Three grades share a rank: the shield's rim and its field. */
const RANKS: readonly (readonly [rim: Tone, field: Tone])[] = [
  [tone.wood, tone.leaf],
  [tone.stone, tone.blue],
  [tone.gold, tone.violet],
  [tone.gold, tone.red],
];

/** Where one, two and three stars stand on the shield, and how large. */
const STARS: readonly (readonly [x: number, y: number, scale: number][])[] = [
  [[0, 4, 0.34]],
  [
    [-10, 3, 0.21],
    [10, 3, 0.21],
  ],
  [
    [0, -8, 0.19],
    [-10, 9, 0.19],
    [10, 9, 0.19],
  ],
];

/** A family's shield for a grade from 1 to 12. Stars count within a rank; higher ranks earn wings, the last a crown. */
export function familyBadge(grade: number): Shapes {
  const rank = Math.floor((grade - 1) / 3);
  const [rim, field] = RANKS[rank]!;
  const wing = path(WING, down(colour.white, rim[0], rim[1]), [rim[2], 3]);
  const shield =
    (rank >= 1 ? each([1, -1], (side) => at(0, 0, wing, rank === 1 ? [side * 0.86, 0.8] : [side, 1])) : '') +
    at(0, 3, path(SHIELD, rim[2], [mix(rim[2], colour.ink, 0.25), 3])) +
    path(SHIELD, down(rim[0], rim[1]), [rim[2], 3]) +
    at(0, 1, path(SHIELD, down(field[1], field[2]), [field[2], 2]), 0.8) +
    gleam('M-19 -14 Q-9 -14 0 -19 Q9 -14 19 -14 V-8 Q0 -6 -19 4Z', 0.3) +
    each(STARS[(grade - 1) % 3]!, ([x, y, scale]) => at(x, y, star(), scale));
  return at(0, 4, shield + (rank === 3 ? at(0, -36, crown(), 0.34) : ''), 0.96);
}
