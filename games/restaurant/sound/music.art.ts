/*
 * Composes the restaurant's background tune as data, which music() turns into samples. Sections
 * hold chords and melodies in bars parted by "|" or a line break, with eight places to a melody
 * bar, so a tune needs as many bars as its chords: the verse has eight of each. Band members
 * follow a line of the section or repeat a figure of their own. The form then lists the sections
 * in playing order with the members heard in each, 36 bars in all, and its words must match the
 * keys of sections and band.
 */
import { blown, drum, plucked, struck } from '#art/instruments';
import { music, ROOM_MUSIC, type Tune } from '#art/music';
import { soundsIn } from '#art/recipes';

/** A stroll along the seaside stalls: marimba and a small guitar, later a whistling cook. */
const seaside: Tune = {
  tempo: 112,
  swing: 0.16,
  sections: {
    start: { chords: 'C | G' },
    verse: {
      chords: 'C | Am | F | G | C | Am | F G | C',
      tune: `
        E5 .  G5 E5 .  C5 D5 E5 | A5 .  .  G5 E5 .  C5 .
        F5 .  A5 F5 .  C6 A5 G5 | D5 .  .  E5 D5 .  G4 .
        E5 .  G5 E5 .  C5 D5 E5 | A5 .  C6 A5 .  G5 E5 C5
        A5 .  G5 F5 D5 .  E5 D5 | C5 .  .  G4 C5 .  .  .`,
      answer: `
        .  .  .  .  .  .  .  .  | .  .  .  .  .  E6 D6 C6
        .  .  .  .  .  .  .  .  | .  .  .  .  .  B5 D6 G6
        .  .  .  .  .  .  .  .  | .  .  .  .  .  .  .  .
        .  .  .  .  .  .  .  .  | .  .  E6 .  G6 .  C6 .`,
    },
    // Out on the pier, where the wind is.
    pier: {
      chords: 'F | C | F | Em | Am | Dm | G | G',
      tune: `
        A5 -  C6 A5 -  F5 G5 A5 | G5 -  -  E5 -  -  C5 .
        A5 -  C6 A5 -  F5 G5 A5 | B5 -  -  G5 -  -  -  .
        C6 -  B5 A5 -  E5 A5 B5 | A5 -  G5 F5 -  D5 F5 A5
        B5 -  A5 G5 -  D5 G5 A5 | B5 -  -  -  G5 -  -  .`,
    },
    rush: {
      chords: 'C | Am | F | G | C | Am | F G | C',
      tune: `
        E5 G5 C6 G5 E5 C5 D5 E5 | A5 E5 A5 G5 E5 D5 C5 E5
        F5 A5 C6 A5 F5 C6 A5 G5 | D5 G5 B5 G5 D5 E5 D5 B4
        E5 G5 C6 E6 .  C6 G5 E5 | A5 C6 E6 C6 A5 G5 E5 C5
        A5 C6 A5 F5 B5 G5 F5 D5 | C5 E5 G5 C6 .  G5 C6 .`,
    },
    closing: {
      chords: 'F G | C',
      tune: 'A5 .  G5 F5 D5 .  E5 D5 | C5 .  G4 .  C5 .  .  .',
    },
  },
  band: {
    marimba: { instrument: struck({ wave: 'marimba', seconds: 0.9 }), volume: 0.42, line: 'tune' },
    thirds: { instrument: struck({ wave: 'marimba', seconds: 0.7 }), volume: 0.2, line: 'tune', shift: -2 },
    whistle: { instrument: blown({ reed: 0 }), volume: 0.2, line: 'tune' },
    bells: { instrument: struck({ wave: 'bell', seconds: 0.8 }), volume: 0.1, line: 'answer' },
    guitar: {
      instrument: plucked({ rings: 0.5, soft: 0.3 }),
      volume: 0.2,
      figure: '. . x . . . x x',
    },
    bass: {
      instrument: plucked({ rings: 0.9, soft: 0.5 }),
      volume: 0.5,
      figure: '1 . . 1 5 . 5 .',
      octave: 2,
    },
    shaker: {
      instrument: drum({ pitch: 11000, seconds: 0.09, wave: 'noise', attack: 0.02 }),
      volume: 0.45,
      figure: '1 . 1 1',
    },
    woodblock: {
      instrument: drum({ pitch: [900, 780], seconds: 0.08, wave: 'marimba' }),
      volume: 0.42,
      figure: '. . 1 . . . 1 . . . 1 . . 1 1 .',
    },
  },
  form: [
    ['start', 'guitar shaker'],
    ['verse', 'marimba bass guitar'],
    ['verse', 'marimba thirds bells bass guitar shaker'],
    ['pier', 'whistle bass guitar shaker'],
    ['rush', 'marimba bass guitar shaker woodblock'],
    ['closing', 'marimba thirds whistle bass guitar shaker'],
  ],
};

/**
 * The key and folder together make up RESTAURANT_BGM_PATH, so renaming either one here leaves the
 * service asking for a track that this recipe no longer provides. The tune is wrapped in a
 * function, so its samples are worked out when that function is called.
 */
export const sounds = soundsIn('restaurant/audio', ROOM_MUSIC, { bgm_haibin: () => music(seaside) });
