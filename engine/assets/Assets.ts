import type { SkeletonData } from '@esotericsoftware/spine-core';
import type { AudioClip } from '#engine/audio/AudioOutput';
import type { NodeSpec } from '#engine/view/build';
import { type AssetLoader, noFiles } from './AssetLoader';
import type { Manifest } from './Manifest';
import { readSkeleton } from './SkeletonAsset';
import { Pixels, SpriteFrame } from './SpriteFrame';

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
 */
export class Assets {
  readonly #options: AssetsOptions;
  readonly #loader: AssetLoader;
  readonly #sheets: Pixels[];
  readonly #sheetLoads = new Map<number, Promise<void>>();
  readonly #frames = new Map<string, SpriteFrame>();
  readonly #skeletons = new Map<string, Promise<SkeletonData | null>>();
  readonly #told = new Set<string>();

  constructor(options: AssetsOptions) {
    this.#options = options;
    this.#loader = options.loader ?? noFiles;
    this.#sheets = (options.manifest?.sheets ?? []).map((sheet) => new Pixels(sheet.width, sheet.height));
  }

  /** The picture at a path. */
  frame(path: string): SpriteFrame | null {
    const known = this.#frames.get(path);
    if (known) return known;
    const info = this.#options.manifest?.pictures[path];
    const sheet = info && this.#sheets[info.sheet];
    if (!sheet) return this.#miss('picture', path);
    this.#loadSheet(info.sheet);
    const frame = new SpriteFrame(path, sheet, info.width, info.height, info, info.slice);
    this.#frames.set(path, frame);
    return frame;
  }

  hasPicture(path: string): boolean {
    return this.#options.manifest?.pictures[path] !== undefined;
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

  /** Settles when the pixels of all pictures taken so far have arrived, or failed to. */
  async ready(): Promise<void> {
    await Promise.all(this.#sheetLoads.values());
  }

  /** A picture from any address. It belongs to the caller, who frees it. */
  async loadImage(address: string): Promise<SpriteFrame | null> {
    try {
      const { width, height, image } = await this.#loader.image(address);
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
    return { name: path, url: this.#address(info.file), seconds: info.seconds };
  }

  hasData(path: string): boolean {
    return this.#options.manifest?.data[path] !== undefined;
  }

  async loadText(path: string): Promise<string | null> {
    const file = this.#options.manifest?.data[path];
    if (!file) return this.#miss('text', path);
    try {
      return await this.#loader.text(this.#address(file));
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

  /** The figure at a path. All that show it share what is read here. */
  loadSkeleton(path: string): Promise<SkeletonData | null> {
    const known = this.#skeletons.get(path) ?? this.#readSkeleton(path);
    this.#skeletons.set(path, known);
    return known;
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
    for (const sheet of this.#sheets) sheet.image = null;
    this.#frames.clear();
  }

  async #readSkeleton(path: string): Promise<SkeletonData | null> {
    const files = this.#options.manifest?.skeletons[path];
    if (!files) return this.#miss('skeleton', path);
    try {
      const [json, atlas] = await Promise.all(
        [files.json, files.atlas].map((file) => this.#loader.text(this.#address(file))),
      );
      const sheets = this.#options.manifest?.sheets ?? [];
      return readSkeleton(json ?? '', atlas ?? '', (name) => {
        const index = sheets.findIndex(({ file }) => file === name);
        this.#loadSheet(index);
        return this.#sheets[index] ?? null;
      });
    } catch (error) {
      return this.#miss('skeleton', path, error);
    }
  }

  #address(file: string): string {
    return `${this.#options.base ?? ''}${file}`;
  }

  #loadSheet(index: number): void {
    const file = this.#options.manifest?.sheets[index]?.file;
    const pixels = this.#sheets[index];
    if (!file || !pixels || this.#sheetLoads.has(index)) return;
    const load = this.#loader.image(this.#address(file)).then(
      ({ image }) => {
        pixels.image = image;
        pixels.version++;
      },
      (error) => void this.#miss('sheet', file, error),
    );
    this.#sheetLoads.set(index, load);
  }

  #miss(kind: string, path: string, error?: unknown): null {
    const told = `${kind} ${path}`;
    if (!this.#told.has(told)) console.warn(`[Assets] No ${kind} at "${path}"`, ...(error ? [error] : []));
    this.#told.add(told);
    return null;
  }
}
