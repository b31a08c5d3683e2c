import { execFile } from 'node:child_process';
import { createHash } from 'node:crypto';
import { readdir, readFile, stat, writeFile } from 'node:fs/promises';
import path from 'node:path';
import { promisify } from 'node:util';
import type { Manifest } from '#engine/assets/Manifest';
import { WrongFiles } from './readResources';

export interface ArtOptions {
  /** False leaves out the sheets' pixels and the music: quick, and enough wherever nothing is looked at or heard. */
  pixels?: boolean;
  /** Where real files lie, which win over recipes. */
  resources?: string;
  /** Where the files go, manifest.json among them. */
  into?: string;
}

const project = path.resolve(import.meta.dirname, '../..');

/**
 * Makes a game's pictures, skeletons and sounds and gives their manifest. When no source has changed since
 * the last time it only reads what is there; else the drawing is done by a process of its own, which keeps a
 * server awake and spares everybody else loading the recipes. Throws `WrongFiles` on faults in real files.
 */
export async function buildArt(game: string, options: ArtOptions = {}): Promise<Manifest> {
  // The name may come out of a page's address, and it becomes a folder.
  if (!/^[\w-]+$/.test(game)) throw new Error(`"${game}" is no game`);
  const {
    pixels = true,
    resources = `${project}/apps/${game}/resources`,
    into = `${project}/.cache/art/${game}`,
  } = options;
  const sources = await fingerprint([
    [`${project}/art`, /(?<!\.test)\.ts$/],
    ...['framework', `games/${game}`, `apps/${game}`].map(
      (folder) => [`${project}/${folder}`, /\.art\.ts$/] as const,
    ),
    [resources, /./],
    // Models are made of the 3D library's shapes, so another version may change them.
    [`${project}/node_modules/three/build`, /^three\.core\.js$/],
    // Another reader of skeletons or movies may refuse other files.
    [`${project}/engine/assets`, /^SkeletonAsset\.ts$/],
    [`${project}/framework/ui/svga`, /^readMovie\.ts$/],
    [`${project}/node_modules/@esotericsoftware/spine-core`, /^package\.json$/],
  ]);
  const mark = path.join(into, 'sources');
  let [made, ...warnings] = (await readFile(mark, 'utf8').catch(() => '')).split('\n');
  if (made !== `${sources} with pixels` && (made !== sources || pixels)) {
    warnings = await make(game, { pixels, resources, into });
    made = pixels ? `${sources} with pixels` : sources;
    await writeFile(mark, [made, ...warnings].join('\n'));
  }
  for (const warning of warnings) {
    if (!told.has(warning)) console.warn(warning);
    told.add(warning);
  }
  return JSON.parse(await readFile(path.join(into, 'manifest.json'), 'utf8'));
}

/** The warnings that this process has shown. A server looks at the art for each page. */
const told = new Set<string>();

/** Gives the warnings about the game's real files. */
async function make(game: string, options: Required<ArtOptions>): Promise<string[]> {
  const order = ['scripts/art.mjs', '--make', game, JSON.stringify(options)];
  try {
    const { stdout } = await promisify(execFile)(process.execPath, order, { cwd: project });
    return stdout.split('\n').filter(Boolean);
  } catch (error) {
    const faults = (error as { stdout?: string }).stdout?.trim();
    throw faults ? new WrongFiles(faults) : error;
  }
}

/** Changes when a matching file in one of the folders is added, removed or written. */
export async function fingerprint(folders: (readonly [folder: string, files: RegExp])[]): Promise<string> {
  const hash = createHash('sha1');
  for (const [folder, files] of folders) {
    const names = (await readdir(folder, { recursive: true }).catch(() => []))
      .filter((name) => files.test(name))
      .sort();
    const facts = await Promise.all(names.map((name) => stat(path.join(folder, name))));
    for (const [i, { mtimeMs, size }] of facts.entries()) hash.update(`${names[i]} ${mtimeMs} ${size}\n`);
  }
  return hash.digest('hex');
}
