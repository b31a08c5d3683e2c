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

  /**
   * @param _fetch Gives null when it fails.
   * @param _take Writes the models.
   * @param _versions Where they are known, they tell in place of `noteNews` whether a state was overtaken.
   * @param _isMissing While there is nothing to show, an overtaken state is taken at once, and then fetched again.
   */
  constructor(
    private readonly _fetch: () => Promise<T | null>,
    private readonly _take: (state: T) => void,
    private readonly _versions?: Versions<T>,
    private readonly _isMissing = () => false,
  ) {}

  /** Joins the fetch in flight. False if it failed, or was forgotten; else the models are as new as this fetch. */
  refresh(): Promise<boolean> {
    if (this._flight) return this._flight;
    clearTimeout(this._followUp);
    const isWanted = this._begin();
    this._flight = this._run(isWanted).finally(() => {
      if (isWanted()) this._flight = null;
    });
    return this._flight;
  }

  /** Whether the last fetch was given up as overtaken; its follow-up is on the way, or has failed. */
  get isBehind(): boolean {
    return this._isBehind;
  }

  /** To be called by whatever else writes this state. */
  noteNews(): void {
    this._news++;
  }

  /** The result tells whether news has come since. */
  watch(): () => boolean {
    const news = this._news;
    return () => this._news !== news;
  }

  /** Another room is on: whoever waits for the fetch in flight hears false, and nothing is taken. */
  forget(): void {
    this._begin();
    this._flight = null;
    this._isBehind = false;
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
        this._take(state);
        return true;
      }
      overtaken = state ?? overtaken;
      if (overtaken === null) return false;
      const isLast = state === null || repeats === MOST_REPEATS;
      if (isLast || this._isMissing()) {
        this._settleFor(overtaken, isLast ? PAUSE_MS : 0);
        return true;
      }
    }
  }

  /** The result tells of a state fetched from now on whether the models hold something newer by then. */
  private _watch(): (state: T) => boolean {
    const versions = this._versions;
    if (!versions) return this.watch();
    const before = versions.inModel();
    // A restarted server counts from the beginning, so a higher number in the model isn't enough.
    return (state) => versions.inModel() > before && versions.of(state) < versions.inModel();
  }

  /** Nobody waits for ever on a busy or broken line. Only a state that is known to be the older one is still left. */
  private _settleFor(overtaken: T, pauseMs: number): void {
    this._isBehind = true;
    if (!this._versions) this._take(overtaken);
    this._followUp = setTimeout(() => void this.refresh(), pauseMs);
  }
}
