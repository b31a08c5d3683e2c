import type { Frame, Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startBrowser, type TestBrowser } from '#apps/host/testing/browser';

/** Generous for a machine without a graphics card; a phone takes a few seconds. */
const COLD_START_MS = 30_000;

let browser: TestBrowser;
beforeAll(async () => {
  browser = await startBrowser();
});
afterAll(() => browser.close());

interface State {
  status?: string;
  map: [x: number, y: number];
  /** In the page's pixels, as the scale is pixels per unit. */
  flower: [x: number, y: number];
  scale: number;
}

/** Runs code in the game's page, with what it needs of the running game. It's text, since it belongs to the page. */
const inGame = (frame: Frame, code: string) =>
  frame.evaluate(`(async () => {
    const { dataCenter } = await import('/games/garden/models.ts');
    const { PlantService } = await import('/games/garden/data/PlantService.ts');
    const { GardenScene } = await import('/games/garden/scene/GardenScene.ts');
    const { Game } = await import('/engine/scene/Game.ts');
    ${code}
  })()`);

const look = (frame: Frame) =>
  inGame(
    frame,
    `const scene = GardenScene.instance;
    if (!scene) return { map: [0, 0], flower: [0, 0], scale: 1 };
    const { x, y } = scene.getMapViewCtrl().content;
    const at = scene.plantAreaRoot?.child('PlantOverlayRoot/Plant_01').toWorld(0, 60) ?? { x: 0, y: 0 };
    const { scale, height } = Game.running.screen;
    const { status } = dataCenter().garden.homeData?.plots[0] ?? {};
    return { status, map: [x, y], flower: [at.x * scale, (height - at.y) * scale], scale };`,
  ) as Promise<State>;

/** Plants a flower and has it ripen at once. */
const growFlower = (frame: Frame) =>
  inGame(
    frame,
    `const land = Number(dataCenter().garden.homeData.plots[0].cropId);
    await PlantService.plant(land, 1001, '');
    await PlantService.useProp(land, 6);`,
  );

async function drag(page: Page, from: readonly [number, number], by: readonly [number, number]) {
  await page.mouse.move(...from);
  await page.mouse.down();
  for (let i = 1; i <= 8; i++) await page.mouse.move(from[0] + (by[0] * i) / 8, from[1] + (by[1] * i) / 8);
  // At rest, so that the map doesn't coast.
  await page.waitForTimeout(400);
  await page.mouse.up();
}

test('the garden opens, moves under the finger, and a tap harvests a ripe flower', async () => {
  const start = Date.now();
  const { page, frame, errors, shoot } = await browser.open('garden', {
    width: 390,
    height: 844,
    alone: true,
  });
  await expect.poll(async () => (await look(frame)).status, { timeout: COLD_START_MS }).toBe('purchased');
  expect(Date.now() - start).toBeLessThan(COLD_START_MS);
  await page.waitForTimeout(1000);
  await shoot('garden');

  const before = await look(frame);
  await drag(page, [200, 300], [40, -60]);
  await expect
    .poll(async () => {
      const { map, scale } = await look(frame);
      return [map[0] - before.map[0], map[1] - before.map[1]].map((units) => Math.round(units * scale));
    })
    .toEqual([40, 60]);

  await growFlower(frame);
  await page.waitForTimeout(500);
  const { status, flower } = await look(frame);
  expect(status).toBe('canHarvest');
  await page.mouse.click(...flower);
  await expect.poll(async () => (await look(frame)).status).toBe('purchased');
  await shoot('garden-harvested');
  expect(errors).toEqual([]);
});
