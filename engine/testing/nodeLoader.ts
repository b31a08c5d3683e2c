import { readFileSync } from 'node:fs';
import type { AssetLoader } from '#engine/assets/AssetLoader';

/** Reads a game's built files from the disk. Nobody looks at pictures here, so they are only said to be there. */
export const nodeLoader: AssetLoader = {
  image: () => Promise.resolve({ width: 100, height: 100, image: null }),
  // At once, so that a file is there in the same frame each time.
  text: async (address) => readFileSync(address, 'utf8'),
  bytes: async (address) => new Uint8Array(readFileSync(address)).buffer,
  copy: async (address) => ({ address, free: () => {} }),
};
