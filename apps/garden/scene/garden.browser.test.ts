import type { Frame } from 'playwright-core';
import { expect, test } from 'vitest';
import { gardenAt } from '#apps/host/server/garden/GardenState';
import { people } from '#apps/host/server/people';
import { browserForAll } from '#apps/host/testing/browserHooks';
import { tapInBuild } from '#apps/host/testing/tapInBuild';

/** Generous for a busy machine without a graphics card; an idle one takes a few seconds. */
const PATIENCE = { timeout: 30_000 };
/** The whole garden takes about five. Many more mean that its pictures are no longer drawn together. */
const MOST_DRAW_CALLS = 15;

const browser = browserForAll();

/** Runs code in the game's page, with what it needs of the running game. It's text, since it belongs to the page. */
const inGame = <T>(frame: Frame, code: string) =>
  frame.evaluate<T>(`(async () => {
    const { dataCenter } = await import('/games/garden/models.ts');
    const { PlantService } = await import('/games/garden/data/services/PlantService.ts');
    const { GardenStealService } = await import('/games/garden/social/visiting/GardenStealService.ts');
    const { Game } = await import('/engine/scene/Game.ts');
    ${code}
  })()`);

/** Notes of every frame from now on its draw calls and which rewards fly. */
const WATCH = `
  const seen = (window.seen = { drawCalls: 0, rewards: [] });
  let calls = 0;
  const gl = WebGL2RenderingContext.prototype;
  for (const name of ['drawElements', 'drawArrays']) {
    const draw = gl[name];
    gl[name] = function (...values) {
      calls++;
      draw.apply(this, values);
    };
  }
  Game.running.on('after-update', () => {
    seen.drawCalls = Math.max(seen.drawCalls, calls);
    calls = 0;
    for (const name of ['HarvestFlowerReward', 'HarvestExpReward'])
      if (Game.running.root.find(name) && !seen.rewards.includes(name)) seen.rewards.push(name);
  });`;

test('the garden opens, moves under the finger, and a tap harvests a ripe flower', async () => {
  const { frame, errors, shoot, where, whenStill, touch, tap, read } = await browser.open('garden', {
    width: 390,
    height: 844,
    alone: true,
    // Its draw calls are counted.
    alwaysDrawn: true,
  });
  await expect.poll(() => where('Plot_16'), PATIENCE).not.toBeNull();
  const before = await whenStill('Plot_01');
  expect(await read('GardenTopHud')).toEqual(['Lv.1', '100', '0元', '提现']);
  await shoot('garden');

  await inGame(frame, WATCH);
  await touch('touchStart', { x: 200, y: 400 });
  for (let i = 1; i <= 4; i++) await touch('touchMove', { x: 200 + 10 * i, y: 400 - 15 * i });
  const after = await whenStill('Plot_01');
  await touch('touchEnd');
  expect([after.x - before.x, after.y - before.y].map(Math.round)).toEqual([40, -60]);

  await inGame(
    frame,
    `const land = Number(dataCenter().garden.homeData.plots[0].cropId);
    await PlantService.plant(land, 1001, '');
    await PlantService.useProp(land, 6);`,
  );
  await expect.poll(() => where('Harvest_01'), PATIENCE).not.toBeNull();
  await tap('Plant_01');
  await expect.poll(() => where('Plant_01'), PATIENCE).toBeNull();
  await expect
    .poll(() => inGame(frame, 'return dataCenter().garden.homeData.level.currentExp'), PATIENCE)
    .toBe(10);
  const { drawCalls, rewards } = await frame.evaluate<{ drawCalls: number; rewards: string[] }>('seen');
  expect(rewards).toEqual(['HarvestFlowerReward', 'HarvestExpReward']);
  expect([drawCalls > 0, drawCalls <= MOST_DRAW_CALLS]).toEqual([true, true]);
  expect(errors).toEqual([]);
});

test("in a wide window a visitor sees a friend's garden and comes home", async () => {
  const friend = people[3]!;
  const { frame, errors, shoot, where, whenStill, tap, read } = await browser.open('garden', {
    width: 1280,
    height: 900,
  });
  await whenStill('Plot_01');
  await inGame(frame, `await GardenStealService.enterGuest(${friend.member_id}, true, true);`);
  await whenStill('FriendItem');
  expect(await read('VisitorTopHud')).toEqual([`${friend.nickname}的花园`, `Lv.${friend.gardenLevel}`]);
  await shoot('garden-visit-wide');
  await tap('ReturnHomeButton');
  await expect.poll(() => where('ShopEntry'), PATIENCE).not.toBeNull();
  expect(errors).toEqual([]);
});

test('the build plants a flower, speeds it up and harvests it', async () => {
  // The first member's garden has been played in above.
  const gardener = people[8]!;
  const garden = gardenAt(browser.standIn, gardener);
  for (const land of garden.lands) land.crop = undefined;
  // So that only the card can ripen it, however slow the machine.
  garden.pace = 'real';
  const opened = await browser.open('garden', { as: gardener, built: true });
  await opened.page.locator('#traffic li', { hasText: 'PL_Launch' }).first().waitFor({ state: 'attached' });
  const tap = await tapInBuild(opened);
  for (const name of ['Plot_01', 'BuildingFlowerList', 'Plant_01', 'SpeedItemInstant', 'Harvest_01'])
    await tap(name);
  await expect.poll(() => garden.deeds).toMatchObject({ plant: 1, speed: 1, harvest: 3 });

  // The plot offers seeds again only if the game has taken in the harvest.
  for (const name of ['Plot_01', 'BuildingFlowerList']) await tap(name);
  await expect.poll(() => garden.deeds.plant).toBe(2);
  await opened.shoot('built-garden-harvest');
  expect(opened.errors).toEqual([]);
});
