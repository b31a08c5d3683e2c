import type { SkeletonData } from '@esotericsoftware/spine-core';
import type { AudioClip } from '#engine/audio/AudioOutput';
import type { NodeSpec } from '#engine/view/build';
import { picturesIn } from '#engine/view/picturesIn';
import { type AssetLoader, type LoadedImage, noFiles } from './AssetLoader';
import { Files } from './Files';
import type { Manifest, PictureInfo, SheetInfo } from './Manifest';
import { withTimeLimit } from './retried';
import { Sheets } from './Sheets';
import { readSkeleton } from './SkeletonAsset';
import { Pixels, SpriteFrame } from './SpriteFrame';
import { Supply } from './Supply';

export interface AssetsOptions {
  manifest?: Manifest;
  /** Prefabs by resource path; one may also be a function that brings it later. */
  prefabs?: Record<string, NodeSpec | (() => Promise<NodeSpec>)>;
  loader?: AssetLoader;
  /** What comes before a file name of the manifest. */
  base?: string;
}

/**
 * The game's resources by path. Pictures that the manifest lists can be used at once, with their size; their pixels
 * follow when their sheet has loaded. Nothing here throws: what is missing or broken is null, with one warning.
 * The game's own files are tried several times, and a failure isn't remembered: who asks next starts anew.
 */
export class Assets {
  readonly #options: AssetsOptions;
  readonly #loader: AssetLoader;
  readonly #files: Files;
  readonly #sheets: Sheets;
  readonly #frames = new Map<string, SpriteFrame>();
  readonly #skeletons = new Map<string, Supply<SkeletonData>>();
  readonly #told = new Set<string>();
  /** Why the latest sheet or skeleton that couldn't be had is missing, for a report. */
  failure = '';

