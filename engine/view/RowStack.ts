export type RowKey = string | number;

export interface StackedRow<Item> {
  readonly key: RowKey;
  item: Item;
  /** From the top of the content. */
  top: number;
  /** An estimate until the row has been shown. */
  height: number;
}

/** Keyed rows of differing heights, one below the other: the arithmetic of a `MeasuredList`. */
export class RowStack<Item> {
  rows: readonly StackedRow<Item>[] = [];
  /** Of all rows, with gaps and padding. */
  height = 0;
  #byKey = new Map<RowKey, StackedRow<Item>>();

  get(key: RowKey): StackedRow<Item> | undefined {
    return this.#byKey.get(key);
  }

  /** A row whose key stays keeps its height. Of two items with one key, the later counts. Call `reflow` next. */
  replace(items: readonly Item[], keyOf: (item: Item) => RowKey, estimate: (item: Item) => number): void {
    const byKey = new Map<RowKey, StackedRow<Item>>();
    for (const item of items) {
      const key = keyOf(item);
      const row = this.#byKey.get(key) ?? { key, item, top: 0, height: estimate(item) };
      row.item = item;
      byKey.set(key, row);
    }
    this.#byKey = byKey;
    this.rows = [...byKey.values()];
  }

  reflow(gap: number, [before, after]: readonly [number, number]): void {
    let top = before;
    for (const row of this.rows) {
      row.top = top;
      top += row.height + gap;
    }
    this.height = top + after - (this.rows.length > 0 ? gap : 0);
  }

  /** The rows that reach into a band, and so many more on either side. */
  between(top: number, bottom: number, more = 0): StackedRow<Item>[] {
    const first = this.#firstWhere((row) => row.top + row.height > top);
    return this.rows.slice(Math.max(0, first - more), this.countAbove(bottom) + more);
  }

  /** How many rows begin above a line. */
  countAbove(line: number): number {
    return this.#firstWhere((row) => row.top >= line);
  }

  /** Binary search for a test that holds from some row on; the number of rows if it never does. */
  #firstWhere(holds: (row: StackedRow<Item>) => boolean): number {
    let [low, high] = [0, this.rows.length];
    while (low < high) {
      const middle = (low + high) >> 1;
      if (holds(this.rows[middle]!)) high = middle;
      else low = middle + 1;
    }
    return low;
  }
}
