import type { Samples, SoundRecipe } from './recipes';
import { RATE } from './sound';

/**
 * How loud each kind comes out of the phone, at its loudest moment and after the game's volume. Loops may sound for
 * minutes, two at a time, so they lie well below what tells the player something.
 */
export const LOUDNESS = { effect: -22, music: -27, loop: -32 };

/** A recipe's sound, as loud as its kind should be. */
export function balanced({ kind, volume, softer = 0, make }: SoundRecipe): Samples {
  const samples = make();
  const gain = 10 ** ((LOUDNESS[kind] - softer - loudness(samples, kind === 'loop')) / 20) / volume;
  const peak = samples.reduce((most, value) => Math.max(most, Math.abs(value)), 0);
  // A sound that is all peak stays too quiet rather than crackle; `apps/sounds.test.ts` tells.
  const most = Math.min(gain, 0.98 / peak);
  return samples.map((value) => value * most);
}

/** The ear takes what comes within this time as one event. */
const WINDOW = 0.4 * RATE;

/**
 * How loud a sound seems at its loudest moment, in decibels, where a wave at full volume has about 0. Its bass counts little, since a
 * phone's speaker has hardly any, and its highs more, since the ear is keener there.
 */
export function loudness(samples: Samples, loops = false): number {
  const clear = highPass(highPass(loops ? repeated(samples) : samples, 150), 150);
  const bright = highPass(clear, 1500);
  const heard = clear.map((value, i) => (value + 0.6 * bright[i]!) ** 2);
  let energy = 0;
  let most = 0;
  for (let i = 0; i < heard.length; i++) {
    energy += heard[i]! - (heard[i - WINDOW] ?? 0);
    most = Math.max(most, energy);
  }
  return 10 * Math.log10(most / WINDOW);
}

/** A loop is heard without its ends, so a short one fills the whole window. */
function repeated(samples: Samples): Samples {
  const length = samples.length + 2 * WINDOW;
  return Float32Array.from({ length }, (_, i) => samples[i % samples.length]!);
}

function highPass(samples: Samples, hertz: number): Samples {
  const kept = 1 / (1 + (2 * Math.PI * hertz) / RATE);
  let [before, passed] = [0, 0];
  return samples.map((value) => {
    passed = kept * (passed + value - before);
    before = value;
    return passed;
  });
}
