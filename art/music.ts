import type { Instrument } from './instruments';
import type { Samples } from './recipes';
import { RATE } from './sound';

/** A piece of music. Lines are written in eighths, eight to a bar; "|" or a new line stands between bars. */
export interface Tune {
  /** Quarters a minute. */
  tempo: number;
  /** How much later every second eighth comes, as a share of one: 0.33 for a full swing. */
  swing?: number;
  /**
   * `chords` has one or two chords for each bar: "C | Dm G". Any other line is a melody: a note such as "A4" or "G#5",
   * "-" while it lasts, "." for a rest.
   */
  sections: Record<string, { chords: string } & Record<string, string>>;
  band: Record<string, Player>;
  /** From the beginning to the end: a section, and who plays in it. */
  form: [section: string, players: string][];
}

export interface Player {
  instrument: Instrument;
  volume: number;
  /** The section's line that it plays, */
  line?: string;
  /** or what it makes of the chords, over and over: "1", "3", "5", "8" and "10" are the chord's tones, "x" is all. */
  figure?: string;
  /** The octave of a figure's "1". */
  octave?: number;
  /** Steps of the scale by which it plays above the line, such as -2 for a third below. */
  shift?: number;
}

/** How the voice rooms play their music. */
export const ROOM_MUSIC = { kind: 'music', volume: 0.576 } as const;

const BAR = 8;
/** Seconds of silence into which the last notes fade. Played over and over, a tune breathes here, which hides the gap. */
const REST = 1.6;
const SEMITONES = [0, 2, 4, 5, 7, 9, 11];

/** The pitch of a step of the C major scale, counted from C0, and so many semitones above it. */
function hertz(step: number, semitones = 0): number {
  const key = 12 * Math.floor(step / 7) + SEMITONES[((step % 7) + 7) % 7]! + semitones;
  return 440 * 2 ** ((key - 57) / 12);
}

const stepOf = (letter: string) => 'CDEFGAB'.indexOf(letter);

function pitchOf(note: string, shift: number): number {
  const [, letter, sharp, octave] = /^([A-G])(#?)(\d)$/.exec(note) ?? [];
  if (!letter) throw new Error(`"${note}" is no note`);
  return hertz(stepOf(letter) + 7 * Number(octave) + shift, sharp && !shift ? 1 : 0);
}

/** The pitch of one of a chord's tones, counted like an interval. */
function toneOf(chord: string, tone: number, octave: number): number {
  const [, letter, minor] = /^([A-G])(m?)$/.exec(chord) ?? [];
  const above = new Map([
    [1, 0],
    [3, minor ? 3 : 4],
    [5, 7],
    [8, 12],
    [10, minor ? 15 : 16],
  ]).get(tone);
  if (!letter || above === undefined) throw new Error(`The chord "${chord}" has no tone "${tone}"`);
  return hertz(stepOf(letter) + 7 * octave, above);
}

const words = (text: string) => text.trim().split(/\s+/);
const barsOf = (line: string) => line.split(/[|\n]/).filter((bar) => bar.trim());

/** A line's eighths, after a look at its bars. */
function eighths(line: string): string[] {
  return barsOf(line).flatMap((bar) => {
    const notes = words(bar);
    if (notes.length !== BAR) throw new Error(`The bar "${bar.trim()}" has ${notes.length} eighths`);
    return notes;
  });
}

interface Sounding {
  player: Player;
  pitch: number;
  /** In eighths from the beginning. */
  at: number;
  length: number;
}

/** What one player plays in one section. */
function partOf(player: Player, section: Tune['sections'][string]): Sounding[] {
  const { line, figure = '', octave = 4, shift = 0 } = player;
  if (line !== undefined) {
    const notes = eighths(section[line] ?? '');
    const length = barsOf(section.chords).length * BAR;
    if (notes.length !== length)
      throw new Error(`The line "${line}" has ${notes.length / BAR} bars, its chords ${length / BAR}`);
    return notes.flatMap((note, at) => {
      if (note === '-' || note === '.') return [];
      const end = notes.findIndex((next, i) => i > at && next !== '-');
      return { player, pitch: pitchOf(note, shift), at, length: (end < 0 ? notes.length : end) - at };
    });
  }
  const steps = words(figure);
  return barsOf(section.chords).flatMap((bar, number) => {
    const chords = words(bar);
    return Array.from({ length: BAR }, (_, i) => {
      const chord = chords[Math.floor((i * chords.length) / BAR)]!;
      const at = number * BAR + i;
      const step = steps[at % steps.length]!;
      const tones = step === '.' ? [] : step === 'x' ? [1, 3, 5] : [Number(step)];
      // A hand takes a moment to cross the strings.
      return tones.map((tone, string) => ({
        player,
        pitch: toneOf(chord, tone, octave),
        at: at + 0.05 * string,
        length: 1,
      }));
    }).flat();
  });
}

/** Plays a tune from beginning to end. */
export function music({ tempo, swing = 0, sections, band, form }: Tune): Samples {
  const eighth = 30 / tempo;
  let bars = 0;
  const score = form.flatMap(([name, players]) => {
    const section = sections[name];
    if (!section) throw new Error(`There is no section "${name}"`);
    const start = bars * BAR;
    bars += barsOf(section.chords).length;
    return words(players).flatMap((who) => {
      const player = band[who];
      if (!player) throw new Error(`Nobody in the band is "${who}"`);
      return partOf(player, section).map((note) => ({ ...note, at: start + note.at }));
    });
  });

  const mix = new Float32Array(Math.round((bars * BAR * eighth + REST) * RATE));
  const played = new Map<Player, Map<string, Samples>>();
  for (const { player, pitch, at, length } of score) {
    const known = played.get(player) ?? new Map<string, Samples>();
    played.set(player, known);
    const key = `${pitch} ${length}`;
    const samples = known.get(key) ?? player.instrument(pitch, length * eighth);
    known.set(key, samples);
    const isLate = Math.floor(at) % 2;
    // The first and the middle of a bar weigh most.
    const weight = isLate ? 0.78 : at % 4 < 1 ? 1 : 0.88;
    // Nobody plays like a clock, nor each note alike.
    const slip = Math.sin(12.9 * at + pitch);
    const start = Math.round(((at + isLate * swing) * eighth + 0.006 * (1 + slip)) * RATE);
    const volume = player.volume * weight * (1 + 0.08 * slip);
    const end = Math.min(samples.length, mix.length - start);
    for (let i = 0; i < end; i++) mix[start + i]! += samples[i]! * volume;
  }
  return faded(inRoom(mix));
}

/** Adds the echo of a small hall: loops of unlike length, each duller at every turn. */
function inRoom(dry: Samples): Samples {
  const wet = dry.slice();
  for (const length of [743, 829, 967, 1103]) {
    const echo = new Float32Array(length);
    let dull = 0;
    for (let i = 0; i < dry.length; i++) {
      const back = echo[i % length]!;
      dull = 0.6 * back + 0.4 * dull;
      echo[i % length] = dry[i]! + 0.78 * dull;
      wet[i]! += 0.07 * back;
    }
  }
  return wet;
}

function faded(samples: Samples): Samples {
  const length = 1.2 * RATE;
  // The very last moment is still, whatever the encoder makes of the end.
  const end = samples.length - 0.1 * RATE;
  return samples.map((value, i) => value * Math.max(0, Math.min(1, (end - i) / length)));
}
