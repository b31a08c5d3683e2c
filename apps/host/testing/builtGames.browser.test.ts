import { readdirSync, readFileSync, statSync } from 'node:fs';
import { expect, test } from 'vitest';
import { games } from '#apps/host/games';
import { people } from '#apps/host/server/people';
import { browserForAll } from './browserHooks';

const PLAY_MS = 5000;

const browser = browserForAll();

test('every game was built', () => {
  expect(readdirSync('dist').sort()).toEqual(games().sort());
});

test("no build holds anything of the stand-in, or a developer's file", () => {
  const traces = new RegExp(`offerHost|stand-in|${people[0]!.code}|qz\\.auth\\s*[=:]`);
  const files = readdirSync('dist', { recursive: true, encoding: 'utf8' }).map((name) => `dist/${name}`);
  const suspects = files.filter(
    (file) =>
      file.includes('local.properties') ||
      (statSync(file).isFile() && traces.test(readFileSync(file, 'latin1'))),
  );
  expect(suspects).toEqual([]);
});

test.each(games())('the built %s starts and runs without an error', async (game) => {
  const { page, errors, shoot, whenLogged } = await browser.open(game, { built: true });
  await whenLogged('PL_Launch');
  await page.waitForTimeout(PLAY_MS);
  await shoot(`built-${game}`);
  expect(errors).toEqual([]);
});

test.each(games())(
  'the classes of the built %s keep their names, by which screens are found',
  async (game) => {
    const page = await browser.newPage();
    await page.goto(`${browser.url}/dist/${game}/index.html`);
    await page.locator('canvas').first().waitFor();
    // Nothing of a build can be imported, so the browser is asked for all functions that it holds.
    const tools = await page.context().newCDPSession(page);
    const { result } = await tools.send('Runtime.evaluate', { expression: 'Function.prototype' });
    const { objects } = await tools.send('Runtime.queryObjects', { prototypeObjectId: result.objectId! });
    const names = await tools.send('Runtime.callFunctionOn', {
      objectId: objects.objectId,
      functionDeclaration: 'function () { return this.map((found) => found.name); }',
      returnByValue: true,
    });
    for (const name of ['UIManager', 'BaseUI']) expect(names.result.value.includes(name), name).toBe(true);
  },
);
