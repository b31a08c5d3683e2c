import type { SpriteFrame } from '#engine/assets/SpriteFrame';
import { Supply } from '#engine/assets/Supply';
import { Game } from '#engine/scene/Game';
import { maskCredentials } from '#framework/core/helpers/maskCredentials';

/** So many are kept for the next who asks; more only while somebody shows them. */
const MOST_KEPT = 48;

class RemotePicture extends Supply<SpriteFrame> {
  readonly users = new Set<PictureUse>();
  /** Its frame was given away, so nobody can tell when it is no longer shown. */
  isLent = false;

  constructor(load: () => Promise<SpriteFrame | null>) {
    super(load, { rest: 15, longestRest: 60, isWanted: () => this.users.size > 0 });
    void this.arrival.then((frame) => {
      for (const user of this.users) user.settle(frame);
    });
  }
}

/** What one sprite has of a picture that it shows or waits for. */
export class PictureUse {
  /** The frame when it has come, however long that takes; null if the sprite lets go of it before. */
  readonly arrival: Promise<SpriteFrame | null>;
  settle!: (frame: SpriteFrame | null) => void;

  constructor(readonly picture: RemotePicture) {
    this.arrival = new Promise((resolve) => {
      this.settle = resolve;
    });
    picture.users.add(this);
    if (picture.value) this.settle(picture.value);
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
  take(address: string): PictureUse {
    const picture = this.#pictures.get(address) ?? new RemotePicture(() => this.#fetch(address));
    if (!picture.isResting) void picture.ask();
    this.#pictures.delete(address);
    this.#pictures.set(address, picture);
    const use = new PictureUse(picture);
    this.#tidy();
    return use;
  }

  letGo(use: PictureUse): void {
    use.settle(null);
    use.picture.users.delete(use);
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
      if (picture.users.size > 0) continue;
      this.#pictures.delete(address);
      if (!picture.isLent) void picture.arrival.then((frame) => this.#assets.free(frame));
    }
  }
}
