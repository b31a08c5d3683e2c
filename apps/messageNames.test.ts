import { expect, test } from 'vitest';
import * as lists from '#framework/bridge/messages';

/** The code that players get. */
const sources = import.meta.glob<string>(
  [
    '/{framework,games}/**/*.ts',
    '/apps/*.ts',
    '/apps/{garden,restaurant,mining,fishing}/**/*.ts',
    '!**/*.{test,soak,busy}.ts',
    '!**/*[fF]ixture.ts',
    '!**/{legacy,testing}/**',
    '!/framework/bridge/messages.ts',
    // Travels as text, so it can't take a name from elsewhere.
    '!/framework/core/watchArrival.ts',
  ],
  { eager: true, query: '?raw', import: 'default' },
);

const listed = new Set<unknown>(
  Object.values(lists).flatMap((list) => (typeof list === 'object' ? Object.values(list) : [])),
);

/** The names in a text or as a table's key that are listed, look like a message's, or are used as one. */
function messagesIn(source: string): string[] {
  const code = source.replace(/\/\*.*?\*\/|^\s*\/\/.*?$/gms, '');
  const names = [...code.matchAll(/['"`](\w+)['"`]|(?<=[{,]\s*)(\w+)(?=[:(])/g)].map(
    ([, text, key]) => text ?? key!,
  );
  const used = code.matchAll(
    /(?:[sS]end\w*\(|\bon\(|(?:EventMgr|\bbus), |event: |answer: |case )'((?:qz|QZ)_\w+)'/g,
  );
  return [
    ...names.filter((name) => listed.has(name) || /^(PL|GC|DaDuzaru_Native2Vantor)_/.test(name)),
    ...[...used].map(([, name]) => name!),
  ];
}

// A studio writes its host by this list.
test('no code names a message that framework/bridge/messages.ts lacks', () => {
  expect(Object.keys(sources)).toContain('/games/mining/host/MiningBridge.ts');
  const strays = Object.entries(sources).flatMap(([file, source]) =>
    messagesIn(source).map((name) => `${file}: ${name}`),
  );
  expect(strays).toEqual([]);
});

test.each([
  ["send('PL_OpenSomething', {})", 'PL_OpenSomething'],
  ['bus.on("GC_Something", take)', 'GC_Something'],
  ["case 'qz_fishing_dive':", 'qz_fishing_dive'],
  ["this.listen(bus, 'qz_fishing_dive', take)", 'qz_fishing_dive'],
  ['{ GC_Event: take }', 'GC_Event'],
  ["if (name === 'hide_game')", 'hide_game'],
])('finds the name in %s', (source, name) => {
  expect(messagesIn(source)).toContain(name);
});
