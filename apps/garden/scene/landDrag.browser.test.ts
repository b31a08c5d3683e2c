import { expect, test } from 'vitest';
import { browserForAll } from '#apps/host/testing/browserHooks';

const PATIENCE = { timeout: 20_000 };

const browser = browserForAll();

test('a finger carries a seed out of its popup and plants a row, though the popup closes under it', async () => {
  const { frame, errors, shoot, where, whenStill, tap, touch } = await browser.open('garden', {
    width: 390,
    height: 844,
    alone: true,
  });
  await tap('Plot_01');
  await touch('touchStart', await whenStill('BuildingFlowerList'));
  await whenStill('LandDragCursor');
  await expect.poll(() => where('GardenPlantRecommendPopup'), PATIENCE).toBeNull();
  for (const plot of ['Plot_01', 'Plot_03', 'Plot_02', 'Plot_04']) {
    await touch('touchMove', (await where(plot))!);
    await whenStill('LandDragCursor');
  }
  await shoot('garden-land-drag');
  await touch('touchEnd');
  const planted = () =>
    frame.evaluate(`import('/games/garden/models.ts').then(({ dataCenter }) =>
      dataCenter().garden.homeData.plots.filter(({ status }) => status === 'planted').length)`);
  await expect.poll(planted, PATIENCE).toBe(4);
  expect(errors).toEqual([]);
});
