import { colour, type Tone, tone } from './colours';
import { bells, type FlowerName, flowers, petalForm } from './flowers';
import { across, ball, down } from './paint';
import type { Shapes } from './recipes';
import { at, circle, each, ellipse, faded, path, stroke } from './shapes';

export type Stage = 'seed' | 'sprout' | 'bud' | 'bloom';

/** What a flower's plant looks like below the blossom. */
interface Habit {
  /** Height of the tallest stalk. */
  height: number;
  /** From the blossom's middle down to where the stalk holds it. */
  neck: number;
  /** Leaves along a stalk: height as a share, length, width, angle from upright; one each side. */
  leaves: readonly (readonly [at: number, length: number, width: number, turn: number])[];
  green?: Tone;
  bud: Tone;
}

export const habits: Record<FlowerName, Habit> = {
  tulip: { height: 92, neck: 42, leaves: [[0, 74, 24, 24]], bud: tone.pink },
  redRose: {
    height: 96,
    neck: 20,
    leaves: [
      [0.18, 34, 22, 62],
      [0.5, 30, 20, 58],
    ],
    bud: tone.rose,
  },
  pinkRose: {
    height: 90,
    neck: 20,
    leaves: [
      [0.18, 34, 22, 62],
      [0.5, 30, 20, 58],
    ],
    bud: tone.blush,
  },
  whiteLily: {
    height: 100,
    neck: 10,
    leaves: [
      [0.08, 44, 13, 50],
      [0.34, 38, 12, 54],
      [0.6, 30, 10, 56],
    ],
    bud: tone.milk,
  },
  calendula: {
    height: 86,
    neck: 10,
    leaves: [
      [0.04, 44, 18, 58],
      [0.4, 34, 15, 54],
    ],
    bud: tone.orange,
  },
  lavender: {
    height: 74,
    neck: 44,
    leaves: [
      [0, 50, 8, 30],
      [0.04, 44, 8, 56],
      [0.3, 32, 7, 40],
    ],
    green: tone.pine,
    bud: tone.violet,
  },
  lilyOfTheValley: {
    height: 66,
    neck: 44,
    leaves: [[0, 70, 30, 32]],
    bud: ['#ffffff', '#e9f0fb', '#8ea6cc'],
  },
  sunflower: {
    height: 112,
    neck: 10,
    leaves: [
      [0.16, 40, 30, 60],
      [0.46, 34, 26, 56],
    ],
    bud: tone.gold,
  },
  iris: {
    height: 92,
    neck: 34,
    leaves: [
      [0, 84, 13, 16],
      [0, 66, 13, 34],
    ],
    green: tone.pine,
    bud: tone.indigo,
  },
  daisy: {
    height: 80,
    neck: 10,
    leaves: [
      [0.02, 34, 16, 66],
      [0.1, 30, 14, 40],
    ],
    bud: tone.milk,
  },
  violet: {
    height: 66,
    neck: 12,
    leaves: [
      [0.14, 40, 32, 62],
      [0.36, 28, 22, 48],
    ],
    bud: tone.violet,
  },
};

/** A leaf that grows from (0, 0) upwards, with its middle rib. */
export const leaf = (length: number, width: number, of: Tone = tone.leaf): Shapes =>
  path(petalForm(length, width, 0.8), across(of[0], of[1]), [of[2], 2]) +
  stroke(`M0 ${-length * 0.12} L0 ${-length * 0.72}`, of[2], 1.6);

/** A stalk with its leaves, from (0, 0) upwards. `rise` shortens it and its leaves alike. */
export function stalk(name: FlowerName, rise = 1): Shapes {
  const { height, leaves, green = tone.leaf } = habits[name];
  const top = height * rise;
  const curve = `M0 0 C4 ${-top * 0.4} -4 ${-top * 0.7} 0 ${-top}`;
  return (
    stroke(curve, green[2], 8) +
    stroke(curve, green[1], 4) +
    each(leaves, ([share, length, width, turn]) =>
      each([-1, 1], (side) =>
        at(0, -top * share, leaf(length * (0.4 + 0.6 * rise), width, green), 1, side * turn),
      ),
    )
  );
}

/** A closed bud on (0, 0), in its green cup. */
export const bud = (name: FlowerName): Shapes => {
  const { bud: of, green = tone.leaf } = habits[name];
  return (
    path('M0 2 C-20 0 -20 -22 0 -42 C20 -22 20 0 0 2Z', ball(...of), [of[2], 2.5]) +
    stroke('M2 -38 C-8 -24 -8 -12 -4 -4', of[2], 2) +
    path(
      'M0 6 C-16 6 -19 -8 -15 -18 Q-9 -8 -5 -8 Q-2 -16 0 -20 Q2 -16 5 -8 Q9 -8 15 -18 C19 -8 16 6 0 6Z',
      down(green[0], green[1]),
      [green[2], 2],
    )
  );
};

/** The blossom, held by its stalk at (0, 0). */
export const head = (name: FlowerName): Shapes =>
  at(0, -habits[name].neck, name === 'lilyOfTheValley' ? bells() : flowers[name]());

/** Loose earth around the foot of a plant. */
export const mound = (width = 56): Shapes =>
  path(
    `M${-width / 2} 4 Q${-width * 0.4} -9 ${-width * 0.14} -10 Q${width * 0.1} -14 ${width * 0.26} -8 Q${width * 0.46} -6 ${width / 2} 4 Q0 13 ${-width / 2} 4Z`,
    down(tone.soil[0], tone.soil[1]),
    [tone.soil[2], 2.5],
  ) +
  circle(-width * 0.2, -1, 2.5, tone.soil[2]) +
  circle(width * 0.18, 2, 2, tone.soil[2]);

/** A young shoot with its first two leaves, from (0, 0) upwards. */
export const shoot = (green: Tone = tone.leaf): Shapes =>
  stroke('M0 0 Q3 -12 0 -26', green[2], 7) +
  stroke('M0 -1 Q3 -12 0 -25', green[1], 3.5) +
  at(0, -22, leaf(34, 24, green), 1, -56) +
  at(0, -22, leaf(34, 24, green), 1, 56);

export const seed = (of: Tone): Shapes =>
  path('M0 -16 C10 -10 10 6 0 8 C-10 6 -10 -10 0 -16Z', ball(...of), [of[2], 2]) +
  faded(0.6, ellipse(-3, -7, 2, 4, colour.white));

/** A plant that stands on (0, 0), about 150 units tall in bloom. */
export function plant(name: FlowerName, stage: Stage): Shapes {
  const { height, green = tone.leaf } = habits[name];
  switch (stage) {
    case 'seed':
      return at(-10, -10, seed(tone.bark), 1.2, -24) + at(10, -11, seed(tone.wood), 1.2, 20) + mound(56);
    case 'sprout':
      return at(0, -4, shoot(green), 1.25) + mound(50);
    case 'bud':
      return (
        each([-1, 1], (side) =>
          at(side * 5, -2, stalk(name, 0.5) + at(0, -height * 0.48, bud(name), 0.72), 1, side * 26),
        ) +
        stalk(name, 0.7) +
        at(0, -height * 0.68, bud(name), 1.05) +
        mound(56)
      );
    case 'bloom': {
      const side = stalk(name, 0.76) + at(0, -height * 0.75, head(name), 0.62);
      return (
        at(-6, -2, side, 1, -27) +
        at(6, -2, side, 1, 27) +
        at(0, 0, stalk(name) + at(0, -height, head(name), 0.8)) +
        mound(60)
      );
    }
  }
}
