import { build } from '#engine/view/build';
import { App } from '#framework/core/App';
import { eachProgram } from '#framework/core/program';
import { UILayer } from '#framework/ui/UILayer';
import type { FishingFloatHit } from '#games/fishing/core/FishingTypes';
import { banner } from './FishingHitMarquee.prefab';
import { HitBanner } from './HitBanner';
import { enqueued, holdSeconds, ROWS, rowY, STAGGER_MS } from './marqueeRules';

/** Announces the hits with banners in three rows, which fill from the top and start one after the other. */
export class FishingHitMarquee {
  static show(hit: FishingFloatHit): void {
    marquee._queue = enqueued(marquee._queue, hit);
    marquee._tryPlayNext();
  }

  static clear(): void {
    marquee._clear();
  }

  private _queue: FishingFloatHit[] = [];
  private readonly _slots = Array<HitBanner | null>(ROWS).fill(null);
  /** Runs from each start until the next may follow. */
  private _staggerTimer: ReturnType<typeof setTimeout> | undefined;

  private _clear(): void {
    this._queue = [];
    clearTimeout(this._staggerTimer);
    this._staggerTimer = undefined;
    for (const shown of this._slots) shown?.node.destroy();
    this._slots.fill(null);
  }

  private _tryPlayNext(): void {
    const row = this._slots.indexOf(null);
    const hit = row >= 0 && this._staggerTimer === undefined ? this._queue.shift() : undefined;
    if (!hit) return;
    this._staggerTimer = setTimeout(() => {
      this._staggerTimer = undefined;
      this._tryPlayNext();
    }, STAGGER_MS);
    void this._playInSlot(hit, row);
  }

  private async _playInSlot(hit: FishingFloatHit, row: number): Promise<void> {
    // Below all else there: the last hit's banners may still fly when the catch card names the reward.
    const node = App.instance.uiManager.getLayerRoot(UILayer.Dialog).addChild(build(banner), 0);
    const shown = node.addComponent(HitBanner);
    this._slots[row] = shown;
    try {
      await shown.prepare(hit);
      const taken = this._slots.filter(Boolean).length;
      if (shown.isValid) await shown.fly(holdSeconds(this._queue.length, taken), rowY(row));
    } catch (error) {
      console.warn('[FishingHitMarquee] 飘屏任务异常', error);
    }
    node.destroy();
    if (this._slots[row] !== shown) return;
    this._slots[row] = null;
    this._tryPlayNext();
  }
}

let marquee: FishingHitMarquee;
eachProgram(() => {
  marquee = new FishingHitMarquee();
});
