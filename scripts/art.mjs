// npm run art                                   makes what has changed, for all games or those named
// npm run art -- --sheet garden [flowers/]      draws all pictures on one page, or those with this in their path
// npm run art -- --film garden [rose] [seconds] draws the beginning of each animation
import { runnerImport } from 'vite';

const root = `${import.meta.dirname}/..`;
const load = async (file) =>
  (await runnerImport(`${root}/art/build/${file}.ts`, { root, logLevel: 'error' })).module;

const [first = '', game = 'garden', ...rest] = process.argv.slice(2);
const commands = {
  '--sheet': async () => console.log(await (await load('contactSheet')).contactSheet(game, rest[0])),
  '--film': async () =>
    console.log(await (await load('filmStrip')).filmStrip(game, rest[0], Number(rest[1] ?? 2))),
  // How buildArt has its work done. It prints what is wrong with real files, and nothing else.
  '--make': async () => (await load('makeArt')).makeArt(game, JSON.parse(rest[0]), console.log),
};

async function buildAll(games) {
  const { buildArt } = await load('buildArt');
  await Promise.all(
    games.map(async (name) => {
      const { sheets, pictures, skeletons, sounds } = await buildArt(name);
      const [p, k, s] = [pictures, skeletons, sounds].map((found) => Object.keys(found).length);
      console.log(`${name}: ${p} pictures on ${sheets.length} sheets, ${k} skeletons, ${s} sounds`);
    }),
  );
}

try {
  await (commands[first]?.() ??
    buildAll(first ? process.argv.slice(2) : ['garden', 'restaurant', 'mining', 'fishing']));
} catch (error) {
  if (error.name !== 'WrongFiles') throw error;
  console.log(error.message);
  process.exitCode = 1;
}
