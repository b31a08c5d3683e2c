import { eachProgram } from '#framework/core/program';
import { GardenTimeUtil } from '#games/garden/data/model/GardenTimeUtil';

interface Countdown {
  /** With the server's time in epoch seconds. */
  tick(now: number): void;
}

/** One clock for any number of countdowns. It runs only while there is one. The plots each have their own. */
class CountdownTicker {
  private readonly _countdowns = new Map<string, Countdown>();
  private _timer: ReturnType<typeof setInterval> | undefined;

  get count(): number {
    return this._countdowns.size;
  }

  register(key: string, countdown: Countdown): void {
    this._countdowns.set(key, countdown);
    this._timer ??= setInterval(() => this._tick(), 1000);
  }

  unregister(key: string): void {
    this._countdowns.delete(key);
    if (this.count === 0) this.clear();
  }

  clear(): void {
    this._countdowns.clear();
    clearInterval(this._timer);
    this._timer = undefined;
  }

  private _tick(): void {
    const now = GardenTimeUtil.now();
    for (const countdown of this._countdowns.values()) {
      try {
        countdown.tick(now);
      } catch (error) {
        console.error('[PlantCountdownManager] tick error:', error);
      }
    }
  }
}

export let PlantCountdownManager: CountdownTicker;
eachProgram(
  () => {
    PlantCountdownManager = new CountdownTicker();
  },
  () => PlantCountdownManager.clear(),
);
