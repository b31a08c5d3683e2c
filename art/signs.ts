/*
 * Turns a name into the path data of a small drawing and returns that drawing as shapes, in white
 * over a deep outline. The table's keys are also the type of the names, so a new entry can be used
 * at once by `sign` and its callers.
 */
import { colour, type Tone, tone } from './colours';
import type { Shapes } from './recipes';
import { path, stroke } from './shapes';

interface Form {
  solid: string;
  lines?: string;
}

/** What each sign is made of, in a box of 40 units around (0, 0): thick lines, or thin ones with a filled form. */
const forms = {
  cross: 'M-11 -11 L11 11 M11 -11 L-11 11',
  tick: 'M-13 1 L-4 10 L13 -9',
  plus: 'M-13 0 H13 M0 -13 V13',
  minus: 'M-13 0 H13',
  left: 'M6 -13 L-7 0 L6 13',
  right: 'M-6 -13 L7 0 L-6 13',
  back: 'M13 0 H-12 M-3 -11 L-13 0 L-3 11',
  question: 'M-8 -7 Q-7 -14 0 -14 Q9 -14 9 -6 Q9 -1 0 3 V4 M0 13 V13.1',
  more: 'M-12 0 V0.1 M0 0 V0.1 M12 0 V0.1',
  refresh: 'M12 -4 A13 13 0 1 0 12 6 M13 -14 V-4 H3',
  search: 'M-3 -13 A10 10 0 1 0 -2.9 -13 M5 5 L13 13',
  home: { solid: 'M0 -16 L17 0 H12 V14 H4 V4 H-4 V14 H-12 V0 H-17Z' },
  chat: {
    solid: 'M-12 -14 H12 Q16 -14 16 -10 V4 Q16 8 12 8 H1 L-9 15 V8 H-12 Q-16 8 -16 4 V-10 Q-16 -14 -12 -14Z',
  },
  pencil: { solid: 'M-14 14 L-11 3 L6 -14 L14 -6 L-3 11Z' },
  sound: { solid: 'M-17 -5 H-10 L-2 -12 V12 L-10 5 H-17Z', lines: 'M5 -5 Q9 0 5 5 M11 -11 Q19 0 11 11' },
  soundOff: { solid: 'M-17 -5 H-10 L-2 -12 V12 L-10 5 H-17Z', lines: 'M6 -5 L16 5 M16 -5 L6 5' },
  mic: {
    solid: 'M0 -16 A6 6 0 0 1 6 -10 V-3 A6 6 0 0 1 -6 -3 V-10 A6 6 0 0 1 0 -16Z',
    lines: 'M-13 -3 Q-12 10 0 10 Q12 10 13 -3 M0 10 V16',
  },
  micOff: {
    solid: 'M0 -16 A6 6 0 0 1 6 -10 V-3 A6 6 0 0 1 -6 -3 V-10 A6 6 0 0 1 0 -16Z',
    lines: 'M-13 -3 Q-12 10 0 10 Q12 10 13 -3 M0 10 V16 M-16 -14 L16 14',
  },
  people: {
    solid:
      'M-6 -15 A6 6 0 1 1 -6.1 -15Z M-17 14 Q-17 1 -6 1 Q5 1 5 14Z M10 -12 A5 5 0 1 1 9.9 -12Z M10 14 V8 Q9 4 7 2 Q18 0 18 14Z',
  },
  share: { solid: 'M2 -15 L17 -3 L2 9 V2 Q-10 1 -16 11 Q-15 -8 2 -9Z' },
} satisfies Record<string, string | Form>;

export type SignName = keyof typeof forms;

/** A white sign, outlined in the deep colour of what it stands on. */
export function sign(name: SignName, of: Tone = tone.wood): Shapes {
  // The wide type is needed to read `lines` below, since the inferred type of some entries has no
  // such property.
  const form: string | Form = forms[name];
  // The same line twice, the wide one first: 13 under 7 leaves 3 units of outline on either side.
  if (typeof form === 'string') return stroke(form, of[2], 13) + stroke(form, colour.white, 7);
  const { solid, lines = '' } = form;
  // Both deep layers come before the white ones, or the outline of the lines would cut into the
  // white form. A border lies half outside its edge, so 8 under 2 shows 4 - 1 = 3 units of
  // outline.
  return (
    path(solid, of[2], [of[2], 8]) +
    stroke(lines, of[2], 10) +
    path(solid, colour.white, [colour.white, 2]) +
    stroke(lines, colour.white, 4.5)
  );
}
