import { strToU8, unzlibSync, zlibSync } from 'fflate';
import { bytesToBase64 } from '#framework/core/helpers/base64';
import type { SvgaFacility, SvgaPlayer } from './SvgaFacility';
import { useSvgaFacility } from './SvgaLiteRuntime';

const FRAME_MS = 50;

/** Counts frames by the clock while it plays, and draws nothing. */
export class FakeSvgaPlayer implements SvgaPlayer {
  /** The unpacked file, as text. */
  movie = '';
  isDestroyed = false;
  private _startedAt: number | null = null;

  get isPlaying(): boolean {
    return this._startedAt !== null;
  }

  get currentFrame(): number {
    return this._startedAt === null ? 0 : Math.floor((Date.now() - this._startedAt) / FRAME_MS);
  }

  async mount(movie: object): Promise<void> {
    this.movie = new TextDecoder().decode(movie as Uint8Array);
  }

  start(): void {
    this._startedAt = Date.now();
  }

  stop(): void {
    if (this.isDestroyed) throw new Error('The player is destroyed');
    this._startedAt = null;
  }

  clear(): void {}

  destroy(): void {
    this.stop();
    this.isDestroyed = true;
  }
}

/** For tests: the running game plays SVGA without a browser. Whatever is zlib counts as a movie. */
export function fakeSvga(more: Partial<SvgaFacility> = {}): FakeSvgaPlayer[] {
  const players: FakeSvgaPlayer[] = [];
  useSvgaFacility({
    createCanvas: (size) => ({ width: size, height: size, remove() {} }),
    createParser: async () => ({ load: async (file) => unzlibSync(file), destroy() {} }),
    async createPlayer() {
      const player = new FakeSvgaPlayer();
      players.push(player);
      return player;
    },
    ...more,
  });
  return players;
}

/** The Base64 of a file that the fake plays; its player's `movie` is this name. */
export const fakeMovie = (name: string): string => bytesToBase64(zlibSync(strToU8(name)));
