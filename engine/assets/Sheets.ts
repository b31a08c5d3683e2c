import type { LoadedImage } from './AssetLoader';
import type { SheetInfo } from './Manifest';
import { Pixels } from './SpriteFrame';

/** Seconds after which a sheet that couldn't be had is asked for again. */
const SECOND_CHANCE = 15;

/** The sheets of a manifest, by number. Each is fetched when it is first wanted, and until it has come. */
export class Sheets {
  readonly #infos: readonly SheetInfo[];
  readonly #pixels: Pixels[];
  readonly #download: (file: string) => Promise<LoadedImage | null>;
  readonly #arrived = new Set<number>();
  readonly #loads = new Map<number, Promise<boolean>>();
  readonly #secondChances = new Map<number, ReturnType<typeof setTimeout>>();
  #isDisposed = false;

  /** `download` gives null for what can't be had. */
  constructor(infos: readonly SheetInfo[], download: (file: string) => Promise<LoadedImage | null>) {
    this.#infos = infos;
    this.#pixels = infos.map(({ width, height }) => new Pixels(width, height));
    this.#download = download;
  }

  /** The loads under way. */
  get loads(): Promise<boolean>[] {
    return [...this.#loads.values()];
  }

  has(index: number): boolean {
    return this.#arrived.has(index);
  }

  /** A sheet's pixels, which are empty until it has come. */
  take(index: number): Pixels | null {
    const pixels = this.#pixels[index];
    if (pixels) void this.load(index);
    return pixels ?? null;
  }

  /** True once the sheet is there; false when it can't be had for now. */
  load(index: number): Promise<boolean> {
    if (this.has(index)) return Promise.resolve(true);
    const load = this.#loads.get(index) ?? this.#fetch(index);
    this.#loads.set(index, load);
    return load;
  }

  dispose(): void {
    this.#isDisposed = true;
    for (const timer of this.#secondChances.values()) clearTimeout(timer);
    for (const pixels of this.#pixels) pixels.image = null;
  }

  async #fetch(index: number): Promise<boolean> {
    clearTimeout(this.#secondChances.get(index));
    const loaded = await this.#download(this.#infos[index]!.file);
    this.#loads.delete(index);
    if (this.#isDisposed) return false;
    if (!loaded) {
      // Sprites that stand on the screen already never ask again.
      this.#secondChances.set(
        index,
        setTimeout(() => this.load(index), SECOND_CHANCE * 1000),
      );
      return false;
    }
    const pixels = this.#pixels[index]!;
    pixels.image = loaded.image;
    pixels.version++;
    this.#arrived.add(index);
    return true;
  }
}
