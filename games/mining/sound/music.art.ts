/*
 * Holds both pieces of background music, the camp's and the mine's, as data and offers them under
 * their sound names. Each tune has sections with chords and written lines, a band whose parts
 * follow a line or repeat a figure, and a form that says which parts play in which section. These
 * refer to each other by name: a word in the form must be a key of the band, and a part's line
 * must exist in the section it plays in. Bars are parted by '|', and a tune has as many of them as
 * its section has chord bars.
 */
import { blown, drum, plucked, struck } from '#art/instruments';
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

/** Down the mine: a work song in the minor to the beat of pickaxes, which finds the vein in the end. */
const mine: Tune = {
  tempo: 136,
  sections: {
    descent: { chords: 'Am | Am | F | E' },
    verse: {
      chords: 'Am | C | Dm | Em | Am | F | G | Am',
      tune: `
        A4 .  C5 D5 E5 .  E5 G5 | E5 D5 C5 D5 E5 -  -  .
        A5 .  G5 E5 F5 .  E5 D5 | E5 D5 B4 D5 E5 -  -  .
        A4 .  C5 D5 E5 .  E5 G5 | A5 G5 A5 C6 A5 -  -  .
        G5 .  D5 G5 B5 .  A5 G5 | A5 -  -  E5 A4 -  -  .`,
    },
    vein: {
      chords: 'F | G | Am | Am | F | G | E | E',
      tune: `
        A5 -  -  F5 C6 -  -  A5 | B5 -  -  G5 D6 -  -  B5
        C6 -  B5 A5 E5 -  -  -  | E5 .  A5 .  C6 .  B5 A5
        A5 -  -  F5 C6 -  -  A5 | B5 -  -  G5 D6 -  -  B5
        E6 -  D6 B5 G#5 -  -  - | B4 .  E5 .  G#5 .  B5 .`,
    },
    dark: {
      chords: 'Am | Am | F | E',
      tune: `
        A4 .  .  .  .  .  E5 D#5 | E5 .  .  .  .  .  .  .
        A4 .  .  .  .  .  F5 E5  | G#4 .  .  .  .  .  .  .`,
    },
    gold: {
      chords: 'Am | C | Dm | Em | Am | F | G | Am',
      tune: `
        A5 E5 C5 D5 E5 A5 E5 G5 | E5 G5 C6 G5 E5 D5 C5 E5
        A5 F5 D5 F5 A5 D6 A5 F5 | G5 E5 B4 E5 G5 B5 G5 E5
        A5 E5 C5 D5 E5 A5 E5 G5 | A5 C6 F5 A5 C6 A5 F5 C6
        B5 G5 D5 G5 B5 D6 B5 G5 | A5 E5 A5 C6 A5 -  -  .`,
      answer: `
        A4 -  -  -  E5 -  -  -  | G5 -  -  -  E5 -  -  .
        F5 -  -  -  A5 -  -  -  | G5 -  -  -  E5 -  -  .
        A4 -  -  -  E5 -  -  -  | A5 -  -  -  C6 -  -  .
        B5 -  -  -  G5 -  -  -  | A5 -  -  -  -  -  -  .`,
    },
    daylight: {
      chords: 'F G | Am',
      tune: 'A5 .  C6 .  B5 .  G5 .  | A5 .  E5 .  A4 .  .  .',
    },
  },
  band: {
    marimba: { instrument: struck({ wave: 'marimba', seconds: 0.6 }), volume: 0.42, line: 'tune' },
    thirds: { instrument: struck({ wave: 'marimba', seconds: 0.5 }), volume: 0.2, line: 'tune', shift: -2 },
    horn: { instrument: blown({ reed: 0.45 }), volume: 0.17, line: 'tune' },
    farHorn: { instrument: blown({ reed: 0.45 }), volume: 0.1, line: 'answer' },
    strings: {
      instrument: plucked({ rings: 0.45, soft: 0.35 }),
      volume: 0.2,
      figure: '1 1 8 1 5 1 8 1',
      octave: 3,
    },
    bass: {
      instrument: plucked({ rings: 0.8, soft: 0.5 }),
      volume: 0.5,
      figure: '1 . 5 . 1 . 5 1',
      octave: 2,
    },
    pickaxe: {
      instrument: drum(
        { pitch: 1760, seconds: 0.16, wave: 'bell', volume: 0.5 },
        { pitch: 7000, seconds: 0.03, wave: 'noise', volume: 0.4 },
      ),
      volume: 0.33,
      figure: '. . 1 . . . 1 . . . 1 . . . 1 1',
    },
    drum: {
      instrument: drum(
        { pitch: [190, 80], seconds: 0.2, volume: 0.8 },
        { pitch: 1400, seconds: 0.05, wave: 'noise', volume: 0.25 },
      ),
      volume: 0.6,
      figure: '1 . . 1 . . 1 .',
    },
  },
  form: [
    ['descent', 'bass pickaxe'],
    ['verse', 'marimba bass pickaxe'],
    ['verse', 'marimba thirds bass strings pickaxe'],
    ['vein', 'horn strings bass drum'],
    ['dark', 'marimba pickaxe'],
    ['gold', 'marimba farHorn strings bass drum pickaxe'],
    ['daylight', 'marimba horn bass drum'],
  ],
};

/**
 * Both entries share the folder and the ROOM_MUSIC settings. With the folder in front, the keys
 * are the paths in MiningBgm's TRACKS, so a renamed key needs the same change there. Each value is
 * a function, which leaves the composing until it is called.
 */
export const sounds = soundsIn('mining/audio', ROOM_MUSIC, {
  // The track for all but the mine. It grows and dies down through its form: picking alone for 2
  // bars, then verse, stars and round with 8 bars each, and 2 bars of embers, 28 in all. The round
  // is the fullest, with farOrgan playing the 'answer' against the guitar's tune; no other section
  // has that line, so farOrgan can't be moved without writing one.
  bgm_jinhaihu: () => music(camp),
  // The track for digging and for a layer's result. Its seven entries in the form use six
  // sections, as the verse is repeated with more parts. The thirds read the same tune as the
  // marimba with a shift of -2 and at about half its volume, so a change to the tune reaches both.
  // The 'dark' section drops to marimba and pickaxe before 'gold' brings in the largest band of
  // the piece.
  bgm_siwanggu: () => music(mine),
});
