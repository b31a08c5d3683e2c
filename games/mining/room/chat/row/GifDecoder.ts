import { Pixels, SpriteFrame } from '#engine/assets/SpriteFrame';
import { Game } from '#engine/scene/Game';

/** Each frame is uploaded anew, so large gifs are drawn smaller. */
const LONGEST_SIDE = 256;
const LEAST_SECONDS = 0.02;
const USUAL_SECONDS = 0.1;

/** Paints a gif's frames into one picture, one at a time and round and round. Its promises reject once it is closed. */
export class GifDecoder {
  private readonly _assets = Game.running.assets;
  private readonly _request = new AbortController();
  private _decoder: ImageDecoder | null = null;
  private _surface: { canvas: HTMLCanvasElement; frame: SpriteFrame } | null = null;
  private _count = 0;
  private _index = 0;

  static get isOffered(): boolean {
    return typeof ImageDecoder !== 'undefined';
  }

  /** Gives the number of frames; 0 if the gif can't be had. */
  async open(address: string): Promise<number> {
    const { signal } = this._request;
    const answer = await fetch(address, { signal });
    if (!answer.ok) return 0;
    const data = await answer.arrayBuffer();
    this._failIfClosed();
    const decoder = new ImageDecoder({ data, type: 'image/gif' });
    this._decoder = decoder;
    await decoder.tracks.ready;
    this._count = decoder.tracks.selectedTrack?.frameCount ?? 0;
    return this._count;
  }

  /** The picture with the next frame in it, and how long that lasts. */
  async next(): Promise<{ frame: SpriteFrame; seconds: number }> {
    const { image } = await this._decoder!.decode({ frameIndex: this._index });
    try {
      this._failIfClosed();
      this._surface ??= surfaceFor(image);
      const { canvas, frame } = this._surface;
      const pen = canvas.getContext('2d');
      pen?.clearRect(0, 0, canvas.width, canvas.height);
      pen?.drawImage(image, 0, 0, canvas.width, canvas.height);
      frame.pixels.version += 1;
      this._index = (this._index + 1) % this._count;
      return {
        frame,
        seconds: image.duration ? Math.max(LEAST_SECONDS, image.duration / 1e6) : USUAL_SECONDS,
      };
    } finally {
      image.close();
    }
  }

  close(): void {
    this._request.abort();
    this._decoder?.close();
    if (this._surface) this._assets.free(this._surface.frame);
  }

  private _failIfClosed(): void {
    if (this._request.signal.aborted) throw new Error('The gif was closed');
  }
}

function surfaceFor({ displayWidth, displayHeight }: VideoFrame) {
  const scale = Math.min(1, LONGEST_SIDE / Math.max(displayWidth, displayHeight));
  const canvas = document.createElement('canvas');
  canvas.width = Math.max(1, Math.round(displayWidth * scale));
  canvas.height = Math.max(1, Math.round(displayHeight * scale));
  return { canvas, frame: new SpriteFrame('gif', new Pixels(canvas.width, canvas.height, canvas)) };
}
