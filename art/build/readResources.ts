import { readdir, readFile } from 'node:fs/promises';
import path from 'node:path';

export interface RealFile {
  /** Its extension, with the dot. */
  type: string;
  content: Buffer;
  /** Where it lies, for messages. */
  file: string;
}

/** A skeleton with its atlas and the atlas's pages, which lie beside it. */
export interface RealSkeleton {
  json: RealFile;
  atlas: string;
  pages: Map<string, RealFile>;
}

/** What lies in a game's resources folder, by resource path. */
export interface RealFiles {
  pictures: Map<string, RealFile>;
  sounds: Map<string, RealFile>;
  data: Map<string, RealFile>;
  skeletons: Map<string, RealSkeleton>;
  /** About files that are left out. */
  warnings: string[];
}

const kinds: Record<string, 'pictures' | 'sounds' | 'data'> = {
  ...{ '.png': 'pictures', '.jpg': 'pictures', '.jpeg': 'pictures', '.webp': 'pictures' },
  ...{ '.wav': 'sounds', '.mp3': 'sounds', '.ogg': 'sounds' },
  ...{ '.json': 'data', '.txt': 'data', '.glb': 'data', '.ttf': 'data', '.mp4': 'data', '.webm': 'data' },
};

/** Faults in what somebody has put into a game, one a line. */
export class WrongFiles extends Error {
  override name = 'WrongFiles';
}

export async function readResources(folder: string): Promise<RealFiles> {
  const entries = await readdir(folder, { recursive: true, withFileTypes: true }).catch(() => []);
  const names = entries
    // Hidden files come from the system's own tools. A developer's account, wherever it was put, must never become part
    // of a game.
    .filter((entry) => !entry.isDirectory() && !/^(\.|local\.properties)/.test(entry.name))
    .map((entry) => path.relative(folder, path.join(entry.parentPath, entry.name)));
  const real: RealFiles = {
    pictures: new Map(),
    sounds: new Map(),
    data: new Map(),
    skeletons: new Map(),
    warnings: [],
  };
  const atlases = new Map<string, RealFile>();
  for (const name of names.sort()) {
    const type = path.extname(name).toLowerCase();
    const key = name.slice(0, name.length - type.length).replaceAll(path.sep, '/');
    const file = path.relative('', path.join(folder, name));
    const files = type === '.atlas' ? atlases : kinds[type] && real[kinds[type]];
    const other = files?.get(key);
    if (!files) real.warnings.push(`${file} replaces nothing: no game reads "${type}" files`);
    else if (other) real.warnings.push(`${other.file} is left out: ${file} is for the same path`);
    files?.set(key, { type, file, content: await readFile(path.join(folder, name)) });
  }
  const pagesInUse = new Set<string>();
  for (const [key, { content, file }] of atlases) {
    const atlas = content.toString();
    const json = real.data.get(key);
    if (!json) throw new WrongFiles(`${file} has no JSON skeleton beside it (binary ones aren't read)`);
    real.data.delete(key);
    const pages = new Map<string, RealFile>();
    for (const [page] of atlas.matchAll(/^\S.*\.(png|jpg|jpeg|webp)$/gim)) {
      const picture = path.posix.join(path.posix.dirname(key), page.slice(0, page.lastIndexOf('.')));
      const found = real.pictures.get(picture);
      if (!found) throw new WrongFiles(`${file} names the missing page "${page}"`);
      pages.set(page, found);
      pagesInUse.add(picture);
    }
    real.skeletons.set(key, { json, atlas, pages });
  }
  for (const picture of pagesInUse) real.pictures.delete(picture);
  return real;
}
