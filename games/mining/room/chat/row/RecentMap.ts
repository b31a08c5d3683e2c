/** A cache of limited size, which drops its oldest entries. */
export class RecentMap<Value> {
  private readonly _entries = new Map<string, Value>();

  constructor(
    private readonly _limit: number,
    private readonly _onDrop?: (value: Value) => void,
  ) {}

  get(key: string): Value | undefined {
    return this._entries.get(key);
  }

  set(key: string, value: Value): void {
    this._entries.set(key, value);
    this._dropBeyond(this._limit);
  }

  clear(): void {
    this._dropBeyond(0);
  }

  private _dropBeyond(limit: number): void {
    for (const [key, value] of this._entries) {
      if (this._entries.size <= limit) return;
      this._entries.delete(key);
      this._onDrop?.(value);
    }
  }
}
