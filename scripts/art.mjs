import path from 'node:path';
import { fileURLToPath } from 'node:url';
import { runnerImport } from 'vite';

const root = path.resolve(import.meta.dirname, '..');
const load = async (file) => (await runnerImport(`${root}/${file}`, { root, logLevel: 'error' })).module;

/**
 * Makes a game's pictures, skeletons and sounds in .cache/art/<game>/ and gives their manifest. Quick when
 * nothing has changed. The options are those of art/build/buildArt.ts.
 */
export async function buildArt(game, options) {
  const module = await load('art/build/buildArt.ts');
  return module.buildArt(game, options, () => load('art/build/makeArt.ts'));
}

const GAMES = ['garden', 'restaurant', 'mining', 'fishing'];

if (process.argv[1] === fileURLToPath(import.meta.url)) {
  const [first, ...rest] = process.argv.slice(2);
  const [game = 'garden', filter, seconds] = rest;
  if (first === '--sheet') {
    const { contactSheet } = await load('art/build/contactSheet.ts');
    console.log(await contactSheet(game, filter));
  } else if (first === '--film') {
    const { filmStrip } = await load('art/build/filmStrip.ts');
    console.log(await filmStrip(game, filter, seconds && Number(seconds)));
  } else {
    for (const game of first ? [first, ...rest] : GAMES) {
      const start = performance.now();
      const { sheets, pictures, skeletons, sounds } = await buildArt(game);
      const [p, k, s] = [pictures, skeletons, sounds].map((found) => Object.keys(found).length);
      const seconds = ((performance.now() - start) / 1000).toFixed(1);
      console.log(
        `${game}: ${p} pictures on ${sheets.length} sheets, ${k} skeletons, ${s} sounds (${seconds} s)`,
      );
    }
  }
}
