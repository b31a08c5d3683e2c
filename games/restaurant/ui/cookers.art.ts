/*
 * Draws a cooker for each kind of seat and registers the pictures of it that the restaurant's
 * screens load by path. The keys of `kindTones` are the source of the kinds: the type, the list
 * and the pictures derive from them, and `cookers` must have a drawer for each. A drawer joins
 * shapes from back to front, so the order of its terms decides what covers what. The icons put a
 * cooked piece into the cooker, while the grey variants recolour the finished icon.
 */
import { clear, colour, grey, mix, type Tone, tone } from '#art/colours';
import { cookedPiece } from '#art/dishes';
import { across, ball, down, recoloured } from '#art/paint';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, box, circle, clipped, each, ellipse, gleam, path, stroke } from '#art/shapes';
import { tag } from '#art/ui';
import { honey, steel } from './kit.art';

/** Each kind of seat has a form and a colour of its own, so that it is known at a glance and at any size. */

export const kindTones = {
  pan: tone.orange,
  fry: tone.gold,
  boil: tone.blue,
  steam: tone.leaf,
  roast: tone.rose,
  hang: tone.violet,
} satisfies Record<string, Tone>;
export type Kind = keyof typeof kindTones;
/**
 * `Object.keys` is typed as plain strings; the cast holds because `satisfies` keeps the exact keys
 * of `kindTones`.
 */
export const KINDS = Object.keys(kindTones) as Kind[];

const iron = tone.slate;
const SIDES = [-1, 1] as const;

/** A round vessel seen from the front and above: its side from the rim at `top` down by `depth`. */
const drum = (r: number, top: number, depth: number, of: Tone): Shapes =>
  path(
    `M${-r} ${top} v${depth} a${r} ${r * 0.42} 0 0 0 ${2 * r} 0 v${-depth}Z`,
    across(of[0], of[1], mix(of[1], of[2], 0.45)),
    [of[2], 3],
  );

