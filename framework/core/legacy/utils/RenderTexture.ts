import { Pixels, SpriteFrame } from '#engine/assets/SpriteFrame';

/** A picture that `RenderUtil` draws into. Sprites that show its `frame` follow as long as the size stays. */
export class RenderTexture {
  /** Null until something was drawn. */
  frame: SpriteFrame | null = null;

  write(bytes: Uint8ClampedArray<ArrayBuffer>, width: number, height: number): void {
    if (this.frame?.width !== width || this.frame.height !== height)
      this.frame = new SpriteFrame('RenderTexture', new Pixels(width, height));
    const canvas = Object.assign(document.createElement('canvas'), { width, height });
    canvas.getContext('2d')?.putImageData(new ImageData(bytes, width, height), 0, 0);
    this.frame.pixels.image = canvas;
    this.frame.pixels.version++;
  }
}
