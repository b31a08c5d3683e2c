import { clear, colour, mix, type Tone, tinted, tone } from './colours';
import { flowers } from './flowers';
import { ball, down } from './paint';
import type { Shapes } from './recipes';
import { at, box, circle, clipped, each, ellipse, path, stroke } from './shapes';

const skins = {
  fair: ['#fff0e2', '#ffdcc0', '#d99a72'],
  warm: ['#ffe6cc', '#f8c79c', '#c9855a'],
  tan: ['#f2c79a', '#dda06e', '#a56a42'],
  dark: ['#c98f68', '#a56c48', '#6d4129'],
} as const satisfies Record<string, Tone>;

const hairs = {
  black: ['#5d5a70', '#3a384c', '#24222f'],
  brown: ['#a3714f', '#74482f', '#4a2b1b'],
  chestnut: ['#d0855a', '#a65534', '#70341e'],
  blond: ['#ffe49a', '#f5b94e', '#c07f24'],
  ginger: ['#ffb27a', '#ec7a40', '#ad4a1e'],
  rose: ['#ffc8dc', '#f58bb2', '#bd4f7c'],
  violet: ['#c9b2f5', '#8f6bd8', '#5b3c9c'],
  mint: ['#b9f0de', '#62c7a8', '#2b8770'],
  silver: ['#ffffff', '#d3d8e6', '#8a93ab'],
} as const satisfies Record<string, Tone>;

/** Hair behind the head and before it. The head is a circle of 30 units around (0, 0). */
const cuts: Record<string, (hair: Tone) => [behind: Shapes, before: Shapes]> = {
  short: (hair) => [
    '',
    path(
      'M-32 2 C-38 -30 -18 -40 4 -38 C28 -38 38 -20 32 2 Q28 -8 24 -14 Q8 -10 -6 -18 Q-22 -12 -32 2Z',
      down(hair[0], hair[1]),
      [hair[2], 2.5],
    ),
  ],
  tuft: (hair) => [
    '',
    path(
      'M-32 0 C-36 -24 -24 -36 -8 -38 Q-6 -46 6 -48 Q2 -42 8 -39 Q16 -46 24 -42 Q18 -40 20 -35 Q34 -24 32 0 Q26 -16 18 -18 Q10 -12 0 -18 Q-8 -12 -16 -17 Q-26 -14 -32 0Z',
      down(hair[0], hair[1]),
      [hair[2], 2.5],
    ),
  ],
  bob: (hair) => [
    path(
      'M-38 26 C-44 -30 -28 -42 0 -42 C28 -42 44 -30 38 26 Q30 32 20 28 H-20 Q-30 32 -38 26Z',
      down(hair[1], hair[2]),
      [hair[2], 2.5],
    ),
    path(
      'M-32 6 C-36 -28 -20 -38 0 -38 C20 -38 36 -28 32 6 Q28 -10 22 -16 Q0 -8 -22 -16 Q-28 -10 -32 6Z',
      down(hair[0], hair[1]),
      [hair[2], 2.5],
    ),
  ],
  long: (hair) => [
    path('M-36 56 C-46 10 -42 -42 0 -42 C42 -42 46 10 36 56Z', down(hair[1], hair[2]), [hair[2], 2.5]),
    path(
      'M-32 10 C-38 -28 -20 -39 0 -39 C20 -39 38 -28 32 10 Q30 -8 8 -26 Q-4 -12 -24 -10 Q-30 -4 -32 10Z',
      down(hair[0], hair[1]),
      [hair[2], 2.5],
    ),
  ],
  buns: (hair) => [
    each([-1, 1], (side) => circle(side * 28, -32, 14, ball(...hair), [hair[2], 2.5])),
    path(
      'M-32 4 C-36 -28 -20 -38 0 -38 C20 -38 36 -28 32 4 Q26 -14 0 -26 Q-26 -14 -32 4Z',
      down(hair[0], hair[1]),
      [hair[2], 2.5],
    ),
  ],
  tails: (hair) => [
    each([-1, 1], (side) =>
      at(
        side * 32,
        2,
        path('M0 -14 C22 -12 24 22 8 36 C10 22 -4 10 0 -14Z', down(hair[0], hair[1]), [hair[2], 2.5]),
        [side, 1],
      ),
    ),
    path(
      'M-32 4 C-38 -28 -20 -39 0 -39 C20 -39 38 -28 32 4 Q28 -14 4 -20 L0 -30 L-4 -20 Q-28 -14 -32 4Z',
      down(hair[0], hair[1]),
      [hair[2], 2.5],
    ) + each([-1, 1], (side) => circle(side * 33, -8, 5, ball(...tone.red), [tone.red[2], 2])),
  ],
  curls: (hair) => [
    each(
      [
        [-32, 6],
        [32, 6],
        [-34, -12],
        [34, -12],
      ] as const,
      ([x, y]) => circle(x, y, 13, ball(...hair), [hair[2], 2.5]),
    ),
    each(
      [
        [-26, -24],
        [26, -24],
        [-12, -34],
        [14, -34],
        [0, -26],
      ] as const,
      ([x, y]) => circle(x, y, 14, ball(...hair), [hair[2], 2.5]),
    ),
  ],
  tail: (hair) => [
    path('M10 -36 C44 -46 56 -8 38 26 C38 4 28 -8 10 -16Z', down(hair[0], hair[1]), [hair[2], 2.5]),
    path(
      'M-32 4 C-38 -28 -20 -39 0 -39 C20 -39 38 -28 32 4 Q28 -10 20 -20 Q-8 -8 -26 -14 Q-30 -8 -32 4Z',
      down(hair[0], hair[1]),
      [hair[2], 2.5],
    ),
  ],
  bald: (hair) => ['', path('M-31 -4 Q-34 6 -29 14 M31 -4 Q34 6 29 14', 'none', [hair[1], 7])],
};

