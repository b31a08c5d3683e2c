import { expect, test } from 'vitest';
import { profile } from '#apps/garden/profile';
import { inSight } from '#apps/host/testing/inSight';
import { Network } from '#apps/host/testing/Network';
import { playEachTest } from '#apps/host/testing/playEachTest';
import type { Node } from '#engine/scene/Node';
import { GardenDataMapper } from '#games/garden/data/records/GardenDataMapper';
import { PlantService } from '#games/garden/data/services/PlantService';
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

test.each([
  ['seed', 'BuildingFlowerList', 'land/plant'],
  ['speed-up card', 'SpeedItem5Min', 'bag/use_prop'],
])('a %s that is only held in its popup is not spent on the plot behind', async (what, card, path) => {
  const network = new Network();
  if (what !== 'seed') await PlantService.plant(Number(dataCenter().garden.homeData!.plots[0]!.cropId), 1001);
  await playing.tap('Plot_01');
  const start = node(card).find('Icon') ?? node(card);
  const map = node('MapView').child('Content')!;
  const [from, to] = [node('Plot_01').toWorld(), start.toWorld()];
  map.setPosition(map.x + to.x - from.x, map.y + to.y - from.y);
  const sent = network.timesSent(path);
  await drawFrom(start, []);
  await playing.game.play(1);
  expect([network.timesSent(path) - sent, inSight(card)]).toEqual([0, null]);
});
