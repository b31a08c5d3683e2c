/*
 * Draws props as SVG markup, each layered from back to front: often a deep-toned copy a few units
 * lower as a solid edge, then the outlined body, then details and a gleam. A tone is read by
 * position as light, full and deep, so the order of its entries decides the shading, and many
 * props take one to be recoloured. `starForm` alone returns bare path data, which has to go
 * through `path`; the others return finished markup that can be nested in `at`, as `letter` does
 * with `heart`.
 */
import { clear, colour, mix, type Tone, tone } from './colours';
import { petals } from './flowers';
import { across, ball, down, slant } from './paint';
import type { Shapes } from './recipes';
import { around, at, box, circle, each, ellipse, faded, gleam, path, stroke } from './shapes';

// Things to hold, buy and win. Each fits a box of 100 units around (0, 0).

/** A star's outline; `inner` is how deep the notches go. */
export function starForm(r: number, points = 5, inner = 0.56): string {
  const corners = Array.from({ length: points * 2 }, (_, i) => {
    // Even corners are tips at the full radius and odd ones are notches, spaced by half the angle
    // between two tips.
    const [size, angle] = [i % 2 ? r * inner : r, (i * Math.PI) / points];
    // Sine for x and minus cosine for y put the first tip straight up and go clockwise. For
    // `starForm(44)` the first two corners are 0.00 -44.00 and 14.48 -19.93. `path` writes its
    // commands unchanged, so the rounding has to happen here.
    return `${(Math.sin(angle) * size).toFixed(2)} ${(-Math.cos(angle) * size).toFixed(2)}`;
  });
  return `M${corners.join('L')}Z`;
}

/** The coin of all four games: a golden disc with a blossom. */
export const coin = (): Shapes =>
  circle(0, 4, 44, tone.gold[2], [mix(tone.gold[2], colour.ink, 0.3), 3]) +
  circle(0, 0, 44, down(...tone.gold), [tone.gold[2], 3]) +
  circle(0, 0, 34, down('#ffc94a', '#ffdf7a'), ['#fff3b8', 3.5]) +
  at(
    0,
    1,
    petals(5, 25, 23, ['#fffbe4', '#ffe27a', '#d98a1c'], 0, 36) +
      circle(0, 0, 6.5, '#ffffff', ['#d98a1c', 2]),
  ) +
  gleam('M-33 -14 A36 36 0 0 1 -8 -35 L-2 -30 A30 30 0 0 0 -27 -9Z', 0.65);

/** A heap of coins. */
export const coins = (): Shapes =>
  each(
    [
      [-20, 16, 0.62, -12],
      [22, 18, 0.62, 10],
      [0, -10, 0.72, 0],
    ] as const,
    ([x, y, size, turn]) => at(x, y, coin(), size, turn),
  );

/**
 * The gold line follows the flap's lower edge, and the seal sits on top of both, so a change to
 * the flap's curve needs the same change in that line.
 */
export const redPacket = (): Shapes => {
  const [light, full, deep] = tone.red;
  return (
    box(0, 4, 70, 88, 12, mix(deep, colour.ink, 0.2)) +
    box(0, 0, 70, 88, 12, down(light, full, full), [deep, 3]) +
    path('M-34 -34 Q-34 -43 -24 -43 H24 Q34 -43 34 -34 V-20 Q0 16 -34 -20Z', down('#ff8a6a', '#e8432f'), [
      deep,
      3,
    ]) +
    stroke('M-33 -22 Q0 14 33 -22', '#ffd86a', 3.5) +
    circle(0, -2, 14, down(...tone.gold), ['#b3700f', 3]) +
    at(0, -2, path(starForm(8), '#fff6cf', [tone.gold[2], 1.5])) +
    gleam('M-27 -36 H-6 Q-20 -32 -27 -26Z', 0.45)
  );
};

/**
 * Both outlines are centred on the same edge. The deep one reaches 5.5 units out and the full one
 * covers 2.5 of that, which leaves a rim of 3. Wide strokes with round joins also blunt the tips.
 */
