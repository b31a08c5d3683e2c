import { sound } from './sound';

/** Pitches of a major scale from the C in the middle of a piano. */
const [C, D, E, G, A] = [523.25, 587.33, 659.25, 783.99, 880];

/** The suite's small sounds. All stay in one key, so that they sound well over each other. */
export const sounds = {
  click: () => sound({ pitch: [G, C], seconds: 0.09, wave: 'marimba', volume: 0.7 }),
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
};
