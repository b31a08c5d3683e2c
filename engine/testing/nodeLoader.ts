import { readFile } from 'node:fs/promises';
import type { AssetLoader } from '#engine/assets/AssetLoader';

/** Reads a game's built files from the disk. Nobody looks at pictures here, so they are only said to be there. */
export const nodeLoader: AssetLoader = {
  image: () => Promise.resolve({ width: 100, height: 100, image: null }),
  text: (address) => readFile(address, 'utf8'),
};
