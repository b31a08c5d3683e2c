/*
 * Draws plants, a cloud, a fence and a garden bed as strings of SVG shapes. Strings are joined
 * from back to front, since what comes later covers what came before: a shadow first, then stems,
 * then leaves, then lights and spots. A tone gives its light, full and deep colour by position,
 * and the deep one mostly serves as outline. Y points down, so whatever stands on the ground has
 * negative heights. Nothing is kept between calls; callers place a drawing with `at`.
 */
import { clear, colour, mix, type Tone, tone } from './colours';
import { type FlowerName, flowers, petalForm } from './flowers';
import { across, ball, down } from './paint';
import type { Shapes } from './recipes';
import {
  at,
  circle,
  clipped,
  each,
  ellipse,
  faded,
  type Line,
  path,
  scattered,
  shade,
  stroke,
} from './shapes';

// What stands in a landscape stands on (0, 0) and grows upwards.

type Ball = readonly [x: number, y: number, r: number];

/** Balls of leaves that grow into one crown: one outline around all, light on the upper left of each. */
export function foliage(balls: readonly Ball[], of: Tone): Shapes {
  // Three rounds over all balls, not one round for each ball: the fills of the second round hide
  // every outline inside the crown, so only the outer half of the 6 wide line stays, 3 units
  // around the whole. Ball by ball, outlines would cut across the leaves.
  const [light, full, deep] = of;
  return (
    each(balls, ([x, y, r]) => circle(x, y, r, deep, [deep, 6])) +
    each(balls, ([x, y, r]) => circle(x, y, r, ball(light, full, mix(full, deep, 0.45)))) +
    each(
      balls,
      ([x, y, r]) =>
        stroke(
          `M${x + r * 0.2} ${y + r * 0.78} Q${x + r * 0.7} ${y + r * 0.62} ${x + r * 0.78} ${y + r * 0.15}`,
          clear(deep, 0.45),
          3,
        ) + faded(0.4, ellipse(x - r * 0.34, y - r * 0.44, r * 0.34, r * 0.2, mix(light, colour.white, 0.5))),
    )
  );
}

/**
 * The foot is wider than the top: a width of 24 gives -14.88 to 15.84 at the ground and 10.08 to
 * either side above. The lower edge sags to 4 below the ground.
 */
const trunk = (height: number, width: number, of: Tone = tone.wood): Shapes =>
  path(
    `M${-width * 0.62} 0 Q${-width * 0.35} ${-height * 0.4} ${-width * 0.42} ${-height} H${width * 0.42} Q${width * 0.3} ${-height * 0.4} ${width * 0.66} 0 Q0 8 ${-width * 0.62} 0Z`,
    across(...of),
    [of[2], 3],
  ) + stroke(`M${-width * 0.08} ${-height * 0.2} V${-height * 0.5}`, clear(of[2], 0.5), 2.5);

/**
 * The middle ball reaches down to -94 + 44 = -50, so it hides the top of the trunk, which ends at
 * -92. `tree` must therefore draw the trunk first.
 */
const crown: readonly Ball[] = [
  [-42, -108, 42],
  [42, -110, 42],
  [0, -94, 44],
  [-18, -150, 44],
  [24, -152, 42],
];

/** A round tree, 210 units tall, with fruits or blossoms if wanted. */
export const tree = (leaves: Tone = tone.leaf, fruit?: () => Shapes): Shapes =>
  shade(66, 20) +
  trunk(92, 24) +
  foliage(crown, leaves) +
  (fruit
    ? each(
        [
          [-28, -164],
          [22, -142],
          [-52, -116],
          [48, -122],
          [0, -102],
          [40, -172],
          [-14, -134],
        ] as const,
        ([x, y]) => at(x, y, fruit()),
      )
    : '');

/**
 * Its middle, not its foot, is at (0, 0), so it can hang on the spots where `tree` puts fruit.
 */
