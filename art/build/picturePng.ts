import { drawing, rasterise } from './addPictures';
import { collectArt } from './collectArt';

/** Finer than on the sheets: a server doesn't know how large its pictures are shown. */
const RESOLUTION = 1.75;

/** One picture as a PNG file by itself, as a server far away would send it; null where none is drawn. */
export async function picturePng(game: string, path: string): Promise<Buffer | null> {
  const recipe = collectArt(game).pictures[path];
  return recipe ? (await rasterise(drawing(path, { resolution: RESOLUTION, ...recipe }))).png() : null;
}
