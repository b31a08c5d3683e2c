import { Component } from '#engine/scene/Component';
import type { Label } from '#engine/view/Label';
import { TimeUtil } from './TimeUtil';

/** Counts down to a time of the server, on a label if it has one. */
export class CountdownTimer extends Component {
  label: Label | null = null;
  /** With "HH:MM:SS" the hours show only while there are any. */
  format: 'HH:MM:SS' | 'MM:SS' = 'HH:MM:SS';
  onComplete: (() => void) | null = null;
  private _endTime = 0;
  private _isRunning = false;

  get isRunning(): boolean {
    return this._isRunning;
  }

  setTarget(endServerSeconds: number): void {
    this._endTime = endServerSeconds;
    this._isRunning = true;
    this._show(TimeUtil.calcCountdown(endServerSeconds));
  }

  setDuration(seconds: number): void {
    this.setTarget(TimeUtil.serverNow() + seconds);
  }

  /** Ends without `onComplete`. */
  stop(): void {
    this._isRunning = false;
  }

  override update(): void {
    if (!this._isRunning) return;
    const left = TimeUtil.calcCountdown(this._endTime);
    this._show(left);
    if (left > 0) return;
    this._isRunning = false;
    this.onComplete?.();
  }

  private _show(left: number): void {
    if (this.label)
      this.label.text = this.format === 'MM:SS' ? TimeUtil.formatMS(left) : TimeUtil.formatHMS(left);
  }
}
