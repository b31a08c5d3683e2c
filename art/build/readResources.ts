import { readdir, readFile } from 'node:fs/promises';
import path from 'node:path';

export interface RealFile {
  /** Its extension, with the dot. */
  type: string;
  content: Buffer;
}

/** What lies in a game's resources folder, by resource path. */
export interface RealFiles {
  pictures: Map<string, RealFile>;
  sounds: Map<string, RealFile>;
  data: Map<string, RealFile>;
  /** A skeleton with its atlas and the atlas's pages, which lie beside it. */
  skeletons: Map<string, { json: RealFile; atlas: string; pages: Map<string, RealFile> }>;
}

const kinds: Record<string, 'pictures' | 'sounds' | 'data'> = {
  ...{ '.png': 'pictures', '.jpg': 'pictures', '.jpeg': 'pictures', '.webp': 'pictures' },
  ...{ '.wav': 'sounds', '.mp3': 'sounds', '.ogg': 'sounds' },
  ...{ '.json': 'data', '.txt': 'data', '.glb': 'data', '.ttf': 'data', '.mp4': 'data', '.webm': 'data' },
};

export async function readResources(folder: string): Promise<RealFiles> {
  const names = await readdir(folder, { recursive: true }).catch(() => []);
  const real: RealFiles = { pictures: new Map(), sounds: new Map(), data: new Map(), skeletons: new Map() };
  const atlases = new Map<string, string>();
  for (const name of names.sort()) {
    // A developer's account, wherever it was put, must never become part of a game.
    if (path.basename(name).startsWith('local.properties')) continue;
    const type = path.extname(name).toLowerCase();
    const key = name.slice(0, name.length - type.length).replaceAll(path.sep, '/');
    if (type === '.atlas') atlases.set(key, await readFile(path.join(folder, name), 'utf8'));
    else if (kinds[type])
      real[kinds[type]].set(key, { type, content: await readFile(path.join(folder, name)) });
  }
  for (const [key, atlas] of atlases) {
    const json = real.data.get(key);
    if (!json)
      throw new Error(`${folder}/${key}.atlas has no JSON skeleton beside it (binary ones aren't read)`);
    real.data.delete(key);
    const pages = new Map<string, RealFile>();
    for (const [page] of atlas.matchAll(/^\S.*\.(png|jpg|jpeg|webp)$/gm)) {
      const picture = path.posix.join(path.posix.dirname(key), page.slice(0, page.lastIndexOf('.')));
      const file = real.pictures.get(picture);
      if (!file) throw new Error(`${folder}/${key}.atlas names the missing page "${page}"`);
      pages.set(page, file);
      real.pictures.delete(picture);
    }
    real.skeletons.set(key, { json, atlas, pages });
  }
  return real;
}