const eyes = {
  open: each(
    [-1, 1],
    (side) => ellipse(side * 11, 0, 4, 5.2, '#4a3328') + circle(side * 11 - 1.5, -2, 1.6, colour.white),
  ),
  happy: stroke('M-16 1 Q-11 -6 -6 1 M6 1 Q11 -6 16 1', '#4a3328', 3.2),
  wink:
    ellipse(-11, 0, 4, 5.2, '#4a3328') +
    circle(-12.5, -2, 1.6, colour.white) +
    stroke('M6 1 Q11 -5 16 1', '#4a3328', 3.2),
};

const mouths = {
  smile: stroke('M-7 12 Q0 18 7 12', '#b85c4a', 3),
  laugh:
    path('M-9 11 H9 Q7 22 0 22 Q-7 22 -9 11Z', '#a8413c', ['#8c3330', 2]) +
    ellipse(0, 19, 4.5, 2.5, colour.blush),
  small: stroke('M-4 13 Q0 16 4 13', '#b85c4a', 3),
};

const extras: Record<string, () => Shapes> = {
  glasses: () =>
    each([-1, 1], (side) => circle(side * 12, 0, 9.5, clear('#e8f6ff', 0.2), [tone.slate[2], 2.6])) +
    stroke('M-3 -1 Q0 -3 3 -1', tone.slate[2], 2.6),
  flower: () => at(24, -27, flowers.daisy(), 0.26),
  band: () =>
    stroke('M-31 -14 Q0 -44 31 -14', tone.red[2], 9) + stroke('M-31 -14 Q0 -44 31 -14', tone.red[1], 5),
  hat: () =>
    ellipse(0, -22, 46, 10, ball('#ffe9ae', '#f2c466', '#c98f35'), ['#b57c2a', 2.5]) +
    path('M-26 -24 C-26 -54 26 -54 26 -24 Q0 -16 -26 -24Z', ball('#ffe9ae', '#f2c466', '#c98f35'), [
      '#b57c2a',
      2.5,
    ]) +
    stroke('M-26 -27 Q0 -19 26 -27', tone.red[1], 5),
  cap: () =>
    path('M-32 -12 C-34 -48 34 -48 32 -12 Q0 -22 -32 -12Z', down(...tone.blue), [tone.blue[2], 2.5]) +
    path('M-32 -13 Q-2 -30 32 -13 Q18 -4 0 -6 Q-20 -4 -32 -13Z', down(tone.blue[1], tone.blue[2]), [
      tone.blue[2],
      2.5,
    ]),
  beard: () =>
    path(
      'M-29 6 Q-20 10 -10 7 Q0 12 10 7 Q20 10 29 6 Q26 34 0 36 Q-26 34 -29 6Z',
      down(hairs.silver[0], hairs.silver[1]),
      [hairs.silver[2], 2.5],
    ) + stroke('M-6 17 Q0 21 6 17', '#b85c4a', 3),
};

