import { expect, test } from 'vitest';
import { profile } from '#apps/garden/profile';
import { playEachTest } from '#apps/host/testing/playEachTest';
import type { Node } from '#engine/scene/Node';
import { GardenDataMapper } from '#games/garden/data/records/GardenDataMapper';
import { dataCenter } from '#games/garden/models';

const PLANT = 'POST /live/v1/qz_garden/land/plant';

const playing = playEachTest(profile);
const { node } = playing;

/** Rests a finger on something, then draws it over these plots and lifts it. */
async function drawFrom(start: Node, plots: number[], y = 0): Promise<void> {
  const { game } = playing;
  const { x, y: bottom, width, height } = start.worldBounds();
  game.input.press(1, x + width / 2, bottom + height / 2);
  await game.play(0.25);
  for (const plot of plots) {
    const at = node(`Plot_0${plot}`).toWorld(0, y);
    game.input.move(1, at.x, at.y);
    await game.play(0.1);
  }
  game.input.release(1, 0, 0);
  await game.play(0.1);
}

const statuses = () =>
  dataCenter()
    .garden.homeData!.plots.slice(0, 4)
    .map(({ status }) => status);

/** What the model and the server each know of the garden. */
async function gardens() {
  const { data } = await playing.call('/live/v1/qz_garden/profile/info');
  return [dataCenter().garden.homeData!, GardenDataMapper.toHomeData(data)].map(({ plots, resource }) => ({
    resource,
    plots: plots.map(({ status, flowerId, matureAt, cropId }) => ({ status, flowerId, matureAt, cropId })),
  }));
}

test('one stroke plants a row and another takes it in, though the popup closes and a plot is refused', async () => {
  const { game, server } = playing;
  await game.tap(node('Plot_01'));
  await game.play(1);
  server.refuseNext(PLANT, 5104, '该土地当前不能种植');
  await drawFrom(node('BuildingFlowerList').find('Icon')!, [1, 2, 3, 4, 1]);
  await game.play(0.5);
  expect(game.root.find('GardenPlantRecommendPopup')).toBeNull();
  expect(playing.toasts).toEqual(['该土地当前不能种植']);
  expect(statuses()).toEqual(['purchased', 'planted', 'planted', 'planted']);
  let [model, served] = await gardens();
  expect(model).toEqual(served);

  await game.play(25);
  expect(statuses().slice(1)).toEqual(['canHarvest', 'canHarvest', 'canHarvest']);
  const map = node('MapView').child('Content')!;
  const place = [map.x, map.y];
  await drawFrom(node('Harvest_02'), [3, 4], 30);
  expect([map.x, map.y]).toEqual(place);
  await game.play(3);
  expect(statuses()).toEqual(Array(4).fill('purchased'));
  [model, served] = await gardens();
  expect(model).toEqual(served);
  expect(dataCenter().garden.homeData?.level.currentExp).toBeGreaterThan(0);
});
