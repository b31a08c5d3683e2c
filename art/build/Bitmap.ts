import { promisify } from 'node:util';
import { crc32, deflate } from 'node:zlib';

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

  async png(): Promise<Buffer> {
    const header = Buffer.alloc(13);
    header.writeUInt32BE(this.width, 0);
    header.writeUInt32BE(this.height, 4);
    header.set([8, 6, 0, 0, 0], 8);
    const data = await promisify(deflate)(filtered(plain(this.pixels), this.width * CHANNELS));
    return Buffer.concat([
      Buffer.from('\x89PNG\r\n\x1a\n', 'latin1'),
      chunk('IHDR', header),
      chunk('IDAT', data),
      chunk('IEND', Buffer.alloc(0)),
    ]);
  }
}

/** PNG files hold colours that are not multiplied by the opacity. */
function plain(pixels: Buffer): Buffer {
  const result = Buffer.from(pixels);
  for (let i = 0; i < result.length; i += CHANNELS) {
    const opacity = result[i + 3]!;
    if (opacity === 0 || opacity === 255) continue;
    for (let k = i; k < i + 3; k++) result[k] = Math.min(255, Math.round((result[k]! * 255) / opacity));
  }
  return result;
}

/** Stores each pixel as its difference from a guess by its neighbours, which packs far better. */
function filtered(pixels: Buffer, stride: number): Buffer {
  const PAETH = 4;
  const rows = pixels.length / stride;
  const result = Buffer.alloc(pixels.length + rows);
  for (let row = 0, to = 0; row < rows; row++) {
    result[to++] = PAETH;
    for (let i = row * stride, column = 0; column < stride; column++, i++) {
      const left = column < CHANNELS ? 0 : pixels[i - CHANNELS]!;
      const above = row === 0 ? 0 : pixels[i - stride]!;
      const corner = column < CHANNELS || row === 0 ? 0 : pixels[i - stride - CHANNELS]!;
      const [toLeft, toAbove] = [Math.abs(above - corner), Math.abs(left - corner)];
      const toCorner = Math.abs(left + above - 2 * corner);
      const guess = toLeft <= toAbove && toLeft <= toCorner ? left : toAbove <= toCorner ? above : corner;
      result[to++] = pixels[i]! - guess;
    }
  }
  return result;
}

function chunk(type: string, data: Buffer): Buffer {
  const result = Buffer.alloc(data.length + 12);
  result.writeUInt32BE(data.length, 0);
  result.write(type, 4, 'latin1');
  data.copy(result, 8);
  result.writeUInt32BE(crc32(result.subarray(4, -4)), data.length + 8);
  return result;
}