/** The cookers, each in a box of 100 units. `food` lies in it, about 90 × 60 units before it is fitted. */
export const cookers: Record<Kind, (food?: Shapes) => Shapes> = {
  // The handle comes first so that the body hides its inner end. The pan's centre is at x = -8,
  // which leaves room for the handle on the right. At 0.56, food of 90 × 60 units becomes about 50
  // × 34.
  pan: (food = '') =>
    at(33, -11, box(0, 0, 34, 11, 5, down(...tone.orange), [tone.orange[2], 2.5]), 1, -32) +
    path('M-47 6 Q-44 34 -8 34 Q28 34 31 6Z', across(iron[1], iron[2]), ['#262c40', 3]) +
    ellipse(-8, 6, 39, 21, iron[0], ['#262c40', 3]) +
    ellipse(-8, 7, 33, 16, down(iron[2], iron[1])) +
    at(-8, 4, food, 0.56),
  // The basket's wires are drawn after the food, so that it seems to lie inside. They fade from
  // 0.9 to 0.4 when there is food, which would otherwise be hard to see.
  fry: (food = '') =>
    box(0, 19, 84, 40, 10, across(steel[0], steel[1], mix(steel[1], steel[2], 0.4)), [steel[2], 3]) +
    box(0, 27, 80, 9, 0, tone.gold[1]) +
    path('M-34 -20 H34 L44 10 H-44Z', steel[0], [steel[2], 3]) +
    path('M-29 -15 H29 L36 5 H-36Z', down('#f5a623', '#ffd75a'), [tone.gold[2], 2]) +
    at(0, -9, food, 0.5) +
    stroke(
      'M-24 -24 H24 L28 2 H-28Z M-12 -24 L-14 2 M0 -24 V2 M12 -24 L14 2 M-26 -11 H26',
      clear(steel[2], food ? 0.4 : 0.9),
      2,
    ) +
    stroke('M24 -24 L34 -36', steel[2], 4) +
    at(39, -40, box(0, 0, 20, 9, 4, down(...tone.red), [tone.red[2], 2]), 1, -35),
  // The drum covers the inner ends of both handles. Without food the pot shows water, with food a
  // warm broth.
  boil: (food = '') =>
    each(SIDES, (side) => box(side * 41, 4, 15, 11, 5, 'none', [tone.blue[2], 4])) +
    drum(37, -14, 38, tone.blue) +
    each([-22, 0, 22], (x) => circle(x, x ? 19 : 23, 4.5, clear(colour.white, 0.9))) +
    ellipse(0, -14, 39, 18, colour.white, [tone.blue[2], 3]) +
    ellipse(0, -13, 32, 13, food ? ball('#ffc56a', '#f0702f') : down(tone.water[2], tone.water[0])) +
    at(0, -16, food, 0.48),
  // The lower basket is drawn first: the upper one's side ends at y = 5 (-12 + 17) and its rounded
  // bottom overlaps the lower rim at 6. The slats appear only while it is empty.
  steam: (food = '') =>
    drum(40, 6, 18, honey) +
    drum(40, -12, 17, honey) +
    stroke('M-40 14 a40 17 0 0 0 80 0 M-40 -4 a40 17 0 0 0 80 0', tone.leaf[1], 3.5) +
    ellipse(0, -12, 41, 19, honey[0], [honey[2], 3]) +
    ellipse(0, -11, 34, 14, ball(tone.leaf[0], tone.leaf[1]), [tone.leaf[2], 2]) +
    (food
      ? at(0, -15, food, 0.52)
      : stroke('M-24 -11 H24 M-8 -11 l9 -7 M-8 -11 l9 7 M8 -11 l9 -6 M8 -11 l9 6', tone.leaf[2], 1.8)),
  // The bars run from y = -24 to 14, past the opening at both ends, so they are clipped to its
  // ellipse.
  roast: (food = '') =>
    stroke('M-22 22 L-29 40 M22 22 L29 40', iron[2], 6) +
    path('M-44 -6 Q-42 34 0 34 Q42 34 44 -6Z', ball(...tone.rose), [tone.rose[2], 3]) +
    gleam('M-34 12 Q-28 24 -14 27 Q-26 20 -29 13Z', 0.7) +
    ellipse(0, -6, 44, 21, iron[1], ['#262c40', 3]) +
    ellipse(0, -5, 38, 16, ball('#ffd75a', '#ff6a2a', '#8a2418')) +
    clipped(
      ellipse(0, -5, 38, 16, colour.white),
      each([-32, -19, -6, 7, 20, 33], (x) => stroke(`M${x + 4} -24 L${x - 4} 14`, iron[2], 4)),
    ) +
    at(0, -9, food, 0.56),
  // Takes no food, so whatever a caller passes is ignored.
  hang: () =>
    ellipse(0, 28, 44, 13, down(colour.white, tone.violet[0]), [tone.violet[2], 3]) +
    path('M26 -4 Q48 -8 44 8 Q40 20 20 18', 'none', [tone.violet[2], 6]) +
    path('M-32 -10 Q-32 30 0 30 Q32 30 32 -10Z', ball(...tone.violet), [tone.violet[2], 3]) +
    ellipse(0, -10, 32, 12, colour.white, [tone.violet[2], 3]) +
    ellipse(0, -9, 25, 7.5, '#d9944a') +
    stroke('M-9 -26 q-6 -6 0 -11 t0 -9 M9 -26 q-6 -6 0 -11', tone.violet[1], 4),
};

/**
 * At 0.9 the box of 100 units takes 90 of the picture's 96, which leaves 3 on each side.
 */
const icon = (kind: Kind) => at(0, 0, cookers[kind](kind === 'hang' ? '' : cookedPiece('tri', kind)), 0.9);
const plate = (draw: () => Shapes) => picture(60, 36, draw, { slice: [18, 17, 18, 17] });

/**
 * These paths must match what `kindIcon` and `kindTag` build. One grey tag serves all kinds.
 */
export const pictures: Record<string, PictureRecipe> = Object.fromEntries([
  ...KINDS.flatMap((kind) => [
    [`restaurant/ui/kind/${kind}`, picture(96, 96, () => icon(kind))],
    [`restaurant/ui/kind/${kind}_off`, picture(96, 96, () => recoloured(icon(kind), grey))],
    [`restaurant/ui/kind/tag_${kind}`, plate(() => tag(56, 32, kindTones[kind]))],
  ]),
  ['restaurant/ui/kind/tag_off', plate(() => tag(56, 32, tone.stone))],
]);
