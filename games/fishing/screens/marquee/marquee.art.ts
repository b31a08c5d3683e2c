/*
 * Draws the marquee's art as recipes keyed by picture path: for each colour one banner background
 * and twelve glyphs, the two signs and the ten digits, 65 pictures in all. The glyph keys are the
 * names that glyphsOf yields, so a damage of -25 is spelled by minus, 2 and 5.
 */
import { clear, colour, mix, type Tone, tone } from '#art/colours';
import { across } from '#art/paint';
import { type PictureRecipe, picture } from '#art/recipes';
import { box, circle, stroke } from '#art/shapes';
import { YELLOW } from '#games/fishing/screens/hud/gauge/gauge.art';

const TONES: Record<string, Tone> = {
  orange: tone.orange,
  yellow: YELLOW,
  green: tone.leaf,
  red: tone.red,
  purple: tone.violet,
};

/** One stroke of a round pen each. */
const GLYPHS = {
  plus: 'M-6 0 H6 M0 -6 V6',
  minus: 'M-6 0 H6',
  0: 'M0 -9 C7 -9 7 9 0 9 C-7 9 -7 -9 0 -9Z',
  1: 'M-4 -5 L1 -9 V9',
  2: 'M-5 -5 C-4 -11 6 -10 5 -4 C4 0 -2 4 -5 9 H5',
  3: 'M-4 -7 C2 -12 9 -4 -1 -1 C10 1 4 13 -5 7',
  4: 'M3 9 V-9 L-5 4 H5',
  5: 'M4 -9 H-3 L-4 -1 C9 -5 7 13 -5 8',
  6: 'M3 -9 C-7 -7 -7 9 0 9 C7 9 7 -4 -4 0',
  7: 'M-5 -9 H5 L-1 9',
  8: 'M0 -1 C-7 -3 -5 -9 0 -9 C5 -9 7 -3 0 -1 C-8 2 -6 9 0 9 C6 9 8 2 0 -1Z',
  9: 'M-3 9 C7 7 7 -9 0 -9 C-7 -9 -7 4 4 0',
};

/** Tinted air, so that the gauge below and its marker can be aimed with while a banner flies over them. */
const background = ([, full, deep]: Tone) =>
  picture(
    322,
    68,
    () =>
      box(4, 0, 306, 44, 22, across(clear(deep, 0.7), clear(full, 0.4), clear(full, 0.2), clear(full, 0))) +
      circle(-126, 0, 28, colour.white, [deep, 2]),
  );

const glyph = (name: string, form: string, [light, , deep]: Tone) => {
  // The same path is stroked twice, dark at 8 and then pale at 3.8 on top, which leaves a dark rim
  // of 2.1 on either side.
  const shapes =
    stroke(form, mix(deep, colour.ink, 0.6), 8) + stroke(form, mix(light, colour.white, 0.6), 3.8);
  // Only the signs have names longer than one character. A digit is 18 tall plus 8 of stroke, and
  // so 26 within the 28.
  return name.length > 1 ? picture(24, 24, () => shapes) : picture(20, 28, () => shapes);
};

export const pictures: Record<string, PictureRecipe> = Object.fromEntries(
  Object.entries(TONES).flatMap(([color, of]) => [
    [`fishing/ui/marquee/marquee_${color}`, background(of)],
    ...Object.entries(GLYPHS).map(([name, form]) => [
      `fishing/ui/marquee/digit/${color}/${name}`,
      glyph(name, form, of),
    ]),
  ]),
);
