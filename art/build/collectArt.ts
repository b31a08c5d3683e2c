import type { ArtFile } from '#art/recipes';

const files = import.meta.glob<ArtFile>(
  ['/framework/**/*.art.ts', '/games/**/*.art.ts', '/apps/**/*.art.ts'],
  {
    eager: true,
  },
);

export interface GameArt extends Required<ArtFile> {
  /** The art file that draws each picture. */
  origins: Record<string, string>;
}

/** All recipes that a game can use: the framework's and its own. */
export function collectArt(game: string): GameArt {
  const art: GameArt = {
    pictures: {},
    skeletons: {},
    models: {},
    movies: {},
    videos: {},
    sounds: {},
    firstScreen: [],
    origins: {},
  };
  const folders = ['/framework/', `/games/${game}/`, `/apps/${game}/`];
  for (const [file, found] of Object.entries(files).sort(([a], [b]) => (a < b ? -1 : 1))) {
    if (!folders.some((folder) => file.startsWith(folder))) continue;
    const pictures = { ...found.pictures, ...partsOf(found) };
    add(art.pictures, pictures, file);
    add(art.skeletons, found.skeletons, file);
    add(art.models, found.models, file);
    add(art.movies, found.movies, file);
    add(art.videos, found.videos, file);
    add(art.sounds, found.sounds, file);
    art.firstScreen.push(...(found.firstScreen ?? []));
    for (const path of Object.keys(pictures)) art.origins[path] = file;
  }
  return art;
}

/** The parts of skeletons are pictures like all others. */
function partsOf({ skeletons = {} }: ArtFile): GameArt['pictures'] {
  return Object.fromEntries(
    Object.entries(skeletons).flatMap(([path, { parts }]) =>
      Object.entries(parts).map(([name, part]) => [`${path}/${name}`, part]),
    ),
  );
}

function add<T>(all: Record<string, T>, more: Record<string, T> = {}, file: string): void {
  for (const [path, recipe] of Object.entries(more)) {
    if (path in all) throw new Error(`${file} draws "${path}", which another file has drawn already`);
    all[path] = recipe;
  }
}
