import { toNumber } from '#framework/core/helpers/record';
import { serverNow } from '#framework/core/serverClock';

/** An order's remaining time. Time spent paused is not counted. */
export class PausableClock {
  /** As of `_atMs`. */
  private _remainSec = 0;
  private _atMs = 0;
  private _isPaused = false;

  get remainSec(): number {
    return this._isPaused ? this._remainSec : Math.max(0, (this.endAtMs - serverNow()) / 1000);
  }

  get endAtMs(): number {
    return this._atMs + 1000 * this._remainSec;
  }

  /** Without `atMs`, the time is that of now. */
  set(remainSec: number, atMs = 0): void {
    this._remainSec = Math.max(0, toNumber(remainSec));
    this._atMs = atMs > 0 ? atMs : serverNow();
  }

  setPaused(isPaused: boolean): void {
    if (isPaused !== this._isPaused) this.set(this.remainSec);
    this._isPaused = isPaused;
  }

  /** Whether a time was set, and has run out at least so many seconds ago. */
  hasRunOut(secondsAgo = 0): boolean {
    return !this._isPaused && this._remainSec > 0 && serverNow() >= this.endAtMs + 1000 * secondsAgo;
  }
}
