import { Texture, TextureSource } from 'pixi.js';
import type { Rect } from '#engine/scene/geometry';
import type { Shape } from './Shape';

/** The longest side of a texture that every phone takes. */
const LONGEST = 4096;

/** A texture that is painted on a 2D canvas, exactly for the screen pixels that it will cover. */
export class Painting {
  readonly #canvas = document.createElement('canvas');
  // Small canvases that are read back at once are quicker when they live in main memory.
  readonly #pen = this.#canvas.getContext('2d', { willReadFrequently: true }) as CanvasRenderingContext2D;
  readonly #source = new TextureSource({ resource: this.#canvas, autoGarbageCollect: true });
  readonly #texture = new Texture({ source: this.#source });

  constructor() {
    this.#source.uploadMethodId = 'image';
  }

  /** `paint` draws in units from the upper left of the area, with y down. */
  paint(area: Rect, wantedScale: number, paint: (pen: CanvasRenderingContext2D) => void): Shape {
    const scale = Math.min(wantedScale, (LONGEST - 1) / Math.max(area.width, area.height));
    const [width, height] = [Math.ceil(area.width * scale), Math.ceil(area.height * scale)];
    this.#canvas.width = Math.max(1, width);
    this.#canvas.height = Math.max(1, height);
    this.#pen.scale(scale, scale);
    paint(this.#pen);
    this.#source.update();
    const size = { width: width / scale, height: height / scale };
    return {
      texture: this.#texture,
      form: { x: area.x, y: area.y + area.height - size.height, ...size },
      madeForScale: 'painted',
    };
  }

  destroy(): void {
    this.#texture.destroy(true);
  }
}
