import { expect, test } from 'vitest';

/** The code that players get. */
const sources = import.meta.glob<string>(
  [
    '/{engine,framework,games}/**/*.ts',
    '/apps/{garden,restaurant,mining,fishing}/*.ts',
    '!**/*.{test,art}.ts',
    '!**/*Fixture.ts',
    '!**/testing/**',
  ],
  { eager: true, query: '?raw', import: 'default' },
);

// The compiler knows the language's versions, but neither those of patterns nor those of the browser's own objects.
test.each([
  ['a look-behind', /\(\?<[=!]/],
  ['structuredClone (take deepCopy)', /\bstructuredClone\(/],
  ['AbortSignal.timeout or .any', /\bAbortSignal\.(timeout|any)\(/],
  ["a signal's throwIfAborted", /\.throwIfAborted\(/],
  ['OffscreenCanvas', /\bnew OffscreenCanvas\(/],
  ['URL.canParse or .parse', /\bURL\.(canParse|parse)\(/],
  ['Intl.supportedValuesOf', /\bIntl\.supportedValuesOf\(/],
])('no game uses %s, which Chrome 94 or iOS 15.4 lacks', (_, pattern) => {
  expect(Object.keys(sources)).toContain('/engine/scene/Game.ts');
  expect(Object.keys(sources).filter((file) => pattern.test(sources[file]!))).toEqual([]);
});
