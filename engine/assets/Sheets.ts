import type { LoadedImage } from './AssetLoader';
import type { SheetInfo } from './Manifest';
import { Pixels } from './SpriteFrame';
import { Supply } from './Supply';

/** The sheets of a manifest, by number. Each is fetched when it is first wanted, and until it has come. */
export class Sheets {
  readonly supplies: readonly Supply<LoadedImage>[];
  readonly #pixels: Pixels[];

  /** `download` gives null for what can't be had. */
  constructor(infos: readonly SheetInfo[], download: (file: string) => Promise<LoadedImage | null>) {
    this.#pixels = infos.map(({ width, height }) => new Pixels(width, height));
    this.supplies = infos.map(({ file }, index) => {
      const supply = new Supply(() => download(file));
      void supply.arrival.then(({ image }) => {
        const pixels = this.#pixels[index]!;
        pixels.image = image;
        pixels.version++;
      });
      return supply;
    });
  }

  /** Asks for a sheet and gives its pixels, which are empty until it has come. Null if there is no such sheet. */
  take(index: number): Pixels | null {
    void this.supplies[index]?.ask();
    return this.#pixels[index] ?? null;
  }

  dispose(): void {
    for (const supply of this.supplies) supply.end();
    for (const pixels of this.#pixels) pixels.image = null;
  }
}
