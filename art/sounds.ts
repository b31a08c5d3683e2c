import { run, sound } from './sound';

/** Pitches from the C in the middle of a piano. All of the suite's sounds stay in this key, so that they go well together. */
export const scale = { C: 523.25, D: 587.33, E: 659.25, F: 698.46, G: 783.99, A: 880 };
const { C, D, E, G, A } = scale;

export const sounds = {
  click: () => sound({ pitch: [G, C], seconds: 0.14, wave: 'marimba', volume: 0.7 }),
  /** Three knocks of a hammer, a cloud of dust and a flourish. */
  build: () =>
    sound(
      ...[0, 0.16, 0.32].flatMap((at) => [
        { pitch: [190, 90] as [number, number], at, seconds: 0.14, volume: 0.8 },
        { pitch: 2600, at, seconds: 0.05, wave: 'noise' as const, volume: 0.4 },
      ]),
      { pitch: 1800, at: 0.46, seconds: 0.5, wave: 'noise', volume: 0.16, attack: 0.08 },
      ...[C, E, G, C * 2].map((pitch, i) => ({
        pitch,
        at: 0.55 + i * 0.07,
        seconds: 0.6,
        wave: 'bell' as const,
        volume: 0.35,
      })),
    ),
  success: () =>
    sound(
      ...[C, E, G, C * 2].map((pitch, i) => ({
        pitch,
        at: i * 0.09,
        seconds: 0.5,
        wave: 'marimba' as const,
        volume: 0.45,
      })),
      { pitch: G * 2, at: 0.36, seconds: 0.7, wave: 'bell', volume: 0.25 },
    ),
  error: () =>
    sound(
      { pitch: [D / 2, C / 2], seconds: 0.16, wave: 'marimba', volume: 0.7 },
      { pitch: [C / 2, A / 4], at: 0.13, seconds: 0.24, wave: 'marimba', volume: 0.7 },
    ),
  /** A note a second for the last five. */
  countdown: () => sound(...run([G, G, G, G, C * 2], 1, { seconds: 0.35, wave: 'marimba', volume: 0.55 })),
};
