/*
 * Builds vector drawings from small shapes joined with `+`, where a later shape lies on top of an
 * earlier one. Paired features are written once and mirrored by multiplying x with a side of -1 or
 * 1. chefCat takes its eyes and mouth from one entry of FACES and shares the rest of the head
 * between moods, and ratedCat sets that cat among happy or sad stars. The grub is a drawing of its
 * own.
 */
import { clear, colour, tone } from '#art/colours';
import { ball, down } from '#art/paint';
import { sparkle, star, starForm } from '#art/props';
import type { Shapes } from '#art/recipes';
import { at, circle, each, ellipse, path, stroke } from '#art/shapes';
import { chefHat, tomato } from '#games/restaurant/ui/kit.art';

/** The restaurant's cat shows how the family fares, and a grub how the rivals do. */

const SIDES = [-1, 1] as const;
/**
 * The shades are spread into the fills, and the third one also draws the outlines.
 */
const fur = tone.orange;

/**
 * The tip is at y -12. The lowest point is at y 10.5, not 14, since a quadratic curve does not
 * reach its control point: (7 + 2 × 14 + 7) / 4 = 10.5.
 */
export const drop = path('M0 -12 Q10 2 7 7 Q0 14 -7 7 Q-10 2 0 -12Z', down(...tone.water), [
  tone.water[2],
  1.8,
]);

/**
 * The glint is shifted by -2 on both sides instead of being mirrored, at x -19 and 15, so the
 * light seems to fall from one direction.
 */
const openEye = (side: number) =>
  ellipse(side * 17, 1, 6, 8, colour.ink) + circle(side * 17 - 2, -2, 2.6, colour.white);

/**
 * Every face is drawn around the same origin as the head in chefCat, so the entries can be swapped
 * freely. In the crying one the tears come before the eyes, which keeps the lids on top. The
 * worried brows run from y -9 outside to -14 inside, and that rise towards the middle makes the
 * look anxious.
 */
const FACES = {
  crying:
    each(
      SIDES,
      (side) =>
        stroke(`M${side * 17} 4 v22`, clear(tone.water[1], 0.9), 7) +
        stroke(`M${side * 25} -5 L${side * 11} 1 L${side * 25} 4`, colour.ink, 3.4),
    ) + path('M-8 26 Q0 10 8 26Z', '#a63a34', [colour.ink, 2]),
  worried:
    each(SIDES, (side) => openEye(side) + stroke(`M${side * 26} -9 L${side * 12} -14`, colour.ink, 2.6)) +
    stroke('M-9 22 q3 -5 6 -1 t6 0 t6 1', colour.ink, 2.4) +
    at(43, -14, drop, 0.8, 15),
  hopeful: each(SIDES, openEye) + stroke('M0 14 Q-3 21 -10 18 M0 14 Q3 21 10 18', colour.ink, 2.6),
  happy:
    each(SIDES, (side) => stroke(`M${side * 24} 3 q${side * -7} -12 ${side * -14} 0`, colour.ink, 3.4)) +
    path('M-9 17 Q0 35 9 17Z', tone.rose[1], [colour.ink, 2]),
};

/**
 * Derived from the keys, so a new entry in FACES is a mood at once.
 */
export type Mood = keyof typeof FACES;

/** Head and paws under a chef's hat, about 110 × 130 units. The paws go up with joy and to the chin with worry. */
export function chefCat(mood: Mood): Shapes {
  const line = [fur[2], 3] as const;
  // Only `happy` lifts the paws, to y 22; y grows downwards, so 38 is lower. Each other mood,
  // `hopeful` included, holds them close together under the chin.
  const [pawX, pawY] = mood === 'happy' ? [48, 22] : [22, 38];
  // The order matters: ears and scarf come first so that the head covers their inner edges, the
  // face lies on the muzzle, and the paws come last to rest in front of the chin.
  return (
    each(
      SIDES,
      (side) =>
        path(`M${side * 38} -2 L${side * 42} -42 Q${side * 20} -42 ${side * 9} -26Z`, down(...fur), line) +
        path(`M${side * 33} -18 L${side * 35} -33 Q${side * 24} -31 ${side * 19} -25Z`, colour.blush),
    ) +
    path('M-24 28 L0 54 L24 28Z', down(...tomato), [tomato[2], 2.5]) +
    ellipse(0, 3, 42, 34, ball(...fur), line) +
    ellipse(0, 17, 21, 14, '#fff8ec') +
    each(SIDES, (side) => ellipse(side * 31, 13, 6, 4, colour.blush)) +
    FACES[mood] +
    path('M-4.5 8 H4.5 L0 13Z', tone.rose[1], [tone.rose[2], 1.5]) +
    at(0, -44, chefHat(), 0.56) +
    each(SIDES, (side) => circle(side * pawX, pawY, 9.5, ball('#fff8ec', fur[0]), [fur[2], 2.5]))
  );
}

/**
 * The mouth bends upwards in the middle, which turns it into a frown.
 */
export const sadStar = (): Shapes =>
  path(starForm(46), down(...tone.stone), [tone.slate[2], 4]) +
  each(SIDES, (side) => circle(side * 10, -2, 4, tone.slate[2])) +
  stroke('M-10 16 q10 -12 20 0', tone.slate[2], 4);

/** The cat among its stars, 300 × 200 units. */
export const ratedCat = (mood: 'worried' | 'happy'): Shapes =>
  each(SIDES, (side) =>
    mood === 'happy'
      ? at(side * 98, -42, star(), 0.5, side * 16) +
        at(side * 122, 22, star(), 0.38, side * 24) +
        at(side * 62, -76, sparkle(), 0.22)
      : at(side * 104, side * -22, sadStar(), 0.5, side * 24) +
        at(side * 116, side * -22 + 48, sadStar(), 0.3, side * -30),
  ) + at(0, 14, chefCat(mood), 1.45);

/** A cheeky caterpillar, about 80 × 60 units. */
export function grub(): Shapes {
  const [skin, line] = [ball(...tone.lime), [tone.leaf[2], 2.2] as const];
  // The body goes from the tail at x 30 to the front at -6, each ring over the one before. `(i %
  // 2) * 6` lifts every second ring, giving y 12, 6, 12, 6 for the crawl. The feelers are drawn
  // before the head, which hides their lower ends.
  return (
    each(
      [30, 18, 6, -6],
      (x, i) =>
        circle(x, 12 - (i % 2) * 6, 11, skin, line) + circle(x + 2, 8 - (i % 2) * 6, 3, tone.orange[1]),
    ) +
    stroke('M-26 -10 l-5 -11 M-15 -10 l4 -11', ...line) +
    each([-31, -11], (x) => circle(x, -22, 3, tone.rose[1])) +
    circle(-20, 2, 15, skin, line) +
    each(
      [-27, -15],
      (x) => circle(x, -1, 5, colour.white, [tone.leaf[2], 1]) + circle(x - 1, 0, 2.5, colour.ink),
    ) +
    stroke('M-32 -8 l8 3 M-10 -8 l-8 3 M-26 9 q5 5 11 -1', ...line)
  );
}
