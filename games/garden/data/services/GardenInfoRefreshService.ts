import { eachProgram } from '#framework/core/program';
import { GardenService } from './GardenService';

/** Long enough for a drag over several plots to go on without a load in between. */
const DOUBT_DEBOUNCE_MS = 1000;

/**
 * The way to newer home data. However many ask, one load runs at a time, and each requester hears the result
 * of a load that began after the request.
 */
class HomeRefresher {
  private _timer: ReturnType<typeof setTimeout> | undefined;
  private _isLoading = false;
  private _isInDoubt = false;
  private readonly _reasons = new Set<string>();
  private _requesters: ((isLoaded: boolean) => void)[] = [];

  /** While a load runs or is due. */
  get isRefreshing(): boolean {
    return this._isLoading || this._requesters.length > 0;
  }

  refreshNow(reason?: string): Promise<boolean> {
    return this.requestRefresh(reason, { debounceMs: 0 });
  }

  /** Loads after a quiet time, which each further request starts anew with its own length. */
  requestRefresh(reason = 'unknown', { debounceMs = 120 } = {}): Promise<boolean> {
    this._reasons.add(reason);
    console.log('[GardenInfoRefresh] request', {
      reason,
      debounceMs,
      inFlight: this._isLoading,
      reasons: [...this._reasons],
    });
    return new Promise((resolve) => {
      this._requesters.push(resolve);
      if (!this._isLoading) this._schedule(debounceMs);
    });
  }

  /** The server's garden may differ from the one on the screen, and will until a load succeeds. */
  noteDoubt(): void {
    this._isInDoubt = true;
  }

  /** For a moment at which the server is known to answer: a load that fails would cost the player a toast. */
  refreshIfInDoubt(): void {
    if (this._isInDoubt) void this.requestRefresh('action:inDoubt', { debounceMs: DOUBT_DEBOUNCE_MS });
  }

  stop(): void {
    clearTimeout(this._timer);
  }

  private _schedule(delayMs: number): void {
    clearTimeout(this._timer);
    if (delayMs > 0) this._timer = setTimeout(() => this._load(), delayMs);
    else void this._load();
  }

  private async _load(): Promise<void> {
    const reasons = [...this._reasons];
    const requesters = this._requesters;
    this._reasons.clear();
    this._requesters = [];
    this._isLoading = true;
    let isLoaded = false;
    try {
      console.log('[GardenInfoRefresh] fetchHome start', reasons);
      isLoaded = await GardenService.fetchHome();
      console.log('[GardenInfoRefresh] fetchHome end', reasons, isLoaded);
    } catch (error) {
      console.error('[GardenInfoRefresh] fetchHome exception', reasons, error);
    }
    this._isInDoubt = !isLoaded || GardenService.home.isBehind;
    for (const resolve of requesters) resolve(isLoaded);
    this._isLoading = false;
    if (this._requesters.length > 0) this._schedule(0);
  }
}

export let GardenInfoRefreshService: HomeRefresher;
eachProgram(
  () => {
    GardenInfoRefreshService = new HomeRefresher();
  },
  () => GardenInfoRefreshService.stop(),
);
