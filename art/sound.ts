import type { Samples } from './recipes';

/** Samples per second: plenty for short game sounds, and half the size of a music file's. */
export const RATE = 22050;

export interface Note {
  /** Pitch in hertz; a second one glides there. */
  pitch: number | [from: number, to: number];
  /** Start and length in seconds. */
  at?: number;
  seconds: number;
  volume?: number;
  wave?: keyof typeof waves;
  /** Seconds until full volume. A short one clicks, a long one breathes. */
  attack?: number;
}

const waves = {
  /** Soft and round: clicks, drops. */
  sine: (phase: number) => Math.sin(phase * 2 * Math.PI),
  /** Like a small glass bell: coins, stars. */
  bell: (phase: number) =>
    0.62 * Math.sin(phase * 2 * Math.PI) +
    0.26 * Math.sin(phase * 2.76 * 2 * Math.PI) +
    0.12 * Math.sin(phase * 5.4 * 2 * Math.PI),
  /** Like a wooden bar: taps, melodies. */
  marimba: (phase: number) => 0.8 * Math.sin(phase * 2 * Math.PI) + 0.2 * Math.sin(phase * 8 * Math.PI),
  /** Air, dust, leaves. The pitch is how often it changes. */
  noise: (phase: number) =>
    noise(Math.floor(phase)) * (1 - (phase % 1)) + noise(Math.floor(phase) + 1) * (phase % 1),
};

/** The same "random" value between -1 and 1 for the same number, so that sounds come out alike each time. */
function noise(n: number): number {
  const value = Math.sin(n * 127.1 + 11.7) * 43758.5453;
  return (value - Math.floor(value)) * 2 - 1;
}

/** Plays notes together. Each rings out, and the sum never clips. */
export function sound(...notes: Note[]): Samples {
  const length = Math.max(...notes.map((note) => (note.at ?? 0) + note.seconds));
  const samples = new Float32Array(Math.ceil(length * RATE));
  for (const { pitch, at = 0, seconds, volume = 0.5, wave = 'sine', attack = 0.004 } of notes) {
    const [from, to] = typeof pitch === 'number' ? [pitch, pitch] : pitch;
    const start = Math.round(at * RATE);
    let phase = 0;
    for (let i = 0; i < seconds * RATE && start + i < samples.length; i++) {
      const time = i / RATE;
      const share = time / seconds;
      const loudness = Math.min(1, time / attack) * (1 - share) * Math.exp(-3 * share);
      phase += (from * (to / from) ** share) / RATE;
      samples[start + i]! += waves[wave](phase) * loudness * volume;
    }
  }
  const peak = samples.reduce((most, value) => Math.max(most, Math.abs(value)), 0);
  return peak > 0.95 ? samples.map((value) => (value * 0.95) / peak) : samples;
}

/** Notes one after the other, `step` seconds apart; a pitch of 0 is a rest. */
export const run = (pitches: number[], step: number, like: Omit<Note, 'pitch'>): Note[] =>
  pitches.flatMap((pitch, i) => (pitch ? [{ ...like, pitch, at: (like.at ?? 0) + i * step }] : []));

/** A loop of this length: what rings on past its end is heard at its start, so it has no seam. */
export function loop(seconds: number, ...notes: Note[]): Samples {
  const looped = new Float32Array(Math.round(seconds * RATE));
  sound(...notes).forEach((value, i) => {
    looped[i % looped.length]! += value;
  });
  return looped.map((value) => Math.max(-1, Math.min(1, value)));
}
