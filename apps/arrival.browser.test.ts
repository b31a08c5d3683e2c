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
    const arrived = new Promise<void>((resolve) => {
      arrive = resolve;
    });
    await page.route(FIRST_SCRIPT, async (route) => {
      if (status) return route.fulfill({ status });
      await arrived;
      await route.continue();
    });
    const script = page.waitForRequest(FIRST_SCRIPT);
    await page.goto(`${browser.url}/play/garden?unfolded`, { waitUntil: status ? 'load' : 'commit' });
    await script;
    const told = (text: string) => page.locator('#traffic li', { hasText: text }).first().waitFor();
    await page.clock.fastForward(21_000);
    await told(cause);
    if (!status) {
      arrive();
      await told('PL_Launch');
      expect(await page.locator('#cover').isVisible()).toBe(false);
    }
  },
);

test('the host hears why a device can not show the game', async () => {
  const page = await browser.newPage();
  await page.addInitScript(() => {
    HTMLCanvasElement.prototype.getContext = () => {
      throw new Error('The graphics driver is blocked');
    };
  });
  await page.goto(`${browser.url}/play/garden?unfolded`);
  await page.locator('#traffic li', { hasText: 'The graphics driver is blocked' }).first().waitFor();
});
