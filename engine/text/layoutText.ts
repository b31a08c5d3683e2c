import { breakLines, PICTURE } from './breakLines';
import type { TextBlock, TextPiece } from './TextBlock';
import type { TextRun, WordsRun } from './TextRun';
import { cssFont, type Font, type TextStyle } from './TextStyle';
import { textWidth } from './textWidth';

/** The part of a run that stands on one line. */
interface Stretch {
  run: TextRun;
  index: number;
  text: string;
  font: Font;
  width: number;
}

/** Measured in one go, words are a bit wider or narrower than one by one. */
const SLACK = 0.5;
/** How high the middle of a letter is above the baseline, in parts of the font size. */
const MIDDLE = 0.36;
const BEGINS_RIGHT_TO_LEFT = /^\P{L}*[\p{Script=Arabic}\p{Script=Hebrew}]/u;
const IDEOGRAPH = /\p{Script=Han}/u;

/** Breaks runs of text into lines no wider than `wrapAt` and gives each piece its place. */
export function layoutText(
  runs: readonly TextRun[],
  style: TextStyle,
  wrapAt = Number.POSITIVE_INFINITY,
  gradient: TextBlock['gradient'] = null,
): TextBlock {
  const text = runs.map(lettersOf).join('');
  // A foreign name at the beginning doesn't turn a Chinese sentence round.
  const rightToLeft = BEGINS_RIGHT_TO_LEFT.test(text) && !IDEOGRAPH.test(text);
  const measure = (from: number, to: number) => widthOf(cut(runs, style, from, to));
  // Where nothing wraps, no word has to be measured by itself.
  const lines = breakLines(text, wrapAt + SLACK, wrapAt === Number.POSITIVE_INFINITY ? () => 0 : measure);
  const rows = lines.map(({ from, to }) => cut(runs, style, from, to));
  const width = Math.ceil(rows.reduce((widest, row) => Math.max(widest, widthOf(row)), 0) - 1e-6);
  const pieces: TextPiece[] = [];
  let largest = style.fontSize;
  let y = 0;
  for (const row of rows) {
    const fontSize = Math.max(0, ...row.map(({ font }) => font.fontSize)) || style.fontSize;
    const pictures = row.map(({ run }) => ('text' in run ? 0 : run.height));
    const height = style.lineHeight || Math.max(fontSize * 1.25, ...pictures);
    const baseline = y + height / 2 + fontSize * MIDDLE;
    const free = width - widthOf(row);
    let x = { left: 0, center: free / 2, right: free }[style.align];
    for (const stretch of rightToLeft ? row.reverse() : row) {
      pieces.push(pieceOf(stretch, style, { x, y, height, baseline, rightToLeft }));
      x += stretch.width;
    }
    largest = Math.max(largest, fontSize);
    y += height;
  }
  const { outline, shadow } = style;
  const reach = shadow ? Math.max(Math.abs(shadow.x), Math.abs(shadow.y)) + shadow.blur : 0;
  return {
    width,
    height: y,
    lineCount: rows.length,
    pieces,
    outline,
    shadow,
    gradient,
    margin: Math.ceil(largest * 0.3 + (outline?.width ?? 0) + reach),
  };
}

/** Written out: spreading one record into another takes sixty times as long, and texts are laid out all the time. */
function pieceOf(
  { run, index, text, font, width }: Stretch,
  style: TextStyle,
  line: Pick<TextPiece, 'x' | 'y' | 'height' | 'baseline' | 'rightToLeft'>,
): TextPiece {
  const height = 'text' in run ? line.height : run.height;
  const words: Partial<WordsRun> = 'text' in run ? run : {};
  const { color = style.color, underline = false, strike = false } = words;
  return {
    run: index,
    text,
    x: line.x,
    y: line.y + (line.height - height) / 2,
    width,
    height,
    baseline: line.baseline,
    font: cssFont(font),
    fontSize: font.fontSize,
    color,
    underline,
    strike,
    rightToLeft: line.rightToLeft,
  };
}

function lettersOf(run: TextRun): string {
  return 'text' in run ? run.text : PICTURE;
}

/** What the runs hold from one index of the whole text to before another. */
function cut(runs: readonly TextRun[], style: TextStyle, from: number, to: number): Stretch[] {
  const stretches: Stretch[] = [];
  let start = 0;
  for (const [index, run] of runs.entries()) {
    const letters = lettersOf(run);
    const text = letters.slice(Math.max(0, from - start), Math.max(0, to - start));
    start += letters.length;
    if (text === '') continue;
    if ('text' in run) {
      const { bold = style.bold, italic = style.italic, size: fontSize = style.fontSize } = run;
      const font = { font: style.font, fontSize, bold, italic };
      stretches.push({ run, index, text, font, width: textWidth(text, font) });
    } else stretches.push({ run, index, text: '', font: { ...style, fontSize: 0 }, width: run.width });
  }
  return stretches;
}

function widthOf(row: readonly Stretch[]): number {
  return row.reduce((sum, { width }) => sum + width, 0);
}
