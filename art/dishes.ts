import { clear, colour, mix, type Tone, tinted, tone } from './colours';
import { ball, down, slant } from './paint';
import type { Shapes } from './recipes';
import {
  around,
  at,
  box,
  circle,
  clipped,
  each,
  ellipse,
  faded,
  gleam,
  path,
  scattered,
  stroke,
} from './shapes';

/** The four cuts of fish: raw, cooked in each of five ways, and served. */

export const WAYS = ['fry', 'pan', 'boil', 'steam', 'roast'] as const;
export type Way = (typeof WAYS)[number];

export const MEATS = ['white', 'skin', 'red', 'tri'] as const;
export type Meat = (typeof MEATS)[number];

interface Cut {
  /** Seen from above, about 84 × 50 units. */
  form: string;
  raw: Tone;
  done: Tone;
  /** The flakes of the flesh, in the given paint. */
  grain(paint: string): Shapes;
  /** A strip of skin, where the cut has one. */
  skin?: string;
}

const flakes = (xs: number[], paint: string, width: number, bend = 12) =>
  each(xs, (x) => stroke(`M${x} -30 Q${x + bend} -2 ${x - 4} 28`, paint, width));

const cuts: Record<Meat, Cut> = {
  white: {
    form: 'M-38 -8 Q-36 -24 -16 -24 L24 -22 Q42 -20 40 -2 Q40 18 20 20 L-22 22 Q-42 20 -38 -8Z',
    raw: ['#fffaf5', '#ffe2d6', '#d99a8c'],
    done: ['#ffffff', '#fff1d6', '#cfa26a'],
    grain: (paint) => flakes([-26, -10, 6, 22], paint, 2.2),
  },
  skin: {
    form: 'M-42 4 Q-34 -24 -4 -24 Q30 -24 42 -6 Q44 16 14 21 Q-30 26 -42 4Z',
    raw: ['#fff3ea', '#ffd2bd', '#c98672'],
    done: ['#fffaf0', '#ffe6c0', '#c08f55'],
    grain: (paint) => flakes([-22, -6, 10, 26], paint, 2.2),
    skin: 'M-50 6 Q-20 -10 4 -6 Q28 -6 50 4 V-30 H-50Z',
  },
  red: {
    form: 'M-44 -6 Q-44 -16 -34 -17 L34 -19 Q44 -19 44 -9 V6 Q44 15 34 16 L-34 18 Q-44 18 -44 8Z',
    raw: ['#ff8f8f', '#e8434f', '#9c1f2b'],
    done: ['#ffb7a0', '#e87a62', '#a2422f'],
    grain: (paint) => each([-36, -20, -4, 12, 28], (x) => stroke(`M${x} 20 L${x + 16} -20`, paint, 1.8)),
  },
  tri: {
    form: 'M-40 10 Q-46 20 -32 21 L30 21 Q44 21 41 8 L32 -20 Q28 -31 16 -25Z',
    raw: ['#ffb98a', '#ff8447', '#c9501f'],
    done: ['#ffd2a8', '#ffa066', '#c9662c'],
    grain: (paint) => flakes([-22, -9, 4, 17, 30], paint, 3, -12),
  },
};

/** A piece with some thickness; `marks` lie on its top. */
function piece(cut: Cut, of: Tone, marks: Shapes = '', skin: Tone = tone.stone): Shapes {
  const top = path(cut.form, ball(of[0], of[1], mix(of[1], of[2], 0.25)));
  const strip = cut.skin
    ? path(cut.skin, down(skin[1], skin[0]), [skin[2], 1.6]) +
      each([-24, -10, 4, 18], (x) => stroke(`M${x} -16 q4 4 0 7`, clear(skin[2], 0.7), 1.5))
    : '';
  const isPale = cut.raw[0].startsWith('#fff');
  const grain = cut.grain(isPale ? clear(of[2], 0.35) : clear(colour.white, 0.6));
  return (
    each([9, 6, 3], (y) => at(0, y, path(cut.form, of[2], [of[2], 2.6]))) +
    each([7.5, 4], (y) => at(0, y, path(cut.form, mix(of[1], of[2], 0.4)))) +
    top +
    clipped(path(cut.form, colour.white), grain + strip + marks) +
    path(cut.form, 'none', [of[2], 2.4]) +
    faded(0.55, stroke('M2 -13 Q12 -17 22 -14', colour.white, 3.2))
  );
}

