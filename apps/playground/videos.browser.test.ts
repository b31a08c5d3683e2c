/*
 * Opens the videos exhibit in a real browser and judges the players by the colours they leave on
 * the canvas, read by functions that run in the page. The page and its error list are shared by
 * the tests, so each starts with show(), which closes the old page and replaces both. The places
 * follow from the beat recipe, whose y points down while a node's points up.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { browserForAll } from '#apps/host/testing/browserHooks';
import { inPage, openExhibit } from './testing/exhibitPage';

const PLAYERS = ['Zipped', 'Stacked', 'Recorded'];

const browser = browserForAll({ sources: true });
let page: Page;
let errors: string[];

/** Opens the exhibit; the files whose names match arrive as rubbish. */
async function show(broken?: RegExp): Promise<void> {
  await page?.close();
  ({ page, errors } = await openExhibit(browser, 'videos', 360, async (page) => {
    if (broken)
      await page.route(broken, (route) => route.fulfill({ body: 'neither an archive nor a video' }));
  }));
}

const colorAt = (name: string, x: number, y: number) =>
  inPage<number[]>(page, 'snapshot', 'colorAt', name, x, y);
const held = () => inPage<{ elements: number; textures: number }>(page, 'videoTrials', 'held');
/**
 * A precision of -1.4 allows a difference of 10^1.4 / 2, about 12.5, so 128 takes in 116 to 140.
 * Full opacity is added as the fourth part.
 */
const near = (...color: number[]) => [...color, 255].map((part) => expect.closeTo(part, -1.4));

test('each player lets the picture below show through, and moves; the third goes on without its element', async () => {
  await show();
  for (const name of PLAYERS) {
    // Polling for the solid dot waits until the video is on show, so the two places after it can
    // be read just once.
    await expect.poll(() => colorAt(name, 64, 64), { message: `${name}, solid` }).toEqual(near(128, 64, 192));
    expect(await colorAt(name, -90, 90), `${name}, clear over red`).toEqual(near(238, 51, 51));
    expect(await colorAt(name, -55, -55), `${name}, half white over blue`).toEqual(near(153, 178, 255));
  }
  // Only the first player's is left: the second keeps its hidden one out of the page.
  await expect.poll(async () => (await held()).elements).toBe(1);
  for (const name of PLAYERS) {
    // The star's scale runs between 0.5 and 1.3. At its largest it covers this point and the blue
    // falls; at its smallest the half-white disc over the blue ground shows again.
    const blue = async () => (await colorAt(name, -22, -22))[2]!;
    await expect.poll(blue, { message: `${name}, the star has grown` }).toBeLessThan(150);
    await expect.poll(blue, { message: `${name}, and shrunk` }).toBeGreaterThan(220);
  }
  expect(errors).toEqual([]);
});

/**
 * The exhibit's first beat in H.264, which this project can't encode itself. Its WebM goes through
 * `ffmpeg -t 2 -i beat.webm -r 12.5 -vf scale=out_color_matrix=bt601 -pix_fmt yuv420p -crf 24 -g 999 beat.mp4`.
 */
test('an MP4 is joined to the same picture', async (context) => {
  await show();
  const canPlay = await page.evaluate(
    `document.createElement('video').canPlayType('video/mp4; codecs="avc1.640015"')`,
  );
  // Some Chromium builds come without this codec.
  if (!canPlay) context.skip();
  for (const name of ['Zipped', 'Recorded']) {
    await inPage(page, 'videoTrials', 'playFrom', name, '/apps/playground/testing/beat.mp4');
    const center = async () => (await colorAt(name, -22, -22))[2]!;
    await expect.poll(center, { message: `${name}, the star has grown` }).toBeLessThan(150);
    await expect.poll(center, { message: `${name}, and shrunk` }).toBeGreaterThan(220);
    expect(await colorAt(name, 64, 64), `${name}, solid`).toEqual(near(128, 64, 192));
    expect(await colorAt(name, -90, 90), `${name}, clear over red`).toEqual(near(238, 51, 51));
    expect(await colorAt(name, -55, -55), `${name}, half white over blue`).toEqual(near(153, 178, 255));
  }
  expect(errors).toEqual([]);
});

test('a broken archive or video says so, and leaves neither element nor texture', async () => {
  await show(/\.(zip|webm)$/);
  // One error for each player, in whatever order they come. Waiting for the third means that the
  // bare figures are taken after each has given up.
  await expect.poll(() => errors).toHaveLength(3);
  expect(errors.join()).toMatch(/VideoAlphaPlayer2: The video can't be played/);
  expect(errors.join()).toMatch(/ZipLoader loadRemoteZip 3 invalid zip data/);
  expect(errors.join()).toMatch(/VideoAlphaPlayer3 video The video can't be played/);
  const bare = await held();
  expect(bare.elements).toBe(0);

  // The same when a sound video came before.
  const sound = await page.evaluate<string>("game.assets.addressOf('playground/beat')");
  // The route added last is asked first, so this one address gets its real file while the others
  // stay rubbish.
  await page.route(`**${sound}`, (route) => route.continue());
  await inPage(page, 'videoTrials', 'playFrom', 'Zipped', sound);
  // The textures must first have grown, or the return to the bare figures below would prove
  // nothing.
  await expect.poll(async () => (await held()).textures).toBeGreaterThan(bare.textures);
  await inPage(page, 'videoTrials', 'playFrom', 'Zipped', '/broken.webm');
  await expect.poll(held).toEqual(bare);
  // The green ground shows where the solid dot was, so the last picture is gone as well.
  expect(await colorAt('Zipped', 64, 64)).toEqual(near(51, 204, 51));
});
