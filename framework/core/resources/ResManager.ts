import type { Sprite } from '#engine/view/Sprite';
import { type AssetKind, type AssetOf, Bundle, DEFAULT_BUNDLE, type Progress } from './Bundle';

const MAX_CACHE_SIZE = 50;

interface Entry {
  asset: unknown;
  refCount: number;
  lastUsed: number;
}

const keyOf = (path: string, bundleName = DEFAULT_BUNDLE) => `${bundleName}/${path}`;

/** Loads assets by path and counts who holds them: each `load` wants its `release`. */
export class ResManager {
  private readonly _cache = new Map<string, Entry>();

  /** Fails when the bundle or the asset can't be loaded. */
  async load<Kind extends AssetKind>(path: string, kind: Kind, bundleName?: string): Promise<AssetOf<Kind>> {
    const key = keyOf(path, bundleName);
    let entry = this._cache.get(key);
    if (!entry) {
      const bundle = await Bundle.load(bundleName);
      const asset = await bundle.load(path, kind).catch((error) => {
        console.error(`[ResManager] Failed to load: ${path}`, error);
        throw error;
      });
      // Another load of it may have ended meanwhile, and its reference counts too.
      entry = this._cache.get(key) ?? { asset, refCount: 0, lastUsed: 0 };
      this._cache.set(key, entry);
    }
    entry.refCount += 1;
    entry.lastUsed = Date.now();
    return entry.asset as AssetOf<Kind>;
  }

  /** Never fails; without the picture the sprite keeps the one it has. */
  async loadSprite(path: string, sprite: Sprite, bundleName?: string): Promise<void> {
    try {
      const frame = await this.load(path, 'sprite', bundleName);
      if (sprite.isValid) sprite.frame = frame;
      else this.release(path, bundleName);
    } catch (error) {
      console.error(`[ResManager] Failed to load sprite: ${path}`, error);
    }
  }

  /** Fetches an asset of a bundle that is loaded already, and takes no reference. */
  async preload(path: string, kind: AssetKind, bundleName?: string, onProgress?: Progress): Promise<void> {
    const bundle = Bundle.get(bundleName);
    if (!bundle) throw new Error(`Bundle not found: ${bundleName}`);
    await bundle.load(path, kind, onProgress);
  }

  loadBundle(name: string): Promise<Bundle> {
    return Bundle.load(name);
  }

  release(path: string, bundleName?: string): void {
    const key = keyOf(path, bundleName);
    const entry = this._cache.get(key);
    if (entry && --entry.refCount <= 0) this._cache.delete(key);
  }

  releaseBundle(name: string): void {
    for (const key of this._cache.keys()) if (key.startsWith(keyOf('', name))) this._cache.delete(key);
    Bundle.remove(name);
  }

  /** Of the entries that nobody holds, keeps only those used last. */
  cleanCache(): void {
    const unused = [...this._cache].filter(([, entry]) => entry.refCount <= 0);
    unused.sort(([, a], [, b]) => b.lastUsed - a.lastUsed);
    for (const [key] of unused.slice(MAX_CACHE_SIZE)) this._cache.delete(key);
  }

  getCacheInfo(): { size: number; items: string[] } {
    return { size: this._cache.size, items: [...this._cache.keys()] };
  }
}