export const star = (of: Tone = tone.gold): Shapes =>
  at(0, 5, path(starForm(44), of[2], [of[2], 12])) +
  path(starForm(44), down(of[0], of[1], mix(of[1], of[2], 0.25)), [of[2], 11]) +
  path(starForm(44), down(of[0], of[1], mix(of[1], of[2], 0.2)), [of[1], 5]) +
  gleam('M-4 -36 L-13 -14 L-34 -10 Q-20 -4 -10 -8 Q-2 -18 -4 -36Z', 0.5);

export const heart = (of: Tone = tone.pink): Shapes => {
  // One string serves the lower copy and the body, so the edge beneath keeps the same form when
  // the curve changes.
  const form = 'M0 42 C-62 4 -48 -40 -20 -38 Q-6 -37 0 -22 Q6 -37 20 -38 C48 -40 62 4 0 42Z';
  return (
    at(0, 4, path(form, of[2], [of[2], 3])) +
    path(form, ball(...of), [of[2], 3]) +
    gleam('M-36 -10 C-36 -26 -28 -32 -20 -30 C-26 -26 -30 -18 -29 -8Z', 0.7)
  );
};

/**
 * Two strokes on one path, 15 and 8 wide, give the shackle a rim of 3.5 on each side. Its ends at
 * y -6 lie under the body, whose top is at y -9, so the body has to be drawn later.
 */
export const lock = (of: Tone = tone.gold): Shapes =>
  stroke('M-18 -6 V-20 A18 18 0 0 1 18 -20 V-6', tone.stone[2], 15) +
  stroke('M-18 -6 V-20 A18 18 0 0 1 18 -20 V-6', tone.stone[0], 8) +
  box(0, 20, 66, 50, 13, of[2]) +
  box(0, 16, 66, 50, 13, down(...of.slice(0, 2), mix(of[1], of[2], 0.3)), [of[2], 3]) +
  path('M0 8 A7 7 0 0 1 4 21 L6 31 H-6 L-4 21 A7 7 0 0 1 0 8Z', mix(of[2], colour.ink, 0.5)) +
  gleam('M-27 2 Q-27 -4 -20 -4 H6 Q-16 0 -22 18 L-27 20Z', 0.45);

/**
 * Only the left loop of the bow is drawn; a scale of -1 in x mirrors it for the right. The knot
 * comes last to cover the point where the loops meet.
 */
export const gift = (of: Tone = tone.pink, band: Tone = tone.gold): Shapes =>
  box(0, 18, 70, 54, 8, down(of[1], mix(of[1], of[2], 0.5)), [of[2], 3]) +
  box(0, 18, 15, 54, 0, down(band[1], band[2])) +
  box(0, -10, 84, 24, 8, down(of[0], of[1]), [of[2], 3]) +
  box(0, -10, 17, 23, 0, down(...band)) +
  each([1, -1], (side) =>
    at(0, -22, path('M0 0 C-8 -30 -40 -28 -34 -8 Q-28 4 0 0Z', down(band[0], band[1]), [band[2], 3]), [
      side,
      1,
    ]),
  ) +
  circle(0, -23, 7, ball(...band), [band[2], 3]);

/**
 * The hands are 17 and about 13 units long. The long one points straight up and the short one
 * about 122 degrees clockwise, which reads as four o'clock.
 */
export const clock = (of: Tone = tone.blue): Shapes =>
  circle(0, 4, 42, of[2]) +
  circle(0, 0, 42, down(...of.slice(0, 2)), [of[2], 3]) +
  circle(0, 0, 31, down('#f3ead8', '#ffffff'), [of[2], 3]) +
  around(4, stroke('M0 -25 V-22', of[2], 4)) +
  stroke('M0 0 V-17 M0 0 L11 7', colour.ink, 5.5) +
  circle(0, 0, 4, tone.red[1]) +
  gleam('M-34 -12 A36 36 0 0 1 -12 -34 L-9 -29 A30 30 0 0 0 -29 -9Z', 0.6);

