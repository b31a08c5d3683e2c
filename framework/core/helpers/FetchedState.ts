import { latest } from './latest';

/** After so many fetches in a row that news overtook, the next is taken as it is. */
const MOST_REPEATS = 3;
/** How soon another fetch follows one that was taken although it was overtaken. */
const PAUSE_MS = 3000;

/** For a server that numbers its states: the number of a fetched state, and of the one in the model. */
export interface Versions<T> {
  of(state: T): number;
  inModel(): number;
}

/**
 * State that is fetched whole and changed by news: pushes, answers, the player's own deeds. A fetched state that news
 * overtook may be older than the news, so it is fetched again instead of taken.
 */
export class FetchedState<T> {
  private _news = 0;
  private readonly _begin = latest();
  /** The fetch in flight, with its repeats. */
  private _flight: Promise<boolean> | null = null;
  private _followUp: ReturnType<typeof setTimeout> | undefined;
  private _isBehind = false;
  /** Whether a fetched state has been taken since the beginning, or since the last `forget`. */
  private _isTaken = false;

  /**
   * @param _fetch Gives null when it fails.
   * @param _take Writes the models.
   * @param _versions Where they are known, they too tell whether a state was overtaken.
   * @param _isScreenEmpty While the player sees nothing yet, an overtaken state is taken at once, and then fetched again.
   */
  constructor(
    private readonly _fetch: () => Promise<T | null>,
    private readonly _take: (state: T) => void,
    private readonly _versions?: Versions<T>,
    private readonly _isScreenEmpty = () => false,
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

  /** Whether the last fetch was given up as overtaken; its follow-up is on the way, or has failed. */
  get isBehind(): boolean {
    return this._isBehind;
  }

  /** To be called by whatever else writes this state. */
  noteNews(): void {
    this._news++;
  }

  /** Gives a test of whether news has come since this call. */
  watch(): () => boolean {
    const news = this._news;
    return () => this._news !== news;
  }

  /** Another room is on: whoever waits for the fetch in flight hears false, and nothing is taken. */
  forget(): void {
    this._begin();
    this._flight = null;
    this._isBehind = false;
    this._isTaken = false;
    clearTimeout(this._followUp);
  }

  private async _run(isWanted: () => boolean): Promise<boolean> {
    let overtaken: T | null = null;
    for (let repeats = 0; ; repeats++) {
      const isOvertaken = this._watch();
      const state = await this._fetch();
      if (!isWanted()) return false;
      if (state !== null && !isOvertaken(state)) {
        this._isBehind = false;
        this._write(state);
        return true;
      }
      overtaken = state ?? overtaken;
      if (overtaken === null) return false;
      const isScreenEmpty = this._isScreenEmpty();
      if (state !== null && repeats < MOST_REPEATS && !isScreenEmpty) continue;
      this._isBehind = true;
      // If the last fetch failed, the next may too, and an older state would undo the news until then. It is only taken
      // where the models have no state yet.
      const isBest = state !== null || !this._isTaken;
      if (isBest && !this._versions) this._write(overtaken);
      this._followUp = setTimeout(() => void this.refresh(), isScreenEmpty ? 0 : PAUSE_MS);
      return true;
    }
  }

  /** Gives a test for a state that is fetched from now on: do the models hold something newer by then? */
  private _watch(): (state: T) => boolean {
    const hasNews = this.watch();
    const versions = this._versions;
    if (!versions) return hasNews;
    const before = versions.inModel();
    // A restarted server counts from the beginning, so a higher number in the model isn't enough.
    const isOlder = (state: T) => versions.inModel() > before && versions.of(state) < versions.inModel();
    return (state) => hasNews() || isOlder(state);
  }

  private _write(state: T): void {
    this._isTaken = true;
    this._take(state);
  }
}
