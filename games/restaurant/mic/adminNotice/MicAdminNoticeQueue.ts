import { unlessCancelled } from '#engine/scene/CancelledWork';
import type { MicAdminNoticeEntry } from './MicAdminNotice';

const REMEMBERED_KEYS = 256;

/** Settles when the notice has been read, or the viewer leaves the room. */
type Present = (notice: MicAdminNoticeEntry) => Promise<void>;

/** Shows notices one after the other, and a push that comes twice only once. */
export class MicAdminNoticeQueue {
  private readonly _present: Present;
  private readonly _dismiss: () => void;
  private readonly _seen = new Set<string>();
  private _pending: MicAdminNoticeEntry[] = [];
  private _isDraining = false;

  constructor(present: Present, dismiss: () => void) {
    this._present = present;
    this._dismiss = dismiss;
  }

  enqueue(notice: MicAdminNoticeEntry): void {
    if (notice.messageKey && !this._remember(`${notice.roomId}:${notice.messageKey}`)) return;
    this._pending.push(notice);
    if (!this._isDraining) void this._drain();
  }

  reset(): void {
    this._pending = [];
    this._seen.clear();
    this._dismiss();
  }

  /** False for a key that is known already. */
  private _remember(key: string): boolean {
    if (this._seen.has(key)) return false;
    this._seen.add(key);
    const [oldest = ''] = this._seen;
    if (this._seen.size > REMEMBERED_KEYS) this._seen.delete(oldest);
    return true;
  }

  private async _drain(): Promise<void> {
    this._isDraining = true;
    for (let notice = this._pending.shift(); notice; notice = this._pending.shift()) {
      await this._present(notice).catch(
        unlessCancelled((error) => console.error('[MicAdminNotice] show failed', error)),
      );
    }
    this._isDraining = false;
  }
}
