import { toNumber } from '#framework/core/helpers/record';

/** An order's remaining time. Time spent paused is not counted. */
export class CookClock {
  private _remainSec = 0;
  private _atMs = 0;
  private _isPaused = false;

  /** As of the last `set` or `advance`. */
  get remainSec(): number {
    return this._remainSec;
  }

  get endAtMs(): number {
    return this._atMs + 1000 * this._remainSec;
  }

  /** Without `atMs`, the time is that of now. */
  set(remainSec: number, atMs = 0): void {
    this._remainSec = Math.max(0, toNumber(remainSec));
    this._atMs = atMs > 0 ? atMs : Date.now();
  }

  /** Brings it up to the present, and says whether it stands still from now on. */
  advance(isPaused: boolean): void {
    this.set(this._isPaused ? this._remainSec : (this.endAtMs - Date.now()) / 1000);
    this._isPaused = isPaused;
  }
}
