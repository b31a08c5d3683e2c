import type { Point, Rect } from '#engine/scene/geometry';
import type { TextBlock } from './TextBlock';
import type { TextStyle } from './TextStyle';

/** Where the top left of a laid-out text stands when it is aligned in a box; y goes up. */
export function cornerOf(block: TextBlock, box: Rect, { align, valign }: TextStyle): Point {
  const [freeX, freeY] = [box.width - block.width, box.height - block.height];
  return {
    x: box.x + { left: 0, center: freeX / 2, right: freeX }[align],
    y: box.y + box.height - { top: 0, middle: freeY / 2, bottom: freeY }[valign],
  };
}
