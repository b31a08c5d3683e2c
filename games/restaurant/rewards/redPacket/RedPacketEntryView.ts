/*
 * Turns the host's sync messages into a ring, a clock and the entry's visibility. It runs no
 * timer: the angle and total are kept from one message to the next, and the clock is worked out
 * from them on each sync.
 */
import { Component } from '#engine/scene/Component';
import { minutesClock } from '#framework/core/helpers/format';
import { clamp } from '#framework/core/helpers/numbers';
import { toText } from '#framework/core/helpers/record';
import { componentIn } from '#framework/ui/componentIn';
import { CircleProgressBar } from '#framework/ui/kit/CircleProgressBar';
import { onTap } from '#framework/ui/onTap';
import { write } from '#framework/ui/write';
import type { RedPacketSync } from '#games/restaurant/host/RestaurantBridge';

const COUNTING = ['running', 'pause', 'resume'];
const WAITING = ['idle', 'limit'];

/**
 * Number.isFinite converts nothing, so the text '90' is refused as well as NaN and infinity.
 */
const isNumber = (value: unknown): value is number => Number.isFinite(value);

/** The red packet at the top of the room. The host owns its countdown: this shows what it was last told. */
export class RedPacketEntryView extends Component {
  /** In degrees. */
  private _progress = 0;
  private _totalSec = 60;

  setActionHandler(handler: () => void): void {
    onTap(this, this.node, handler);
  }

  applySync(sync: RedPacketSync): void {
    const { progress, totalSec } = sync;
    const action = toText(sync.action).toLowerCase();
    // The floor could turn 0.5 into 0, hence the minimum of one second. A missing or bad total
    // keeps the former one.
    if (isNumber(totalSec) && totalSec > 0) this._totalSec = Math.max(1, Math.floor(totalSec));
    // Pause and resume keep the angle that running last set, whatever progress they carry.
    if (!COUNTING.includes(action)) this._progress = 0;
    else if (action === 'running' && isNumber(progress)) this._progress = clamp(progress, 0, 360);

    this.node.active = COUNTING.includes(action) || WAITING.includes(action);
    componentIn(this.node, 'Ring', CircleProgressBar).setProgressDeg(this._progress);
    // The clock shows the part of the circle that is left: at 90 degrees of 60 seconds, 270 * 60 /
    // 360 = 45.
    write(this.node, 'Time', minutesClock(Math.floor(((360 - this._progress) * this._totalSec) / 360)));
  }
}