const golden: Tone = ['#ffe08a', '#f5ab35', '#b5661a'];
const browned = (of: Tone, share: number) => tinted(of, '#d9832a', share);
const specks = (count: number, draw: (i: number) => Shapes) => scattered(count, 72, 38, draw);
const scallion = (i: number) =>
  ellipse(0, 0, 3, 2.1, i % 2 ? tone.lime[0] : tone.leaf[0], [tone.leaf[2], 1.5]);
const chilli = at(0, 0, circle(0, 0, 3.4, '#ffd9a0', [tone.rose[1], 2.4]), [1, 0.8]);

const cooked: Record<Way, (cut: Cut) => Shapes> = {
  fry: (cut) =>
    piece(
      { ...cut, grain: () => '' },
      tinted(golden, cut.done[1], 0.22),
      specks(46, (i) => at(0, 0, box(0, 0, 5, 3, 1.5, i % 3 ? '#ffeeb0' : '#d4821f'), 1, i * 47)),
      golden,
    ),
  pan: (cut) =>
    piece(
      cut,
      browned(cut.done, 0.22),
      faded(0.5, ellipse(6, 0, 26, 12, ball('#f5b04a', '#c9691f')) + ellipse(-22, 9, 9, 5, '#d9832a')) +
        specks(12, (i) => circle(0, 0, 1.2, i % 2 ? tone.leaf[2] : tone.soil[2])),
      golden,
    ),
  boil: (cut) =>
    piece(
      cut,
      cut.done,
      faded(0.45, ellipse(0, 16, 40, 10, '#ff7a3c')) + specks(5, (i) => (i % 2 ? chilli : scallion(i))),
    ),
  steam: (cut) =>
    piece(cut, tinted(cut.done, colour.white, 0.15)) +
    stroke('M-12 6 Q4 -12 26 -4', tone.leaf[1], 2.6) +
    stroke('M-8 -4 Q8 2 22 -12', tone.gold[0], 2.6) +
    stroke('M-2 8 Q6 -6 12 -14', tone.rose[1], 2.2) +
    stroke('M-14 0 Q6 -2 28 4', tone.leaf[0], 2.4),
  roast: (cut) =>
    piece(
      cut,
      tinted(cut.done, '#d2691e', 0.45),
      each([-34, -16, 2, 20], (x) => stroke(`M${x} 18 L${x + 18} -18`, clear('#6b3214', 0.8), 5)) +
        specks(11, (i) => at(0, 0, ellipse(0, 0, 2, 1.1, '#fff6df'), 1, i * 70)),
      tone.bark,
    ),
};

/** One piece, about 90 × 60 units around (0, 0). */
export const rawPiece = (meat: Meat): Shapes => piece(cuts[meat], cuts[meat].raw);

export const cookedPiece = (meat: Meat, way: Way): Shapes => cooked[way](cuts[meat]);

/** Three pieces, about 120 × 80 units. */
export function helping(meat: Meat, way: Way): Shapes {
  const one = cookedPiece(meat, way);
  return at(-20, -15, one, 0.82, -9) + at(24, -9, one, 0.8, 10) + at(-2, 14, one, 0.92, -3);
}

const lemon = at(
  0,
  0,
  circle(0, 0, 15, '#fffbe0', ['#e0b018', 3]) + around(6, path('M0 -2 L-5 -10.5 Q0 -13 5 -10.5Z', '#ffe14d')),
  [1, 0.8],
);
const lettuce =
  path(
    'M-30 8 Q-38 -6 -24 -10 Q-22 -24 -8 -19 Q2 -30 12 -18 Q28 -22 26 -8 Q38 0 26 10Z',
    ball(...tone.leaf),
    [tone.leaf[2], 2.2],
  ) + stroke('M0 8 V-16 M0 2 L-16 -10 M0 2 L16 -9', clear(tone.leaf[0], 0.9), 2);
