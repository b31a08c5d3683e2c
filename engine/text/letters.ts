/** What emojis begin with. */
export const EMOJI_START = '\\p{Extended_Pictographic}\\p{Regional_Indicator}';
/** Accents, skin tones, and the tags that name a region on a flag. */
const ADDITIONS = '[\\p{M}\\p{Emoji_Modifier}\\u{e0020}-\\u{e007f}]*';
export const EMOJI = `(?:\\p{Regional_Indicator}{2}|[${EMOJI_START}]${ADDITIONS}(?:\\u200d\\p{Extended_Pictographic}${ADDITIONS})*)`;

/** A letter with all that stands on it. `Intl.Segmenter` finds the same emojis, but takes ten times as long. */
const LETTER = new RegExp(`${EMOJI}|\\P{M}\\p{M}*|\\p{M}+`, 'gsu');

/** The letters of a text as a reader sees them: an emoji is one, whatever it is made of. */
export function lettersOf(text: string): string[] {
  return text.match(LETTER) ?? [];
}

/** What a text begins with, in whole letters and at most so many UTF-16 units. */
export function beginningOf(text: string, most: number): string {
  if (text.length <= most) return text;
  const end = fittingEnd(text, 0, text.length, most, (from, to) => to - from);
  // The first letter alone may bear more accents than that. Half a code point is no valid text for the host.
  return text.slice(0, end || most).replace(/\p{Surrogate}$/u, '');
}

/** Where to cut a part of the text so that it isn't wider than `room`; `least` letters stay in any case. */
export function fittingEnd(
  text: string,
  from: number,
  to: number,
  room: number,
  widthOf: (from: number, to: number) => number,
  least = 0,
): number {
  let end = from;
  let width = 0;
  let count = 0;
  for (const letter of text.slice(from, to).matchAll(LETTER)) {
    const next = end + letter[0].length;
    width += widthOf(end, next);
    if (width > room && count >= least) break;
    end = next;
    count++;
  }
  return end;
}
