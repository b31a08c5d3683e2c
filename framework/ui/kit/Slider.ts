import type { TouchEvent } from '#engine/input/TouchEvent';
import { Component } from '#engine/scene/Component';
import type { NodeSpec } from '#engine/view/build';
import { clamp } from '#framework/core/helpers/numbers';
import { componentIn } from '#framework/ui/componentIn';
import { ProgressBar, progressBar } from './ProgressBar';

/** A handle on a bar, which goes where a finger is pressed or drawn. */
export class Slider extends Component {
  /** Hears of each move by the player. It may set `share` to the nearest step. */
  onSlide: (share: number) => void = () => {};

  override onLoad(): void {
    this.listen(this.node, 'touch-start', this._slide);
    this.listen(this.node, 'touch-move', this._slide);
  }

  /** From 0 to 1. */
  get share(): number {
    return this._track.share;
  }

  set share(share: number) {
    const track = this._track;
    track.share = share;
    this.node.child('SliderHandle')?.setPosition((track.share - 0.5) * track.node.width, 0);
  }

  private get _track(): ProgressBar {
    return componentIn(this.node, 'SliderTrack', ProgressBar);
  }

  private _slide({ x, y }: TouchEvent): void {
    const track = this._track.node;
    this.share = clamp(track.toLocal(x, y).x / track.width + 0.5, 0, 1);
    this.onSlide(this.share);
  }
}

/** A `Slider` whose handle travels this width. It takes touches a little beyond. */
export const slider = (name: string, x: number, y: number, width: number): NodeSpec => ({
  name,
  x,
  y,
  size: [width + 60, 64],
  with: [Slider],
  children: [
    progressBar('SliderTrack', [0, 0, width, 22], { fillName: 'SliderProgress', rim: 2 }),
    { name: 'SliderHandle', x: -width / 2, size: [60, 64], sprite: 'common/knob_gold' },
  ],
});
