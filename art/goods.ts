/*
 * Composes trade goods as SVG strings, again from back to front, so the order of the joined parts
 * decides what hides what. Bags and bouquets look a blossom up by name and shrink it to fit, while
 * a seed is drawn here and handed to the glass splinter as its content. Tones passed in or chosen
 * by a key colour the fills and outlines.
 */
import { clear, colour, mix, type Tone, tone } from './colours';
import { type FlowerName, flowers, petalForm } from './flowers';
import { across, ball, down, slant } from './paint';
import { bolt, clock, sparkle } from './props';
import type { Shapes } from './recipes';
import { at, box, circle, each, ellipse, faded, gleam, path, stroke } from './shapes';

// What the garden trades in. Each fits a box of 100 units around (0, 0).

/** A paper bag of seeds with its flower on the label. */
export const seedBag = (flower: FlowerName): Shapes => {
  const [light, full, deep]: Tone = ['#ffe9c4', '#e9bd84', '#a8703c'];
  // `slice(0, 2)` leaves the deep tone out of the gradient and keeps it for the outline. At half
  // size a blossom is about 50 units wide and fits the label, which is 56 across.
  return (
    path(
      'M-34 -30 H34 C40 -8 42 20 38 40 Q36 46 28 46 H-28 Q-36 46 -38 40 C-42 20 -40 -8 -34 -30Z',
      across(light, full, mix(full, deep, 0.25)),
      [deep, 3],
    ) +
    path('M-37 -46 H37 L34 -26 H-34Z', down(...tone.leaf.slice(0, 2)), [tone.leaf[2], 3]) +
    stroke(
      'M-24 -42 V-30 M-12 -42 V-30 M0 -42 V-30 M12 -42 V-30 M24 -42 V-30',
      clear(tone.leaf[2], 0.5),
      2.5,
    ) +
    circle(0, 9, 28, down('#ffffff', '#fff3d8'), [deep, 2.5]) +
    at(0, 9, flowers[flower](), 0.5)
  );
};

/** A splinter of magic glass that holds a seed or a flower. */
export const fragment = (inside: Shapes, of: Tone): Shapes => {
  const [light, full, deep] = of;
  // The two facets below reuse corners of this outline, such as (24, -38) and (42, -12), so move
  // them together. The content lies over the facets but under the gleam.
  const outline = 'M-8 -46 L24 -38 L42 -12 L34 8 L42 24 L12 44 L2 34 L-22 42 L-42 16 L-34 -24Z';
  return (
    path(outline, slant(mix(light, colour.white, 0.5), light, full), [deep, 4]) +
    path('M-8 -46 L24 -38 L14 -24 L-14 -28 L-34 -24Z', clear(colour.white, 0.55)) +
    path('M42 -12 L34 8 L42 24 L12 44 L22 8 L14 -24Z', clear(full, 0.45)) +
    at(-2, 2, inside) +
    gleam('M-28 -18 L-20 -22 L-30 12 L-35 6Z', 0.7)
  );
};

/**
 * `replace` changes just the first '/>', so each leaf's rotation depends on `path` putting its
 * self-closing tag first; without a match the leaf would stay upright. `stars` cuts the list from
 * the front: 0 gives none, 2 the first two, and more than 3 still gives three. Each star is a
 * white sparkle over a coloured one 1.35 times as large, which shows as a rim.
 */
export const seedFragment = (of: Tone, stars: number): Shapes =>
  fragment(
    path('M0 -24 C17 -16 17 12 0 18 C-17 12 -17 -16 0 -24Z', ball(...tone.bark), [tone.bark[2], 3]) +
      ellipse(-5, -8, 3, 7, clear(colour.white, 0.55)) +
      at(
        0,
        -22,
        each([-1, 1], (side) =>
          path(petalForm(20, 13, 0.8), down(tone.leaf[0], tone.leaf[1]), [tone.leaf[2], 2]).replace(
            '/>',
            ` transform="rotate(${side * 52})"/>`,
          ),
        ),
      ),
    of,
  ) +
  each(
    (
      [
        [30, -34, 0.26],
        [-34, 32, 0.22],
        [34, 34, 0.2],
      ] as const
    ).slice(0, stars),
    ([x, y, size]) => at(x, y, at(0, 0, sparkle(of[2]), 1.35) + sparkle('#ffffff'), size),
  );

/** Three blossoms wrapped in paper. */
export const bouquet = (flower: FlowerName, paper: Tone = tone.milk): Shapes => {
  const bloom = flowers[flower];
  // The blossoms sit between the two layers of paper: the first is their background, the second
  // hides their lower parts, and the bow ties over both. Side blossoms reach about 22 + 23 = 45
  // units outwards.
  return (
    each([-42, 42, -16, 16], (turn) =>
      at(0, 12, path(petalForm(56, 20, 0.8), across(tone.leaf[0], tone.leaf[1]), [tone.leaf[2], 2]), 1, turn),
    ) +
    path(
      'M-36 -6 L0 50 L36 -6 Q18 -14 0 -8 Q-18 -14 -36 -6Z',
      across(mix(paper[0], paper[1], 0.5), paper[1], mix(paper[1], paper[2], 0.4)),
      [paper[2], 2.5],
    ) +
    at(-22, -12, bloom(), 0.46, -12) +
    at(22, -12, bloom(), 0.46, 12) +
    at(0, -24, bloom(), 0.5) +
    path('M-34 0 Q-16 2 0 18 Q16 2 34 0 L4 48 Q0 52 -4 48Z', down(...paper.slice(0, 2)), [paper[2], 2.5]) +
    each([-1, 1], (side) =>
      at(
        0,
        27,
        path('M0 0 C6 -14 26 -14 22 0 C24 12 8 10 0 0Z', down(tone.pink[0], tone.pink[1]), [
          tone.pink[2],
          2.2,
        ]),
        [side, 1],
      ),
    ) +
    circle(0, 27, 4.5, tone.pink[1], [tone.pink[2], 2])
  );
};

/** A card that makes time fly: one or two arrows for minutes, a bolt for "at once". */
export const speedCard = (power: 1 | 2 | 'instant'): Shapes => {
  const of = { 1: tone.leaf, 2: tone.blue, instant: tone.violet }[power];
  // An arrow spans from `x` - 7 to `x` + 5, so a single one at 1 is centred, from -6 to 6, and a
  // pair at -7 and 8 leaves a gap of 3 between them.
  const arrow = (x: number) => at(x, 28, path('M-7 -9 L5 0 L-7 9Z', colour.white, [of[2], 3]));
  return at(
    0,
    0,
    box(0, 4, 72, 92, 13, of[2]) +
      box(0, 0, 72, 92, 13, down(of[0], of[1]), [of[2], 3]) +
      box(0, 0, 62, 82, 9, 'none', [clear(colour.white, 0.6), 2.5]) +
      (power === 'instant'
        ? faded(0.5, circle(0, 0, 27, colour.white)) + at(0, 0, bolt(), 0.66)
        : at(0, -10, clock(of), 0.58) + (power === 1 ? arrow(1) : arrow(-7) + arrow(8))),
    1,
    6,
  );
};
