export interface LoadedImage {
  width: number;
  height: number;
  /** What a renderer can upload; nothing in Node. */
  image: unknown;
}

/** A file in memory. */
export interface FileCopy {
  /** Under which the loader finds the copy. */
  readonly address: string;
  free(): void;
}

/** Brings files from wherever the game runs. All fail when there is no such file, or when the signal ends them. */
export interface AssetLoader {
  image(address: string, signal?: AbortSignal): Promise<LoadedImage>;
  text(address: string, signal?: AbortSignal): Promise<string>;
  /** Needed only by games with binary files, such as models. */
  bytes?(address: string, signal?: AbortSignal): Promise<ArrayBuffer>;
  /** Needed to fetch files ahead. Calls `onPart` whenever some of the file has come. */
  copy?(address: string, signal: AbortSignal, onPart: () => void): Promise<FileCopy>;
}

/** For games that bring no files. */
export const noFiles: AssetLoader = {
  image: (address) => Promise.reject(new Error(`There is no file "${address}"`)),
  text: (address) => Promise.reject(new Error(`There is no file "${address}"`)),
};