export const bolt = (of: Tone = tone.gold): Shapes => {
  const form = 'M10 -44 L-30 5 H-6 L-12 42 L32 -10 H6Z';
  return (
    at(0, 4, path(form, of[2], [of[2], 5])) +
    path(form, down(of[0], of[1]), [of[2], 4]) +
    gleam('M4 -32 L-20 0 H-12 L6 -25Z', 0.6)
  );
};

/**
 * Drawn upright and then turned as a whole, so the coordinates stay easy to edit. The head
 * overlaps the top 11 units of the handle and hides its end.
 */
export const hammer = (): Shapes =>
  at(
    -4,
    4,
    box(0, 12, 13, 74, 6, across(...tone.wood), [tone.wood[2], 3]) +
      path('M-34 -40 H18 Q36 -38 40 -20 L20 -18 V-14 H-34 Q-40 -27 -34 -40Z', down(...tone.stone), [
        tone.stone[2],
        3,
      ]) +
      gleam('M-29 -36 H14 V-30 H-31Z', 0.6),
    0.94,
    38,
  );

export const leafSign = (of: Tone = tone.leaf): Shapes =>
  path('M-40 38 C-50 -24 -4 -46 42 -42 C46 8 12 46 -26 32 L-38 44Z', slant(...of), [of[2], 3]) +
  stroke('M-38 42 C-20 10 0 -8 26 -26 M-14 10 L-16 -12 M-2 0 L18 4', of[2], 3) +
  gleam('M-34 4 C-28 -22 -8 -32 14 -35 C-10 -26 -22 -14 -27 8Z', 0.45);

/**
 * Handle and spout come before the body because their inner ends lie inside it and would otherwise
 * show on top.
 */
export const wateringCan = (of: Tone = tone.teal): Shapes => {
  const handle = 'M24 -16 Q46 -28 45 4 Q43 22 26 22';
  return (
    stroke(handle, of[2], 10) +
    stroke(handle, of[1], 4.5) +
    path('M-14 18 L-38 -18 L-32 -24 L-8 -4Z', down(of[1], of[2]), [of[2], 3]) +
    at(-36, -22, box(0, 0, 24, 9, 4, of[0], [of[2], 3]), 1, -46) +
    path('M-16 -16 H26 L31 34 Q31 40 23 40 H-14 Q-22 40 -22 34Z', across(...of), [of[2], 3]) +
    ellipse(5, -16, 21, 6, mix(of[2], colour.ink, 0.3), [of[2], 3]) +
    gleam('M-11 -6 L-4 -6 L-6 30 H-16Z', 0.5)
  );
};

/**
 * The slats shorten by 0.26 per unit of depth to follow the tapering sides: at y 8 they reach x
 * 33.92, at y 32 only 27.68. The rim is drawn last and covers the handle's feet and the tops of
 * the uprights.
 */
export const basket = (): Shapes =>
  stroke('M-30 -4 C-30 -52 30 -52 30 -4', tone.wood[2], 11) +
  stroke('M-30 -4 C-30 -52 30 -52 30 -4', tone.wood[0], 5) +
  path('M-40 -4 H40 L30 36 Q28 42 20 42 H-20 Q-28 42 -30 36Z', down(...tone.wood), [tone.wood[2], 3]) +
  each([8, 20, 32], (y) => stroke(`M${-36 + y * 0.26} ${y} H${36 - y * 0.26}`, tone.wood[2], 2.5)) +
  each([-22, -8, 8, 22], (x) => stroke(`M${x} 0 L${x * 0.8} 40`, tone.wood[2], 2.5)) +
  box(0, -4, 88, 14, 7, down(tone.wood[0], tone.wood[1]), [tone.wood[2], 3]);

/**
 * One handle is drawn and mirrored through the scale. Both precede the bowl, which covers their
 * inner ends.
 */
