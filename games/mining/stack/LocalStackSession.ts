import type { StackEngine } from './StackEngine';
import type { StackSession } from './StackSession';
import type { StackPlaceRequest, StackState } from './StackTypes';

/** A stacking game that is decided on this device. The engine belongs to the session alone. */
export class LocalStackSession implements StackSession {
  private readonly _listeners = new Set<(state: StackState) => void>();
  private _disposed = false;

  constructor(private readonly _engine: StackEngine) {}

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

  subscribe(listener: (state: StackState) => void): () => void {
    if (this._disposed) return () => {};
    this._listeners.add(listener);
    return () => this._listeners.delete(listener);
  }

  dispose(): void {
    this._disposed = true;
    this._listeners.clear();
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
