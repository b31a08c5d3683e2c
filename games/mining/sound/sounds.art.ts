/*
 * Builds the mining room's six effects out of notes, or takes them from the shared kit. The keys
 * have to match SOUNDS in MiningSfx, which asks for them by path. They come in three groups
 * because volume and softening are set for a whole group.
 */
import { soundsIn } from '#art/recipes';
import { type Note, run, sound } from '#art/sound';
import { sounds as kit, scale } from '#art/sounds';

const { C, E, G, A } = scale;

/** Iron on stone. */
const clink = (at: number, pitch: number, volume: number): Note[] => [
  { pitch, at, seconds: 0.16, wave: 'bell', volume },
  { pitch: 7000, at, seconds: 0.03, wave: 'noise', volume: volume * 0.8 },
];

export const sounds = {
  ...soundsIn('mining/audio', { kind: 'effect', volume: 0.72, softer: 3 }, { ui_button: kit.click }),
  ...soundsIn(
    'mining/audio',
    { kind: 'effect', volume: 0.72 },
    {
      // Two clinks 0.06 apart, the second higher pitched in name and louder, over a low note that
      // falls from 240 to 110.
      clamp: () =>
        sound(...clink(0, A * 2, 0.4), ...clink(0.06, E * 2, 0.5), { pitch: [240, 110], seconds: 0.12 }),
      // A blow, and the pieces that roll away.
      rock_break: () =>
        sound(
          { pitch: [340, 120], seconds: 0.2, volume: 0.4 },
          { pitch: [5200, 700], seconds: 0.42, wave: 'noise', volume: 0.6 },
          ...run([3400, 2400, 3000, 1900], 0.08, { at: 0.14, seconds: 0.07, wave: 'noise', volume: 0.45 }),
        ),
      countdown: kit.countdown,
    },
  ),
  // The game plays these a little lower.
  ...soundsIn(
    'mining/audio',
    { kind: 'effect', volume: 0.648 },
    {
      // The winch lets go, and the rope runs out.
      shoot: () =>
        sound(
          { pitch: [5200, 900], seconds: 0.34, wave: 'noise', volume: 0.4, attack: 0.04 },
          ...run([900, 1050, 1200, 1350, 1500], 0.04, { seconds: 0.03, wave: 'marimba', volume: 0.25 }),
        ),
      // Doubling a pitch raises it by an octave, so the factors 2 and 4 lift these notes one and
      // two octaves above the scale's own.
      coin: () => sound(...run([G * 2, C * 4, E * 4], 0.06, { seconds: 0.32, wave: 'bell', volume: 0.35 })),
    },
  ),
};
