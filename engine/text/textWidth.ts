import { estimateWidth } from './estimateWidth';
import { cssFont, type Font } from './TextStyle';

/** Tells how wide a text is in a font, in parts of the font size. */
type TextMeasurer = (text: string, font: Font) => number;

const MEASURED_AT = 100;
const MOST_KEPT = 20_000;

let measure: TextMeasurer | undefined;

/** How wide a text is: measured by the browser, or estimated where there is none. */
export function textWidth(text: string, font: Font): number {
  if (typeof document === 'undefined') return estimateWidth(text, font.bold) * font.fontSize;
  measure ??= canvasMeasurer();
  return measure(text, font) * font.fontSize;
}

/** Measures each text once in each font, whatever its size: letters grow evenly. */
function canvasMeasurer(): TextMeasurer {
  const context = document.createElement('canvas').getContext('2d') as CanvasRenderingContext2D;
  const known = new Map<string, number>();
  return (text, font) => {
    const key = `${font.font}|${font.bold}|${font.italic}|${text}`;
    let width = known.get(key);
    if (width === undefined) {
      context.font = cssFont({ ...font, fontSize: MEASURED_AT });
      width = context.measureText(text).width / MEASURED_AT;
      if (known.size >= MOST_KEPT) known.clear();
      known.set(key, width);
    }
    return width;
  };
}
