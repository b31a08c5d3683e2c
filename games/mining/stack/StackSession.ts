import type { StackPlaceRequest, StackState } from './StackTypes';

/** Milliseconds of the server's game time. */
export interface StackServerClock {
  elapsedMs(localNowMs: number): number;
  turnDeadlineMs(): number | null;
  totalDeadlineMs(): number | null;
}

/**
 * Owns one stacking game, whether it is decided here or by the server. Every change is announced before the
 * call that caused it returns.
 */
export interface StackSession {
  /** An independent copy. */
  snapshot(): StackState;
  tick(nowMs: number): void;
  place(request: StackPlaceRequest): void;
  /** The caller's own time limit ran out; not called while the session offers a server clock. */
  timeUp(nowMs: number): void;
  /** Returns the function that removes the listener. Listeners share the record and must not change it. */
  subscribe(listener: (state: StackState) => void): () => void;
  dispose(): void;
  /** From now on all times of the session are on this clock. */
  setClock?(clock: () => number): void;
  serverClock?(): StackServerClock | null;
  /** A small record for the log. */
  peek?(): Record<string, unknown>;
}
