/*
 * Plays a one-section tune through `music` with an instrument that writes down what it is asked
 * for. The tests read those notes, or the complaint thrown, and ignore the samples that come back.
 */
import { describe, expect, test } from 'vitest';
import { music, type Player, type Tune } from './music';

/** What a player strikes in the tune's only section, as "A4 2": each pitch by the piano's key, with its seconds. */
function struckBy(
  player: Partial<Player>,
  section: Tune['sections'][string],
  form = 'only: somebody',
): string[] {
  // `music` keeps a player's samples by pitch and length, so a note struck again just alike would
  // stand here only once.
  const notes: string[] = [];
  const instrument = (pitch: number, seconds: number) => {
    // 440 hertz gives 0 + 57 = 57: the remainder by 12 is 9, "A", and the octave is 4.
    const key = Math.round(12 * Math.log2(pitch / 440)) + 57;
    notes.push(`${'C C# D D# E F F# G G# A A# B'.split(' ')[key % 12]}${Math.floor(key / 12)} ${seconds}`);
    return new Float32Array(1);
  };
  const [name = '', players = ''] = form.split(': ');
  // At this tempo an eighth lasts 30 / 30 = 1 second, so the noted seconds equal eighths.
  music({
    tempo: 30,
    sections: { only: section },
    band: { somebody: { instrument, volume: 1, ...player } },
    form: [[name, players]],
  });
  return notes;
}

describe('a band plays', () => {
  const tune = 'A4 -  . G#5 C5 -  -  .';

  // Shifted by -2, "G#5" turns into "E5", since a sharp counts only in an unshifted line.
  test.each<[string, Partial<Player>, string[]]>([
    ['a line', { line: 'tune' }, ['A4 2', 'G#5 1', 'C5 3']],
    ['a third below it', { line: 'tune', shift: -2 }, ['F4 2', 'E5 1', 'A4 3']],
    [
      'a figure over the chords',
      { figure: '1 . 3 8', octave: 3 },
      ['A3 1', 'C4 1', 'A4 1', 'G3 1', 'B3 1', 'G4 1'],
    ],
    ['whole chords', { figure: 'x . . . . . . .' }, ['A4 1', 'C5 1', 'E5 1']],
  ])('%s', (_, player, notes) => {
    expect(struckBy(player, { chords: 'Am G', tune })).toEqual(notes);
  });
});

// The last two tunes can be empty: section and player are looked up before a line is read.
test.each([
  ['A4 - B4', 'only: somebody', 'The bar "A4 - B4" has 3 eighths'],
  ['H4 - - - - - - -', 'only: somebody', '"H4" is no note'],
  ['A4 - - - - - - - | B4 - - - - - - -', 'only: somebody', 'The line "tune" has 2 bars, its chords 1'],
  ['', 'other: somebody', 'no section "other"'],
  ['', 'only: nobody', 'Nobody in the band is "nobody"'],
])('a slip in the score is named: "%s", %s', (tune, form, complaint) => {
  expect(() => struckBy({ line: 'tune' }, { chords: 'C', tune }, form)).toThrow(complaint);
});
