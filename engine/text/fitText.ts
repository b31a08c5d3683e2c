import { breakLines, fittingEnd } from './breakLines';
import { layoutText } from './layoutText';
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

/** The style with a font so small that the text fits a box. */
export function shrinkStyle(text: string, style: TextStyle, box: Box, wrap: boolean): TextStyle {
  const scaled = (scale: number) => ({
    ...style,
    fontSize: style.fontSize * scale,
    lineHeight: style.lineHeight * scale,
  });
  const fits = (tried: TextStyle) => {
    const { width, lineCount } = layoutText([{ text }], tried, wrap ? box.width : undefined);
    return width <= Math.ceil(box.width) && lineCount <= linesIn(box.height, tried);
  };
  if (fits(style)) return style;
  let [small, large] = [0, 1];
  for (let i = 0; i < 7; i++) {
    const middle = (small + large) / 2;
    if (fits(scaled(middle))) small = middle;
    else large = middle;
  }
  return scaled(small);
}

/** How many lines a height holds. Only the letters must fit: the space around the first and last line is free. */
function linesIn(height: number, { fontSize, lineHeight }: TextStyle): number {
  const pitch = lineHeight || fontSize * 1.25;
  return (height - fontSize) / pitch + 1;
}
