import type { Component } from '#engine/scene/Component';

/**
 * Where this client stands in a match. "choosing": the own pick is open. "preparing": the picks agree, and the
 * countdown has yet to come. "stackResult": the tower's result is shown or awaited.
 */
export type MatchStep =
  'idle' | 'choosing' | 'preparing' | 'countdown' | 'stack' | 'stackResult' | 'mining' | 'settle';

/** The state that all parts of the flow share: the step, and what tells this round's work from an earlier one's. */
export class MatchRound {
  step: MatchStep = 'idle';
  /** The session whose stage is on. */
  playingSessionId = '';

  private _generation = 0;
  private readonly _timers = new Set<ReturnType<typeof setTimeout>>();

  constructor(private readonly _owner: Component) {
    _owner.atEnd(() => this.clearTimers());
  }

  isAt(...steps: MatchStep[]): boolean {
    return steps.includes(this.step);
  }

  /** From the countdown to the end of the mining stage. */
  get isUnderWay(): boolean {
    return this.isAt('countdown', 'stack', 'stackResult', 'mining');
  }

  /** For work that goes on later: the result tells whether it is still the same round. */
  thisRound(): () => boolean {
    const generation = this._generation;
    return () => this._owner.isValid && generation === this._generation;
  }

  /** Back to idle. Outdates all that the last round has under way. */
  restart(): void {
    this.step = 'idle';
    this.playingSessionId = '';
    this._generation++;
    this.clearTimers();
  }

  /** A timer on the wall clock that ends with the round. */
  delay(seconds: number, work: () => void): void {
    const timer = setTimeout(() => {
      this._timers.delete(timer);
      work();
    }, seconds * 1000);
    this._timers.add(timer);
  }

  clearTimers(): void {
    for (const timer of this._timers) clearTimeout(timer);
    this._timers.clear();
  }
}
