/*
 * Describes the two looping fires under the pot. Both set flickering flames along the near edge of
 * the burner with `ring`; the big one adds a pulsing heat glow, smoke, a wider ring of blazes and
 * sparks, listed from back to front.
 */
import { glow } from '#art/paint';
import { picture } from '#art/recipes';
import { ellipse } from '#art/shapes';
import { bits, cloud, flicker, onBurner } from './bits.art';
import { type Cast, crowd, hump, life, puppet, SPINES, solid, spread, wave } from './puppet.art';

/** The stove shows both at 0.72 of this size. The big one flares up the pot's sides and leaves the dish in sight. */

const RADIUS = 164;

/**
 * `sizeAt` gets the flame's distance from the middle as a share of the radius, at most about 0.93.
 * For the blazes that means 1.3 in the middle and about 2.6 at the ends. Two rings in one cast
 * need different names, or their members would collide.
 */
const ring = (count: number, radius: number, sizeAt: (x: number) => number, name = 'flame'): Cast =>
  crowd(name, count, (i) => {
    const place = onBurner(i, count, radius);
    return {
      shows: 'flame',
      ...place,
      plays: { animation: (t) => flicker(t, 4, i, sizeAt(Math.abs(place.x) / radius)) },
    };
  });

const flying = (shows: string, count: number, y: number, size: number): Cast =>
  crowd(shows, count, (i) => {
    // Opacity falls with the square of the age, to three quarters at half its life and to nothing
    // at its end, which hides the jump back to the start.
    const fly = (t: number) => {
      const age = life(t, 1, spread(i, 0.43));
      return {
        x: 22 * wave(age, 1, spread(i)),
        y: 220 * age,
        size: size * (0.6 + 0.6 * hump(age)),
        opacity: 0.85 * solid(age) * (1 - age * age),
      };
    };
    return { shows, x: (i % 2 ? 1 : -1) * (110 + 90 * spread(i)), y, plays: { animation: fly } };
  });

export const skeletons = {
  [`${SPINES}/smallFire/small_fire`]: puppet({
    seconds: { animation: 1.5 },
    parts: { flame: bits.flame },
    cast: ring(9, RADIUS, () => 0.58),
  }),
  [`${SPINES}/bigFire/big_fire`]: puppet({
    seconds: { animation: 1.25 },
    parts: {
      flame: { ...bits.flame, resolution: 2.4 },
      spark: bits.spark,
      smoke: cloud(['#8a8490', '#6a6472', '#4e4858']),
      heat: picture(140, 100, () => ellipse(0, 0, 70, 50, glow('#ffb52eb0', '#ff6a2a60', '#ff6a2a00'))),
    },
    cast: {
      heat: {
        shows: 'heat',
        y: 70,
        plays: { animation: (t) => ({ size: 4.2, opacity: 0.75 + 0.25 * wave(t, 3) }) },
      },
      ...flying('smoke', 4, 170, 0.9),
      ...ring(11, 204, (out) => 1.3 + 1.5 * out ** 2, 'blaze'),
      ...ring(9, RADIUS, () => 0.9),
      ...flying('spark', 10, 90, 1.6),
    },
  }),
};
