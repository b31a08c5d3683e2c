import { Component } from '#engine/scene/Component';
import { stopTweens } from '#engine/tween/tweens';
import { CircleProgressBar } from '#framework/ui/kit/CircleProgressBar';

const [FILLING, FULL] = ['#ffffff', '#ffd23c'];

/** Fills around a held button, and turns golden when a release will count. */
export class HoldRing extends Component {
  private _bar!: CircleProgressBar;
  private _seconds = 0;

  override onLoad(): void {
    this._bar = this.node.ensure(CircleProgressBar);
  }

  /** It takes so many seconds. */
  fill(seconds: number): void {
    stopTweens(this.node);
    Object.assign(this.node, { active: true, scale: 1 });
    this._seconds = seconds;
    this._show(0, FILLING);
  }

  complete(): void {
    this._seconds = 0;
    this._show(1, FULL);
    void this.tween(this.node).to(0.1, { scale: 1.14 }, 'quadOut').to(0.14, { scale: 1 }).run();
  }

  stop(): void {
    this.node.active = false;
  }

  override update(seconds: number): void {
    if (this._seconds > 0) this._show(this._bar.getProgress() + seconds / this._seconds, FILLING);
  }

  private _show(progress: number, color: string): void {
    this._bar.progressColor = color;
    this._bar.setProgress(progress);
  }
}
