import { readdirSync, readFileSync, statSync } from 'node:fs';
import { build, optimizeDeps, resolveConfig } from 'vite';
import { games, withHost } from '#apps/host/games';
import { buildArt, fingerprint } from '#art/build/buildArt';
import { makeOnce } from './makeOnce';

/**
 * Where the build lies that the browser tests play: all games and the page around them, not minified. Its modules have
 * the addresses of the sources, so `import('/engine/scene/Game.ts')` in a page gives the instance that the game runs on.
 */
export const TEST_BUILD = '.cache/test-build';

/** The sources that browser tests import into a page. Only these, since the bundler gives each a file of its own. */
function importedByTests(): string[] {
  const texts = readdirSync('apps', { recursive: true, encoding: 'utf8' })
    .filter((name) => name.endsWith('.ts') && !name.startsWith('playground'))
    .map((name) => readFileSync(`apps/${name}`, 'utf8'));
  return [...texts.join().matchAll(/\bimport\('\/([\w/.]+\.ts)'\)/g)].map(([, file]) => file!);
}

/** Makes what all browser tests need, as far as it has changed. The test runner calls this before them. */
export async function setup(): Promise<void> {
  await Promise.all([
    buildGames(),
    ...['playground', ...games()].map((name) => buildArt(name)),
    // Servers that run side by side would overwrite each other's bundles of the libraries.
    resolveConfig({ logLevel: 'error' }, 'serve').then((config) => optimizeDeps(config)),
  ]);
}

async function buildGames(): Promise<void> {
  const code = await fingerprint(
    ['engine', 'framework', 'games', 'apps'].map((folder) => [
      folder,
      /(?<!(?<!\.browser)\.test)\.(ts|html|css)$/,
    ]),
  );
  const settings = ['package.json', 'package-lock.json', 'tsconfig.json', 'vite.config.ts'];
  const times = settings.map((file) => statSync(file).mtimeMs);
  await makeOnce(TEST_BUILD, [code, ...times].join(), buildPages);
}

async function buildPages(): Promise<void> {
  const pages = ['host/index', 'host/play', ...games().map((game) => `${game}/index`)];
  await build({
    plugins: [{ name: 'offer-host', transformIndexHtml: withHost }],
    logLevel: 'error',
    build: {
      outDir: TEST_BUILD,
      minify: false,
      rolldownOptions: {
        // Else the bundler drops and renames what the modules export.
        preserveEntrySignatures: 'strict',
        input: {
          ...Object.fromEntries(pages.map((page) => [`pages/${page}`, `apps/${page}.html`])),
          ...Object.fromEntries(importedByTests().map((file) => [file.replace('.ts', ''), file])),
        },
        output: { entryFileNames: '[name].js' },
      },
    },
  });
}
