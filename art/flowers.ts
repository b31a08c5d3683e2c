/*
 * Builds each blossom as a string of SVG shapes joined from back to front, since later shapes
 * cover earlier ones. The ring flowers repeat one petal about (0, 0), lay smaller rings over
 * larger ones and finish with the middle. A tone is read as light, full and deep, with the deep
 * one used for outlines. Other drawings pick a blossom by name from a table of functions without
 * arguments, so each call draws it afresh.
 */
import { colour, type Tone, tinted, tone } from './colours';
import { across, ball, down, petal } from './paint';
import type { Shapes } from './recipes';
import { around, at, circle, each, ellipse, faded, path, scattered, stroke } from './shapes';

/** A petal or leaf that grows from (0, 0) upwards. `tip` 0 is round, 1 is pointed. */
export function petalForm(length: number, width: number, tip = 0): string {
  const [w, top] = [width / 2, -length];
  // With `tip` 0 the upper control points are as high as the tip, so both halves meet there in a
  // level line without a corner. A curve stays inside its control points, hence the factors above
  // 1: halfway up it reaches 0.375 * (1.2 + 1.45) = 0.99 of `w`, which makes the petal about as
  // wide as asked.
  if (tip === 0)
    return `M0 0 C${-w * 1.2} ${top * 0.3} ${-w * 1.45} ${top} 0 ${top} C${w * 1.45} ${top} ${w * 1.2} ${top * 0.3} 0 0Z`;
  // Lower shoulders make a sharper tip: at length 50 they lie at -31.5 for `tip` 0.8 and at -27.5
  // for `tip` 1.
  const shoulder = top * (0.95 - 0.4 * tip);
  return `M0 0 C${-w * 1.1} ${top * 0.2} ${-w * 1.3} ${shoulder} 0 ${top} C${w * 1.3} ${shoulder} ${w * 1.1} ${top * 0.2} 0 0Z`;
}

/** A ring of petals about (0, 0), deep at the heart and light at the tips. */
export const petals = (count: number, length: number, width: number, of: Tone, tip = 0, turn = 0): Shapes =>
  around(count, path(petalForm(length, width, tip), petal(of[2], of[1], of[0]), [of[2], 2]), turn);

/** The button in the middle of a flower. */
const heart = (r: number, of: Tone): Shapes =>
  circle(0, 0, r, ball(...of), [of[2], 2]) +
  faded(0.5, ellipse(-r * 0.3, -r * 0.4, r * 0.35, r * 0.22, colour.white));

/** Rings of round petals, each smaller and lighter, around a rolled-up bud. */
function rose(of: Tone): Shapes {
  // Only the fill follows `light`; the outline keeps the deep tone, so pale inner petals still
  // stand apart. The second ring's turn of 36 is half the 72 degrees between five petals, which
  // puts it over the gaps of the first.
  const ring = (count: number, distance: number, r: number, turn: number, light: number) => {
    const [top, full, deep] = tinted(of, colour.white, light);
    return around(count, ellipse(0, -distance, r * 1.12, r, ball(top, full, deep), [of[2], 2]), turn);
  };
  return (
    ring(5, 24, 23, 0, 0) +
    ring(5, 15, 18, 36, 0.06) +
    ring(3, 8, 14, 20, 0.14) +
    circle(0, 0, 11, ball(...tinted(of, colour.white, 0.2)), [of[2], 2]) +
    stroke('M-6 1 Q-5 -7 3 -6 Q8 -3 5 3 Q1 6 -1 2', of[2], 2)
  );
}

/** Three petals that close into a cup. */
function tulip(of: Tone): Shapes {
  const side = path('M0 44 C-30 44 -40 14 -34 -34 C-22 -32 -8 -20 0 -2Z', down(of[1], of[2]), [of[2], 2.5]);
  // The back petal comes first, then `side` and its mirror image (a width scale of -1), then the
  // front petal that closes the cup over them.
  return (
    path('M0 40 C-20 10 -16 -24 0 -46 C16 -24 20 10 0 40Z', down(of[0], of[1]), [of[2], 2.5]) +
    side +
    at(0, 0, side, [-1, 1]) +
    path('M0 45 C-24 44 -26 12 0 -20 C26 12 24 44 0 45Z', down(of[0], of[1]), [of[2], 2.5]) +
    faded(0.45, path('M-10 26 C-14 12 -8 0 -2 -8 C-6 4 -6 16 -5 28Z', colour.white))
  );
}

/** A star of long petals with dust-covered threads. */
function lily(of: Tone): Shapes {
  const threads = around(
    6,
    stroke('M0 0 Q3 -12 0 -20', tone.lime[1], 2.5) +
      ellipse(0, -21, 4, 2.4, tone.orange[1], [tone.orange[2], 1.2]),
    30,
  );
  const ring = (turn: number) =>
    petals(3, 50, 30, of, 1, turn) + around(3, stroke('M0 -14 L0 -36', of[2], 1.5), turn);
  // The turns interlock: three petals at 60 lie behind three at 0, and the six threads start at
  // 30, between the petals.
  return ring(60) + ring(0) + circle(0, 0, 8, ball(...tone.lime)) + threads;
}

