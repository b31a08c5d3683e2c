/*
 * Writes the camp music as data and offers it as a sound. The form puts the sections in order and
 * names, for each, the parts of the band that play. A part follows either a written line of the
 * section or a figure of its own, so a section may only call on parts whose line it has: 'tuning'
 * has no tune and gets just the picking, and farOrgan, which follows 'answer', joins only in
 * 'round'. Each bar of a tune has eight steps, as has each figure, and a tune needs as many bars
 * as its chords.
 */
import { blown, drum, plucked } from '#art/instruments';
import { music, ROOM_MUSIC, type Tune } from '#art/music';
import { soundsIn } from '#art/recipes';

/** Evening at the camp: somebody picks a guitar, somebody else has brought a mouth organ. */
const camp: Tune = {
  tempo: 100,
  swing: 0.1,
  sections: {
    tuning: { chords: 'C | G' },
    verse: {
      chords: 'C | Am | G Am | G | C | Am | F G | C',
      tune: `
        G4 C5 E5 -  G5 -  E5 G5 | A5 -  G5 E5 C5 -  -  .
        D5 E5 G5 -  A5 G5 E5 C5 | D5 -  E5 C5 D5 -  -  .
        G4 C5 E5 -  G5 -  E5 G5 | C6 -  A5 G5 E5 -  C5 .
        C5 -  D5 E5 D5 -  B4 D5 | C5 -  -  -  -  -  .  .`,
    },
    stars: {
      chords: 'Am | Em | F | C | Am | C | Dm | G',
      tune: `
        E5 -  E5 D5 E5 -  A5 -  | G5 -  -  E5 -  -  -  .
        F5 -  F5 E5 F5 -  A5 -  | G5 -  -  -  -  -  .  .
        E5 -  E5 D5 E5 -  A5 B5 | C6 -  -  G5 -  -  E5 .
        F5 -  E5 D5 F5 -  A5 -  | G5 -  -  -  -  -  .  .`,
    },
    // Everybody joins in.
    round: {
      chords: 'C | Am | G Am | G | C | Am | F G | C',
      tune: `
        G4 C5 E5 G5 C6 G5 E5 G5 | A5 C6 G5 E5 C5 E5 A4 C5
        D5 E5 G5 A5 C6 A5 G5 E5 | D5 G5 B5 G5 D5 B4 D5 F5
        E5 C5 E5 G5 C6 G5 E5 G5 | C6 E6 C6 A5 E5 G5 E5 C5
        F5 A5 C6 A5 B5 G5 D5 B4 | C5 E5 G5 E5 C6 -  .  .`,
      answer: `
        E5 -  -  -  G5 -  -  -  | E5 -  -  -  C5 -  -  .
        D5 -  -  -  A5 -  -  -  | G5 -  -  -  -  -  -  .
        G5 -  -  -  E5 -  -  -  | A5 -  -  -  E5 -  -  .
        F5 -  -  -  D5 -  -  -  | E5 -  -  -  -  -  .  .`,
    },
    embers: {
      chords: 'F G | C',
      tune: 'C5 -  D5 E5 D5 -  B4 D5 | C5 -  -  -  -  -  .  .',
    },
  },
  band: {
    guitar: { instrument: plucked({ rings: 1.6, soft: 0.28 }), volume: 0.5, line: 'tune' },
    picking: {
      instrument: plucked({ rings: 1.4, soft: 0.42 }),
      volume: 0.32,
      figure: '1 5 10 5 8 5 10 5',
      octave: 3,
    },
    organ: { instrument: blown({ reed: 0.7 }), volume: 0.13, line: 'tune' },
    farOrgan: { instrument: blown({ reed: 0.7 }), volume: 0.07, line: 'answer' },
    bass: {
      instrument: plucked({ rings: 1.4, soft: 0.5 }),
      volume: 0.4,
      figure: '1 . . . 5 . . .',
      octave: 2,
    },
    knock: {
      instrument: drum({ pitch: [520, 430], seconds: 0.09, wave: 'marimba' }),
      volume: 0.5,
      figure: '. . 1 . . . 1 .',
    },
  },
  form: [
    ['tuning', 'picking'],
    ['verse', 'guitar picking'],
    ['stars', 'organ picking bass'],
    ['round', 'guitar farOrgan picking bass knock'],
    ['embers', 'guitar organ picking bass'],
  ],
};

/**
 * The folder and this key together make the path that MiningBgm holds as TRACKS.room, so they have
 * to change together. The function puts off composing until somebody asks for the sound.
 */
export const sounds = soundsIn('mining/audio', ROOM_MUSIC, { bgm_jinhaihu: () => music(camp) });
