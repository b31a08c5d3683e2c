import type { SpriteFrame } from '#engine/assets/SpriteFrame';
import { Game } from '#engine/scene/Game';
import type { Skeleton } from '#engine/view/Skeleton';
import { withOssImageFill } from '#framework/core/helpers/webAddress';
import { LoggerManager } from '#framework/core/LoggerManager';
import { program } from '#framework/core/program';
import {
  type AssetKind,
  type AssetOf,
  Bundle,
  DEFAULT_BUNDLE,
  type Progress,
} from '#framework/core/resources/Bundle';

/** The first of these words in a folder's path says which kind of asset is loaded from it. */
export const assetTypeMap: readonly AssetKind[] = ['sprite', 'spine', 'atlas', 'json', 'prefab'];

const REMOTE = 'remote:';

interface Entry {
  asset: unknown;
  kind: AssetKind;
  refCount: number;
  lastAccessed: number;
}

/** Hears how much is done, from 0 to 1. */
type Share = (done: number) => void;

const logger = () => program.getInstance(LoggerManager);

function asProgress(onProgress?: Share): Progress {
  return (finished, total) => onProgress?.(finished / total);
}

/**
 * The older resource manager, `GFM.ResMgr`: assets, folders and pictures from servers with reference counts, kept
 * for a while after their last release. What can't be loaded is logged and gives null, unless said otherwise.
 */
export class LegacyResManager {
  bundleName = DEFAULT_BUNDLE;
  private readonly _loadedAssets = new Map<string, Entry>();
  private readonly _loadedBundles = new Map<string, Bundle>();
  private _expirationTime = 30_000;

  /** With 0 or less, an asset goes with its last reference. */
  setup(expirationMs: number): void {
    this._expirationTime = expirationMs;
    logger().log('ResManager setup');
  }

  // --- what is loaded

  getFullPath(path: string, bundleName = this.bundleName): string {
    return `${bundleName}:${path}`;
  }

  /** By "bundle:path", by "remote:" and an address, or by a plain path. */
  get(pathOrKey: string, warn = true): unknown {
    const key = pathOrKey.includes(':') ? pathOrKey : this.getFullPath(pathOrKey, DEFAULT_BUNDLE);
    const entry = this._loadedAssets.get(key);
    if (!entry && warn) logger().warn(`ResManager.get: ${key} not loaded.  path = ${pathOrKey}`);
    return entry?.asset ?? null;
  }

  getAsset(path: string, bundleName?: string): unknown {
    return this.get(this.getFullPath(path, bundleName), false);
  }

  /** A loaded picture, or the one of its name in the atlas that was loaded for its folder. */
  getSpriteFrame(path: string): SpriteFrame | null {
    const own = this.get(path, false);
    if (own) return own as SpriteFrame;
    const slash = path.lastIndexOf('/');
    const atlas = this.get(path.slice(0, slash), false);
    const isAtlas = atlas instanceof Map;
    const frame = isAtlas ? (atlas as AssetOf<'atlas'>).get(path.slice(slash + 1)) : undefined;
    if (!frame)
      logger().error(
        `changeSpriteFrame error, ${isAtlas ? 'spriteFrame' : 'spriteAtlas'} is null, url:`,
        path,
      );
    return frame ?? null;
  }

  isDirLoaded(path: string, bundleName?: string): boolean {
    return this._loadedAssets.has(this.getFullPath(path, bundleName));
  }

  dumpDirMap(): void {
    logger().dump(
      [...this._loadedAssets].map(([dir, { kind, refCount }]) => ({ dir, type: kind, refNum: refCount })),
    );
  }

  // --- loading

  /** A named bundle must have been loaded before. */
  async loadAsset<Kind extends AssetKind>(
    path: string,
    kind: Kind,
    bundleName = this.bundleName,
    onProgress?: Share,
  ): Promise<AssetOf<Kind> | null> {
    const key = this.getFullPath(path, bundleName);
    const bundle = this._bundle(bundleName);
    if (!bundle) {
      logger().error(`loadAsset Bundle ${bundleName} not loaded.`);
      return null;
    }
    try {
      return await this._take(key, kind, () => bundle.load(path, kind, asProgress(onProgress)));
    } catch (error) {
      logger().error(`Failed to load asset: ${key}`, error);
      return null;
    }
  }

  async loadRemoteAsset(url: string): Promise<SpriteFrame | null> {
    try {
      return await this._takeRemote(url, url);
    } catch {
      logger().error(`Failed to load remote asset: ${url}`);
      return null;
    }
  }

  /** A member's face, cropped by the image store. Fails when it can't be had. */
  loadRemoteHead(url: string, width?: string, height?: string): Promise<SpriteFrame> {
    return this._takeRemote(url, withOssImageFill(url, width, height));
  }

  /** Loads the folder's bundle where needed, and fails without it. */
  async loadDir(directory: string, bundleName = this.bundleName, onProgress?: Share): Promise<unknown[]> {
    let bundle = this._bundle(bundleName);
    if (!bundle) {
      logger().warn(`Bundle ${bundleName} not loaded, loading...`);
      bundle = await this.loadBundle(bundleName);
    }
    if (!bundle) throw new Error(`loadDir Bundle ${bundleName} not loaded.`);
    const only = assetTypeMap.find((word) => directory.includes(word));
    try {
      const items = await bundle.loadDir(directory, only, asProgress(onProgress));
      return items.map(({ name, kind, asset }) => {
        logger().log(`Loaded asset: ${directory}/${name}  type: ${kind}`);
        return this._hold(this.getFullPath(`${directory}/${name}`, bundleName), kind, asset);
      });
    } catch (error) {
      logger().error(`Failed to load directory: ${directory}`, error);
      return [];
    }
  }

