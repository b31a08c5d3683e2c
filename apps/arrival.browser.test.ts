/*
 * Two browser tests of a page that can't start its game as usual, watched through the host's
 * traffic list. In the first, the game's first script is refused or held back while the page's
 * clock is moved by hand, and is let through once the host has heard of it. In the second, WebGL
 * contexts are withheld, and both the host's list and the game's frame must say so.
 */
import { expect, test } from 'vitest';
import { browserForAll } from '#apps/host/testing/browserHooks';

const browser = browserForAll();

const FIRST_SCRIPT = /\/pages\/garden\/index\.js/;

test.each([
  ['is refused', 503, 'could not be loaded'],
  ['stalls', undefined, 'Nothing of the game has arrived'],
])(
  'the host hears of a first script that %s, and the game starts if it comes after all',
  async (_, status, cause) => {
    const page = await browser.newPage();
    await page.clock.install();
    let arrive = () => {};
    let isLineBack = false;
    const arrived = new Promise<void>((resolve) => {
      arrive = resolve;
    });
    await page.route(FIRST_SCRIPT, async (route) => {
      // With a status, requests are refused until the line is back. Without one, the request hangs
      // until arrive is called.
      if (status && !isLineBack) return route.fulfill({ status });
      await arrived;
      await route.continue();
    });
    // Waiting begins before the navigation, or the request could go out unnoticed.
    const script = page.waitForRequest(FIRST_SCRIPT);
    // A script that stalls can hold up the load event, so that case waits for the commit alone.
    await page.goto(`${browser.url}/play/garden?unfolded`, { waitUntil: status ? 'load' : 'commit' });
    await script;
    const told = (text: string) => page.locator('#traffic li', { hasText: text }).first().waitFor();
    await page.clock.fastForward(status ? 31_000 : 91_000);
    await told(cause);
    // Set before the clock moves on, or the page's next request would be refused with 503 too.
    isLineBack = true;
    arrive();
    // By then the page has asked again.
    if (status) await page.clock.fastForward(60_000);
    await told('PL_Launch');
    expect(await page.locator('#cover').isVisible()).toBe(false);
  },
);

test.each([
  ['garden', ['webgl', 'webgl2'], 'This browser does not support WebGL'],
  ['fishing', ['webgl2'], 'The device has no WebGL 2'],
])('%s tells host and player that a device without %j can not show it', async (game, missing, reason) => {
  const page = await browser.newPage();
  // An init script runs in child frames too and before their own scripts, so the game finds
  // getContext already replaced.
  await page.addInitScript((missing) => {
    const { getContext } = HTMLCanvasElement.prototype;
    HTMLCanvasElement.prototype.getContext = function (
      this: HTMLCanvasElement,
      kind: string,
      options: unknown,
    ) {
      return missing.includes(kind) ? null : Reflect.apply(getContext, this, [kind, options]);
    } as typeof getContext;
  }, missing);
  await page.goto(`${browser.url}/play/${game}?unfolded`);
  await page.locator('#traffic li', { hasText: reason }).first().waitFor();
  await page.frameLocator('#game').getByText('当前设备不支持 WebGL').waitFor();
});
