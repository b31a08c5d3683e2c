/*
 * Drives the garden in a real browser, where touches, drawing and the history behave as on a
 * device. The first test opens sample screens inside the game's frame, touches them and checks the
 * recorded movements, on a phone and in a window. The second one sends the browser's back gesture
 * into the game. Both end by requiring that the page reported no errors.
 */
import { expect, test } from 'vitest';
import type { OpenOptions } from '#apps/host/testing/browser';
import { browserForAll } from '#apps/host/testing/browserHooks';

/**
 * The browser loads a module once per page, so every call reaches the same samples and their state
 * survives between calls.
 */
const SAMPLES = `import('/apps/host/testing/sampleScreens.ts')`;
const patiently = { timeout: 60_000 };

const browser = browserForAll();

async function openGarden(options: OpenOptions) {
  const opened = await browser.open('garden', options);
  await opened.whenLogged('PL_Launch');
  return opened;
}

test.each([
  ['phone', { width: 390, height: 844, phone: true }],
  ['window', { width: 1280, height: 900, alone: true }],
])(
  'a popup, a dialog above it and a toast come and go by touch on a %s',
  { timeout: 180_000 },
  async (name, size) => {
    const { frame, errors, shoot, tap, touch, where, whenStill, read } = await openGarden(size);
    const samples = <T>(code: string) => frame.evaluate<T>(`${SAMPLES}.then((samples) => samples.${code})`);
    const isGone = (what: string) => expect.poll(() => where(what), patiently).toBeNull();

    await samples('showSamples()');
    await tap('GiftButton');
    // The place of the popup's close button, measured before the dialog covers it and used below
    // for the touch on the mask.
    const outer = await whenStill('BtnClose');
    await shoot(`screens-${name}-popup`);
    await tap('SendButton');
    await whenStill('ConfirmButton');
    await whenStill('BtnClose');
    await shoot(`screens-${name}-dialog`);
    await tap('ConfirmButton');
    // The samples stop the game at the toast. Without that it could vanish before it is read and
    // photographed.
    await expect.poll(() => samples('isHalted()'), patiently).toBe(true);
    expect([await read('Toast'), await where('SendDialog')]).toEqual([['礼物已送出'], null]);
    await shoot(`screens-${name}-toast`);
    await samples('goOn()');
    await isGone('Toast');

    // The dialog's mask takes the touch that lands on the popup's close button.
    await tap('SendButton');
    await whenStill('ConfirmButton');
    // Touches the bare position instead of naming a button. The dialog has to go and the popup
    // below has to stay, although its close button lies right there.
    await Promise.all([touch('touchStart', outer), touch('touchEnd')]);
    await isGone('SendDialog');
    expect(await read()).toContain('送礼物');
    await tap('BtnClose');
    await isGone('GiftPopup');

    // How many steps are drawn between these depends on the machine.
    const course = async (what: string, open: number) => {
      const values = await samples<number[]>(`movements.${what}`);
      // Keeps the first value, whether the open value was ever reached, and the last. A popup that
      // grows from 0.5 to 1 and shrinks again gives [0.5, true, 0.5], however many steps were
      // drawn.
      return [values[0], values.includes(open), values.at(-1)];
    };
    await expect.poll(() => course('GiftPopup', 1), patiently).toEqual([0.5, true, 0.5]);
    expect(await course('SendDialog', 1)).toEqual([0.5, true, 0.5]);
    expect(await course('Toast', 230)).toEqual([0, true, 0]);
    expect(errors).toEqual([]);
  },
);

test("a page that opens just as another has closed keeps the browser's back gesture in the game", async () => {
  const { page, frame, errors } = await openGarden({ width: 1280, height: 900 });
  // Removing the first handler steps back in the history, and the browser reports that step later,
  // through `popstate`. The second handler is pushed before the report and must survive it. The
  // listener is added first, so that the report cannot be missed.
  await frame.evaluate(`import('/framework/ui/AndroidBackManager.ts').then(async ({ AndroidBackManager }) => {
    const [first, second] = [() => true, () => true];
    const stepped = new Promise((resolve) => addEventListener('popstate', resolve));
    AndroidBackManager.push(first);
    AndroidBackManager.remove(first);
    AndroidBackManager.push(second);
    await stepped;
  })`);
  await page.evaluate('history.back()');
  // The answer to the back gesture appears in the host page's traffic list; handled means that the
  // second handler took it.
  await page.locator('#traffic').getByText('{"handled":true}').waitFor();
  expect(errors).toEqual([]);
});
