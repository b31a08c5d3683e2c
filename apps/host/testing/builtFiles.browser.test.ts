import { readdirSync, readFileSync, statSync } from 'node:fs';
import { parseSync, Visitor } from 'vite';
import { expect, test } from 'vitest';
import { games } from '#apps/host/games';

// No browser is needed here, but the build is, which comes before the browser tests.
const files = readdirSync('dist', { recursive: true, encoding: 'utf8' })
  .map((name) => `dist/${name}`)
  .filter((file) => statSync(file).isFile());

test('only the page and the licences keep their names from build to build', () => {
  const unhashed = files.filter((file) => !/-[\w-]{8,10}\.\w+$/.test(file));
  expect(unhashed.filter((file) => !/(index\.html|licences\.md)$/.test(file))).toEqual([]);
});

test('no script, the libraries included, has syntax on which iOS 15.4 fails', () => {
  const scripts = files.filter((file) => file.endsWith('.js'));
  const found: string[] = [];
  for (const file of scripts) {
    const code = readFileSync(file, 'utf8');
    const note = ({ start }: { start: number }) =>
      void found.push(`${file}: ${code.slice(start, start + 60)}`);
    new Visitor({
      StaticBlock: note,
      Literal(literal) {
        if ('regex' in literal && /\(\?<[=!]/.test(literal.regex.pattern)) note(literal);
      },
    }).visit(parseSync(file, code).program);
  }
  expect(scripts).not.toEqual([]);
  expect(found).toEqual([]);
});

/** The files that the bundler put into a game's build, as `scripts/build.mjs` noted them. */
const modulesOf = (game: string): string[] => JSON.parse(readFileSync(`.cache/modules/${game}.json`, 'utf8'));

const FOR_DEVELOPERS = /(^|\/)testing\/|Fixture\.ts|failOnMissingNodes|\.(test|soak|busy)\.ts/;

test.each(games())('the built %s holds the engine, the framework and its own code, and no other', (game) => {
  // The art kit is not among these, and every recipe needs it.
  // Test helpers lie beside the program under any name, so what may come from there is named.
  const program = String.raw`${game}/(index\.html|(main|profile|scenes\.prefab|[A-Z]\w+Scene)\.ts)`;
  const forPlayers = new RegExp(
    String.raw`^(engine/|framework/|games/${game}/|apps/(collect\.ts|roomGame\.ts|${program}))`,
  );
  // The bundler's own helpers begin with a null character.
  const ours = modulesOf(game).filter((file) => !file.includes('node_modules/') && !file.startsWith('\0'));
  expect(ours).toContain(`apps/${game}/main.ts`);
  expect(ours.filter((file) => !forPlayers.test(file) || FOR_DEVELOPERS.test(file))).toEqual([]);
});

test('only fishing holds three.js, and no game a library of the tests, the stand-in or the art kit', () => {
  const holders = (library: string) =>
    games().filter((game) => modulesOf(game).some((file) => file.includes(`node_modules/${library}/`)));
  expect(holders('three')).toEqual(['fishing']);
  const { devDependencies } = JSON.parse(readFileSync('package.json', 'utf8'));
  expect(Object.keys(devDependencies).filter((library) => holders(library).length > 0)).toEqual([]);
});

test('the licences name also the libraries of workers', () => {
  expect(readFileSync('dist/mining/licences.md', 'utf8')).toMatch(/^## fflate /m);
});
