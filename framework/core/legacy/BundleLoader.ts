import { singleFlight } from '#framework/core/helpers/singleFlight';
import { Bundle, type Progress } from '#framework/core/resources/Bundle';

/** When which bundles are meant to be loaded. */
export const BundleLoadStrategy = {
  PRELOAD_ON_LAUNCH: ['core'],
  LOAD_ON_DEMAND: ['recruit', 'battle', 'expedition', 'arena', 'shop', 'bag'],
  BACKGROUND_PRELOAD: ['battle', 'recruit'],
  LOW_DEVICE_STRATEGY: { backgroundPreload: false, compressedTexture: true, maxConcurrentLoad: 2 },
} as const;

const FIRST_PAUSE_MS = 1000;
const PAUSE_MS = 100;

const pause = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));

/** Loads whole bundles, at once or slowly in the background. */
export class BundleLoader {
  private readonly _loadedBundles = new Set<string>();
  private readonly _loadingBundles = new Set<string>();

  /** All who ask meanwhile share one load. Fails when there is no such bundle. */
  readonly loadBundle = singleFlight(async (name: string): Promise<Bundle> => {
    this._loadingBundles.add(name);
    try {
      const bundle = await Bundle.load(name);
      this._loadedBundles.add(name);
      return bundle;
    } finally {
      this._loadingBundles.delete(name);
    }
  });

  isLoaded(name: string): boolean {
    return this._loadedBundles.has(name);
  }

  getBundle(name: string): Bundle | undefined {
    return Bundle.get(name);
  }

  unloadBundle(name: string): void {
    this._loadedBundles.delete(name);
    Bundle.remove(name);
  }

  /** One after the other; those that fail are skipped and don't count as progress. */
  async preloadBundles(names: readonly string[], onProgress?: Progress): Promise<void> {
    let loaded = 0;
    for (const name of names) {
      try {
        await this.loadBundle(name);
        loaded += 1;
        onProgress?.(loaded, names.length);
      } catch (error) {
        console.error(`[BundleLoader] Failed to preload bundle: ${name}`, error);
      }
    }
  }

  /** With pauses, so that the game stays smooth. Never fails. */
  async backgroundPreload(names: readonly string[]): Promise<void> {
    await pause(FIRST_PAUSE_MS);
    for (const name of names) {
      if (this.isLoaded(name)) continue;
      try {
        await this.loadBundle(name);
        await pause(PAUSE_MS);
      } catch {
        console.warn(`[BundleLoader] Background preload failed: ${name}`);
      }
    }
  }

  getStatus(): { loaded: string[]; loading: string[] } {
    return { loaded: [...this._loadedBundles], loading: [...this._loadingBundles] };
  }
}
