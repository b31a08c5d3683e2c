import { beforeEach, expect, test, vi } from 'vitest';
import { GardenTimeUtil } from '#games/garden/data/model/GardenTimeUtil';
import { GardenPlotStatus } from '#games/garden/data/records/GardenTypes';
import { createMockGardenHomeData } from '#games/garden/data/samples/GardenMockData';
import { type GardenFixture, ok, startGarden } from '#games/garden/data/samples/gardenFixture';
import { GardenInfoRefreshService } from '#games/garden/data/services/GardenInfoRefreshService';
import { dataCenter } from '#games/garden/models';
import { ButlerDataMapper } from './ButlerDataMapper';
import { ButlerRealtimeHarvester } from './ButlerRealtimeHarvester';

let garden: GardenFixture;
/** Each batch: how many tenths of a second after the start it was sent, and its lands. */
let batches: [tenths: number, lands: number[]][];
let answer: (lands: number[]) => object;

const items = (more: object) => (lands: number[]) =>
  ok({ items: lands.map((land_id) => ({ land_id, ...more })) });
const times = () => batches.map(([tenths]) => tenths);

/** Starts the harvester on so many plots, which ripened long ago or will in an hour. */
function start(count: number, areRipe = true): void {
  const matureAt = GardenTimeUtil.now() + (areRipe ? -60 : 3600);
  const plot = { unlocked: true, level: 1, status: GardenPlotStatus.Planted, matureAt };
  const plots = Array.from({ length: count }, (_, index) => ({ ...plot, index, cropId: `${index + 1}` }));
  dataCenter().garden.updateFromServer({ ...createMockGardenHomeData(), plots });
  ButlerRealtimeHarvester.start();
}

const ripen = (landId: number) =>
  dataCenter().garden.updatePlot(landId, { matureAt: GardenTimeUtil.now() - 2 });

beforeEach(() => {
  garden = startGarden();
  const startedAt = Date.now();
  batches = [];
  answer = items({ harvested: {} });
  garden.answers['land/butler_batch_harvest'] = (sent: unknown) => {
    const { land_ids } = sent as { land_ids: number[] };
    batches.push([Math.round((Date.now() - startedAt) / 100), land_ids]);
    return answer(land_ids);
  };
  vi.spyOn(GardenInfoRefreshService, 'requestRefresh').mockResolvedValue(true);
  dataCenter().butler.updateFromServer(
    ButlerDataMapper.toInfo({ unlocked: true, hosting: true, quota_remain: 99 }),
  );
});

test('plots that ripen within the merge window are sent together', async () => {
  start(4, false);
  for (const landId of [3, 1, 2]) {
    ripen(landId);
    await garden.game.play(0.08);
  }
  await garden.game.play(0.2);
  expect(batches).toEqual([[3, [3, 1, 2]]]);
});

test('a batch takes sixteen lands, and the rest follow', async () => {
  start(20);
  await garden.game.play(0.8);
  expect(batches[0]?.[1]).toHaveLength(16);
  expect(batches[1]?.[1].slice(0, 4)).toEqual([17, 18, 19, 20]);
});

test.each([
  ['a busy server', () => ({ code: 5708 }), [3, 23, 63, 143]],
  ['a refusal', () => ({ code: 5000 }), [3, 23, 43, 63]],
  ['a land that is not ripe', items({ code: 5106 }), [3, 23, 43, 63]],
])('%s is tried four times, and then again only for a new crop', async (_, refusal, expected) => {
  answer = refusal;
  start(1);
  await garden.game.play(25);
  // Every answer takes a frame or two.
  expect(times().map((tenths, i) => Math.abs(tenths - expected[i]!) <= 1)).toEqual([true, true, true, true]);
  ButlerRealtimeHarvester.onLandMature(1);
  await garden.game.play(3);
  expect(batches).toHaveLength(4);
  ripen(1);
  await garden.game.play(1);
  expect([batches.length, garden.toasts]).toEqual([5, []]);
});

test('stopped with a batch in flight, it still empties the plots, and sends nothing more', async () => {
  answer = (lands) => {
    ButlerRealtimeHarvester.stop();
    return items({ harvested: {} })(lands);
  };
  start(17);
  await garden.game.play(5);
  const emptied = dataCenter().garden.homeData?.plots.filter(
    ({ status }) => status === GardenPlotStatus.Purchased,
  );
  expect([batches.length, emptied?.length]).toEqual([1, 16]);
});
