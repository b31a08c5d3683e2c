import { GardenTimeUtil, MATURE_SAFE_DELAY_SEC } from '#games/garden/data/model/GardenTimeUtil';
import { dataCenter } from '#games/garden/models';

const MAX_RETRIES = 3;

/** When the crop on one of the owner's lands ripens, in the server's seconds; 0 if that isn't known. */
const matureAtOf = (landId: number) => dataCenter().garden.plotOf(landId)?.matureAt ?? 0;

/** Milliseconds until the server is sure to find a land's crop ripe; 0 or less once it is. */
function msUntilRipe(landId: number): number {
  const matureAt = matureAtOf(landId);
  return matureAt > 0 ? 1000 * (matureAt + MATURE_SAFE_DELAY_SEC - GardenTimeUtil.now()) : 0;
}

/** The realtime harvester's record of failures: when each land may be sent again, and which are given up. */
export class LandRetries {
  private readonly _retryCount = new Map<number, number>();
  /** On the monotonic clock. */
  private readonly _landNotBefore = new Map<number, number>();
  /** A crop that was given up is known by the time at which it ripens. */
  private readonly _abandonMatureAt = new Map<number, number>();

  /** Until the land bears another crop. */
  isAbandoned(landId: number): boolean {
    const abandoned = this._abandonMatureAt.get(landId);
    if (abandoned === undefined) return false;
    if (abandoned > 0 && abandoned === matureAtOf(landId)) return true;
    this.forget(landId);
    return false;
  }

  /** 0 for a land that may be sent now. */
  waitMsFor(landId: number): number {
    return Math.max(0, (this._landNotBefore.get(landId) ?? 0) - performance.now(), msUntilRipe(landId));
  }

  /** Holds a land back for so long, or until it is ripe if that is later. */
  postpone(landId: number, milliseconds: number): void {
    this._landNotBefore.set(landId, performance.now() + Math.max(milliseconds, msUntilRipe(landId)));
  }

  /** Counts a failure. False when that was one too many, and the land is given up. */
  countRetry(landId: number): boolean {
    const retries = (this._retryCount.get(landId) ?? 0) + 1;
    this._retryCount.set(landId, retries);
    if (retries <= MAX_RETRIES) return true;
    this._abandonMatureAt.set(landId, matureAtOf(landId));
    this._landNotBefore.delete(landId);
    console.warn('[ButlerRealtimeHarvester] land abandoned after max retries:', landId, `retries=${retries}`);
    return false;
  }

  forget(landId: number): void {
    this._retryCount.delete(landId);
    this._landNotBefore.delete(landId);
    this._abandonMatureAt.delete(landId);
  }
}
