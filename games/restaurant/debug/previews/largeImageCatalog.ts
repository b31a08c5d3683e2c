import { Game } from '#engine/scene/Game';

export interface LargeImageMockEntry {
  label: string;
  path: string;
  /** In pixels, as in "900x2000". */
  size: string;
}

// The pictures are drawn by recipes that change, so the catalogues are read from the manifest and never go stale.
export const LARGE_IMAGE_MOCK_CATALOG = () => picturesBySize().slice(0, 30);
export const LARGE_IMAGE_MOCK_NEXT_CATALOG = () => picturesBySize().slice(30, 59);

/** The game's pictures, those with the most pixels first. */
function picturesBySize(): LargeImageMockEntry[] {
  const { assets } = Game.running;
  return assets
    .paths()
    .pictures.map((path) => ({ path, w: 0, h: 0, ...assets.pictureInfo(path) }))
    .sort((a, b) => b.w * b.h - a.w * a.h)
    .map(({ path, w, h }) => ({ label: path.split('/').slice(-2).join(' '), path, size: `${w}x${h}` }));
}
