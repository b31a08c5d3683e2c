import { drawing, rasterise } from './addPictures';
import { collectArt } from './collectArt';

/** One picture as a PNG file by itself, as a server far away would send it; null where none is drawn. */
export async function picturePng(game: string, path: string): Promise<Buffer | null> {
  const recipe = collectArt(game).pictures[path];
  return recipe ? (await rasterise(drawing(path, recipe))).png() : null;
}
