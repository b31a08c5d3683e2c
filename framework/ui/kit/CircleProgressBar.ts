import { Component } from '#engine/scene/Component';
import { Graphics } from '#engine/view/Graphics';
import { clamp } from '#framework/core/helpers/numbers';

const BOTTOM = -90;
/** Less than this many degrees from either end counts as that end. */
const HAIR = 0.5;

/** A ring as wide as its node, which fills clockwise from the bottom. */
export class CircleProgressBar extends Component {
  ringWidth = 6;
  trackColor = '#ffe400';
  progressColor = '#fa333e';

  private _progress = 0;

  override onLoad(): void {
    this.redraw();
  }

  /** From 0 to 1. */
  getProgress(): number {
    return this._progress;
  }

  setProgress(fraction: number): void {
    this._progress = clamp(fraction, 0, 1);
    this.redraw();
  }

  setProgressDeg(degrees: number): void {
    this.setProgress(degrees / 360);
  }

  redraw(): void {
    const radius = (this.node.width - this.ringWidth) / 2;
    const degrees = 360 * this._progress;
    const pen = this.node.ensure(Graphics).clear();
    pen.circle(0, 0, radius).stroke(this.trackColor, this.ringWidth);
    if (degrees < HAIR) return;
    if (degrees >= 360 - HAIR) pen.circle(0, 0, radius);
    else pen.arc(0, 0, radius, BOTTOM, BOTTOM - degrees);
    pen.stroke(this.progressColor, this.ringWidth);
  }
}
