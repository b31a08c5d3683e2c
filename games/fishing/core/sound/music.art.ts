/*
 * Writes the room's music as data: sections hold chords and lines of notes, the band gives each
 * part its instrument and volume, and form sets the order of the sections and who plays in them. A
 * part with a line reads the field of that name in the section being played; a part with a figure
 * has a pattern for the section's chords instead. Within a section, chords and lines must span the
 * same number of bars, and a bar of a line has eight columns.
 */
import { blown, plucked, struck } from '#art/instruments';
import { music, ROOM_MUSIC, type Tune } from '#art/music';
import { soundsIn } from '#art/recipes';

/** Morning on the lake: a zither that takes its time, and a flute from the other shore. */
const pond: Tune = {
  tempo: 80,
  sections: {
    mist: { chords: 'C | Am' },
    verse: {
      chords: 'C | Am | Dm | G | C | Am | Dm G | C',
      tune: `
        E5 -  G5 A5 G5 -  E5 D5 | C5 -  D5 E5 A4 -  -  .
        D5 -  E5 G5 A5 C6 A5 G5 | E5 -  D5 E5 D5 -  -  .
        E5 -  G5 A5 C6 -  A5 G5 | A5 -  G5 E5 C5 -  D5 E5
        D5 -  E5 D5 G4 -  A4 D5 | C5 -  -  -  -  -  .  .`,
    },
    shore: {
      chords: 'Am | Em | F | C | Am | Em | Dm | G',
      tune: `
        A5 -  -  G5 A5 C6 -  A5 | G5 -  -  E5 G5 -  -  .
        A5 -  C6 -  D6 -  C6 A5 | G5 -  A5 G5 E5 -  -  .
        C6 -  -  A5 C6 D6 -  C6 | G5 -  E5 G5 B5 -  G5 E5
        D5 -  E5 G5 A5 -  G5 E5 | D5 -  -  -  -  -  .  .`,
      drops: `
        .  .  .  .  .  .  .  .  | .  .  .  .  .  .  E6 G6
        .  .  .  .  .  .  .  .  | .  .  .  .  .  .  G6 C7
        .  .  .  .  .  .  .  .  | .  .  .  .  .  .  G6 E6
        .  .  .  .  .  .  .  .  | .  .  .  G5 A5 D6 G6 A6`,
    },
    // The verse again, with the ripples of the water in it.
    ripples: {
      chords: 'C | Am | Dm | G | C | Am | Dm G | C',
      tune: `
        E5 G5 C6 A5 G5 C5 E5 D5 | C5 E5 D5 E5 A4 C5 E5 A5
        D5 A4 E5 G5 A5 C6 A5 G5 | E5 G5 D5 E5 D5 G4 A4 D5
        E5 G5 C6 D6 C6 G5 A5 G5 | A5 C6 G5 E5 C5 A4 D5 E5
        D5 A5 E5 D5 G4 D5 A4 D5 | C5 -  -  G5 -  -  C6 -`,
      answer: `
        G5 -  -  -  -  -  -  .  | E5 -  -  -  -  -  -  .
        D5 -  -  -  A5 -  -  -  | G5 -  -  -  -  -  -  .
        G5 -  -  -  E5 -  -  -  | C6 -  -  -  A5 -  -  .
        A5 -  -  -  G5 -  D5 -  | E5 -  -  -  -  -  -  .`,
    },
    evening: {
      chords: 'F C | C',
      tune: 'A5 -  G5 -  E5 -  D5 - | C5 -  -  -  -  -  -  -',
    },
  },
  band: {
    zither: { instrument: plucked({ rings: 2.6, soft: 0.22 }), volume: 0.5, line: 'tune' },
    harp: {
      instrument: plucked({ rings: 2.2, soft: 0.45 }),
      volume: 0.36,
      figure: '1 . 5 . 8 . 5 .',
      octave: 3,
    },
    waves: {
      instrument: plucked({ rings: 2.2, soft: 0.45 }),
      volume: 0.28,
      figure: '1 5 8 10 8 5 3 5',
      octave: 3,
    },
    flute: { instrument: blown({ reed: 0 }), volume: 0.22, line: 'tune' },
    farFlute: { instrument: blown({ reed: 0 }), volume: 0.12, line: 'answer' },
    drops: { instrument: struck({ wave: 'bell', seconds: 1.4 }), volume: 0.09, line: 'drops' },
  },
  form: [
    ['mist', 'harp'],
    ['verse', 'zither harp'],
    ['shore', 'flute waves drops'],
    ['ripples', 'zither harp farFlute'],
    ['evening', 'zither flute harp'],
  ],
};

/**
 * Each player in the form finds its line in its section: farFlute reads answer, which only ripples
 * has, and drops reads the drops of shore. Zither and flute both read tune, so in evening they
 * share one melody. The recipe is a function, so the music is made only when it is called.
 */
export const sounds = soundsIn('fishing/audio', ROOM_MUSIC, { bgm_xihu: () => music(pond) });
