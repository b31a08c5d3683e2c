import type { ArtFile } from '#art/recipes';

const files = import.meta.glob<ArtFile>(
  ['/framework/**/*.art.ts', '/games/**/*.art.ts', '/apps/**/*.art.ts'],
  {
    eager: true,
  },
);

/** All recipes that a game can use: the framework's and its own. */
export function collectArt(game: string): Required<ArtFile> {
  const art: Required<ArtFile> = { pictures: {}, skeletons: {}, sounds: {} };
  const folders = ['/framework/', `/games/${game}/`, `/apps/${game}/`];
  for (const [file, found] of Object.entries(files).sort(([a], [b]) => (a < b ? -1 : 1))) {
    if (!folders.some((folder) => file.startsWith(folder))) continue;
    add(art.pictures, found.pictures, file);
    add(art.skeletons, found.skeletons, file);
    add(art.sounds, found.sounds, file);
  }
  for (const [path, { parts }] of Object.entries(art.skeletons))
    for (const [name, part] of Object.entries(parts)) art.pictures[`${path}/${name}`] = part;
  return art;
}

function add<T>(all: Record<string, T>, more: Record<string, T> = {}, file: string): void {
  for (const [path, recipe] of Object.entries(more)) {
    if (path in all) throw new Error(`${file} draws "${path}", which another file has drawn already`);
    all[path] = recipe;
  }
}
