import type { AudioClip } from '#engine/audio/AudioOutput';
import type { NodeSpec } from '#engine/view/build';
import type { Manifest } from './Manifest';
import { Pixels, SpriteFrame } from './SpriteFrame';

export interface AssetsOptions {
  manifest?: Manifest;
  /** Prefabs by resource path; one may also be a function that brings it later. */
  prefabs?: Record<string, NodeSpec | (() => Promise<NodeSpec>)>;
  /** Turns a file name of the manifest into its address. */
  base?: string;
}

/**
 * The game's resources by path. What the manifest lists is known at once, with its size; its pixels
 * and sounds follow. Nothing here throws: what is missing is null, with one warning.
 */
export class Assets {
  readonly #options: AssetsOptions;
  readonly #sheets: Pixels[];
  readonly #frames = new Map<string, SpriteFrame>();
  readonly #missing = new Set<string>();

  constructor(options: AssetsOptions) {
    this.#options = options;
    this.#sheets = (options.manifest?.sheets ?? []).map((sheet) => new Pixels(sheet.width, sheet.height));
  }

  /** The picture at a path, usable at once; its pixels show as soon as their sheet has loaded. */
  frame(path: string): SpriteFrame | null {
    const known = this.#frames.get(path);
    if (known) return known;
    const info = this.#options.manifest?.pictures[path];
    const sheet = info && this.#sheets[info.sheet];
    if (!sheet) return this.#miss('picture', path);
    const frame = new SpriteFrame(path, sheet, info.width, info.height, info, info.slice);
    this.#frames.set(path, frame);
    return frame;
  }

  clip(path: string): AudioClip | null {
    const info = this.#options.manifest?.sounds[path];
    if (!info) return this.#miss('sound', path);
    return { name: path, url: `${this.#options.base ?? ''}${info.file}`, seconds: info.seconds };
  }

  async loadPrefab(path: string): Promise<NodeSpec | null> {
    const prefab = this.#options.prefabs?.[path];
    if (!prefab) return this.#miss('prefab', path);
    try {
      return typeof prefab === 'function' ? await prefab() : prefab;
    } catch (error) {
      console.warn(`[Assets] The prefab "${path}" failed to load:`, error);
      return null;
    }
  }

  dispose(): void {
    this.#frames.clear();
  }

  #miss(kind: string, path: string): null {
    if (!this.#missing.has(path)) console.warn(`[Assets] No ${kind} at "${path}"`);
    this.#missing.add(path);
    return null;
  }
}