export const apple = (of: Tone = tone.red): Shapes =>
  circle(0, 0, 9, ball(...of), [of[2], 2.2]) +
  stroke('M0 -8 Q1 -12 4 -13', tone.bark[2], 2.2) +
  circle(-3, -3, 2, clear(colour.white, 0.8));

/** A fir with three tiers, 200 units tall. */
export const fir = (of: Tone = tone.pine): Shapes =>
  shade(52, 16) +
  trunk(40, 20, tone.bark) +
  each(
    [
      [0, 60, 74],
      [-44, 50, 66],
      [-86, 38, 60],
    ] as const,
    ([y, half, height]) => {
      // The lowest tier has its tip at 0 - 24 - 74 = -98, and the next one's outer corners hang at
      // -44 - 30 = -74. Each tier thus covers the tip below it, which needs the list to run from
      // bottom to top.
      const top = y - 24 - height;
      return (
        path(
          `M0 ${top} Q${half * 0.35} ${y - 44} ${half} ${y - 30} Q${half * 0.9} ${y - 18} ${half * 0.62} ${y - 22} Q${half * 0.4} ${y - 10} ${half * 0.1} ${y - 18} Q${-half * 0.2} ${y - 8} ${-half * 0.5} ${y - 20} Q${-half * 0.9} ${y - 16} ${-half} ${y - 30} Q${-half * 0.35} ${y - 44} 0 ${top}Z`,
          across(...of),
          [of[2], 3],
        ) +
        faded(
          0.35,
          path(
            `M-4 ${top + 14} Q${-half * 0.3} ${y - 46} ${-half * 0.62} ${y - 34} Q${-half * 0.3} ${y - 40} -4 ${top + 14}Z`,
            colour.white,
          ),
        )
      );
    },
  );

/** A low bush with blossoms of some flower. */
export const bush = (leaves: Tone = tone.leaf, bloom?: FlowerName): Shapes =>
  shade(62, 16) +
  foliage(
    [
      [-38, -22, 26],
      [38, -22, 26],
      [-14, -40, 30],
      [20, -38, 28],
      [0, -20, 28],
    ],
    leaves,
  ) +
  (bloom
    ? each(
        [
          [-36, -28, 0.26],
          [-8, -50, 0.3],
          [24, -42, 0.26],
          [44, -20, 0.24],
          [4, -20, 0.28],
        ] as const,
        ([x, y, size]) => at(x, y, flowers[bloom](), size),
      )
    : '');

/** A cloud about (0, 0), 140 units wide; soft, without an outline. */
export const cloud = (): Shapes => {
  // Four arcs run clockwise, so each bulges outwards, and the closing line is the flat base. A
  // radius must be at least half the distance that its arc spans, or SVG enlarges it.
  const form = 'M-48 26 A20 20 0 0 1 -50 -12 A30 30 0 0 1 -6 -28 A32 32 0 0 1 44 -10 A19 19 0 0 1 48 26Z';
  return (
    path(form, down('#ffffff', '#ffffff', '#e3f3fc')) +
    stroke('M-36 8 A20 20 0 0 1 -12 -8 M8 -4 A22 22 0 0 1 34 8', '#dceffb', 5)
  );
};

/** A tuft of grass. */
export const grass = (of: Tone = tone.leaf): Shapes =>
  each(
    [
      [-7, -30, 16],
      [7, 30, 18],
      [-3, -8, 24],
      [3, 12, 22],
    ] as const,
    ([x, turn, length]) => at(x, 0, path(petalForm(length, 7, 1), down(of[0], of[1]), [of[2], 1.8]), 1, turn),
  );

/**
 * The cap comes after the stem because its hem, at -18 and sagging to -14, has to hide the stem's
 * upper edge at -20.
 */
