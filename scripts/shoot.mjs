// Takes a picture of a page as the development server shows it:
// node scripts/shoot.mjs /apps/playground/index.html?show=windows windows 414 920
import { mkdirSync } from 'node:fs';
import { runnerImport } from 'vite';

/**
 * Given arguments are strings while the defaults are numbers, so both pass through Number below.
 */
const [address = '/', name = 'page', width = 414, height = 920, seconds = 3] = process.argv.slice(2);
const { module } = await runnerImport('./apps/host/testing/browser.ts');
const { url, newPage, close } = await module.startBrowser({ headStart: true });
/**
 * At a scale factor of 2, a viewport of 414 by 920 gives a picture of 828 by 1840 pixels.
 */
const page = await newPage({
  viewport: { width: Number(width), height: Number(height) },
  deviceScaleFactor: 2,
});
// Listening starts before the page opens, to catch messages from its loading.
page.on('console', (message) => console.log(message.text()));
page.on('pageerror', (error) => console.error(error));
await page.goto(url + address);
await page.waitForTimeout(Number(seconds) * 1000);
mkdirSync('.screens', { recursive: true });
await page.screenshot({ path: `.screens/${name}.png` });
await close();
