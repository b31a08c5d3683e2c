import { settledOrLate } from '#engine/scene/settledOrLate';
import type { AssetLoader, FileCopy } from './AssetLoader';
import { retried, withTimeLimit } from './retried';

/** Seconds without a single byte after which a connection is given up, and its file asked for anew. */
const LONGEST_SILENCE = 10;
/** The longest that the stock waits for files that somebody wants now, since one of them may have stalled. */
const LONGEST_PAUSE_MS = 5000;
/** Until the stock tries again what it couldn't get. */
const NEXT_ATTEMPT_MS = 5000;
/** The same at most, after ever longer pauses: a new release may have taken the files away for good. */
const LONGEST_REST_MS = 60_000;

/**
 * The game's own files. Each is brought into memory whole and read from there, so that it can be fetched long before it
 * is needed, and so that a slow line can be told from a dead one.
 */
export class Files {
  #arrivals = 0;
  readonly #loader: AssetLoader;
  readonly #base: string;
  /** What the stock holds or is fetching. */
  readonly #stock = new Map<string, Promise<FileCopy>>();
  readonly #wanted = new Set<string>();
  readonly #reads = new Set<Promise<unknown>>();
  /** Of each file under way, what says that it goes on; in the order in which they were asked for. */
  readonly #underWay = new Set<() => void>();
  #isDisposed = false;

  constructor(loader: AssetLoader, base: string) {
    this.#loader = loader;
    this.#base = base;
  }

  /** How many parts of files have come so far, to tell whether the line is alive; null while nobody waits for a file. */
  get arrivals(): number | null {
    return this.#reads.size > 0 ? this.#arrivals : null;
  }

  addressOf(file: string): string {
    return `${this.#base}${file}`;
  }

  /** Reads a file by one of the loader's methods. Tried several times, so that a torn file is fetched anew. */
  async read<T>(file: string, reader: (address: string, signal: AbortSignal) => Promise<T>): Promise<T> {
    this.#wanted.add(file);
    const read = retried(async () => {
      const copy = await this.#take(file);
      try {
        return await withTimeLimit((signal) => reader(copy.address, signal));
      } finally {
        this.#arrivals++;
        copy.free();
      }
    });
    this.#reads.add(read);
    try {
      return await read;
    } finally {
      this.#reads.delete(read);
    }
  }

  /** Fetches files that nobody has asked for yet, one after the other, and makes way for those that are wanted now. */
  async stockUp(files: readonly string[]): Promise<void> {
    const { copy } = this.#loader;
    if (!copy) return;
    let missing = [...files];
    let restMs = NEXT_ATTEMPT_MS;
    while (missing.length > 0) {
      const failed: string[] = [];
      for (const file of missing) {
        if (this.#reads.size > 0) await settledOrLate(Promise.allSettled(this.#reads), LONGEST_PAUSE_MS);
        if (this.#isDisposed) return;
        if (this.#wanted.has(file) || this.#stock.has(file)) continue;
        const load = this.#fetch(file);
        this.#stock.set(file, load);
        try {
          await load;
        } catch {
          this.#stock.delete(file);
          failed.push(file);
        }
      }
      if (failed.length < missing.length) restMs = NEXT_ATTEMPT_MS;
      missing = failed;
      if (missing.length > 0) await new Promise((resolve) => setTimeout(resolve, restMs));
      restMs = Math.min(restMs * 2, LONGEST_REST_MS);
    }
  }

  dispose(): void {
    this.#isDisposed = true;
    for (const copy of this.#stock.values())
      copy.then(
        ({ free }) => free(),
        () => {},
      );
    this.#stock.clear();
  }

  /** A copy belongs to who takes it. */
  #take(file: string): Promise<FileCopy> {
    const stocked = this.#stock.get(file);
    this.#stock.delete(file);
    return stocked ?? this.#fetch(file);
  }

  async #fetch(file: string): Promise<FileCopy> {
    const address = this.addressOf(file);
    const { copy } = this.#loader;
    if (!copy) return { address, free: () => {} };
    return withTimeLimit((signal, goesOn) => {
      this.#underWay.add(goesOn);
      const onPart = () => {
        this.#arrivals++;
        // A slow line may bring one file after the other, so those behind this one go on too.
        const order = [...this.#underWay];
        for (const eachGoesOn of order.slice(order.indexOf(goesOn))) eachGoesOn();
      };
      return copy(address, signal, onPart).finally(() => this.#underWay.delete(goesOn));
    }, LONGEST_SILENCE);
  }
}
