import sharp, { type Sharp, type WebpOptions } from 'sharp';

const CHANNELS = 4;

/** Pixels in memory: red, green, blue and opacity, with the colours already multiplied by the opacity. */
export class Bitmap {
  readonly width: number;
  readonly height: number;
  readonly pixels: Buffer;

  constructor(width: number, height: number, pixels: Buffer = Buffer.alloc(width * height * CHANNELS)) {
    this.width = width;
    this.height = height;
    this.pixels = pixels;
  }

  /** Copies a picture here and repeats its edge around it, so that its neighbours never shine through. */
  paste(picture: Bitmap, x: number, y: number, edge: number): void {
    const stride = picture.width * CHANNELS;
    for (let row = -edge; row < picture.height + edge; row++) {
      const from = Math.min(Math.max(row, 0), picture.height - 1) * stride;
      const to = ((y + row) * this.width + x) * CHANNELS;
      picture.pixels.copy(this.pixels, to, from, from + stride);
      for (let i = 1; i <= edge; i++) {
        picture.pixels.copy(this.pixels, to - i * CHANNELS, from, from + CHANNELS);
        picture.pixels.copy(
          this.pixels,
          to + stride + (i - 1) * CHANNELS,
          from + stride - CHANNELS,
          from + stride,
        );
      }
    }
  }

  png(): Promise<Buffer> {
    return this.#encoder().png().toBuffer();
  }

  webp(options: WebpOptions): Promise<Buffer> {
    return this.#encoder().webp(options).toBuffer();
  }

  #encoder(): Sharp {
    const { width, height } = this;
    return sharp(plain(this.pixels), { raw: { width, height, channels: CHANNELS } });
  }
}

/** Picture files hold colours that are not multiplied by the opacity. */
function plain(pixels: Buffer): Buffer {
  const result = Buffer.from(pixels);
  for (let i = 0; i < result.length; i += CHANNELS) {
    const opacity = result[i + 3]!;
    if (opacity === 0 || opacity === 255) continue;
    for (let k = i; k < i + 3; k++) result[k] = Math.min(255, Math.round((result[k]! * 255) / opacity));
  }
  return result;
}
