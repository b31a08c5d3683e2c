import { Component } from '#engine/scene/Component';
import type { NodeSpec } from '#engine/view/build';
import { twoDigits } from '#framework/core/helpers/format';
import { serverNow } from '#framework/core/serverClock';
import { words } from '#framework/ui/kit/specs';
import { write } from '#framework/ui/write';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';

export function formatMicReleaseLabel(releaseAtMs: number, now = serverNow()): string {
  const seconds = Math.max(0, Math.ceil((releaseAtMs - now) / 1000));
  return `${Math.floor(seconds / 60)}:${twoDigits(seconds % 60)}麦位释放`;
}

/** Counts down over a stove until the server takes it from its cook. */
export class MicReleaseBubbleView extends Component {
  private _releaseAtMs = 0;
  private _stopPainting = () => {};

  show(releaseAtMs: number): void {
    this._stopPainting();
    this._releaseAtMs = releaseAtMs;
    this.node.active = true;
    this._stopPainting = this.every(1, () => this._paint());
    this._paint();
  }

  hide(): void {
    this._stopPainting();
    this._releaseAtMs = 0;
    this.node.active = false;
  }

  private _paint(): void {
    if (serverNow() >= this._releaseAtMs) this.hide();
    else write(this.node, 'Text', formatMicReleaseLabel(this._releaseAtMs));
  }
}

export const micReleaseBubble: NodeSpec = {
  name: 'MicReleaseBubble',
  size: [168, 42],
  active: false,
  with: [MicReleaseBubbleView],
  children: [
    { name: 'Bg', size: [168, 42], sprite: RestaurantUiPaths.mic.releaseBubble },
    { name: 'Icon', x: -64, y: 3, size: [24, 24], sprite: RestaurantUiPaths.mic.releaseClock },
    words('Text', [12, 3, 120, 24], 18, { bold: true, color: '#333333', align: 'left' }),
  ],
};
