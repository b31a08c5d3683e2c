import type { TouchEvent } from '#engine/input/TouchEvent';
import { Component } from '#engine/scene/Component';
import type { Tween } from '#engine/tween/Tween';
import { clamp, lerp } from '#framework/core/helpers/numbers';
import { nodeIn } from '#framework/ui/nodeIn';
import { setShown } from '#framework/ui/setShown';
import { FIRE_TRACK } from './PersonalEventLayout';

const TAP_SLOP = 16;
const NEARLY_HIGH = 0.95;
const GLIDE_SEC = 0.28;

/** The knob that turns the fire down. It is lenient: only a drag to the high end doesn't count. */
export class CookFireSliderView extends Component {
  /** 0 is the low fire at the left, 1 the high one. */
  private readonly _knob = { ratio: 1 };
  private _isDragging = false;
  private _isDone = false;
  private _glide: Tween<object> | null = null;
  private _onSuccess: (() => void) | null = null;

  override onLoad(): void {
    this.listen(this.node, 'touch-start', (touch) => {
      this._isDragging = !this._isDone;
      this._follow(touch);
    });
    this.listen(this.node, 'touch-move', this._follow);
    this.listen(this.node, 'touch-end', this._release);
    this.listen(this.node, 'touch-cancel', this._release);
  }

  /** Called once after each `reset`, when the knob has reached the low end. */
  setOnSuccess(callback: () => void): void {
    this._onSuccess = callback;
  }

  reset(): void {
    this._glide?.stop();
    this._isDone = this._isDragging = false;
    this._moveTo(1);
    this._showPointers(true);
  }

  private _follow({ x, y }: TouchEvent): void {
    const { low, high } = FIRE_TRACK;
    if (this._isDragging) this._moveTo(clamp((this.node.toLocal(x, y).x - low) / (high - low), 0, 1));
  }

  private _release({ x, startX }: TouchEvent): void {
    if (!this._isDragging) return;
    this._isDragging = false;
    if (x - startX > TAP_SLOP && this._knob.ratio >= NEARLY_HIGH) {
      this._moveTo(1);
      return;
    }
    this._isDone = true;
    this._glide = this.tween(this._knob)
      .to(GLIDE_SEC, { ratio: 0 }, 'sineOut', () => this._moveTo(this._knob.ratio))
      .call(() => {
        this._showPointers(false);
        this._onSuccess?.();
      });
    void this._glide.run();
  }

  private _moveTo(ratio: number): void {
    this._knob.ratio = ratio;
    const x = lerp(FIRE_TRACK.low, FIRE_TRACK.high, ratio);
    nodeIn(this.node, 'Knob')?.setPosition(x, FIRE_TRACK.y);
    nodeIn(this.node, 'Hand')?.setPosition(x + 18, -6);
  }

  private _showPointers(areShown: boolean): void {
    for (const name of ['Arrow', 'Hand']) setShown(this.node, name, areShown);
  }
}
