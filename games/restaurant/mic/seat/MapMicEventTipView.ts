import { Component } from '#engine/scene/Component';
import type { Tween } from '#engine/tween/Tween';
import type { NodeSpec } from '#engine/view/build';
import { serverNow } from '#framework/core/serverClock';
import { nodeIn } from '#framework/ui/nodeIn';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { write } from '#framework/ui/write';
import { dataCenter } from '#games/restaurant/models';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';
import type { CookEventTip } from '#games/restaurant/session/cooking/CookEventTip';
import { overKitchen } from '#games/restaurant/ui/specs';

const { cookEvent: pictures } = RestaurantUiPaths;
const LOOKS: Record<CookEventTip['type'], { picture: string; text: string }> = {
  flip: { picture: pictures.flip, text: '快翻面' },
  oil: { picture: pictures.oil, text: '快加油' },
  fire_down: { picture: pictures.fireDown, text: '调小火' },
  rescue: { picture: pictures.rescue, text: '请求协助' },
  bug: { picture: pictures.bug, text: '锅里有虫' },
};

/** The bubble over a seat that tells what has happened in its pot. It ends itself when its time is over. */
export class MapMicEventTipView extends Component {
  private _tip: CookEventTip | null = null;
  private _tweens: Tween<object>[] = [];

  /** The tip that is showing already only takes the new end time and scale. */
  show(tip: CookEventTip, displayScale = 1): void {
    if (tip.expireAtMs <= serverNow()) {
      this.hide(true);
      return;
    }
    const shown = this._tip;
    this._tip = { ...tip };
    this.setDisplayScale(displayScale);
    if (shown?.type === tip.type && shown.eventId === tip.eventId && shown.micNum === tip.micNum) return;
    void setPicture(nodeIn(this.node, 'Icon'), LOOKS[tip.type].picture);
    write(this.node, 'Text', LOOKS[tip.type].text);
    this._enter();
  }

  hide(immediately = false): void {
    this._tip = null;
    this._play();
    const vanish = () => {
      this.node.active = false;
    };
    if (immediately || !this.node.active) vanish();
    else this._play(this.tween(this.node).to(0.16, { opacity: 0 }).call(vanish));
  }

  setDisplayScale(scale: number): void {
    this.node.scale = Math.max(0.1, scale);
  }

  override update(): void {
    const tip = this._tip;
    if (!tip || serverNow() < tip.expireAtMs) return;
    const { cookEvent } = dataCenter();
    if (tip.type === 'bug') cookEvent.clearBugTip(tip);
    // Asking for a tip that has ended drops it.
    else cookEvent.getTip(tip.micNum);
    // The model's news has hidden it, or put the seat's next tip in its place.
    if (this._tip && this._tip !== tip) return;
    this.node.active = true;
    this.hide();
  }

  private _enter(): void {
    const icon = nodeIn(this.node, 'Icon')!;
    Object.assign(this.node, { active: true, opacity: 0 });
    Object.assign(icon, { y: -4, scale: 0.72 });
    const float = () =>
      this._play(
        this.tween(icon).to(0.7, { y: 1.5 }, 'sineInOut').to(0.7, { y: -1.5 }, 'sineInOut').forever(),
      );
    this._play(
      this.tween(this.node).to(0.12, { opacity: 255 }),
      this.tween(icon).to(0.16, { scale: 1.08 }, 'backOut').to(0.1, { scale: 1 }).call(float),
    );
  }

  /** In place of those that are running. */
  private _play(...tweens: Tween<object>[]): void {
    for (const tween of this._tweens) tween.stop();
    this._tweens = tweens;
    for (const tween of tweens) void tween.run();
  }
}

export const mapMicEventTip: NodeSpec = {
  name: 'MapMicEventTip',
  size: [124, 42],
  active: false,
  with: [MapMicEventTipView],
  children: [
    {
      name: 'Icon',
      size: [124, 42],
      sprite: pictures.flip,
      children: [
        { name: 'Text', x: 13, y: 3, size: [76, 30], label: overKitchen('', 22, { overflow: 'shrink' }) },
      ],
    },
  ],
};
