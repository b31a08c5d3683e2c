import { ObservedSession } from '#games/mining/core/ObservedSession';
import type { StackEngine } from './StackEngine';
import type { StackSession } from './StackSession';
import type { StackPlaceRequest, StackState } from './StackTypes';

/** A stacking game that is decided on this device. The engine belongs to the session alone. */
export class LocalStackSession extends ObservedSession<StackState> implements StackSession {
  constructor(private readonly _engine: StackEngine) {
    super();
  }

  snapshot(): StackState {
    return this._engine.snapshot();
  }

  tick(nowMs: number): void {
    this._run(() => this._engine.advance(nowMs));
  }

  /** A rejected drop is silent, but its time may have started the next turn. */
  place(request: StackPlaceRequest): void {
    this._run(() => this._engine.place(request));
  }

  timeUp(nowMs: number): void {
    this._run(() => this._engine.timeUp(nowMs));
  }

  private _run(step: () => void): void {
    if (this._disposed) return;
    const { revision } = this._engine;
    step();
    if (this._engine.revision === revision) return;
    const state = this.snapshot();
    for (const listener of [...this._listeners]) listener(state);
  }
}
