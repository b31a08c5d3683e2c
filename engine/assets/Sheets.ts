import type { LoadedImage } from './AssetLoader';
import type { SheetInfo } from './Manifest';
import { Pixels } from './SpriteFrame';
import { Supply } from './Supply';

/** The sheets of a manifest, by number. Each is fetched when it is first wanted, and until it has come. */
export class Sheets {
  readonly #pixels: Pixels[];
  readonly #supplies: Supply<LoadedImage>[];

  /** `download` gives null for what can't be had. */
  constructor(infos: readonly SheetInfo[], download: (file: string) => Promise<LoadedImage | null>) {
    this.#pixels = infos.map(({ width, height }) => new Pixels(width, height));
    this.#supplies = infos.map(({ file }, index) => {
      const supply = new Supply(() => download(file));
      void supply.arrival.then(({ image }) => {
        const pixels = this.#pixels[index]!;
        pixels.image = image;
        pixels.version++;
      });
      return supply;
    });
  }

  /** The loads under way. */
  get loads(): Promise<unknown>[] {
    return this.#supplies.flatMap((supply) => (supply.isUnderWay ? supply.attempt : []));
  }

  has(index: number): boolean {
    return this.#supplies[index]?.value != null;
  }

  /** A sheet's pixels, which are empty until it has come. */
  take(index: number): Pixels | null {
    void this.load(index);
    return this.#pixels[index] ?? null;
  }

  /** True once the sheet is there; false when it can't be had for now. */
  async load(index: number): Promise<boolean> {
    return !!(await this.#supplies[index]?.ask());
  }

  /** Settles when the sheet is there, however many downloads that takes. */
  async arrival(index: number): Promise<void> {
    void this.load(index);
    await this.#supplies[index]?.arrival;
  }

  /** Settles when the sheet is there, or is late; see `Supply`. */
  async inTime(index: number): Promise<void> {
    await this.#supplies[index]?.inTime();
  }

  dispose(): void {
    for (const supply of this.#supplies) supply.end();
    for (const pixels of this.#pixels) pixels.image = null;
  }
}
