import { expect, test, vi } from 'vitest';
import { browserEachTest } from '#apps/host/testing/browserHooks';
import { MORNING, playFirstHour } from './firstHour';

/** Generous for a busy machine without a graphics card. */
const STEP_MS = 30_000;
const HOUR_MS = 600_000;

// Each hour needs a server whose garden is new.
const browser = browserEachTest();

test.each([
  ['phone', { width: 390, height: 844 }],
  ['window', { width: 1280, height: 900 }],
])(
  'a first hour is played by touch on a %s',
  async (name, size) => {
    const { step, frame, errors, shoot, read, tap, touch, where, whenStill } = await browser.open('garden', {
      ...size,
      alone: true,
    });
    let ahead = 0;
    vi.spyOn(browser.standIn, 'now').mockImplementation(() => Date.now() + ahead);
    const skip = async (ms: number) => {
      ahead += ms;
      await frame.evaluate((by) => {
        const { now } = Date;
        Date.now = () => now() + by;
      }, ms);
    };
    await whenStill('GardenTaskEntry');
    await skip(MORNING - Date.now());

    await playFirstHour(
      {
        read,
        tap,
        async carry(what, over) {
          await touch('touchStart', await whenStill(what));
          await vi.waitUntil(() => where('LandDragCursor'), STEP_MS);
          for (const place of over) await touch('touchMove', await whenStill(place));
          await touch('touchEnd');
        },
        wait: (minutes) => skip(60_000 * minutes),
        settle: (check) => vi.waitFor(check, { timeout: STEP_MS, interval: 100 }),
        async shoot(picture) {
          // On the picture, the popup should have opened fully.
          await step(0.4);
          await shoot(`first-hour-${name}-${picture}`);
        },
      },
      browser.standIn,
    );
    expect(errors).toEqual([]);
  },
  HOUR_MS,
);
