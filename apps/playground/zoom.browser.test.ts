/*
 * Spreads two fingers about the middle of one thing in the zoom exhibit, then checks that its
 * parent has grown as much as the fingers moved apart and that the thing itself has stayed within
 * two pixels of its place.
 */
import { expect, test } from 'vitest';
import { browserForAll } from '#apps/host/testing/browserHooks';
import { fingerOn } from '#apps/host/testing/finger';
import type { Game } from '#engine/scene/Game';

declare const game: Game;

const browser = browserForAll({ sources: true });

test('two fingers zoom about the point between them', async () => {
  const page = await browser.newPage({ viewport: { width: 360, height: 800 }, hasTouch: true });
  await page.goto(`${browser.url}/apps/playground/index.html?show=zoom`);
  await page.waitForFunction(() => 'game' in window && game.time > 0);
  const { touch } = await fingerOn(page, page.mainFrame());
  /** Where a thing is in the page, and how much it is enlarged. */
  const look = () =>
    page.evaluate(() => {
      const thing = game.root.find('Thing6')!;
      const { x, y } = thing.toWorld();
      // World y points up and page y points down, hence height - y.
      const { scale, height } = game.screen;
      return { x: x * scale, y: (height - y) * scale, zoom: thing.parent!.scaleX };
    });
  const before = await look();
  const fingers = (reach: number) =>
    [-1, 1].map((side) => ({ x: before.x + side * reach, y: before.y + (side * reach) / 2 }));

  // The fingers start 30 to either side of the thing and end at 75, and 75 / 30 is the zoom of 2.5
  // expected below.
  await touch('touchStart', ...fingers(30));
  for (const reach of [45, 60, 75]) await touch('touchMove', ...fingers(reach));
  await touch('touchEnd');

  await expect.poll(async () => (await look()).zoom, { timeout: 20_000 }).toBeCloseTo(2.5, 1);
  const after = await look();
  expect(Math.hypot(after.x - before.x, after.y - before.y)).toBeLessThan(2);
});
