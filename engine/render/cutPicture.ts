import type { SpriteFrame } from '#engine/assets/SpriteFrame';
import type { Node } from '#engine/scene/Node';
import type { Mask } from '#engine/view/Mask';
import type { Easel } from './Easel';
import type { Shape } from './Shape';
import { drawFrame } from './textures';

/**
 * A picture that is alone behind a mask, such as a round avatar, painted once in its final shape. It then costs no
 * more than any other picture, and its edge is smooth.
 */
export function cutPicture(frame: SpriteFrame, node: Node, mask: Mask, easel: Easel): Shape {
  const { box } = node;
  easel.watch(frame.pixels);
  if (mask.frame) easel.watch(mask.frame.pixels);
  return easel.painting.paint(box, easel.scale, (pen) => {
    drawFrame(pen, frame, 0, 0, box.width, box.height);
    pen.globalCompositeOperation = 'destination-in';
    pen.translate(-box.x, box.y + box.height);
    pen.scale(1, -1);
    if (mask.node !== node) {
      const { a, b, c, d, x0, y0 } = node.localMatrix();
      const back = new DOMMatrix([a, b, c, d, x0, y0]).inverse();
      pen.transform(back.a, back.b, back.c, back.d, back.e, back.f);
    }
    pen.beginPath();
    for (const outline of mask.outlines) {
      for (let i = 0; i < outline.length; i += 2) pen.lineTo(outline[i] as number, outline[i + 1] as number);
      pen.closePath();
    }
    pen.fill();
    if (!mask.frame) return;
    const { x, y, width, height } = mask.node.box;
    pen.scale(1, -1);
    drawFrame(pen, mask.frame, x, -y - height, width, height);
  });
}
