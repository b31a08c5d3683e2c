import type { SpriteFrame } from '#engine/assets/SpriteFrame';
import { Supply } from '#engine/assets/Supply';
import { Game } from '#engine/scene/Game';
import { maskCredentials } from '#framework/core/helpers/maskCredentials';

/** So many are kept for the next who asks; more only while somebody shows them. */
const MOST_KEPT = 48;

export class RemotePicture extends Supply<SpriteFrame> {
  /** How many show it or wait for it. */
  users = 0;
  /** Its frame was given away, so nobody can tell when it is no longer shown. */
  isLent = false;

  constructor(load: () => Promise<SpriteFrame | null>) {
    super(load, { rest: 15, isWanted: () => this.users > 0, growth: 2 });
  }
}

/**
 * Pictures from servers: each is loaded once for all who want it, and freed when the last has let go of it. One that
 * couldn't be had is left alone for a while.
 */
export class RemotePictures {
  readonly #assets = Game.running.assets;
  /** By address, the least recently wanted first. */
  readonly #pictures = new Map<string, RemotePicture>();

  /** Whoever takes a picture lets go of it in the end. */
  take(address: string): RemotePicture {
    const picture = this.#pictures.get(address) ?? new RemotePicture(() => this.#fetch(address));
    if (!picture.isResting) void picture.ask();
    this.#pictures.delete(address);
    this.#pictures.set(address, picture);
    picture.users++;
    this.#tidy();
    return picture;
  }

  letGo(picture: RemotePicture): void {
    picture.users--;
    this.#tidy();
  }

  /** Where the store can't make the copy that was asked for, the picture itself will do. */
  async #fetch(address: string): Promise<SpriteFrame | null> {
    const unresized = address.replace(/([?&])x-oss-process=[^&#]*&?/, '$1').replace(/[?&](?=#|$)/, '');
    const bare = address.replace(/[?#].*/, '');
    for (const candidate of new Set([address, unresized, bare])) {
      const frame = await this.#assets.loadImage(candidate);
      if (!frame) continue;
      if (candidate !== address) console.warn('[UiSprite] 贴图降级命中', maskCredentials(candidate));
      return frame;
    }
    return null;
  }

  #tidy(): void {
    for (const [address, picture] of this.#pictures) {
      if (this.#pictures.size <= MOST_KEPT) return;
      if (picture.users > 0) continue;
      this.#pictures.delete(address);
      if (!picture.isLent) void picture.arrival.then((frame) => this.#assets.free(frame));
    }
  }
}
