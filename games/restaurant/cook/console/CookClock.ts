import { secondsUntil, serverNow } from '#framework/core/serverClock';

/** Readings that differ by no more than this are rounding, and must not make the seconds jump. */
const TOLERANCE_MS = 1000;

/** An order's countdown, kept as the time at which it ends. */
export class CookClock {
  /** 0 while there is no countdown. */
  private _endMs = 0;

  get isSet(): boolean {
    return this._endMs > 0;
  }

  /** Whole seconds left, rounded up. */
  get seconds(): number {
    return secondsUntil(this._endMs);
  }

  clear(): void {
    this._endMs = 0;
  }

  /** Takes a reading that was made at the server time `atMs`, or else now. */
  sync(seconds: number, atMs: number | undefined, isForced: boolean): void {
    if (seconds <= 0) {
      this.clear();
      return;
    }
    const endMs = (atMs || serverNow()) + seconds * 1000;
    const agrees = atMs
      ? Math.abs(endMs - this._endMs) <= TOLERANCE_MS
      : this.seconds > 0 && Math.abs(seconds - this.seconds) <= 1;
    if (isForced || !agrees) this._endMs = endMs;
  }
}
