/** Knows which lists of resource tasks the popup may still show, while the player goes from tab to tab. */
export class ResourceTaskRequestGuard {
  private _version = 0;
  private readonly _inFlight = new Map<string, number>();

  /** Makes all answers to earlier versions outdated. */
  nextVersion(): number {
    this._version += 1;
    return this._version;
  }

  begin(key: string): void {
    this._inFlight.set(key, this.inFlightCount(key) + 1);
  }

  end(key: string): void {
    const left = this.inFlightCount(key) - 1;
    if (left > 0) this._inFlight.set(key, left);
    else this._inFlight.delete(key);
  }

  inFlightCount(key: string): number {
    return this._inFlight.get(key) ?? 0;
  }

  hasInFlight(key: string): boolean {
    return this._inFlight.has(key);
  }

  /** News for a list that is being loaded are left to the answer. */
  canApplyPush(key: string, currentKey: string): boolean {
    return key === currentKey && !this.hasInFlight(key);
  }

  isLatest(version: number, key: string, currentKey: string): boolean {
    return version === this._version && key === currentKey;
  }
}
