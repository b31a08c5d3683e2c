/*
 * Guesses which cut of meat a dish picture shows by its colours. The picture is reduced to 8 by 8
 * cells of mean colour, and this grid is compared with the grid of the local dish picture of each
 * cut, cooked the same way. The nearest one wins if it is near enough. Answers are remembered by
 * key and local grids by path, so later calls can skip the loading and the sums.
 */
import { type PixelData, readPixels } from '#engine/assets/readPixels';
import type { SpriteFrame } from '#engine/assets/SpriteFrame';
import { Game } from '#engine/scene/Game';
import { eachProgram } from '#framework/core/program';
import {
  COOK_MEAT_KINDS,
  CookBenchAssetPaths,
  type CookKind,
  type MeatKind,
} from '#games/restaurant/bench/CookBenchAssets';
import { cookFxLog } from '#games/restaurant/bench/CookFxGuard';

const CELLS = 8;
const MIN_SIDE = 4;
const MIN_ALPHA = 24;
/** The mean squared difference up to which two grids show the same dish. */
const MAX_DISTANCE = 280;

let matches: Map<string, MeatKind>;
let grids: Map<string, number[]>;
eachProgram(() => {
  matches = new Map();
  grids = new Map();
});

/** The cut whose own dish picture looks most like the server's; null if none comes close. Matches are cached by `key`. */
export async function meatKindMatchLocalDish(
  picture: SpriteFrame | null,
  kind: CookKind,
  key = '',
): Promise<MeatKind | null> {
  // A known key is answered even when there is no picture.
  const known = matches.get(key);
  if (known || !picture) return known ?? null;
  const grid = gridOf(picture);
  if (!grid) {
    cookFxLog('[CookBench] meatKindMatch: no pixel data', kind, picture.width, picture.height);
    return null;
  }

  let best: { meat: MeatKind; distance: number } | null = null;
  for (const meat of COOK_MEAT_KINDS) {
    const own = await ownGrid(CookBenchAssetPaths.dish(meat, kind));
    // A cut whose picture can't be loaded or read drops out, and the others still compete.
    if (!own) continue;
    // If all values differ by 16, the distance is 256 and passes; at 17 it is 289 and fails.
    const distance = own.reduce((sum, value, i) => sum + (value - grid[i]!) ** 2, 0) / own.length;
    if (!best || distance < best.distance) best = { meat, distance };
  }
  if (!best || best.distance > MAX_DISTANCE) {
    const why = best ? `dist=${best.distance.toFixed(1)} best=${best.meat}` : 'no candidate';
    cookFxLog('[CookBench] meatKind match fail', kind, why);
    return null;
  }
  // Without a key nothing is stored, or all keyless pictures would share one answer.
  if (key) matches.set(key, best.meat);
  cookFxLog(`[CookBench] meatKind from dish ${best.meat} cook=${kind} dist=${best.distance.toFixed(1)}`);
  return best.meat;
}

async function ownGrid(path: string): Promise<number[] | null> {
  const { assets } = Game.running;
  const known = grids.get(path);
  if (known) return known;
  const picture = (await assets.loadPixels([path])) && assets.frame(path);
  const grid = picture ? gridOf(picture) : null;
  // A failure isn't stored, so the next call tries the path again.
  if (grid) grids.set(path, grid);
  return grid;
}

/** The mean red, green and blue of each cell, row by row. */
function gridOf(picture: SpriteFrame): number[] | null {
  const pixels = readPixels(picture);
  if (!pixels || Math.min(pixels.width, pixels.height) < MIN_SIDE) return null;
  // Cell 10 is column 2 of row 1.
  const cells = Array.from({ length: CELLS ** 2 }, (_, i) =>
    meanOf(pixels, i % CELLS, Math.floor(i / CELLS)),
  );
  return cells.flat();
}

function meanOf({ width, height, data }: PixelData, column: number, row: number): number[] {
  // Neighbouring cells share an edge, so no pixel is missed or counted twice: of 20 pixels, cell 3
  // takes 7 to 9 and cell 4 starts at 10.
  const edge = (cell: number, side: number) => Math.floor((cell * side) / CELLS);
  let [red, green, blue, count] = [0, 0, 0, 0];
  for (let y = edge(row, height); y < edge(row + 1, height); y++) {
    for (let x = edge(column, width); x < edge(column + 1, width); x++) {
      const at = (y * width + x) * 4;
      if (data[at + 3]! < MIN_ALPHA) continue;
      red += data[at]!;
      green += data[at + 1]!;
      blue += data[at + 2]!;
      count++;
    }
  }
  // A cell with no visible pixel, or none at all in a picture under 8 pixels wide or high, counts
  // as black. Dividing 0 by 0 would give NaN and spoil the distance.
  return [red, green, blue].map((sum) => (count ? sum / count : 0));
}
