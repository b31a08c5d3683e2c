import { readFile, writeFile } from 'node:fs/promises';
import { fingerprint } from '#art/build/buildArt';

/**
 * Calls `make` unless the folder holds all that it once made of the same sources. What was interrupted, or has lost a
 * file since, is made anew. `make` puts in only files with an ending.
 */
export async function makeOnce(folder: string, sources: string, make: () => Promise<unknown>): Promise<void> {
  const mark = `${folder}/sources`;
  const state = async () => `${sources} ${await fingerprint([[folder, /\.\w+$/]])}`;
  if ((await readFile(mark, 'utf8').catch(() => '')) === (await state())) return;
  await make();
  await writeFile(mark, await state());
}
