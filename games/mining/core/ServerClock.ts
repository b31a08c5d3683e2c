import { wireNs } from './WireOrder';

/** Where the clock goes on from when the server's time (ms) differs from the estimate. */
type ClockPolicy = (serverMs: number, estimateMs: number, synced: boolean) => number;

/** Once it follows the server, the time never goes back, so that nothing is seen to jump back. */
export const onlyForward: ClockPolicy = (serverMs, estimateMs, synced) =>
  synced ? Math.max(serverMs, estimateMs) : serverMs;

/** A difference as small as the time that a message may be under way says nothing about the clock. */
export function tolerating(toleranceMs: number): ClockPolicy {
  return (serverMs, estimateMs) => (Math.abs(serverMs - estimateMs) <= toleranceMs ? estimateMs : serverMs);
}

/** A server's elapsed game time, carried on by a local clock from one message to the next. */
export class ServerClock {
  private _elapsedAnchorMs = 0;
  private _anchorLocalMs: number;
  private _clockSynced = false;

  constructor(
    private _now: () => number,
    private readonly _policy: ClockPolicy,
  ) {
    this._anchorLocalMs = _now();
  }

  /** Whether it follows a server's time, not just the time since it was made. */
  get synced(): boolean {
    return this._clockSynced;
  }

  now(): number {
    return this._now();
  }

  elapsedMs(localMs = this._now()): number {
    const since = localMs - this._anchorLocalMs;
    return this._elapsedAnchorMs + (since > 0 && Number.isFinite(since) ? since : 0);
  }

  /** Follows the elapsed time (ns) that a message carries. A 0 counts only as the very first. */
  sync(localMs: number, elapsedNs: unknown): void {
    const ns = wireNs(elapsedNs);
    if (!(ns > 0 || (ns === 0 && !this._clockSynced)) || !Number.isFinite(ns)) return;
    this.restart(localMs, this._policy(ns / 1e6, this.elapsedMs(localMs), this._clockSynced));
  }

  restart(localMs: number, elapsedMs: number): void {
    this._elapsedAnchorMs = elapsedMs;
    this._anchorLocalMs = localMs;
    this._clockSynced = true;
  }

  /** Goes on with another local clock, without a jump. Returns by how much its readings differ. */
  setClock(now: () => number): number {
    const before = this._now();
    this._elapsedAnchorMs = this.elapsedMs(before);
    this._anchorLocalMs = now();
    this._now = now;
    return this._anchorLocalMs - before;
  }
}
