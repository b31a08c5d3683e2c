import { readdirSync } from 'node:fs';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { games } from '#apps/host/games';
import { startBrowser, type TestBrowser } from './browser';

const PLAY_MS = 5000;

let browser: TestBrowser;
beforeAll(async () => {
  browser = await startBrowser();
});
afterAll(() => browser.close());

test('every game was built', () => {
  expect(readdirSync('dist').sort()).toEqual(games().sort());
});

test.each(games())('the built %s starts and runs without an error', async (game) => {
  const { page, errors, shoot } = await browser.open(game, { built: true });
  await page.locator('#traffic li', { hasText: 'PL_Launch' }).first().waitFor({ state: 'attached' });
  await page.waitForTimeout(PLAY_MS);
  await shoot(`built-${game}`);
  expect(errors).toEqual([]);
});
