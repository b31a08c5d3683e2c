import { type Samples, soundsIn } from '#art/recipes';
import { loop, type Note, run, sound } from '#art/sound';
import { scale } from '#art/sounds';

const { C, E, G, A } = scale;

/** The length of the kitchen's loops: long enough that their crackles don't sound like a rhythm. */
const ROUND = 1.6;

/** A share between 0 and 1 that looks random, and is the same each time. */
const scatter = (i: number, seed: number) => (Math.sin(i * 12.9898 + seed * 78.233) * 43758.5453 + 1e5) % 1;

/** Steady noise, of gusts that overlap. A high pitch hisses, a low one roars. */
const rush = (pitch: number, volume: number): Note[] =>
  Array.from({ length: 8 }, (_, i) => ({
    pitch: pitch * (0.85 + 0.3 * scatter(i, pitch)),
    at: (i * ROUND) / 8,
    seconds: 1.4,
    wave: 'noise',
    attack: 0.25,
    volume,
  }));

/** Short notes at uneven times, some higher and louder than others. */
const scattered = (count: number, note: (size: number) => Note): Note[] =>
  Array.from({ length: count }, (_, i) => ({
    ...note(scatter(i, count)),
    at: ((i + scatter(i, -count)) * ROUND) / count,
  }));

const crackles = (count: number, pitch: number, volume: number) =>
  scattered(count, (size) => ({
    pitch: pitch * (0.6 + size),
    seconds: 0.02,
    wave: 'noise',
    attack: 0.001,
    volume: volume * (0.3 + 0.7 * size),
  }));

const bubbles = (count: number, pitch: number, volume: number) =>
  scattered(count, (size) => ({
    pitch: [pitch * (1 + size), pitch * (2 + 2 * size)],
    seconds: 0.08,
    volume,
  }));

const sizzle = (at: number, seconds: number): Note => ({
  pitch: [11000, 7000],
  at,
  seconds,
  wave: 'noise',
  attack: 0.03,
  volume: 0.32,
});

/** The game plays these two at less than half the volume. */
const hissing: Record<string, () => Samples> = {
  cook_fry: () => loop(ROUND, ...rush(9000, 0.26), ...crackles(45, 7000, 0.5), ...bubbles(20, 500, 0.08)),
  cook_pan: () => loop(ROUND, ...rush(13000, 0.2), ...crackles(16, 9000, 0.55)),
};

const loops: Record<string, () => Samples> = {
  cook_boil: () => loop(ROUND, ...rush(500, 0.07), ...bubbles(17, 170, 0.18)),
  // The steamer's lid rattles now and then.
  cook_steam: () =>
    loop(
      ROUND,
      ...rush(5500, 0.09),
      ...run([380, 420, 360], 0.07, { at: 0.6, seconds: 0.05, wave: 'marimba', volume: 0.08 }),
    ),
  cook_roast: () => loop(ROUND, ...rush(700, 0.1), ...rush(10000, 0.03), ...crackles(14, 3500, 0.3)),
  fire_big: () => loop(ROUND, ...rush(1100, 0.3), ...rush(420, 0.16), ...crackles(12, 3000, 0.3)),
  // A kitchen timer.
  tip_remind: () => loop(1.2, ...run([G * 2, G * 2], 0.14, { seconds: 0.22, wave: 'bell', volume: 0.2 })),
};

const effects: Record<string, () => Samples> = {
  // Up through the air, and back into the pan.
  flip: () =>
    sound(
      { pitch: [600, 5000], seconds: 0.25, wave: 'noise', attack: 0.08, volume: 0.5 },
      { pitch: [260, 110], at: 0.27, seconds: 0.12, volume: 0.6 },
      sizzle(0.28, 0.45),
    ),
  oil: () =>
    sound(
      ...[240, 280, 330, 390].map(
        (pitch, i): Note => ({ pitch: [pitch, pitch * 2], at: i * 0.09, seconds: 0.09, volume: 0.4 }),
      ),
      sizzle(0.25, 0.65),
    ),
  plate: () =>
    sound(
      { pitch: 240, seconds: 0.06, wave: 'marimba', volume: 0.4 },
      ...run([E * 4, G * 4], 0.07, { seconds: 0.35, wave: 'bell', volume: 0.3, attack: 0.001 }),
    ),
  season: () =>
    sound(...run([9000, 12000, 10000], 0.13, { seconds: 0.12, wave: 'noise', attack: 0.02, volume: 0.45 }), {
      pitch: A * 2,
      at: 0.4,
      seconds: 0.3,
      wave: 'bell',
      volume: 0.25,
    }),
  rare_fish: () =>
    sound(
      { pitch: [4200, 900], seconds: 0.3, wave: 'noise', volume: 0.35 },
      ...run([C * 2, E * 2, G * 2, C * 4], 0.07, { at: 0.1, seconds: 0.5, wave: 'bell', volume: 0.3 }),
    ),
  bug_catch: () =>
    sound(
      { pitch: 2500, seconds: 0.06, wave: 'noise', attack: 0.001, volume: 0.7 },
      { pitch: [1500, 500], at: 0.04, seconds: 0.16, volume: 0.35 },
      ...run([G, C * 2], 0.08, { at: 0.2, seconds: 0.25, wave: 'marimba', volume: 0.4 }),
    ),
  // The bell at the kitchen's hatch.
  event_alert: () => sound(...run([E * 2, C * 2], 0.16, { seconds: 0.55, wave: 'bell', volume: 0.45 })),
};

const FOLDER = 'restaurant/audio/sfx';

export const sounds = {
  ...soundsIn(FOLDER, { kind: 'loop', volume: 0.28 }, hissing),
  ...soundsIn(FOLDER, { kind: 'loop', volume: 0.7 }, loops),
  ...soundsIn(
    FOLDER,
    { kind: 'loop', volume: 0.7, softer: 5 },
    { fire_small: () => loop(ROUND, ...rush(900, 0.12), ...crackles(5, 2600, 0.2)) },
  ),
  ...soundsIn(FOLDER, { kind: 'effect', volume: 0.7 }, effects),
};
