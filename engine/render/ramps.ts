import { Texture, TextureSource } from 'pixi.js';
import type { Paint } from '#engine/view/Graphics';

const ramps = new Map<string, Texture>();

/**
 * The texture of a paint: its colours from top to bottom, clear on the left and solid on the right. Between the
 * two halves lie all degrees of opacity, which soft edges need.
 */
export function rampOf(paint: Paint): Texture {
  const colors = typeof paint === 'string' ? ['#ffffff'] : 'across' in paint ? paint.across : paint;
  const key = colors.join();
  let ramp = ramps.get(key);
  if (!ramp) {
    const canvas = document.createElement('canvas');
    canvas.width = 2;
    canvas.height = colors.length;
    const pen = canvas.getContext('2d') as CanvasRenderingContext2D;
    colors.forEach((color, i) => {
      pen.fillStyle = color;
      pen.fillRect(1, i, 1, 1);
    });
    const source = new TextureSource({ resource: canvas, autoGarbageCollect: true });
    source.uploadMethodId = 'image';
    ramp = new Texture({ source });
    ramps.set(key, ramp);
  }
  return ramp;
}