export const mushroom = (of: Tone = tone.red): Shapes =>
  shade(18, 6) +
  path('M-8 0 Q-6 -14 -7 -20 H7 Q6 -14 8 0 Q0 4 -8 0Z', across(...tone.milk), [tone.milk[2], 2.2]) +
  path('M-22 -18 C-22 -44 22 -44 22 -18 Q0 -10 -22 -18Z', ball(...of), [of[2], 2.5]) +
  each(
    [
      [-10, -26, 3.5],
      [5, -32, 4],
      [13, -22, 3],
    ] as const,
    ([x, y, r]) => circle(x, y, r, colour.white),
  );

/** A piece of white picket fence, 120 units long; pieces join without a seam. */
export const fence = (of: Tone = tone.milk): Shapes =>
  each([-14, -34], (y) => path(`M-60 ${y} H60 V${y + 8} H-60Z`, down(of[0], of[1]), [of[2], 2])) +
  each([-45, -15, 15, 45], (x) =>
    path(`M${x - 9} 2 V-42 L${x} -52 L${x + 9} -42 V2Z`, across(...of.slice(0, 2)), [of[2], 2.5]),
  );

/** A flat rounded lozenge, the footprint of what lies on the tilted ground. */
export function lozenge(w: number, h: number, r = 16): string {
  // `k` is the height that an edge gains over a width of `r`, so the cut corners stay on the
  // straight edges: 172 by 86 with 14 gives 14 * 86 / 172 = 7. The curves pull towards the true
  // corners but stop half of `r` short of them at the sides. `r` should stay below a quarter of
  // `w`, or the cuts on one edge meet.
  const [x, y, k] = [w / 2, h / 2, (r * h) / w];
  return `M${-x + r} ${-k} L${-r} ${-y + k} Q0 ${-y} ${r} ${-y + k} L${x - r} ${-k} Q${x} 0 ${x - r} ${k} L${r} ${y - k} Q0 ${y} ${-r} ${y - k} L${-x + r} ${k} Q${-x} 0 ${-x + r} ${-k}Z`;
}

/**
 * The state changes only the soil's colours; `plot` draws no plant.
 */
export type PlotState = 'empty' | 'planted';

/** A garden bed, 200 units wide around (0, 0). */
export function plot(state: PlotState): Shapes {
  const [light, full, deep] = tone.soil;
  const bed = lozenge(172, 86, 14);
  // From back to front: a faint shadow, the frame's dark side 13 units lower, its top face, and a
  // thin light line. The lowered copy makes the wood look thick.
  const frame =
    faded(0.18, at(0, 21, path(lozenge(206, 104), '#23401a'))) +
    at(0, 13, path(lozenge(198, 100), tone.wood[2], [deep, 2.5])) +
    path(lozenge(198, 100), down(tone.wood[0], tone.wood[1]), [tone.wood[2], 2.5]) +
    at(0, -1, path(lozenge(188, 93), 'none', [clear('#f3c89a', 0.5), 2]));
  const line: Line = [mix(full, deep, 0.6), 3];
  // One share drives the whole damp look. It goes into both soil colours and the furrow's dark
  // line, and half of it is taken off the light line: 0.25 - 0.14 = 0.11.
  const damp = state === 'planted' ? 0.28 : 0;
  // The slope of one half matches the bed's edges, which rise 43 over 86. The line ends at (50,
  // -25), past the edge at (43, -21.5), so it needs the clip below.
  const furrow =
    stroke('M-50 25 L50 -25', clear(mix(deep, '#3d2416', damp), 0.55), 8) +
    at(-3, -4, stroke('M-50 25 L50 -25', clear(mix(light, colour.white, 0.25 - damp / 2), 0.55), 4));
  // The bed's outline is drawn last and outside the clip, which would otherwise cut off the outer
  // half of its width.
  return (
    frame +
    clipped(
      path(bed, colour.white),
      path(bed, down(mix(light, deep, damp), mix(full, deep, damp))) +
        each([-3, -2, -1, 0, 1, 2, 3], (i) => at(i * 21, i * 10.5, furrow)) +
        scattered(9, 130, 60, (i) => circle(0, 0, 1.6 + (i % 3) * 0.7, deep), 4),
    ) +
    path(bed, 'none', line)
  );
}
