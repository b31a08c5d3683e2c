import { BaseModel } from '#framework/core/BaseModel';
import { toCount } from '#framework/core/helpers/record';
import {
  BUTLER_ENTRY_STATUS_HAS_QUOTA,
  BUTLER_ENTRY_STATUS_HOSTING,
  BUTLER_ENTRY_STATUS_LOCKED,
  ButlerEntryStatus,
  type ButlerInfo,
  type ButlerPendingSummary,
  ButlerPopupState,
  DEFAULT_MERGE_WINDOW_MS,
} from './ButlerTypes';

export const ButlerEvents = { Updated: 'butler:updated', PendingUpdated: 'butler:pendingUpdated' } as const;

type Events = {
  [ButlerEvents.Updated]: [info: ButlerInfo | null];
  [ButlerEvents.PendingUpdated]: [pending: ButlerPendingSummary | null];
};

/** The owner's butler. Every change makes a new `info`. The quota is only ever the server's, never counted here. */
export class ButlerModel extends BaseModel<Events> {
  /** The bare lands that he has sown in a round that isn't over yet. A garden loaded meanwhile may be too old to show it. */
  readonly sownLands = new Set<number>();
  private _info: ButlerInfo | null = null;

  /** Null before the first load and after a failed one. */
  get info(): ButlerInfo | null {
    return this._info;
  }

  get pending(): ButlerPendingSummary | null {
    return this._info?.pending ?? null;
  }

  get hosting(): boolean {
    return this._info?.hosting ?? false;
  }

  get quotaRemain(): number {
    return this._info?.quotaRemain ?? 0;
  }

  get clientRealtimeHarvestEnabled(): boolean {
    return this._info?.clientRealtimeHarvestEnabled ?? true;
  }

  get clientMergeWindowMs(): number {
    return this._info?.clientMergeWindowMs ?? DEFAULT_MERGE_WINDOW_MS;
  }

  get entryStatus(): ButlerEntryStatus {
    if (!this._info) return ButlerEntryStatus.Hidden;
    const { unlocked, entryStatus, hosting } = this._info;
    if (!unlocked || entryStatus === BUTLER_ENTRY_STATUS_LOCKED) return ButlerEntryStatus.Locked;
    return hosting ? ButlerEntryStatus.Hosting : ButlerEntryStatus.HasQuota;
  }

  get popupState(): ButlerPopupState {
    if (this._info?.hosting && this._info.hostingConfirmedToday) return ButlerPopupState.Hosting;
    return this.quotaRemain > 0 ? ButlerPopupState.Normal : ButlerPopupState.NoQuota;
  }

  updateFromServer(info: ButlerInfo | null): void {
    this._replace(info);
    this.notify(ButlerEvents.PendingUpdated, this.pending);
  }

  /** A quota below 0 and a missing `hosting` leave what is held. */
  updateFromPush(pending: ButlerPendingSummary | null, quota: number, hosting: boolean | null = null): void {
    if (this._info) {
      const info = { ...this._info, pending, quotaRemain: quota >= 0 ? quota : this.quotaRemain };
      const willHost = quota === 0 && info.hosting ? false : hosting;
      this._replace(willHost === null ? info : withHosting(info, willHost));
    }
    this.notify(ButlerEvents.PendingUpdated, pending);
  }

  /** The end of the quota ends hosting. */
  setQuotaRemain(count: number): void {
    if (!this._info) return;
    const info = { ...this._info, quotaRemain: toCount(count) };
    if (info.quotaRemain === 0 && info.hosting) this._replace(withHosting(info, false));
    else if (info.quotaRemain !== this.quotaRemain) this._replace(info);
  }

  /** As the owner decided; a start counts as today's confirmation. */
  setHosting(hosting: boolean): void {
    if (!this._info) return;
    const hostingConfirmedToday = hosting || this._info.hostingConfirmedToday;
    this._replace({ ...withHosting(this._info, hosting), hostingConfirmedToday });
  }

  clearPending(): void {
    if (this._info) this.updateFromServer({ ...this._info, pending: null });
  }

  private _replace(info: ButlerInfo | null): void {
    this._info = info;
    this.notify(ButlerEvents.Updated, info);
  }
}

function withHosting(info: ButlerInfo, hosting: boolean): ButlerInfo {
  const atRest =
    info.entryStatus === BUTLER_ENTRY_STATUS_HOSTING ? BUTLER_ENTRY_STATUS_HAS_QUOTA : info.entryStatus;
  return { ...info, hosting, entryStatus: hosting ? BUTLER_ENTRY_STATUS_HOSTING : atRest };
}
