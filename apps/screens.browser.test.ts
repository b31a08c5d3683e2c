import { afterAll, beforeAll, expect, test } from 'vitest';
import { type OpenOptions, startBrowser, type TestBrowser } from '#apps/host/testing/browser';

const SAMPLES = `import('/apps/host/testing/sampleScreens.ts')`;
const patiently = { timeout: 60_000 };

let browser: TestBrowser;
beforeAll(async () => {
  browser = await startBrowser();
});
afterAll(() => browser.close());

async function openGarden(options: OpenOptions) {
  const opened = await browser.open('garden', options);
  await opened.page.locator('#traffic li', { hasText: 'PL_Launch' }).first().waitFor({ state: 'attached' });
  return opened;
}

test.each([
  ['phone', { width: 390, height: 844, phone: true }],
  ['window', { width: 1280, height: 900 }],
])('a popup, a dialog above it and a toast come and go by touch on a %s', async (name, size) => {
  const { frame, errors, shoot, tap, touch, where, whenStill, read } = await openGarden(size);
  await frame.evaluate(`${SAMPLES}.then(({ showSamples }) => showSamples())`);
  const isGone = (what: string) => expect.poll(() => where(what), patiently).toBeNull();

  await tap('GiftButton');
  const outer = await whenStill('BtnClose');
  await shoot(`screens-${name}-popup`);
  await tap('SendButton');
  await whenStill('ConfirmButton');
  await whenStill('BtnClose');
  await shoot(`screens-${name}-dialog`);
  await tap('ConfirmButton');
  await isGone('SendDialog');
  await shoot(`screens-${name}-toast`);
  await isGone('Toast');

  // The dialog's mask takes the touch that lands on the popup's close button.
  await tap('SendButton');
  await whenStill('ConfirmButton');
  await Promise.all([touch('touchStart', outer), touch('touchEnd')]);
  await isGone('SendDialog');
  expect(await read()).toContain('送礼物');
  await tap('BtnClose');
  await isGone('GiftPopup');

  // How many steps between the ends are drawn depends on the machine.
  const movements = await frame.evaluate<Record<string, number[]>>(
    `${SAMPLES}.then(({ movements }) => movements)`,
  );
  for (const [what, from, to] of [
    ['GiftPopup', 0.5, 1],
    ['SendDialog', 0.5, 1],
    ['Toast', 0, 230],
  ] as const)
    expect([what, movements[what]?.[0], movements[what]?.includes(to)]).toEqual([what, from, true]);
  expect(errors).toEqual([]);
  await frame.page().close();
});

test("a page that opens just as another has closed keeps the browser's back gesture in the game", async () => {
  const { page, frame, errors } = await openGarden({ width: 1280, height: 900 });
  await frame.evaluate(`import('/framework/ui/AndroidBackManager.ts').then(async ({ AndroidBackManager }) => {
    const [first, second] = [() => true, () => true];
    const stepped = new Promise((resolve) => addEventListener('popstate', resolve));
    AndroidBackManager.push(first);
    AndroidBackManager.remove(first);
    AndroidBackManager.push(second);
    await stepped;
  })`);
  await page.evaluate('history.back()');
  await page.locator('#traffic').getByText('{"handled":true}').waitFor();
  expect(errors).toEqual([]);
});