const calendula = () =>
  petals(16, 47, 14, tone.orange, 0, 11) +
  petals(14, 36, 13, tinted(tone.orange, '#ffe070', 0.3)) +
  petals(10, 24, 11, tone.orange, 0, 9) +
  heart(10, tone.bark);

/**
 * Fourteen petals stand 25.7 degrees apart, so a turn of 13 shows the darker back row in the gaps
 * of the front one.
 */
const sunflower = () =>
  petals(14, 49, 17, tinted(tone.gold, tone.orange[1], 0.35), 1, 13) +
  petals(14, 46, 17, tone.gold, 1) +
  circle(0, 0, 21, ball('#a86a3a', '#7a4526', '#55301b'), ['#55301b', 2.5]) +
  scattered(22, 30, 30, (i) => circle(0, 0, 1.7, i % 2 ? '#c98a4e' : '#4a2917'));

const daisy = () => petals(13, 46, 13, tone.milk) + heart(13, tone.gold);

/**
 * Both rings share the turn of 36, which keeps the narrow pale streaks on the middle of the broad
 * petals; change the two together.
 */
const violet = () =>
  petals(5, 44, 42, tone.violet, 0, 36) +
  petals(5, 20, 12, tinted(tone.violet, colour.white, 0.5), 1, 36) +
  heart(9, tone.gold);

/** Three petals stand, three hang, each of those with a golden beard. */
function iris(of: Tone): Shapes {
  const hanging = (turn: number, scale: number) =>
    at(
      0,
      4,
      path(petalForm(46, 38), petal(of[1], of[1], of[2]), [of[2], 2]) +
        path(petalForm(24, 9, 1), tone.gold[1], [tone.gold[2], 1.5]),
      scale,
      turn,
    );
  const standing = (turn: number, length: number) =>
    at(0, 6, path(petalForm(length, 32), down(of[0], of[1]), [of[2], 2]), 1, turn);
  // The hanging petals come last to cover the feet of the standing ones. The tallest petal reaches
  // 6 - 52 = -46, the lowest 4 + 46 * 0.95 = 47.7, which keeps the flower within its 100 units.
  return (
    standing(-34, 46) +
    standing(34, 46) +
    standing(0, 52) +
    hanging(118, 0.95) +
    hanging(-118, 0.95) +
    hanging(180, 0.95)
  );
}

/** Small blossoms around a stalk, ever smaller towards its tip. */
function lavender(): Shapes {
  const spike = (x: number, turn: number, length: number) => {
    const rows = Array.from({ length }, (_, i) => i);
    return at(
      x,
      44,
      stroke(`M0 4 L0 ${-length * 9 - 8}`, tone.leaf[2], 3) +
        each(rows, (i) => {
          // Blossoms shrink from 7.6 at the bottom: with 7 rows the top one has 7.6 - 24 / 7,
          // about 4.2.
          const r = 7.6 - (i * 4) / length;
          // The middle blossom is drawn last, 3 units higher, so that it overlaps its two
          // neighbours.
          return each([-1, 1, 0], (side) =>
            at(
              side * r * 0.95,
              -14 - i * 9.4 - (side ? 0 : 3),
              ellipse(0, 0, r * 0.8, r, ball(...tone.violet), [tone.violet[2], 1.6]),
              1,
              side * 24,
            ),
          );
        }),
      1,
      turn,
    );
  };
  return spike(-8, -20, 7) + spike(8, 20, 7) + spike(0, 0, 9);
}

const bell = (): Shapes =>
  path(
    'M-10 13 C-13 4 -12 -10 0 -11 C12 -10 13 4 10 13 Q6 9 3 14 Q0 10 -3 14 Q-6 9 -10 13Z',
    ball('#ffffff', '#f4f7ff', '#b9cbe6'),
    ['#8ea6cc', 2],
  );

/** White bells on an arch that rises from (0, 44). */
export const bells = (): Shapes =>
  stroke('M0 44 C2 6 0 -38 34 -36', tone.leaf[2], 3.5) +
  each(
    [
      [35, -23, 0.8],
      [23, -22, 0.95],
      [10, -12, 1.05],
      [23, 4, 1.1],
      [5, 16, 1.1],
    ] as const,
    ([x, y, size]) => at(x, y, bell(), size, -8),
  );

/** The bells before one broad leaf. */
const lilyOfTheValley = (): Shapes =>
  path('M-6 48 C-44 30 -40 -20 -16 -46 C2 -18 6 24 -6 48Z', across(...tone.leaf), [tone.leaf[2], 2.5]) +
  stroke('M-8 42 C-22 14 -24 -10 -17 -34', tone.leaf[2], 2) +
  at(-2, 4, bells());

/** Every blossom, about 100 units wide around (0, 0). */
export const flowers = {
  tulip: () => tulip(tone.pink),
  redRose: () => rose(tone.rose),
  pinkRose: () => rose(tone.blush),
  whiteLily: () => lily(tone.milk),
  calendula,
  lavender,
  lilyOfTheValley,
  sunflower,
  iris: () => iris(tone.indigo),
  daisy,
  violet,
};
/**
 * Derived from the table, so a new entry is at once a valid name, and a renamed one breaks callers
 * at compile time.
 */
export type FlowerName = keyof typeof flowers;
