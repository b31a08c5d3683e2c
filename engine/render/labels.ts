import type { Rect } from '#engine/scene/geometry';
import type { Label } from '#engine/view/Label';
import type { Easel } from './Easel';
import type { Shape } from './Shape';

/** A stand-in until texts are laid out: one line in the middle of the box. */
export function labelShape(label: Label, { painting, scale }: Easel): Shape[] {
  const room = labelRoom(label);
  const { text, fontSize, bold, color, outline } = label;
  return [
    painting.paint(room, scale, (pen) => {
      pen.font = `${bold ? 'bold ' : ''}${fontSize}px sans-serif`;
      pen.textAlign = 'center';
      pen.textBaseline = 'middle';
      pen.lineJoin = 'round';
      if (outline) {
        pen.strokeStyle = outline.color;
        pen.lineWidth = outline.width * 2;
        pen.strokeText(text, room.width / 2, room.height / 2);
      }
      pen.fillStyle = color;
      pen.fillText(text, room.width / 2, room.height / 2);
    }),
  ];
}

export function labelRoom({ node }: Label): Rect {
  return node.box;
}
