import { settledOrLate } from '#engine/scene/settledOrLate';

interface SupplyOptions {
  /** Seconds from a failure to the next attempt. The last attempt may hang ten more after the line has come back. */
  rest?: number;
  /** For what may be missing for good: each rest is twice as long as the one before, up to so many seconds. */
  longestRest?: number;
  /** What nobody wants isn't tried again by itself. */
  isWanted?: () => boolean;
}

/** A resource that is loaded once for all who want it. After a failure it is loaded again by itself, until it has come. */
export class Supply<T> {
  /** Null until it has come. */
  value: T | null = null;
  isUnderWay = false;
  /** It has failed a short while ago. */
  isResting = false;
  /** How the latest attempt ends; null if it fails. */
  attempt: Promise<T | null> = Promise.resolve(null);
  /** Settles when it has come, however many attempts that takes. */
  readonly arrival: Promise<T>;
  #arrive!: (value: T) => void;
  #patience: Promise<void> | undefined;
  readonly #load: () => Promise<T | null>;
  readonly #isWanted: () => boolean;
  readonly #longestRest: number;
  #rest: number;
  #timer: ReturnType<typeof setTimeout> | undefined;
  #isEnded = false;

  /** `load` gives null for what can't be had. */
  constructor(
    load: () => Promise<T | null>,
    { rest = 8, longestRest = rest, isWanted = () => true }: SupplyOptions = {},
  ) {
    this.#load = load;
    this.#isWanted = isWanted;
    this.#rest = rest;
    this.#longestRest = longestRest;
    this.arrival = new Promise((resolve) => {
      this.#arrive = resolve;
    });
  }

  /** Joins the attempt under way, or begins one now. */
  ask(): Promise<T | null> {
    if (!this.value && !this.isUnderWay) this.attempt = this.#try();
    return this.attempt;
  }

  /**
   * For what can't wait: settles when it has come, or two seconds after somebody first waited in this way. Nobody waits
   * for it a second time, so that one missing file can't hold up each step of a game.
   */
  inTime(): Promise<void> {
    this.#patience ??= settledOrLate(this.ask());
    return this.#patience;
  }

  end(): void {
    this.#isEnded = true;
    clearTimeout(this.#timer);
  }

  async #try(): Promise<T | null> {
    clearTimeout(this.#timer);
    this.isResting = false;
    this.isUnderWay = true;
    const value = await this.#load();
    this.isUnderWay = false;
    if (this.#isEnded) return null;
    this.value = value;
    if (value) this.#arrive(value);
    else this.#restAndRetry();
    return value;
  }

  #restAndRetry(): void {
    this.isResting = true;
    this.#timer = setTimeout(() => {
      this.isResting = false;
      if (this.#isWanted()) void this.ask();
    }, this.#rest * 1000);
    this.#rest = Math.min(this.#rest * 2, this.#longestRest);
  }
}
