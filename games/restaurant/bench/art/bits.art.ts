import { clear, colour, type Tone, tone } from '#art/colours';
import { ball, down, glow } from '#art/paint';
import { sparkle } from '#art/props';
import { picture, type Shapes } from '#art/recipes';
import { at, circle, each, ellipse, path, stroke } from '#art/shapes';
import { standing } from '#art/skeleton';
import { braking, type Cast, crowd, hump, solid, span, spread, wave } from './puppet.art';

/** The small things that several of the bench's skeletons throw about. */

const TONGUE = 'M0 0 C-26 0 -27 -26 -15 -42 Q-13 -33 -8 -31 Q-13 -56 4 -76 Q5 -54 17 -42 C29 -26 24 0 0 0Z';

/** 76 units tall, standing on (0, 0). */
export const flame = (): Shapes =>
  path(TONGUE, down('#ff5a2e', '#ff9a2e'), [clear(tone.red[2], 0.55), 2]) +
  at(0, -1, path(TONGUE, down('#ffc93c', '#ffe98f')), 0.66) +
  at(0, -2, path(TONGUE, '#fffbe4'), 0.3);

const LOBES = [
  [-22, 6, 18],
  [22, 8, 17],
  [-6, -12, 22],
  [14, -6, 19],
  [0, 12, 20],
] as const;

export const cloud = (of: Tone) =>
  picture(
    92,
    80,
    () =>
      each(LOBES, ([x, y, r]) => circle(x, y + 1, r + 1.5, of[2])) +
      each(LOBES, ([x, y, r]) => circle(x, y, r, of[1])) +
      each(LOBES, ([x, y, r]) => circle(x - 2, y - 3, r - 4, of[0])),
  );

export const dome = (of: Tone) =>
  standing(
    34,
    26,
    () =>
      path('M-14 0 C-14 -24 14 -24 14 0 Q0 7 -14 0Z', ball(of[0], of[1]), [of[2], 1.8]) +
      ellipse(-5, -11, 3.5, 2.5, colour.white),
    6,
  );

export const bits = {
  flame: standing(56, 84, flame, 3),
  steam: cloud([colour.white, '#f4f7fc', '#dbe3f0']),
  wisp: picture(40, 96, () =>
    stroke('M0 40 Q-18 20 0 0 T0 -40', down('#ffffff20', '#ffffffe6', '#ffffff30'), 11),
  ),
  drop: picture(16, 22, () =>
    path('M0 -9 Q7 1 6 4 A6 6 0 0 1 -6 4 Q-7 1 0 -9Z', ball('#fffbe4', '#ffd24a'), [tone.gold[2], 1.4]),
  ),
  star: picture(48, 48, () => at(0, 0, sparkle('#fff3a0'), 0.46) + at(0, 0, sparkle(colour.white), 0.26)),
  spark: picture(16, 16, () => circle(0, 0, 8, glow('#fffbe4', '#ffb52e', '#ff6a2a00'))),
  ripple: picture(120, 56, () => ellipse(0, 0, 56, 24, 'none', ['#fff6df', 3.5])),
};

/** A wavering flame of this size. */
export const flicker = (t: number, rounds: number, index: number, size: number) => ({
  size,
  tall: 1 + 0.22 * wave(t, rounds, spread(index)) + 0.1 * wave(t, rounds + 1, spread(index, 0.37)),
  wide: 1 - 0.12 * wave(t, rounds, spread(index)),
  turn: 7 * wave(t, rounds - 1, spread(index, 0.755)),
});

/** A place on the near edge of the burner, seen from its middle. */
export function onBurner(index: number, count: number, radius: number): { x: number; y: number } {
  // The outer ones come first, so that the nearer ones are drawn over them.
  const share = (index % 2 ? 1 : -1) * (1 - (2 * Math.floor(index / 2)) / (count - 1));
  const angle = share * 1.2;
  return { x: Math.sin(angle) * radius, y: radius * 0.3 * (0.55 - Math.cos(angle)) };
}

interface Burst {
  animation: string;
  count: number;
  /** The shares of the animation at which it begins and is over. */
  from: number;
  to: number;
  reach: number;
  /** How high the pieces are thrown on their way out. */
  arc?: number;
  size?: number;
  y?: number;
}

/** Pieces that fly apart over the pot once. */
export const burst = (
  shows: string,
  { animation, count, from, to, reach, arc = 0, size = 1, y }: Burst,
): Cast =>
  crowd(`${shows}_${animation}`, count, (i) => {
    const angle = (2 * Math.PI * (i + 0.3)) / count;
    const far = reach * (0.7 + 0.3 * spread(i));
    const fly = (t: number) => {
      const age = span(t, from, to);
      return {
        x: Math.cos(angle) * far * braking(age),
        y: Math.sin(angle) * far * 0.5 * braking(age) + arc * (0.6 + 0.4 * spread(i, 0.37)) * hump(age),
        size: size * (0.6 + 0.6 * hump(age)),
        opacity: solid(age),
      };
    };
    return { shows, y, plays: { [animation]: fly } };
  });

/** Clouds that rise from the pot once, from left to right across `width`. */
export const puffs = (shows: string, animation: string, width: number, from = 0): Cast =>
  crowd(shows, 5, (i) => {
    const rise = (t: number) => {
      const age = span(t, from + (1 - from) * 0.25 * spread(i), 1);
      return {
        x: (i - 2) * 8 * age,
        y: (70 + 50 * spread(i)) * braking(age),
        size: 0.4 + 0.6 * age,
        opacity: 0.9 * hump(age ** 0.6),
      };
    };
    return { shows, x: ((i - 2) * width) / 4, plays: { [animation]: rise } };
  });
