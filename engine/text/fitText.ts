import { breakLines } from './breakLines';
import { layoutText } from './layoutText';
import { fittingEnd } from './letters';
import type { TextBlock } from './TextBlock';
import type { TextStyle } from './TextStyle';
import { textWidth } from './textWidth';

interface Box {
  width: number;
  height: number;
}

const ELLIPSIS = '…';

/** The text as far as it fits a box, with an ellipsis for the rest. */
export function clampText(text: string, style: TextStyle, box: Box, wrap: boolean): string {
  // A bit of a letter over the edge looks better than three dots in its place.
  const room = box.width + style.fontSize / 4;
  const widthOf = (from: number, to: number) => textWidth(text.slice(from, to), style);
  const lines = breakLines(text, wrap ? box.width : Number.POSITIVE_INFINITY, widthOf);
  const shown = lines.slice(0, Math.max(1, Math.floor(linesIn(box.height, style) + 0.1)));
  return shown
    .map(({ from, to }, i) => {
      const isCut = shown.length < lines.length && i === shown.length - 1;
      if (!isCut && widthOf(from, to) <= room) return text.slice(from, to);
      const end = fittingEnd(text, from, to, room - textWidth(ELLIPSIS, style), widthOf);
      return text.slice(from, end) + ELLIPSIS;
    })
    .join('\n');
}

/** Lays a text out in letters so small that it fits a box. */
export function shrinkText(
  text: string,
  style: TextStyle,
  box: Box,
  wrap: boolean,
  gradient: TextBlock['gradient'],
): TextBlock {
  const layOut = (scale: number) => {
    const small = { ...style, fontSize: style.fontSize * scale, lineHeight: style.lineHeight * scale };
    const block = layoutText([{ text }], small, wrap ? box.width : undefined, gradient);
    const fits = block.width <= Math.ceil(box.width) && block.lineCount <= linesIn(box.height, small);
    return { block, fits };
  };
  let best = layOut(1);
  if (best.fits) return best.block;
  let [small, large] = [0, 1];
  for (let i = 0; i < 7; i++) {
    const middle = (small + large) / 2;
    const tried = layOut(middle);
    if (tried.fits) {
      best = tried;
      small = middle;
    } else large = middle;
  }
  return best.block;
}

/** How many lines a height holds. Only the letters must fit: the space around the first and last line is free. */
function linesIn(height: number, { fontSize, lineHeight }: TextStyle): number {
  const pitch = lineHeight || fontSize * 1.25;
  return (height - fontSize) / pitch + 1;
}
