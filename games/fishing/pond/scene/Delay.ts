import type { Component } from '#engine/scene/Component';

/** A timer of which only the latest start counts. It ends with its owner. */
export class Delay {
  private readonly _owner: Component;
  private _stop: (() => void) | null = null;

  constructor(owner: Component) {
    this._owner = owner;
  }

  start(seconds: number, work: () => void): void {
    this.cancel();
    this._stop = this._owner.after(seconds, work);
  }

  cancel(): void {
    this._stop?.();
  }
}
