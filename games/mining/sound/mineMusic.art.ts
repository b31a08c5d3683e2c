/*
 * Writes the music of the mine as data and offers it as a sound. The form lists the sections in
 * playing order with the parts that join in; the verse comes twice, the second time with thirds
 * and strings added. Parts with a line read it from the current section, so farHorn, which needs
 * an 'answer', appears only in 'gold', and 'descent', which has chords alone, gets only parts with
 * figures. A bar of a tune has eight steps; the pickaxe's figure has sixteen and so takes two bars
 * to come round, with its double blow at the end of the second.
 */
import { blown, drum, plucked, struck } from '#art/instruments';
import { music, ROOM_MUSIC, type Tune } from '#art/music';
import { soundsIn } from '#art/recipes';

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
 * The key has to match the end of TRACKS.mine in MiningBgm, which plays this track while the phase
 * is Digging or LayerResult. Since the value is a function, loading the module doesn't compose
 * anything yet. The form adds up to 42 bars: 4, 8, 8, 8, 4, 8 and 2.
 */
export const sounds = soundsIn('mining/audio', ROOM_MUSIC, { bgm_siwanggu: () => music(mine) });
