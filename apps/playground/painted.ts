import { Pixels, SpriteFrame } from '#engine/assets/SpriteFrame';

/** A picture that is painted here and now, for want of art. */
export function painted(
  width: number,
  height: number,
  paint: (pen: CanvasRenderingContext2D) => void,
  slice?: SpriteFrame['slice'],
): SpriteFrame {
  const canvas = document.createElement('canvas');
  canvas.width = width * 2;
  canvas.height = height * 2;
  const pen = canvas.getContext('2d') as CanvasRenderingContext2D;
  pen.scale(2, 2);
  paint(pen);
  const pixels = new Pixels(canvas.width, canvas.height, canvas);
  return new SpriteFrame('painted', pixels, width, height, undefined, slice);
}

/** Red, green, blue and yellow quarters: red is at the upper left. */
export const quarters = (size = 100) =>
  painted(size, size, (pen) => {
    const half = size / 2;
    for (const [i, color] of ['#e33', '#3c3', '#36f', '#fc3'].entries()) {
      pen.fillStyle = color;
      pen.fillRect((i % 2) * half, Math.floor(i / 2) * half, half, half);
    }
  });
