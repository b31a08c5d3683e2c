import { toNumber } from '#framework/core/helpers/record';
import { eachProgram } from '#framework/core/program';
import { QzGardenErrorCode } from '#games/garden/data/calls/QzGardenErrorCode';
import { GardenTimeUtil, MATURE_SAFE_DELAY_SEC } from '#games/garden/data/model/GardenTimeUtil';
import { type GardenPlot, GardenPlotStatus } from '#games/garden/data/records/GardenTypes';
import { dataCenter } from '#games/garden/models';
import { ButlerEvents } from './ButlerModel';
import { ButlerService } from './ButlerService';
import { BUTLER_BATCH_SIZE, type ButlerBatchHarvestResult } from './ButlerTypes';
import { LandRetries } from './LandRetries';

/** The pause after any failure. For a busy server it doubles each time, up to the longest. */
const COOLDOWN_MS = 2000;
const LONGEST_BACKOFF_MS = 8000;

/**
 * Has the butler harvest ripe plots while the owner looks on, without waiting for the server's own rounds. Lands that
 * ripen together are sent as one batch; one batch is in flight at a time, until its round has been played.
 */
class RealtimeHarvester {
  private _enabled = false;
  private _boundUpdated = false;
  /** Lands that wait to be sent, oldest first. */
  private readonly _pending = new Set<number>();
  private _retries = new LandRetries();
  /** The one flush that is due, and when, on the monotonic clock. */
  private _timer: { handle: ReturnType<typeof setTimeout>; at: number } | null = null;
  private _inFlight = false;
  private _busyAttempt = 0;
  private _cooldownUntil = 0;

  start(): void {
    this._enabled = true;
    if (!this._boundUpdated) this._followModels();
    this._scanMaturePlots();
  }

  /** A batch in flight is still played, but nothing follows it. */
  stop(): void {
    this._enabled = false;
    this._dropWaiting();
    this._retries = new LandRetries();
    this._busyAttempt = 0;
    this._cooldownUntil = 0;
  }

  onLandMature(landId: number): void {
    if (landId <= 0 || !this._mayHarvest || this._retries.isAbandoned(landId)) return;
    this._pending.add(landId);
    this._scheduleMerged();
  }

  private get _mayHarvest(): boolean {
    if (!this._enabled || ButlerService.isRoundPlaying()) return false;
    const { butler, gardenSceneMode } = dataCenter();
    const isWorking = butler.clientRealtimeHarvestEnabled && butler.hosting && butler.quotaRemain > 0;
    return isWorking && gardenSceneMode.can('canShowOwnerAssets');
  }

  private _followModels(): void {
    this._boundUpdated = true;
    const { butler, garden } = dataCenter();
    butler.on(ButlerEvents.Updated, () => {
      if (this._mayHarvest) this._scanMaturePlots();
      else if (this._enabled) this._dropWaiting();
    });
    garden.on('garden:updated', () => this._scanMaturePlots());
    garden.on('garden:plotUpdated', () => this._scanMaturePlots());
  }

  private _scanMaturePlots(): void {
    if (!this._mayHarvest) return;
    for (const plot of dataCenter().garden.homeData?.plots ?? []) {
      const landId = toNumber(plot.cropId);
      if (landId > 0 && !this._retries.isAbandoned(landId) && isRipe(plot)) this._pending.add(landId);
    }
    this._scheduleMerged();
  }

  private _scheduleMerged(): void {
    if (this._pending.size > 0) this._schedule(dataCenter().butler.clientMergeWindowMs);
  }

  /** The flush comes at the earliest time that was asked for, but never during a cooldown. */
  private _schedule(delayMs: number): void {
    const at = Math.max(performance.now() + delayMs, this._cooldownUntil);
    if (!this._enabled || this._inFlight || (this._timer && this._timer.at <= at)) return;
    this._cancelTimer();
    const handle = setTimeout(() => {
      this._timer = null;
      this._scanMaturePlots();
      // The scan has asked for the flush that follows here.
      this._cancelTimer();
      void this._flush();
    }, at - performance.now());
    this._timer = { handle, at };
  }

  private _cancelTimer(): void {
    clearTimeout(this._timer?.handle);
    this._timer = null;
  }

  private _dropWaiting(): void {
    this._cancelTimer();
    this._pending.clear();
  }

  private async _flush(): Promise<void> {
    if (!this._mayHarvest) return this._dropWaiting();
    for (const landId of this._pending) if (this._retries.isAbandoned(landId)) this._pending.delete(landId);
    const waiting = [...this._pending];
    const batch = waiting
      .filter((landId) => this._retries.waitMsFor(landId) === 0)
      .slice(0, BUTLER_BATCH_SIZE);
    if (batch.length > 0) await this._send(batch);
    else if (waiting.length > 0)
      this._schedule(Math.min(...waiting.map((landId) => this._retries.waitMsFor(landId))));
  }

  private async _send(batch: readonly number[]): Promise<void> {
    for (const landId of batch) this._pending.delete(landId);
    this._inFlight = true;
    try {
      const result = await ButlerService.batchHarvest(batch);
      this._takeResult(batch, result);
      await ButlerService.applyBatchHarvestResult(result);
    } finally {
      this._inFlight = false;
      if (this._enabled) this._scheduleMerged();
    }
  }

  private _takeResult(batch: readonly number[], result: ButlerBatchHarvestResult): void {
    const { code, quotaExhausted, lands, failedLandIds, notMatureLandIds } = result;
    const backoffMs = Math.min(LONGEST_BACKOFF_MS, COOLDOWN_MS * 2 ** this._busyAttempt);
    const isBusy = code === QzGardenErrorCode.Butler5708;
    this._busyAttempt = isBusy ? this._busyAttempt + 1 : 0;
    if (quotaExhausted) this._pending.clear();
    else if (code !== 0) for (const landId of batch) this._bumpRetryOrAbandon(landId, true);
    else {
      for (const { landId } of lands) this._retries.forget(landId);
      for (const landId of failedLandIds) {
        this._retries.postpone(landId, COOLDOWN_MS);
        this._bumpRetryOrAbandon(landId, notMatureLandIds.includes(landId));
      }
    }
    if (quotaExhausted || code !== 0 || failedLandIds.length > 0)
      this._enterCooldown(isBusy ? backoffMs : COOLDOWN_MS);
  }

  /** A land that isn't put back is sent again only when a scan finds it ripe. */
  private _bumpRetryOrAbandon(landId: number, putBack: boolean): void {
    if (!this._retries.countRetry(landId)) this._pending.delete(landId);
    else if (putBack) this._pending.add(landId);
  }

  private _enterCooldown(milliseconds: number): void {
    this._cooldownUntil = Math.max(this._cooldownUntil, performance.now() + milliseconds);
  }
}

function isRipe({ matureAt, status }: GardenPlot): boolean {
  return matureAt
    ? matureAt + MATURE_SAFE_DELAY_SEC <= GardenTimeUtil.now()
    : status === GardenPlotStatus.CanHarvest;
}

export let ButlerRealtimeHarvester: RealtimeHarvester;
eachProgram(
  () => {
    ButlerRealtimeHarvester = new RealtimeHarvester();
  },
  () => ButlerRealtimeHarvester.stop(),
);
