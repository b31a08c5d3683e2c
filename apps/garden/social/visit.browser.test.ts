import { expect, test } from 'vitest';
import { browserForAll } from '#apps/host/testing/browserHooks';

const browser = browserForAll({ headStart: true });

test("a task leads a newcomer to a friend's flowers and back, with no panel beside the game", async () => {
  const { page, frame, errors, shoot, whenStill, tap, read } = await browser.open('garden', {
    width: 390,
    height: 844,
  });
  await whenStill('Plant_02');
  await shoot('garden-first-look');
  await tap('TaskIcon');
  const [button, row] = [await whenStill('ActionButton'), await whenStill('拜访好友并摘花')];
  await Promise.all([frame.waitForNavigation(), page.mouse.click(button.x, row.y)]);
  await tap('GardenOneClickPluckButton');
  await shoot('garden-visit-by-task');
  await tap('ReturnHomeButton');
  // The visit has earned the reward of a daily task.
  await expect
    .poll(async () => Number(await read('FlowerCoinLabel')), { timeout: 30_000 })
    .toBeGreaterThan(100);
  expect(errors).toEqual([]);
});
