import { maskCredentials } from '#framework/core/helpers/maskCredentials';

export interface Timer {
  readonly id: number;
  readonly callback: () => void;
  readonly interval: number;
  /** How often it runs in all; endless for 0 and below. */
  readonly repeat: number;
  elapsed: number;
  executed: number;
}

/**
 * Timers in seconds of game time, which stand still while no frames are drawn. A timer runs at most once per
 * frame and forgets the time above its interval.
 */
export class TimerManager {
  private readonly _timers = new Map<number, Timer>();
  private _nextId = 1;
  private _isRunning = true;

  setInterval(callback: () => void, interval: number, repeat = -1): number {
    const id = this._nextId++;
    this._timers.set(id, { id, callback, interval, repeat, elapsed: 0, executed: 0 });
    return id;
  }

  setTimeout(callback: () => void, delay: number): number {
    return this.setInterval(callback, delay, 1);
  }

  clearTimer(id: number): void {
    this._timers.delete(id);
  }

  clearAll(): void {
    this._timers.clear();
  }

  getTimerInfo(id: number): Timer | undefined {
    return this._timers.get(id);
  }

  hasTimer(id: number): boolean {
    return this._timers.has(id);
  }

  /** Ends all timers. None runs any more, not even a new one. */
  stop(): void {
    this._isRunning = false;
  }

  /** Called after every frame's updates with the frame's length. */
  tick(seconds: number): void {
    if (!this._isRunning) return;
    const firstNewId = this._nextId;
    this._advance(0, seconds);
    // Timers that callbacks have just set take part in this frame. Those that they set in turn wait for the
    // next one: a timer that sets itself again would otherwise never let the frame end.
    this._advance(firstNewId, seconds);
  }

  /** Moves on the timers that there are now, from this id on. */
  private _advance(firstId: number, seconds: number): void {
    const endId = this._nextId;
    for (const timer of this._timers.values()) {
      if (timer.id < firstId || timer.id >= endId) continue;
      timer.elapsed += seconds;
      if (timer.elapsed < timer.interval) continue;
      timer.elapsed = 0;
      timer.executed += 1;
      try {
        timer.callback();
      } catch (error) {
        console.error('Timer callback error:', maskCredentials(error));
      }
      if (timer.repeat > 0 && timer.executed >= timer.repeat) this._timers.delete(timer.id);
    }
  }
}
