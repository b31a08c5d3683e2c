import type { StackServerClock, StackSession } from '#games/mining/stack/StackSession';
import type { StackState } from '#games/mining/stack/StackTypes';
import type { StackGameOptions } from './StackGameOptions';

const URGENT_MS = 3000;

/** The time left in the turn and in the match, by the server's deadlines or else by the screen's own limits. */
export class StackCountdowns {
  private _turnId = -1;
  private _turnStartMs: number;
  /** As last reported. */
  private _turnSeconds = -1;
  private _matchSeconds = -1;

  constructor(
    private readonly _session: StackSession,
    private readonly _options: StackGameOptions,
    private readonly _matchStartMs: number,
  ) {
    this._turnStartMs = _matchStartMs;
  }

  /** Restarts the turn's countdown if the state belongs to a new turn. */
  follow(state: StackState, nowMs: number): void {
    if (state.turnId === this._turnId) return;
    this._turnId = state.turnId;
    const startedAtMs = state.motion?.startedAtMs;
    this._turnStartMs = isNumber(startedAtMs) ? Math.min(startedAtMs, nowMs) : nowMs;
    this._turnSeconds = -1;
    if (state.phase === 'moving') this.reportTurn(nowMs);
  }

  reportTurn(nowMs: number): void {
    const leftMs = this._turnLeftMs(nowMs);
    const seconds = Math.ceil(leftMs / 1000);
    if (leftMs === Infinity || seconds === this._turnSeconds) return;
    this._turnSeconds = seconds;
    this._options.onTurnTimer?.(seconds, leftMs <= URGENT_MS);
  }

  reportMatch(nowMs: number): void {
    const seconds = Math.ceil(this._matchLeftMs(nowMs) / 1000);
    if (seconds === Infinity || seconds === this._matchSeconds) return;
    this._matchSeconds = seconds;
    this._options.onMatchTimer?.(seconds);
  }

  /** Whether the screen must drop the block. Never when a server keeps the time, since it does that itself. */
  mustEndTurn(nowMs: number): boolean {
    return !this._serverClock(nowMs) && this._turnLeftMs(nowMs) <= 0;
  }

  mustEndMatch(nowMs: number): boolean {
    return !this._serverClock(nowMs) && this._matchLeftMs(nowMs) <= 0;
  }

  private _turnLeftMs(nowMs: number): number {
    const server = this._serverClock(nowMs);
    const leftMs = server
      ? until(server.turnDeadlineMs(), server.elapsedMs(nowMs))
      : until(limit(this._options.turnLimitMs), nowMs - this._turnStartMs);
    return Math.min(leftMs, this._matchLeftMs(nowMs));
  }

  private _matchLeftMs(nowMs: number): number {
    const server = this._serverClock(nowMs);
    return server
      ? until(server.totalDeadlineMs(), server.elapsedMs(nowMs))
      : until(limit(this._options.totalLimitMs), nowMs - this._matchStartMs);
  }

  private _serverClock(nowMs: number): StackServerClock | null {
    const clock = this._session.serverClock?.();
    return clock && isNumber(clock.elapsedMs(nowMs)) ? clock : null;
  }
}

const isNumber = (value: unknown): value is number => Number.isFinite(value);
const limit = (ms = 0) => (ms > 0 ? ms : null);

/** Infinite without a deadline. */
const until = (deadlineMs: number | null, elapsedMs: number) =>
  isNumber(deadlineMs) ? Math.max(0, deadlineMs - elapsedMs) : Infinity;
