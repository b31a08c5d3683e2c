import { hoursClock } from '#framework/core/helpers/format';
import { eachProgram } from '#framework/core/program';

/** Seconds that the client waits after `matureAt`, so that the server agrees that a flower is ripe. */
export const MATURE_SAFE_DELAY_SEC = 2;

/** The server's clock, in epoch seconds. It runs with the device's until the server corrects it. */
class ServerClock {
  private _offset = 0;

  now(): number {
    return Math.floor(Date.now() / 1000) + this._offset;
  }

  /** How far the server is ahead of the device. */
  setServerNowOffset(seconds: number): void {
    this._offset = Math.floor(seconds);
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
