/*
 * Describes the effects as notes with a pitch, a start and a length, and leaves it to sound or
 * loop to make samples of them. The recipes are functions, so no samples are made until one is
 * called. They are exported in three groups, as soundsIn takes one kind and volume for each group.
 */
import { type Samples, soundsIn } from '#art/recipes';
import { loop, type Note, run, sound } from '#art/sound';
import { sounds as kit, scale } from '#art/sounds';

const { C, D, E, G, A } = scale;

/**
 * For splash(0.5, 0.35) the noise starts at 0.5 and the two rising tones at 0.53 and 0.68, the
 * second of them at half volume, 0.175.
 */
const splash = (at: number, volume: number): Note[] => [
  { pitch: [4200, 900], at, seconds: 0.45, wave: 'noise', volume, attack: 0.02 },
  { pitch: [220, 620], at: at + 0.03, seconds: 0.12, volume },
  { pitch: [500, 1100], at: at + 0.18, seconds: 0.07, volume: volume / 2 },
];

const effects: Record<string, () => Samples> = {
  '00_strike': () =>
    sound(
      { pitch: [700, 6000], seconds: 0.4, wave: 'noise', volume: 0.5, attack: 0.15 },
      ...splash(0.5, 0.35),
    ),
  '04_harvest': () => sound(...splash(0, 0.6), { pitch: [C / 2, C * 2], at: 0.1, seconds: 0.4, volume: 0.3 }),
  countdown: kit.countdown,
  tip_perfect: () =>
    sound(...run([G, C * 2, E * 2, G * 2], 0.06, { seconds: 0.4, wave: 'bell', volume: 0.4 })),
  tip_great: () => sound(...run([G, C * 2], 0.08, { seconds: 0.3, wave: 'bell' })),
  tip_normal: () => sound({ pitch: E, seconds: 0.2, wave: 'marimba' }),
  tip_miss: kit.error,
  popup_normal: kit.success,
  // Steps of 0.1 put the seventh marimba entry at 0.6, just where the bells come in.
  popup_rare: () =>
    sound(
      ...run([C, E, G, C * 2, 0, G, C * 2], 0.1, { seconds: 0.5, wave: 'marimba', volume: 0.45 }),
      ...run([E * 2, G * 2, A * 2, C * 4], 0.07, { at: 0.6, seconds: 0.7, wave: 'bell', volume: 0.25 }),
    ),
  fish_escape: () =>
    sound(...splash(0, 0.4), ...run([G, E, D, A / 2], 0.16, { at: 0.15, seconds: 0.35, wave: 'marimba' })),
};

/**
 * The first argument is the loop's length, which its notes must fit: four ratchet clicks 0.06
 * apart fill 0.24, so the beat stays even across the seam.
 */
const loops: Record<string, () => Samples> = {
  // A fish that thrashes on the line.
  '03_detour': () => loop(0.9, ...splash(0, 0.22), ...splash(0.4, 0.15)),
  // The reel's ratchet.
  ui_button_hold: () =>
    loop(0.24, ...run([1500, 1250, 1400, 1250], 0.06, { seconds: 0.03, wave: 'marimba', volume: 0.25 })),
};

export const sounds = {
  ...soundsIn('fishing/audio', { kind: 'effect', volume: 0.72, softer: 3 }, { ui_button: kit.click }),
  ...soundsIn('fishing/audio', { kind: 'effect', volume: 0.72 }, effects),
  ...soundsIn('fishing/audio', { kind: 'loop', volume: 0.72 }, loops),
};
