import { createHash } from 'node:crypto';
import { cpSync, mkdirSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { relative } from 'node:path';
import { build, runnerImport } from 'vite';

const load = async (file) => (await runnerImport(file)).module;
const { games } = await load('./apps/host/games.ts');
const { contentPolicy } = await load('./apps/host/contentPolicy.ts');
const { buildArt } = await load('./art/build/buildArt.ts');

rmSync('dist', { recursive: true, force: true });
mkdirSync('dist');
mkdirSync('.cache/modules', { recursive: true });

const policies = new Set();

/** The licences of all libraries that these files belong to. */
function licencesOf(files) {
  const folders = new Set(files.flatMap((file) => file.match(/.*node_modules\/(@[^/]+\/)?[^/]+/)?.[0] ?? []));
  const chapters = [...folders].sort().map((folder) => {
    const { name, version, license } = JSON.parse(readFileSync(`${folder}/package.json`, 'utf8'));
    const text = readdirSync(folder).find((file) => /^(licen[cs]e|copying)/i.test(file));
    return `## ${name} ${version} (${license})\n\n${text ? readFileSync(`${folder}/${text}`, 'utf8') : ''}`;
  });
  return ['# Licences', ...chapters].join('\n\n');
}

async function buildGame(game) {
  const folder = `dist/${game}`;
  const manifest = JSON.stringify(await buildArt(game));
  const manifestFile = `manifest-${createHash('sha1').update(manifest).digest('hex').slice(0, 10)}.json`;
  const modules = [];
  const noteModules = {
    name: 'note-modules',
    generateBundle(_, files) {
      modules.push(...Object.values(files).flatMap((file) => file.moduleIds ?? []));
    },
  };
  await build({
    base: './',
    define: { 'import.meta.env.ART_MANIFEST': JSON.stringify(manifestFile) },
    logLevel: 'warn',
    plugins: [noteModules],
    // Workers are builds of their own.
    worker: { plugins: () => [noteModules] },
    build: { outDir: folder, rolldownOptions: { input: `apps/${game}/index.html` } },
  });
  // For the test of what a build holds. It lies outside the build, since players have no use for it.
  const files = modules.map((id) => relative('.', id).replaceAll('\\', '/'));
  writeFileSync(`.cache/modules/${game}.json`, JSON.stringify(files));
  writeFileSync(`${folder}/licences.md`, licencesOf(files));

  // The page comes out as deep as it lies in the sources; players open it at the top.
  const page = readFileSync(`${folder}/apps/${game}/index.html`, 'utf8');
  writeFileSync(`${folder}/index.html`, page.replaceAll('../../', './'));
  policies.add(contentPolicy(page, ['<your servers>']));
  rmSync(`${folder}/apps`, { recursive: true });

  // Players get only files that are named after their content, which browsers may keep for ever.
  const [made, art] = [`.cache/art/${game}`, `${folder}/art/${game}`];
  cpSync(made, art, {
    recursive: true,
    filter: (file) => !/[/\\](manifest\.json|sources)$|\.draft$/.test(file),
  });
  writeFileSync(`${art}/${manifestFile}`, manifest);
  console.log(`Built ${folder}`);
}

try {
  await Promise.all(games().map(buildGame));
} catch (error) {
  if (error.name !== 'WrongFiles') throw error;
  console.error(error.message);
  process.exit(1);
}
for (const policy of policies) console.log(`They run under this Content-Security-Policy:\n${policy}`);
