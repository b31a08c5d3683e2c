/** Stands in where there is no storage; it lives as long as the process. */
export class MemoryStorage implements Storage {
  private readonly _items = new Map<string, string>();

  get length(): number {
    return this._items.size;
  }

  key(index: number): string | null {
    return [...this._items.keys()][index] ?? null;
  }

  getItem(key: string): string | null {
    return this._items.get(key) ?? null;
  }

  setItem(key: string, value: string): void {
    this._items.set(key, value);
  }

  removeItem(key: string): void {
    this._items.delete(key);
  }

  clear(): void {
    this._items.clear();
  }
}

const memory = new MemoryStorage();

/** What the device keeps between runs; where the page refuses that, until this one ends. Writing fails when it is full. */
export function pageStorage(): Storage {
  try {
    return globalThis.localStorage ?? memory;
  } catch {
    return memory;
  }
}