export interface Person {
  skin: keyof typeof skins;
  hair: keyof typeof hairs;
  cut: keyof typeof cuts;
  shirt: Tone;
  behind: Tone;
  eyes?: keyof typeof eyes;
  mouth?: keyof typeof mouths;
  extra?: keyof typeof extras;
}

/** Head and shoulders; the chin is near (0, 30), the shoulders reach to y = 60. */
export function person({
  skin,
  hair,
  cut,
  shirt,
  eyes: look = 'open',
  mouth = 'smile',
  extra,
}: Person): Shapes {
  const of = skins[skin];
  const [behind, before] = cuts[cut]!(hairs[hair]);
  return (
    behind +
    path('M-44 62 Q-42 34 -14 32 H14 Q42 34 44 62Z', down(shirt[0], shirt[1]), [shirt[2], 2.5]) +
    path('M-11 24 H11 V32 Q0 44 -11 32Z', mix(of[1], of[2], 0.35)) +
    each([-1, 1], (side) => circle(side * 30, 3, 6, of[1], [of[2], 2.5])) +
    circle(0, 0, 30, ball(of[0], of[1], mix(of[1], of[2], 0.35)), [of[2], 2.5]) +
    each([-1, 1], (side) => ellipse(side * 19, 10, 6, 4, clear('#ff7d7d', 0.4))) +
    at(0, 2, eyes[look]) +
    (extra === 'beard' ? '' : mouths[mouth]) +
    before +
    (extra ? extras[extra]!() : '')
  );
}

/** A square portrait, `size` units wide, as a photo would be; the game cuts it round. */
export const portrait = (who: Person, size = 120): Shapes =>
  at(
    0,
    0,
    clipped(
      box(0, 0, 120, 120, 0, colour.white),
      box(0, 0, 120, 120, 0, down(...tinted(who.behind, colour.white, 0.25).slice(0, 2))) +
        circle(-40, -44, 46, clear(colour.white, 0.22)) +
        at(0, 6, person(who), 0.98),
    ),
    size / 120,
  );

/** Guests for every game: friends, families, opponents. */
export const people: readonly Person[] = [
  { skin: 'fair', hair: 'brown', cut: 'short', shirt: tone.leaf, behind: tone.blue },
  {
    skin: 'fair',
    hair: 'blond',
    cut: 'long',
    shirt: tone.pink,
    behind: tone.leaf,
    eyes: 'happy',
    extra: 'flower',
  },
  { skin: 'warm', hair: 'black', cut: 'tuft', shirt: tone.red, behind: tone.gold, mouth: 'laugh' },
  { skin: 'fair', hair: 'ginger', cut: 'tails', shirt: tone.teal, behind: tone.violet },
  { skin: 'tan', hair: 'black', cut: 'bob', shirt: tone.violet, behind: tone.pink, eyes: 'wink' },
  {
    skin: 'dark',
    hair: 'black',
    cut: 'curls',
    shirt: tone.gold,
    behind: tone.teal,
    mouth: 'laugh',
    eyes: 'happy',
  },
  { skin: 'fair', hair: 'silver', cut: 'bald', shirt: tone.wood, behind: tone.leaf, extra: 'beard' },
  { skin: 'warm', hair: 'chestnut', cut: 'tail', shirt: tone.blue, behind: tone.orange, extra: 'band' },
  { skin: 'fair', hair: 'violet', cut: 'buns', shirt: tone.indigo, behind: tone.water, mouth: 'small' },
  { skin: 'warm', hair: 'brown', cut: 'short', shirt: tone.orange, behind: tone.indigo, extra: 'glasses' },
  { skin: 'tan', hair: 'brown', cut: 'long', shirt: tone.milk, behind: tone.red, extra: 'hat' },
  { skin: 'fair', hair: 'black', cut: 'short', shirt: tone.slate, behind: tone.lime, extra: 'cap' },
  {
    skin: 'fair',
    hair: 'rose',
    cut: 'bob',
    shirt: tone.blue,
    behind: tone.blush,
    eyes: 'happy',
    mouth: 'small',
  },
  { skin: 'dark', hair: 'brown', cut: 'tails', shirt: tone.pink, behind: tone.gold },
  { skin: 'warm', hair: 'mint', cut: 'tuft', shirt: tone.night, behind: tone.violet, eyes: 'wink' },
  {
    skin: 'fair',
    hair: 'silver',
    cut: 'buns',
    shirt: tone.red,
    behind: tone.wood,
    extra: 'glasses',
    eyes: 'happy',
  },
];
