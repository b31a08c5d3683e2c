import type { SheetInfo } from '#engine/assets/Manifest';

/** The most that a game's sheets may take of a phone's graphics memory at its launch. */
export const MOST_TEXTURE_BYTES = 48_000_000;

/** What sheets take of the graphics memory: four bytes for each pixel, however small their files are. */
export const textureBytes = (sheets: SheetInfo[]): number =>
  sheets.reduce((sum, { width, height }) => sum + 4 * width * height, 0);