  constructor(options: AssetsOptions) {
    this.#options = options;
    this.#loader = options.loader ?? noFiles;
    this.#files = new Files(this.#loader, options.base ?? '');
    this.#sheets = new Sheets(options.manifest?.sheets ?? [], async (file) => {
      try {
        return await this.#files.read(file, (address, signal) => this.#loader.image(address, signal));
      } catch (error) {
        return this.#fail('sheet', file, error);
      }
    });
  }

  /** The picture at a path. */
  frame(path: string): SpriteFrame | null {
    const info = this.#options.manifest?.pictures[path];
    const sheet = info && this.#sheets.take(info.sheet);
    if (!sheet) return this.#miss('picture', path);
    const frame =
      this.#frames.get(path) ?? new SpriteFrame(path, sheet, info.width, info.height, info, info.slice);
    this.#frames.set(path, frame);
    return frame;
  }

  hasPicture(path: string): boolean {
    return this.#options.manifest?.pictures[path] !== undefined;
  }

  /** What the manifest says of a picture. Unlike `frame`, this fetches nothing. */
  pictureInfo(path: string): PictureInfo | undefined {
    return this.#options.manifest?.pictures[path];
  }

  /** For developers: the bytes of the file that holds a picture; null when that can't be had. */
  async fileSizeOf(path: string): Promise<number | null> {
    const sheet = this.#options.manifest?.sheets[this.pictureInfo(path)?.sheet ?? -1];
    const address = sheet && this.#files.addressOf(sheet.file);
    const bytes = address && (await this.#loader.bytes?.(address).catch(() => null));
    return bytes ? bytes.byteLength : null;
  }

  /** The paths of all that the game brings along, by kind. */
  paths(): Record<'pictures' | 'skeletons' | 'sounds' | 'data' | 'prefabs', string[]> {
    const { manifest, prefabs = {} } = this.#options;
    return {
      pictures: Object.keys(manifest?.pictures ?? {}),
      skeletons: Object.keys(manifest?.skeletons ?? {}),
      sounds: Object.keys(manifest?.sounds ?? {}),
      data: Object.keys(manifest?.data ?? {}),
      prefabs: Object.keys(prefabs),
    };
  }

  /** Whether these pictures can be drawn now. Paths that lead to none don't count. */
  hasPixels(paths: readonly string[]): boolean {
    return this.#sheetsOf(paths).every(({ value }) => value);
  }

  /** Loads pictures. True once they can be drawn; false when one of them can't be had for now. */
  async loadPixels(paths: readonly string[]): Promise<boolean> {
    return (await Promise.all(this.#sheetsOf(paths).map((sheet) => sheet.ask()))).every(Boolean);
  }

  /** The same for what can't wait: settles after two seconds at most, and at once for a sheet that was late before. */
  async loadPixelsInTime(paths: readonly string[]): Promise<void> {
    if (this.hasPixels(paths)) return;
    await Promise.all(this.#sheetsOf(paths).map((sheet) => sheet.inTime()));
  }

  /** The same for what replaces something that can stay till then: settles when all can be drawn, however late. */
  async whenDrawable(paths: readonly string[]): Promise<void> {
    void this.loadPixels(paths);
    await Promise.all(this.#sheetsOf(paths).map(({ arrival }) => arrival));
  }

  /**
   * Loads and decodes what is needed next, such as the round that is being counted down: pictures, skeletons, and the
   * pictures of prefabs, by their paths.
   */
  async prepare(paths: readonly string[]): Promise<void> {
    const prepareOne = async (path: string): Promise<unknown> => {
      if (this.#options.manifest?.skeletons[path]) return this.skeleton(path)?.ask();
      if (!this.#options.prefabs?.[path]) return this.loadPixels([path]);
      const prefab = await this.loadPrefab(path);
      return prefab && this.loadPixels(picturesIn(prefab));
    };
    await Promise.all(paths.map(prepareOne));
  }

  /**
   * Fetches all files that nobody has asked for yet, one at a time, and keeps them in memory until they are needed. The
   * first are those of the resources whose paths begin with one of these.
   */
  async stockUp(firstPaths: readonly string[] = []): Promise<void> {
    const { sheets = [], pictures = {}, skeletons = {}, data = {} } = this.#options.manifest ?? {};
    const files = [
      ...Object.entries(pictures).map(([path, { sheet }]) => [path, sheets[sheet]!.file] as const),
      ...Object.entries(skeletons).flatMap(([path, { json, atlas }]) => [
        [path, json] as const,
        [path, atlas] as const,
      ]),
      ...Object.entries(data),
    ];
    const isFirst = ([path]: readonly [string, string]) => firstPaths.some((start) => path.startsWith(start));
    const ordered = [...files.filter(isFirst), ...files].map(([, file]) => file);
    await this.#files.stockUp([...new Set([...ordered, ...sheets.map(({ file }) => file)])]);
  }

  /** How many parts of files have come so far; null while nobody waits for one. */
  get arrivals(): number | null {
    return this.#files.arrivals;
  }

  /** Loads the sheets that the manifest marks so. */
  preload(kind: NonNullable<SheetInfo['preload']>): void {
    this.#options.manifest?.sheets.forEach(({ preload }, index) => {
      if (preload === kind) void this.#sheets.supplies[index]!.ask();
    });
  }

  /** Settles when no sheet or skeleton is being loaded any more. False when one that was asked for is missing. */
  async ready(): Promise<boolean> {
    for (;;) {
      const supplies = [...this.#sheets.supplies, ...this.#skeletons.values()];
      const loads = supplies.filter(({ isUnderWay }) => isUnderWay);
      if (loads.length === 0) return !supplies.some(({ isResting }) => isResting);
      await Promise.all(loads.map(({ attempt }) => attempt));
    }
  }

  /** A picture from any address. It belongs to the caller, who frees it. */
  async loadImage(address: string): Promise<SpriteFrame | null> {
    try {
      const { width, height, image } = await withTimeLimit((signal) => this.#loader.image(address, signal));
      return new SpriteFrame(address, new Pixels(width, height, image));
    } catch (error) {
      return this.#miss('image', address, error);
    }
  }

  free(frame: SpriteFrame): void {
    frame.pixels.image = null;
    frame.pixels.version++;
  }

  clip(path: string): AudioClip | null {
    const info = this.#options.manifest?.sounds[path];
    if (!info) return this.#miss('sound', path);
    return { name: path, url: this.#files.addressOf(info.file), seconds: info.seconds };
  }

  hasData(path: string): boolean {
    return this.#options.manifest?.data[path] !== undefined;
  }

  /** Where a data file is, for what the page fetches by itself, such as a video. */
  addressOf(path: string): string | null {
    const file = this.#options.manifest?.data[path];
    return file ? this.#files.addressOf(file) : this.#miss('file', path);
  }

  async loadText(path: string): Promise<string | null> {
    const file = this.#options.manifest?.data[path];
    if (!file) return this.#miss('text', path);
    try {
      return await this.#fetchText(file);
    } catch (error) {
      return this.#miss('text', path, error);
    }
  }

  async loadJson(path: string): Promise<unknown> {
    const text = await this.loadText(path);
    if (text === null) return null;
    try {
      return JSON.parse(text);
    } catch (error) {
      return this.#miss('readable JSON', path, error);
    }
  }

  /** A binary file, as `read` understands it. One on which `read` fails counts as missing. */
  async loadBinary<T>(path: string, read: (bytes: ArrayBuffer) => T | Promise<T>): Promise<T | null> {
    const file = this.#options.manifest?.data[path];
    const bytes = this.#loader.bytes?.bind(this.#loader);
    if (!file || !bytes) return this.#miss('readable file', path);
    try {
      return await this.#files.read(file, async (address, signal) => read(await bytes(address, signal)));
    } catch (error) {
      return this.#miss('readable file', path, error);
    }
  }

  /** The figure at a path, which all share that show it; null if there is none. It is drawable once it has come. */
  skeleton(path: string): Supply<SkeletonData> | null {
    const files = this.#options.manifest?.skeletons[path];
    if (!files) return this.#miss('skeleton', path);
    const supply = this.#skeletons.get(path) ?? new Supply(() => this.#readSkeleton(path, files));
    this.#skeletons.set(path, supply);
    return supply;
  }

  async loadPrefab(path: string): Promise<NodeSpec | null> {
    const prefab = this.#options.prefabs?.[path];
    if (!prefab) return this.#miss('prefab', path);
    try {
      return typeof prefab === 'function' ? await prefab() : prefab;
    } catch (error) {
      return this.#miss('prefab', path, error);
    }
  }

  dispose(): void {
    this.#files.dispose();
    this.#sheets.dispose();
    for (const skeleton of this.#skeletons.values()) skeleton.end();
    this.#frames.clear();
  }

  async #readSkeleton(path: string, files: { json: string; atlas: string }): Promise<SkeletonData | null> {
    try {
      const [json, atlas] = await Promise.all([this.#fetchText(files.json), this.#fetchText(files.atlas)]);
      const sheets = this.#options.manifest?.sheets ?? [];
      const loads: Promise<LoadedImage | null>[] = [];
      const data = readSkeleton(json, atlas, (name) => {
        const index = sheets.findIndex(({ file }) => file === name);
        const pixels = this.#sheets.take(index);
        if (pixels) loads.push(this.#sheets.supplies[index]!.attempt);
        return pixels;
      });
      // What can't be drawn yet would leave a hole in place of what it replaces. A missing sheet has been reported itself.
      return (await Promise.all(loads)).every(Boolean) ? data : null;
    } catch (error) {
      return this.#fail('skeleton', path, error);
    }
  }

  #fetchText(file: string): Promise<string> {
    return this.#files.read(file, (address, signal) => this.#loader.text(address, signal));
  }

  #sheetsOf(paths: readonly string[]): Supply<LoadedImage>[] {
    return paths.flatMap((path) => this.#sheets.supplies[this.pictureInfo(path)?.sheet ?? -1] ?? []);
  }

  #fail(kind: string, path: string, error: unknown): null {
    this.failure = `No ${kind} "${path}": ${error}`;
    return this.#miss(kind, path, error);
  }

  #miss(kind: string, path: string, error?: unknown): null {
    const told = `${kind} ${path}`;
    if (!this.#told.has(told)) console.warn(`[Assets] No ${kind} at "${path}"`, ...(error ? [error] : []));
    this.#told.add(told);
    return null;
  }
}
