import { cpSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { build, runnerImport } from 'vite';

const load = async (file) => (await runnerImport(file)).module;
const { games } = await load('./apps/host/games.ts');
const { buildArt } = await load('./art/build/buildArt.ts');

rmSync('dist', { recursive: true, force: true });
mkdirSync('dist');
for (const game of games()) {
  const folder = `dist/${game}`;
  await build({
    base: './',
    logLevel: 'warn',
    build: { outDir: folder, rolldownOptions: { input: `apps/${game}/index.html` } },
  });
  // The page comes out as deep as it lies in the sources; players open it at the top.
  const page = readFileSync(`${folder}/apps/${game}/index.html`, 'utf8');
  writeFileSync(`${folder}/index.html`, page.replaceAll('../../', './'));
  rmSync(`${folder}/apps`, { recursive: true });

  await buildArt(game);
  cpSync(`.cache/art/${game}`, `${folder}/art/${game}`, { recursive: true });
  console.log(`Built ${folder}`);
}