export const trophy = (of: Tone = tone.gold): Shapes =>
  each([1, -1], (side) =>
    at(
      0,
      0,
      stroke('M24 -30 Q48 -32 42 -10 Q36 6 18 6', of[2], 11) +
        stroke('M24 -30 Q48 -32 42 -10 Q36 6 18 6', of[1], 5),
      [side, 1],
    ),
  ) +
  path('M-7 8 H7 L10 30 H-10Z', across(...of), [of[2], 3]) +
  box(0, 36, 48, 16, 5, down(...tone.wood), [tone.wood[2], 3]) +
  path('M-28 -40 H28 Q30 14 0 16 Q-30 14 -28 -40Z', across(...of), [of[2], 3]) +
  ellipse(0, -40, 28, 6, of[0], [of[2], 3]) +
  at(0, -14, path(starForm(11), '#fff8d8', [of[2], 2])) +
  gleam('M-21 -30 H-14 Q-14 -6 -8 6 Q-20 -2 -21 -30Z', 0.6);

export const crown = (of: Tone = tone.gold): Shapes =>
  path('M-42 -20 L-22 2 L0 -36 L22 2 L42 -20 L34 32 Q0 42 -34 32Z', down(...of.slice(0, 2), of[2]), [
    of[2],
    3,
  ]) +
  stroke('M-33 22 Q0 31 33 22', of[0], 4) +
  each(
    [
      [-42, -22, 7],
      [0, -39, 8],
      [42, -22, 7],
    ] as const,
    ([x, y, r]) => circle(x, y, r, ball(...tone.red), [tone.red[2], 2.5]),
  ) +
  circle(0, 10, 7, ball(...tone.blue), [tone.blue[2], 2.5]);

/**
 * The heart lies over the flap's tip at (0, 12) like a seal. It keeps its default pink whatever
 * tone the letter has.
 */
export const letter = (of: Tone = tone.milk): Shapes =>
  box(0, 4, 86, 62, 10, of[2]) +
  box(0, 0, 86, 62, 10, down(of[0], of[1]), [of[2], 3]) +
  path('M-42 -24 L0 12 L42 -24 Q40 -31 33 -31 H-33 Q-40 -31 -42 -24Z', down('#ffffff', of[1]), [of[2], 3]) +
  at(0, 8, heart(), 0.26);

/**
 * The clapper is drawn first, so the bell's lower edge at y 32 hides its upper part.
 */
export const bell = (of: Tone = tone.gold): Shapes =>
  circle(0, 34, 10, ball(...of), [of[2], 3]) +
  path(
    'M0 -42 Q8 -42 8 -34 C30 -28 26 6 38 24 Q40 32 32 32 H-32 Q-40 32 -38 24 C-26 6 -30 -28 -8 -34 Q-8 -42 0 -42Z',
    across(...of),
    [of[2], 3],
  ) +
  stroke('M-34 20 H34', of[2], 2.5) +
  gleam('M-16 -24 Q-8 -30 -4 -28 Q-16 -14 -18 12 H-26 Q-22 -12 -16 -24Z', 0.6);

/**
 * The turned handle ends about 25 units from the lens centre, where the ring, 25 to 35 units out,
 * covers it. Moved further in, it would show through the half-clear glass.
 */
export const magnifier = (): Shapes =>
  at(24, 26, box(0, 0, 14, 44, 7, across(...tone.wood), [tone.wood[2], 3]), 1, -45) +
  circle(-8, -8, 30, clear('#c4ecff', 0.75), [tone.slate[1], 10]) +
  circle(-8, -8, 30, 'none', [tone.stone[0], 4]) +
  gleam('M-27 -10 A20 20 0 0 1 -10 -27 L-8 -20 A14 14 0 0 0 -20 -8Z', 0.8);

