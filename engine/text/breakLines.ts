import { EMOJI, EMOJI_START, fittingEnd } from './letters';

const IDEOGRAPHS =
  '\\p{Script=Han}\\p{Script=Hiragana}\\p{Script=Katakana}\\u3001-\\u303f\\u30fb\\u30fc\\uff01-\\uff60\\uffe0-\\uffe6';
/** Stands for a picture among the letters. */
export const PICTURE = '\ufffc';
const SPACE = ' \\t\\u3000';
/** These never end a line, and those never begin one. */
const OPENING = '(\\[{“‘「『（【《〈〔［｛￥＄';
const CLOSING = ')\\]}”’」』）】》〉〕］｝,.!?:;%…—·、。，．！？：；％～〜ー々';

/** Line ends, spaces, and whatever a line can't be broken in unless it is too long for one. */
const TOKEN = new RegExp(
  `(?<end>\\r\\n?|\\n)|(?<space>[${SPACE}]+)|[${OPENING}]*(?:${EMOJI}|[${IDEOGRAPHS}${PICTURE}]\\p{M}*|[^${SPACE}\\r\\n${IDEOGRAPHS}${PICTURE}${EMOJI_START}]+)[${CLOSING}]*`,
  'gu',
);

/** A part of the text, from one index to before another. */
export interface Line {
  from: number;
  to: number;
}

type WidthOf = (from: number, to: number) => number;

/** Breaks a text into lines no wider than `room`, and wherever it says so itself. */
export function breakLines(text: string, room: number, widthOf: WidthOf): Line[] {
  const lines: Line[] = [];
  let from = 0;
  /** The end of the last word on the line, and how far the line reaches with the spaces after it. */
  let wordEnd = 0;
  let width = 0;
  const endLine = (to: number, next: number) => {
    lines.push({ from, to });
    from = next;
    wordEnd = next;
    width = 0;
  };
  for (const token of text.matchAll(TOKEN)) {
    const start = token.index;
    const end = start + token[0].length;
    if (token.groups?.end) {
      endLine(width > room ? wordEnd : start, end);
      continue;
    }
    let own = widthOf(start, end);
    if (!token.groups?.space) {
      if (width + own > room && wordEnd > from) endLine(wordEnd, start);
      for (let at = start; width + own > room; own = widthOf(at, end)) {
        at = fittingEnd(text, at, end, room - width, widthOf, 1);
        if (at === end) break;
        endLine(at, at);
      }
      wordEnd = end;
    }
    width += own;
  }
  // Spaces that hang over the edge don't count.
  endLine(width > room ? wordEnd : text.length, text.length);
  return lines;
}
