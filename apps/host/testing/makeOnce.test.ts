import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { makeOnce } from './makeOnce';

let folder: string;
let made: string[];
beforeEach(async () => {
  folder = mkdtempSync(`${tmpdir()}/made-`);
  made = [];
  await makeFrom('old');
});
afterEach(() => rmSync(folder, { recursive: true }));

const makeFrom = (sources: string, fail = () => {}) =>
  makeOnce(folder, sources, async () => {
    made.push(sources);
    mkdirSync(`${folder}/pages`, { recursive: true });
    writeFileSync(`${folder}/pages/game.js`, sources);
    fail();
    writeFileSync(`${folder}/shared.js`, sources);
  });

test.each<[string, () => unknown, string[]]>([
  ['nothing has happened', () => {}, []],
  ['a file is gone', () => rmSync(`${folder}/pages/game.js`), ['old']],
  ['all is gone', () => rmSync(`${folder}`, { recursive: true }), ['old']],
  ['a file was cut short', () => writeFileSync(`${folder}/shared.js`, 'o'), ['old']],
  [
    'the next one was interrupted',
    () =>
      makeFrom('new', () => {
        throw new Error('Interrupted');
      }).catch(() => {}),
    ['new', 'old'],
  ],
])('when %s, it is made anew only if it has to be', async (_, happen, then) => {
  made = [];
  await happen();
  await makeFrom('old');
  expect(made).toEqual(then);
  await makeFrom('old');
  expect(made).toEqual(then);
});

test('other sources make another one', async () => {
  await makeFrom('new');
  expect(made).toEqual(['old', 'new']);
});