/** A cut stone: blue, violet, pink, green or gold by its tone. */
export const gem = (of: Tone): Shapes => {
  const [light, full, deep] = of;
  // The facets reuse these corners and meet at (-16, -10) and (16, -10), so a moved corner has to
  // move in every facet that touches it. The outline is drawn again at the end, unfilled, to cover
  // the facets' outer edges.
  const outline = 'M-44 -10 L-24 -38 H24 L44 -10 L0 42Z';
  return (
    path(outline, full) +
    path('M-44 -10 L-24 -38 L-16 -10Z', light) +
    path('M24 -38 L44 -10 L16 -10Z', mix(full, deep, 0.15)) +
    path('M-24 -38 H24 L16 -10 H-16Z', down(colour.white, light)) +
    path('M-44 -10 H-16 L0 42Z', mix(light, full, 0.6)) +
    path('M-16 -10 H16 L0 42Z', down(light, full)) +
    path('M16 -10 H44 L0 42Z', mix(full, deep, 0.45)) +
    path(outline, 'none', [deep, 3.5]) +
    faded(0.9, path('M-30 -20 l3 -7 l3 7 l7 3 l-7 3 l-3 7 l-3 -7 l-7 -3Z', colour.white))
  );
};

/** A boulder; `vein` sets nuggets of another tone into it. */
export const rock = (of: Tone = tone.stone, vein?: Tone): Shapes => {
  // Without a `vein` the last part is an empty string, since a bare undefined would end up as a
  // word in the markup.
  const [light, full, deep] = of;
  const outline =
    'M-47 16 L-40 -16 Q-38 -22 -32 -25 L-14 -36 Q-8 -40 0 -38 L22 -33 Q28 -31 32 -26 L44 -8 Q47 -4 46 2 L42 22 Q40 28 34 30 L10 37 L-28 35 Q-44 32 -47 16Z';
  return (
    path(outline, slant(light, full, mix(full, deep, 0.4))) +
    path('M-40 -16 L-32 -25 L-8 -39 L22 -33 L-4 -10Z', mix(light, colour.white, 0.35)) +
    path('M-4 -10 L22 -33 L32 -26 L46 0 L16 8Z', mix(full, light, 0.45)) +
    path('M16 8 L46 0 L42 24 L10 37 L2 30Z', mix(full, deep, 0.4)) +
    path(outline, 'none', [deep, 3.5]) +
    (vein
      ? each(
          [
            [-24, 8, 8],
            [12, 18, 7],
            [26, -10, 8],
            [-4, -22, 7],
            [-8, 24, 5],
          ] as const,
          ([x, y, r]) => circle(x, y, r, ball(...vein), [vein[2], 2.2]),
        )
      : '')
  );
};

/** A sparkle with four points. */
export const sparkle = (of = '#fff8d0'): Shapes =>
  path('M0 -46 Q4 -4 46 0 Q4 4 0 46 Q-4 4 -46 0 Q-4 -4 0 -46Z', of);

/**
 * The narrower stroke sits 2 units higher, so the dark rim is thicker below than above.
 */
export const tick = (of: Tone = tone.leaf): Shapes =>
  stroke('M-30 4 L-8 26 L32 -22', of[2], 26) + stroke('M-30 2 L-8 24 L32 -24', down(of[0], of[1]), 16);

/** A gardener's glove whose finger points to the upper left. */
export const pointer = (): Shapes => {
  const [light, full, deep]: Tone = ['#ffffff', '#fff3e0', '#b98a58'];
  // The finger points straight up here, and the final turn of -24 degrees tilts it: the fingertip
  // at (-9, -44) lands near (-25, -34).
  const hand =
    'M-18 -34 Q-18 -44 -9 -44 Q0 -44 0 -34 V-10 Q2 -16 8 -15 Q13 -14 13 -7 Q16 -12 21 -10 Q25 -9 25 -2 Q28 -5 32 -3 Q35 -1 35 5 V14 Q35 32 18 34 H-2 Q-14 34 -22 22 L-36 4 Q-40 -3 -34 -7 Q-28 -10 -22 -4 L-18 0Z';
  return at(
    0,
    0,
    at(0, 4, path(hand, deep, [deep, 3])) +
      path(hand, ball(light, full, mix(full, deep, 0.25)), [deep, 3]) +
      stroke('M0 -10 V6 M13 -7 V6 M25 -2 V7', deep, 2.6) +
      path('M-8 32 Q8 38 26 31 L28 45 Q10 52 -8 46Z', down(tone.leaf[0], tone.leaf[1]), [tone.leaf[2], 3]),
    0.94,
    -24,
  );
};
