/** Pixels that a renderer can draw from. In Node there is no image, and nothing misses it. */
export class Pixels {
  readonly width: number;
  readonly height: number;
  /** What a browser can upload: a bitmap, an image, a canvas or a video. */
  image: unknown;
  /** Whether its colours are multiplied by their alpha already. Must be said before it is first drawn. */
  isPremultiplied = false;
  /** Belongs to the renderer, which wants to know when the image has changed. */
  drawn: { refresh(): void } | undefined;
  #version = 0;

  constructor(width: number, height: number, image?: unknown) {
    this.width = width;
    this.height = height;
    this.image = image;
  }

  get version(): number {
    return this.#version;
  }

  /** Raise it after another image was set or the image has been painted anew. */
  set version(version: number) {
    this.#version = version;
    this.drawn?.refresh();
  }
}

/** A picture as a sprite shows it: a rectangle of some pixels, with its size in design units. */
export class SpriteFrame {
  readonly name: string;
  readonly width: number;
  readonly height: number;
  readonly pixels: Pixels;
  /** The rectangle in the pixels. */
  readonly rect: { x: number; y: number; w: number; h: number };
  /** Nine-slice borders in design units: left, top, right, bottom. */
  readonly slice: readonly [number, number, number, number] | undefined;

  constructor(
    name: string,
    pixels: Pixels,
    width = pixels.width,
    height = pixels.height,
    rect = { x: 0, y: 0, w: pixels.width, h: pixels.height },
    slice?: readonly [number, number, number, number],
  ) {
    this.name = name;
    this.pixels = pixels;
    this.width = width;
    this.height = height;
    this.rect = rect;
    this.slice = slice;
  }
}
