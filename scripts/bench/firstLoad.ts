import { readFileSync } from 'node:fs';
import { gzipSync } from 'node:zlib';
import type { Browser } from 'playwright-core';
import { textureBytes } from '#apps/host/testing/textureBytes';
import type { Manifest } from '#engine/assets/Manifest';

interface Channel {
  postMessage(text: string): void;
}

/** Runs in the game's page: notes the time at which "PL_Launch" goes to the host. */
function noteLaunch(): void {
  let channel: Channel | undefined;
  Object.defineProperty(window, 'GameState', {
    get: () => channel,
    set(host: Channel) {
      channel = {
        postMessage(text) {
          if (text.includes('"PL_Launch"')) Object.assign(window, { launchedAt: performance.now() });
          host.postMessage(text);
        },
      };
    },
  });
}

/** Runs in the game's page: the page itself and all that it began to fetch before the launch, but not from its memory. */
function fetchedUntilLaunch(): { path: string; size: number }[] {
  const { launchedAt } = window as unknown as { launchedAt: number };
  return performance
    .getEntries()
    .filter((entry) => entry instanceof PerformanceResourceTiming)
    .filter(({ name, startTime }) => startTime < launchedAt && !name.startsWith('blob:'))
    .map(({ name, encodedBodySize }) => ({ path: new URL(name).pathname, size: encodedBodySize }));
}

/**
 * What a built game fetches until its launch, with an empty cache: the bytes on the line, its texts gzipped as a web
 * server would send them, and the graphics memory of its sheets.
 */
export async function firstLoad(browser: Browser, server: string, game: string) {
  const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
  await page.addInitScript(noteLaunch);
  await page.goto(`${server}/play/${game}?built&alone`);
  const frame = await (await page.waitForSelector('#game')).contentFrame();
  if (!frame) throw new Error('The page has no frame for the game');
  await frame.waitForFunction(() => 'launchedAt' in window);
  // What was under way at the launch is listed only when it has come.
  await page.waitForTimeout(1000);
  const fetched = await frame.evaluate(fetchedUntilLaunch);
  await page.close();

  const isText = (path: string) => /^\/dist\/.*\.(html|js|json|atlas|txt)$/.test(path);
  const sizes = fetched.map(({ path, size }) =>
    isText(path) ? gzipSync(readFileSync(`.${path}`)).length : size,
  );
  const manifest = fetched.find(({ path }) => /\/manifest-\w+\.json$/.test(path));
  if (!manifest) throw new Error(`The built ${game} fetched no manifest`);
  const { sheets }: Manifest = JSON.parse(readFileSync(`.${manifest.path}`, 'utf8'));
  return {
    bytes: sizes.reduce((sum, size) => sum + size, 0),
    textures: textureBytes(
      sheets.filter(({ file }) => fetched.some(({ path }) => path.endsWith(`/${file}`))),
    ),
  };
}