  loadDirs(directories: readonly string[] = [], bundleName?: string, onProgress?: Share): Promise<void> {
    const entries = directories.map((directory) => this.getFullPath(directory, bundleName));
    return this.loadDirsWithBundleName(entries, onProgress);
  }

  /** Each entry is "bundle:folder". Progress counts whole folders. */
  async loadDirsWithBundleName(entries: readonly string[] = [], onProgress?: Share): Promise<void> {
    let finished = 0;
    await Promise.all(
      entries.map(async (entry) => {
        const [bundleName, directory = ''] = entry.split(':');
        await this.loadDir(directory, bundleName);
        finished += 1;
        onProgress?.(finished / entries.length);
      }),
    );
  }

  async loadBundle(name: string): Promise<Bundle | null> {
    try {
      const bundle = await Bundle.load(name);
      this._loadedBundles.set(name, bundle);
      return bundle;
    } catch (error) {
      logger().error('load Bundle Failed:', error);
      return null;
    }
  }

  async preloadSpine(path: string, onDone?: () => void): Promise<void> {
    logger().log(`preloadSpine ${path} start`);
    await this.loadAsset(path, 'spine', DEFAULT_BUNDLE);
    onDone?.();
  }

  async showSpine(path: string, skeleton: Skeleton, onDone?: () => void): Promise<void> {
    await this.showSpineSync(path, skeleton);
    onDone?.();
  }

  async showSpineSync(path: string, skeleton: Skeleton): Promise<void> {
    if ((await this.loadAsset(path, 'spine', DEFAULT_BUNDLE)) && skeleton.isValid) await skeleton.load(path);
  }

  // --- releasing

  releaseAsset(path: string, bundleName?: string): void {
    this._letGo(this.getFullPath(path, bundleName));
  }

  releaseDir(directory: string, bundleName?: string): void {
    this.releaseDirs([directory], bundleName);
  }

  releaseDirs(directories: readonly string[] = [], bundleName?: string): void {
    this.releaseDirsWithBundleName(directories.map((directory) => this.getFullPath(directory, bundleName)));
  }

  releaseDirsWithBundleName(entries: readonly string[] = []): void {
    // With the slash, or "ui/shop" would take the references of "ui/shopping" too.
    for (const entry of entries) for (const key of this._keysFrom(`${entry}/`)) this._letGo(key);
  }

  /** Frees what nobody has held for longer than the time that it is kept. */
  clearUnusedAssets(): void {
    for (const key of this._keysFrom('')) this._freeIfUnused(key);
  }

  /** Frees everything, held or not. */
  releaseAllAssets(): void {
    for (const key of this._keysFrom('')) this._free(key);
  }

  release(): void {
    this.releaseAllAssets();
  }

  unloadBundle(name: string): void {
    if (!this._loadedBundles.delete(name)) return;
    for (const key of this._keysFrom(`${name}:`)) this._free(key);
    Bundle.remove(name);
    logger().log(`Unloaded bundle: ${name}`);
  }

  unloadAllBundles(): void {
    for (const name of this._loadedBundles.keys()) this.unloadBundle(name);
  }

  private _bundle(name: string): Bundle | null {
    return (name === DEFAULT_BUNDLE ? Bundle.get() : this._loadedBundles.get(name)) ?? null;
  }

  private _keysFrom(start: string): string[] {
    return [...this._loadedAssets.keys()].filter((key) => key.startsWith(start));
  }

  private async _take<T>(key: string, kind: AssetKind, load: () => Promise<T>): Promise<T> {
    const known = this._loadedAssets.get(key);
    return this._hold(key, kind, known ? known.asset : await load()) as T;
  }

  private _takeRemote(url: string, download: string): Promise<SpriteFrame> {
    return this._take(REMOTE + url, 'sprite', async () => {
      const frame = await Game.running.assets.loadImage(download);
      if (!frame) throw new Error(`Failed to load remote asset: ${url}`);
      return frame;
    });
  }

  /** Adds a reference. Where an overlapping load has ended first, its asset serves both. */
  private _hold(key: string, kind: AssetKind, asset: unknown): unknown {
    const entry = this._loadedAssets.get(key) ?? { asset, kind, refCount: 0, lastAccessed: 0 };
    entry.refCount += 1;
    entry.lastAccessed = Date.now();
    this._loadedAssets.set(key, entry);
    return entry.asset;
  }

  private _letGo(key: string): void {
    const entry = this._loadedAssets.get(key);
    if (!entry) return;
    // One release too many must not be taken from whoever loads it next.
    entry.refCount = Math.max(0, entry.refCount - 1);
    entry.lastAccessed = Date.now();
    this._freeIfUnused(key);
  }

  private _freeIfUnused(key: string): void {
    const entry = this._loadedAssets.get(key);
    if (!entry || entry.refCount > 0) return;
    if (this._expirationTime <= 0 || Date.now() - entry.lastAccessed > this._expirationTime) this._free(key);
  }

  private _free(key: string): void {
    // Only a picture from a server has pixels of its own.
    if (key.startsWith(REMOTE)) Game.running.assets.free(this.get(key) as SpriteFrame);
    this._loadedAssets.delete(key);
    logger().log(`Released asset: ${key}`);
  }
}
