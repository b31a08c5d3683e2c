import { hoursClock } from '#framework/core/helpers/format';
import { eachProgram } from '#framework/core/program';

/** Seconds that the client waits after `matureAt`, so that the server agrees that a flower is ripe. */
export const MATURE_SAFE_DELAY_SEC = 2;

/** The device's time at the zero of the monotonic clock. It moves when the device sleeps or its clock is set. */
const deviceOrigin = () => Date.now() - performance.now();

/** The server's clock, in epoch seconds. It runs with the device's until the server corrects it. */
class ServerClock {
  private _offset = 0;
  /** Since the device is watched, what `deviceOrigin` would be if nobody had set its clock back. */
  private _origin = Number.NEGATIVE_INFINITY;
  private _originBeforeSleep = 0;

  now(): number {
    const device = Math.max(Date.now(), this._origin + performance.now());
    return Math.floor(device / 1000) + this._offset;
  }

  /**
   * From here on the clock goes on when the device is set back. Otherwise no flower would ripen, and only a harvest that
   * comes too early brings the server's time.
   */
  watchDevice(): void {
    this._origin = deviceOrigin();
    this._originBeforeSleep = this._origin;
  }

  /** For a game that gets hidden: the device may sleep until `endSleep`, and the monotonic clock stand still. */
  beginSleep(): void {
    this._originBeforeSleep = deviceOrigin();
  }

  /** A clock that was set forward meanwhile counts as sleep, until a harvest that comes too early corrects it. */
  endSleep(): void {
    this._origin += Math.max(0, deviceOrigin() - this._originBeforeSleep);
  }

  /** How far the server is ahead of the device. */
  setServerNowOffset(seconds: number): void {
    this._offset = Math.floor(seconds);
    if (this._origin > Number.NEGATIVE_INFINITY) this.watchDevice();
  }

  getServerNowOffset(): number {
    return this._offset;
  }

  /** "01:02:05"; the hours may pass 99. */
  formatRemainSec(seconds: number): string {
    return hoursClock(seconds);
  }

  getStage(matureAt: number, growSec: number): 'seedling' | 'budding' | 'mature' {
    const left = growSec > 0 ? (matureAt - this.now()) / growSec : 0;
    return left > 2 / 3 ? 'seedling' : left > 1 / 3 ? 'budding' : 'mature';
  }
}

export let GardenTimeUtil: ServerClock;
eachProgram(() => {
  GardenTimeUtil = new ServerClock();
});
