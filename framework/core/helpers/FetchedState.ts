import { latest } from './latest';

/** After so many repeats nobody waits any longer, and the next fetch follows after a pause. */
const MOST_REPEATS = 3;
const PAUSE_MS = 3000;
/** To this the pause grows while fetches fail. */
const LONGEST_PAUSE_MS = 30_000;

/** The parts that news has told of since a fetch began. */
export type NewParts = ReadonlySet<unknown>;

export interface FetchOptions<T> {
  /** For a server that numbers its states: the number of a fetched one, and of the one in the models. */
  versions?: { of(state: T): number; inModel(): number };
  /** While the models have none of it, an overtaken state is taken at once, and then fetched again. */
  isMissing?: () => boolean;
  /** Whether a fetch that failed is repeated until one succeeds. Not for one that shows the player each failure. */
  isRetried?: boolean;
}

/**
 * State that is fetched whole and changed by news: pushes, answers, the player's own deeds. A fetched state that news
 * overtook may be older than the news, so it is fetched again instead of taken. Where news tells of a part, only that
 * part of the fetched state is left out, and fetched again after a pause.
 */
export class FetchedState<T> {
  /** Counts news of the whole. */
  private _news = 0;
  private readonly _newParts = new Set<unknown>();
  private readonly _begin = latest();
  /** The fetch in flight, with its repeats. */
  private _flight: Promise<boolean> | null = null;
  private _followUp: ReturnType<typeof setTimeout> | undefined;
  private _pauseMs = PAUSE_MS;
  private _isBehind = false;

  /**
   * @param _fetch Gives null when it fails.
   * @param _take Writes the models, but for the new parts.
   */
  constructor(
    private readonly _fetch: () => Promise<T | null>,
    private readonly _take: (state: T, newParts: NewParts) => void,
    private readonly _options: FetchOptions<T> = {},
  ) {}

  /** Joins the fetch in flight. False if it failed, or was forgotten. Else the models have a state; see `isBehind`. */
  refresh(): Promise<boolean> {
    if (this._flight) return this._flight;
    clearTimeout(this._followUp);
    const isWanted = this._begin();
    this._flight = this._run(isWanted).finally(() => {
      if (isWanted()) this._flight = null;
    });
    return this._flight;
  }

  /** As `refresh`, but joins no fetch that has begun before. Whoever waits for that one hears false. */
  refreshAnew(): Promise<boolean> {
    this._flight = null;
    return this.refresh();
  }

  /** Whether news overtook the last fetched state; another fetch is on the way, or has failed. */
  get isBehind(): boolean {
    return this._isBehind;
  }

  /** To be called by whatever else writes this state, or a part of it. */
  noteNews(part?: unknown): void {
    if (part === undefined) this._news++;
    else this._newParts.add(part);
  }

  /** Gives a test of whether news of the whole has come since this call. */
  watch(): () => boolean {
    const news = this._news;
    return () => this._news !== news;
  }

  /** Another room is on: whoever waits for the fetch in flight hears false, and nothing is taken. */
  forget(): void {
    this._begin();
    this._flight = null;
    this._isBehind = false;
    this._pauseMs = PAUSE_MS;
    clearTimeout(this._followUp);
  }

  private async _run(isWanted: () => boolean): Promise<boolean> {
    const isOlder = this._watchVersion();
    for (let repeats = 0; repeats <= MOST_REPEATS; repeats++) {
      const hasNews = this.watch();
      this._newParts.clear();
      const state = await this._fetch();
      if (!isWanted()) return false;
      if (state === null) {
        const isAnswered = repeats > 0;
        if (isAnswered || this._options.isRetried) this._refreshAfter(this._pauseMs);
        this._pauseMs = Math.min(2 * this._pauseMs, LONGEST_PAUSE_MS);
        return isAnswered;
      }
      this._pauseMs = PAUSE_MS;
      this._isBehind = hasNews() || isOlder(state);
      if (this._isBehind && !this._options.isMissing?.()) continue;
      // A copy, since the models may note what is written to them.
      const newParts = new Set(this._newParts);
      this._take(state, newParts);
      if (this._isBehind) this._refreshAfter(0);
      else if (newParts.size > 0) this._refreshAfter(PAUSE_MS);
      return true;
    }
    this._refreshAfter(PAUSE_MS);
    return true;
  }

  private _refreshAfter(pauseMs: number): void {
    this._followUp = setTimeout(() => void this.refresh(), pauseMs);
  }

  /** Gives a test for states that are fetched from now on: do the models hold a newer one by then? */
  private _watchVersion(): (state: T) => boolean {
    const { versions } = this._options;
    if (!versions) return () => false;
    const before = versions.inModel();
    // A restarted server counts from the beginning, so a higher number in the model isn't enough.
    return (state) => versions.inModel() > before && versions.of(state) < versions.inModel();
  }
}
