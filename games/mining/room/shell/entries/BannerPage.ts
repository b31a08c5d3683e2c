import type { Node } from '#engine/scene/Node';
import { settledOrLate } from '#engine/scene/settledOrLate';
import { Label } from '#engine/view/Label';
import { latest } from '#framework/core/helpers/latest';
import { componentIn } from '#framework/ui/componentIn';
import { setPicture } from '#framework/ui/pictures/setPicture';
import type { RoomEntries } from '#games/mining/host/MiningRoomEntries';
import { isHexColor } from '#games/mining/room/isHexColor';

const LONGEST_WAIT_MS = 2000;

export type Banner = RoomEntries['banners'][number];

export const bannerKey = ({ id, image }: Banner): string => `${id}:${image}`;

/** One of the carousel's two pages: a banner's picture with its text. */
export class BannerPage {
  readonly node: Node;
  /** Which of the carousel's banners it holds. */
  index = -1;
  /** Whether its picture is there. */
  isReady = false;

  private _key = '';
  private readonly _loads = latest();

  constructor(node: Node) {
    this.node = node;
  }

  /** Loads the picture unless it has it, or is loading it. `onFailure` also hears of one that is late. */
  show(banner: Banner, index: number, onFailure: () => void): void {
    this.index = index;
    this.write(banner);
    if (bannerKey(banner) === this._key) return;
    this.forget();
    this._key = bannerKey(banner);
    const isLatest = this._loads();
    const isWanted = () => isLatest() && this.node.isValid;
    const inside = [this.node.width, this.node.height] as const;
    const loading = new Promise<boolean>((resolve) => {
      const options = { meanwhile: null, inside, onMiss: () => resolve(false) };
      void setPicture(this.node.child('Image'), banner.image, options).then(resolve);
    });
    const done = loading.then((isShown) => {
      if (!isWanted()) return;
      this.isReady = isShown;
      if (!isShown) this._key = '';
    });
    void settledOrLate(done, LONGEST_WAIT_MS).then(() => {
      if (isWanted() && !this.isReady) onFailure();
    });
  }

  write({ text, textColor }: Banner): void {
    componentIn(this.node, 'Text', Label).set({ text, color: isHexColor(textColor) ? textColor : '#ff3803' });
  }

  forget(): void {
    this._loads();
    this._key = '';
    this.isReady = false;
  }
}
