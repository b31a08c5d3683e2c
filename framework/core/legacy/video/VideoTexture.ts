import { Pixels, SpriteFrame } from '#engine/assets/SpriteFrame';
import { Game } from '#engine/scene/Game';

/** A video's joined picture, with a reference count: players and caches hold it, and it goes with the last of them. */
export class VideoTexture {
  readonly frame: SpriteFrame;
  readonly canvas: HTMLCanvasElement;
  private _holders = 0;

  constructor(
    readonly width: number,
    readonly height: number,
  ) {
    this.canvas = Object.assign(document.createElement('canvas'), { width, height });
    this.frame = new SpriteFrame('video', new Pixels(width, height, this.canvas));
  }

  get bytes(): number {
    return this.width * this.height * 4;
  }

  upload(picture: CanvasImageSource): void {
    const pen = this.canvas.getContext('2d');
    pen?.clearRect(0, 0, this.width, this.height);
    pen?.drawImage(picture, 0, 0);
    this.frame.pixels.version += 1;
  }

  hold(): this {
    this._holders += 1;
    return this;
  }

  release(): void {
    this._holders -= 1;
    if (this._holders > 0) return;
    Game.running.assets.free(this.frame);
    // Safari counts a canvas's memory until it is emptied.
    this.canvas.width = 0;
  }
}
