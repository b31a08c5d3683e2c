import { expect, test, vi } from 'vitest';
import { browserEachTest } from '#apps/host/testing/browserHooks';
import { followGuide, makeNewcomer } from './newcomer';

/** Generous for a busy machine without a graphics card. */
const STEP_MS = 60_000;

const browser = browserEachTest();

test.each([
  ['phone', { width: 414, height: 920 }],
  ['window', { width: 1280, height: 900 }],
])(
  'a newcomer follows the guide by touch on a %s',
  async (name, size) => {
    const garden = makeNewcomer(browser.standIn);
    const { step, errors, shoot, read, tap, whenStill } = await browser.open('garden', {
      ...size,
      alone: true,
    });
    await whenStill('GuideLayer');

    await followGuide(
      {
        read,
        tap,
        settle: (check) => vi.waitFor(check, { timeout: STEP_MS, interval: 100 }),
        async shoot(picture) {
          // On the picture, the guide should have faded in.
          await step(0.9);
          await shoot(`newcomer-${name}-${picture}`);
        },
      },
      garden,
    );
    await whenStill('GardenSignInPopup');
    expect(await read('GuideLayer')).toEqual([]);
    expect(errors).toEqual([]);
  },
  5 * STEP_MS,
);

test(
  "the play page's button makes a newcomer of the player",
  async () => {
    const { page, errors, read, whenStill } = await browser.open('garden', { width: 1280, height: 900 });
    await whenStill('Plot_01');
    expect(await read('GuideLayer')).toEqual([]);
    await page.getByRole('button', { name: 'begins anew, with the guide' }).click();
    await vi.waitFor(async () => expect(await read('GuideLayer')).toContain('种花花～'), STEP_MS);
    expect(errors).toEqual([]);
  },
  2 * STEP_MS,
);
