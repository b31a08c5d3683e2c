import { afterAll, beforeAll, expect, test } from 'vitest';
import { startBrowser, type TestBrowser } from '#apps/host/testing/browser';

let browser: TestBrowser;
beforeAll(async () => {
  browser = await startBrowser();
});
afterAll(() => browser.close());

test('a finger carries a seed out of its popup and plants a row, though the popup closes under it', async () => {
  const { page, frame, errors, shoot } = await browser.open('garden', {
    width: 390,
    height: 844,
    alone: true,
  });
  const finger = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...points: { x: number; y: number }[]) =>
    finger.send('Input.dispatchTouchEvent', { type, touchPoints: points });
  /** The middle of a node in the page, or null while it can't be seen. */
  const place = (name: string): Promise<{ x: number; y: number } | null> =>
    frame.evaluate(`(async () => {
      const { Game } = await import('/engine/scene/Game.ts');
      if (!Game.isRunning) return null;
      const { root, screen } = Game.running;
      const node = root.find('${name}');
      if (!node?.activeInHierarchy) return null;
      const { x, y, width, height } = node.worldBounds();
      return { x: (x + width / 2) * screen.scale, y: (screen.height - y - height / 2) * screen.scale };
    })()`);
  const whenSeen = async (name: string) => {
    await expect.poll(() => place(name), { timeout: 30_000 }).not.toBeNull();
    await page.waitForTimeout(800);
    return (await place(name))!;
  };

  await touch('touchStart', await whenSeen('Plot_01'));
  await touch('touchEnd');
  await touch('touchStart', await whenSeen('BuildingFlowerList'));
  await page.waitForTimeout(350);
  for (const plot of ['Plot_01', 'Plot_03', 'Plot_02', 'Plot_04']) {
    await touch('touchMove', (await place(plot))!);
    await page.waitForTimeout(100);
  }
  await shoot('garden-land-drag');
  await touch('touchEnd');
  const planted = () =>
    frame.evaluate(`import('/games/garden/models.ts').then(({ dataCenter }) =>
      dataCenter().garden.homeData.plots.filter(({ status }) => status === 'planted').length)`);
  await expect.poll(planted).toBe(4);
  expect(await place('GardenPlantRecommendPopup')).toBeNull();
  expect(errors).toEqual([]);
});
