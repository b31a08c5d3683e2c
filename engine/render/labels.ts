/*
 * Paints a label's whole text as a single picture, placed over the rectangle that labelRoom works
 * out.
 */
import type { Rect } from '#engine/scene/geometry';
import { paintText } from '#engine/text/paintText';
import type { Label } from '#engine/view/Label';
import type { RichText } from '#engine/view/RichText';
import type { Easel } from './Easel';
import type { Shape } from './Shape';

export function labelShape(label: Label | RichText, { painting, scale }: Easel): Shape[] {
  const { block } = label;
  // Blank text gives no shape, so nothing is painted for it.
  if (!block.pieces.some(({ text }) => text.trim())) return [];
  return [painting.paint(labelRoom(label), scale, (pen) => paintText(pen, block, scale))];
}

/** Where the text can be seen, with its outline and shadow. */
export function labelRoom({ block, corner }: Label | RichText): Rect {
  // The corner is the top left and y goes up: corner.y 100, height 20 and margin 3 reach from 77
  // to 103.
  const { width, height, margin } = block;
  return {
    x: corner.x - margin,
    y: corner.y - height - margin,
    width: width + 2 * margin,
    height: height + 2 * margin,
  };
}