const tomato =
  circle(0, 0, 9, ball(...tone.rose), [tone.rose[2], 2]) + stroke('M-4 -8 L0 -5 L4 -9', tone.leaf[2], 2.4);
const pepper = path('M-14 2 Q-2 -8 12 -4 Q14 2 8 3 Q-4 6 -14 2Z', down(...tone.rose), [tone.rose[2], 1.6]);
const steam = faded(
  0.75,
  each([-26, 0, 26], (x) => stroke(`M${x} ${x ? -38 : -44} q-8 -8 0 -14 t0 -14`, colour.white, 4.5)),
);

const platter = (rim: Tone, well: string = colour.white): Shapes =>
  ellipse(0, 21, 92, 50, mix(rim[1], rim[2], 0.6), [rim[2], 2.6]) +
  ellipse(0, 14, 93, 51, down(rim[0], rim[1]), [rim[2], 2.6]) +
  ellipse(0, 14, 79, 41, well, [clear(rim[2], 0.35), 2]);

/** What lies under a helping, and what is put on top. */
const servings: Record<Way, [under: Shapes, over: Shapes]> = {
  fry: [
    platter(tone.red, '#fff8e8') +
      at(-52, 4, lettuce, 1, -50) +
      at(52, 6, lettuce, 1, 55) +
      at(0, -22, lettuce),
    at(54, 32, lemon) + at(-52, 34, tomato),
  ],
  pan: [
    platter(tone.blue) + ellipse(0, 24, 58, 22, clear('#f0a83a', 0.55)) + at(-50, 0, lettuce, 0.85, -45),
    at(52, 28, lemon) + at(-52, 30, tomato) + at(-38, 40, tomato, 0.85),
  ],
  boil: [
    path('M-88 4 Q-84 66 -30 72 H30 Q84 66 88 4Z', slant(colour.white, '#c4d4f2'), [tone.indigo[2], 2.8]) +
      path('M-72 44 Q0 80 72 44', 'none', [tone.indigo[1], 4, '1 9']) +
      ellipse(0, 4, 88, 47, colour.white, [tone.indigo[2], 2.8]) +
      ellipse(0, 6, 79, 39, ball('#ffb04a', '#f0602f', '#c9381f'), [tone.red[2], 2]) +
      scattered(14, 124, 44, (i) => (i % 2 ? scallion(i) : ellipse(0, 8, 4, 2, '#ffd86a'))),
    at(-56, 20, pepper, 1, 30) + at(56, 22, pepper, 1, -40) + steam,
  ],
  steam: [
    path('M-88 6 V24 A88 47 0 0 0 88 24 V6Z', down(...tone.wood), [tone.wood[2], 2.8]) +
      stroke('M-88 15 A88 47 0 0 0 88 15', clear(tone.wood[2], 0.6), 2) +
      ellipse(0, 6, 88, 47, tone.wood[0], [tone.wood[2], 2.8]) +
      ellipse(0, 7, 78, 39, ball(tone.leaf[0], tone.leaf[1]), [tone.leaf[2], 2.4]) +
      ellipse(0, 16, 56, 22, clear('#9a5a24', 0.6)),
    steam,
  ],
  roast: [
    box(0, 24, 184, 92, 34, tone.wood[2], [tone.bark[2], 2.6]) +
      box(0, 16, 184, 92, 34, down(tone.wood[0], tone.wood[1]), [tone.bark[2], 2.6]) +
      box(0, 15, 162, 74, 28, down(tone.slate[2], tone.slate[1]), [tone.slate[2], 2]) +
      at(52, 2, lettuce, 0.85, 45),
    at(-56, 30, lemon) + at(52, 36, pepper, 1.2, -25) + gleam('M-80 -8 Q-76 -24 -56 -26 Q-72 -20 -80 -8Z'),
  ],
};

/** A helping as it is served, 200 × 160 units. */
export function dish(meat: Meat, way: Way): Shapes {
  const [under, over] = servings[way];
  return under + at(0, 2, helping(meat, way)) + over;
}
