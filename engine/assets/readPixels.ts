import type { SpriteFrame } from './SpriteFrame';

/** RGBA bytes, top row first. */
export interface PixelData {
  width: number;
  height: number;
  data: ArrayLike<number>;
}

/** A picture's own rectangle of its sheet. Null while it has no image, as in Node, or if the page may not read it. */
export function readPixels({ pixels, rect }: SpriteFrame): PixelData | null {
  if (!pixels.image) return null;
  try {
    const canvas = Object.assign(document.createElement('canvas'), { width: rect.w, height: rect.h });
    const pen = canvas.getContext('2d', { willReadFrequently: true });
    pen?.drawImage(pixels.image as CanvasImageSource, -rect.x, -rect.y);
    return pen?.getImageData(0, 0, rect.w, rect.h) ?? null;
  } catch {
    return null;
  }
}
