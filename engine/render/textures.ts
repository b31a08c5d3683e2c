import { Rectangle, Texture, TextureSource } from 'pixi.js';
import { Pixels, SpriteFrame } from '#engine/assets/SpriteFrame';
import { Game } from '#engine/scene/Game';
import { Change } from '#engine/scene/Node';

/** What the graphics card holds of some pixels. It is let go by itself when it hasn't been drawn for a minute. */
export class Sheet {
  readonly source: TextureSource;
  /** The whole sheet as one texture. */
  readonly texture: Texture;
  /** Told when the pixels change: what was painted from them must be painted again. */
  readonly users = new Set<() => void>();
  readonly #pixels: Pixels;

  constructor(pixels: Pixels) {
    this.#pixels = pixels;
    this.source = new TextureSource({
      width: pixels.width,
      height: pixels.height,
      alphaMode: pixels.isPremultiplied ? 'premultiplied-alpha' : 'premultiply-alpha-on-upload',
      autoGarbageCollect: true,
    });
    this.texture = new Texture({ source: this.source });
    this.#take();
  }

  refresh(): void {
    this.#take();
    if (this.#pixels.image) this.source.update();
    else this.source.unload();
    for (const tell of this.users) tell();
    if (Game.isRunning) Game.running.root.markChanged(Change.View);
  }

  #take(): void {
    const { image } = this.#pixels;
    this.source.resource = image;
    // Without an image it's an empty texture of the same size.
    this.source.uploadMethodId = image ? 'image' : 'unknown';
  }
}

const textures = new WeakMap<SpriteFrame, Texture>();
const greys = new WeakMap<SpriteFrame, { frame: SpriteFrame; version: number }>();

export function sheetOf(pixels: Pixels): Sheet {
  const sheet = pixels.drawn instanceof Sheet ? pixels.drawn : new Sheet(pixels);
  pixels.drawn = sheet;
  return sheet;
}

export function textureOf(frame: SpriteFrame): Texture {
  let texture = textures.get(frame);
  if (!texture) {
    const { x, y, w, h } = frame.rect;
    texture = new Texture({ source: sheetOf(frame.pixels).source, frame: new Rectangle(x, y, w, h) });
    textures.set(frame, texture);
  }
  return texture;
}

/** The same picture without its colours. A colour filter would cost milliseconds in each frame. */
export function greyOf(frame: SpriteFrame): SpriteFrame {
  const { pixels, rect } = frame;
  let grey = greys.get(frame);
  if (!grey) {
    const canvas = document.createElement('canvas');
    canvas.width = rect.w;
    canvas.height = rect.h;
    const copy = new Pixels(rect.w, rect.h, canvas);
    grey = {
      frame: new SpriteFrame(`${frame.name} (grey)`, copy, frame.width, frame.height, undefined, frame.slice),
      version: -1,
    };
    greys.set(frame, grey);
    sheetOf(pixels).users.add(() => {
      if (!pixels.image) sheetOf(copy).source.unload();
    });
  }
  if (grey.version !== pixels.version && pixels.image) {
    grey.version = pixels.version;
    const copy = grey.frame.pixels;
    const pen = (copy.image as HTMLCanvasElement).getContext('2d') as CanvasRenderingContext2D;
    pen.clearRect(0, 0, rect.w, rect.h);
    drawFrame(pen, frame, 0, 0, rect.w, rect.h);
    pen.globalCompositeOperation = 'saturation';
    pen.fillRect(0, 0, rect.w, rect.h);
    // The fill also covered what was transparent.
    pen.globalCompositeOperation = 'destination-in';
    drawFrame(pen, frame, 0, 0, rect.w, rect.h);
    pen.globalCompositeOperation = 'source-over';
    copy.version++;
  }
  return grey.frame;
}

export function drawFrame(
  pen: CanvasRenderingContext2D,
  { pixels, rect }: SpriteFrame,
  x: number,
  y: number,
  width: number,
  height: number,
): void {
  if (pixels.image)
    pen.drawImage(pixels.image as CanvasImageSource, rect.x, rect.y, rect.w, rect.h, x, y, width, height);
}
