import type { Samples } from './recipes';
import { type Note, RATE, sound } from './sound';

/** Sounds a pitch in hertz. What is struck or plucked rings on as long as it does; a flute stops after the seconds. */
export type Instrument = (pitch: number, seconds: number) => Samples;

/** Bars, bells and drums: a note of the sound kit at any pitch. */
export const struck =
  (like: Omit<Note, 'pitch' | 'at'>): Instrument =>
  (pitch) =>
    sound({ ...like, pitch });

/** A drum sounds the same whatever the chord. */
export const drum =
  (...notes: Note[]): Instrument =>
  () =>
    sound(...notes);

/**
 * A string: its shape when the finger lets go runs round a loop as long as the pitch's wave, and gets duller and weaker
 * at each turn. `rings` is how long it takes to fade, `soft` (0 to 0.5) how dull it gets.
 */
export const plucked =
  ({ rings, soft }: { rings: number; soft: number }): Instrument =>
  (pitch) => {
    const wave = RATE / pitch;
    // High strings turn round more often.
    const dullness = soft / (1 + pitch / 600);
    const length = Math.floor(wave - dullness - 0.2);
    // What is left of the wave beside whole samples is the delay of an all-pass filter, else high notes would be out of tune.
    const rest = wave - dullness - length;
    const allPass = (1 - rest) / (1 + rest);
    const loss = 10 ** (-3 / (rings * pitch));
    const string = Float32Array.from({ length }, (_, i) => (i < length * PLUCKED_AT ? 1 : 0) - PLUCKED_AT);
    const samples = new Float32Array(Math.round(rings * RATE));
    let [before, dull, delayed] = [0, 0, 0];
    for (let i = 0; i < samples.length; i++) {
      const value = string[i % length]!;
      const duller = loss * ((1 - dullness) * value + dullness * before);
      delayed = allPass * (duller - delayed) + dull;
      string[i % length] = delayed;
      samples[i] = value * Math.min(1, i / 40, (samples.length - i) / 2000);
      [before, dull] = [value, duller];
    }
    return samples;
  };

/** Where the finger is, as a share of the string. */
const PLUCKED_AT = 0.2;

/** A pipe that is blown: it swells, trembles a little, and ends with the breath. `reed` (0 to 1) makes it reedy. */
export const blown =
  ({ reed }: { reed: number }): Instrument =>
  (pitch, seconds) => {
    const samples = new Float32Array(Math.round((seconds + 0.12) * RATE));
    let phase = 0;
    for (let i = 0; i < samples.length; i++) {
      const time = i / RATE;
      const tremble = Math.min(1, time / 0.5) * Math.sin(time * 2 * Math.PI * 5.2);
      phase += (2 * Math.PI * pitch * (1 + 0.004 * tremble)) / RATE;
      const swell = Math.min(1, time / 0.07) * (0.75 + 0.25 * Math.min(1, time / 0.3)) * (1 + 0.08 * tremble);
      const end = Math.min(1, (samples.length - i) / (0.12 * RATE));
      const tone =
        Math.sin(phase) +
        (0.18 + 0.3 * reed) * Math.sin(2 * phase) +
        (0.05 + 0.35 * reed) * Math.sin(3 * phase) +
        0.2 * reed * Math.sin(5 * phase);
      samples[i] = 0.5 * tone * swell * end;
    }
    return samples;
  };
