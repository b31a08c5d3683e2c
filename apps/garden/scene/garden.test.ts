import { beforeEach, describe, expect, test, vi } from 'vitest';
import { profile } from '#apps/garden/profile';
import { gardenAt, landId } from '#apps/host/server/garden/GardenState';
import { people } from '#apps/host/server/people';
import { inSight } from '#apps/host/testing/inSight';
import { Network } from '#apps/host/testing/Network';
import { playEachTest } from '#apps/host/testing/playEachTest';
import type { Node } from '#engine/scene/Node';
import { App } from '#framework/core/App';
import { asRecord } from '#framework/core/helpers/record';
import { GardenDataMapper } from '#games/garden/data/records/GardenDataMapper';
import { GardenPlotStatus } from '#games/garden/data/records/GardenTypes';
import { GardenInfoRefreshService } from '#games/garden/data/services/GardenInfoRefreshService';
import { PlantService } from '#games/garden/data/services/PlantService';
import { dataCenter } from '#games/garden/models';
import { GardenScene } from '#games/garden/scene/GardenScene';
import { GardenHarvestRewardEffect } from '#games/garden/scene/harvest/GardenHarvestRewardEffect';
import { GardenStealService } from '#games/garden/social/visiting/GardenStealService';

const FRIEND = people[3]!;
const HARVEST = '/live/v1/qz_garden/land/harvest';

const playing = playEachTest(profile);

/** The paths that the server was asked for since the start, in turn. */
let asked: () => string[];
beforeEach(() => {
  const { calls } = vi.spyOn(playing.server, 'handle').mock;
  asked = () => calls.map(([, url]) => new URL(url, 'http://stand-in').pathname);
});

const part = (path: string): Node => {
  const node = GardenScene.instance!.node.child(path);
  if (!node) throw new Error(`The garden has no "${path}"`);
  return node;
};
const plants = (path: string) => part(`MapView/Content/GardenPlantArea/PlantOverlayRoot/${path}`);
const own = () => dataCenter().garden.homeData!;

/** The garden as the server has it now, in the client's form. */
async function serverGarden() {
  const { data } = await playing.call('/live/v1/qz_garden/profile/info');
  return GardenDataMapper.toHomeData(data);
}

async function plantTulips(count: number) {
  for (const { cropId } of own().plots.slice(0, count)) await PlantService.plant(Number(cropId), 1001, '');
}

/** Lets a ripe tulip stand on each of these plots. */
async function bloom(...indexes: number[]) {
  const garden = gardenAt(playing.server, playing.player);
  for (const index of indexes) {
    const crop = { flowerId: 1001, plantedAt: garden.now - 60, matureAt: garden.now - 30, pluckedBy: [] };
    garden.lands[index] = { id: landId(garden.owner, index), crop };
  }
  await GardenInfoRefreshService.refreshNow();
  await playing.game.play(1);
}

/** The plots that reach beyond the screen or behind this bar. */
function plotsOutOfSight(barName: string): string[] {
  const bar = playing.node(barName).worldBounds();
  return part('MapView/Content/GardenPlantArea')
    .children.filter((plot) => {
      const { x, y, width } = plot.worldBounds();
      const isInSight = x >= 0 && x + width <= playing.game.screen.width && y >= bar.y + bar.height;
      return plot.name.startsWith('Plot_') && !isInSight;
    })
    .map(({ name }) => name);
}

describe('the own garden', () => {
  test('grows, ripens and is harvested, also with the network gone for a while', async () => {
    const { game } = playing;
    await plantTulips(2);
    await game.play(5);
    expect(plants('Plant_01').active).toBe(true);
    expect(part('MapView/Content/GardenPlantArea/HarvestOverlayRoot/Harvest_01').active).toBe(false);
    await game.play(20);
    expect(
      own()
        .plots.slice(0, 2)
        .map(({ status }) => status),
    ).toEqual(Array(2).fill(GardenPlotStatus.CanHarvest));

    // A double tap, quicker than any answer.
    const before = own().level.currentExp;
    for (let i = 0; i < 2; i++) {
      const { x, y } = plants('Plant_01').toWorld(0, 40);
      game.input.press(0, x, y);
      game.input.release(0, x, y);
    }
    await game.play(0.1);
    expect(asked().filter((path) => path === HARVEST)).toHaveLength(1);
    expect(plants('Plant_01').active).toBe(false);

    const { fetch } = globalThis;
    globalThis.fetch = () => Promise.reject(new TypeError('offline'));
    await game.tap(plants('Plant_02'));
    await game.play(2);
    expect([playing.toasts.length, plants('Plant_02').active]).toEqual([2, true]);
    expect(own().level.currentExp).toBe(before + 10);
    globalThis.fetch = fetch;
    await game.tap(plants('Plant_02'));
    await game.play(2);

    expect(plants('Plant_02').active).toBe(false);
    expect(own().level.currentExp).toBe(before + 20);
    const { plots, level, resource } = await serverGarden();
    expect(own()).toMatchObject({ plots, level, resource });
  });

  test.each([
    ['quick, and the flower is gone by then', 0.15, 0.02],
    ['impatient, and the answer still on its way', 0.6, 2],
  ])('a second tap that is %s, harvests nothing more', async (_, pause, back) => {
    const { game } = playing;
    // The fifth plot lies right in front of the first, and its blossoms stand before that one's soil.
    await bloom(0, 4);
    new Network().plan('land/harvest', { back });
    const blossom = plants('Plant_05').toWorld(0, 250);
    for (const wait of [pause, 4]) {
      await game.tap(game.root, blossom.x, blossom.y);
      await game.play(wait);
    }
    expect(asked().filter((path) => path === HARVEST)).toHaveLength(1);
    expect([plants('Plant_01').active, plants('Plant_05').active]).toEqual([true, false]);
  });

  test('a double tap on the soil of a ripe flower harvests it and offers no seeds', async () => {
    await bloom(0);
    for (const seconds of [0.2, 1]) {
      await playing.game.tap(playing.node('Plot_01'), 0, -40);
      await playing.game.play(seconds);
    }
    expect([plants('Plant_01').active, inSight('SeedCard')]).toEqual([false, null]);
  });

  test('a harvest whose answer has no list of rewards empties its plot all the same', async () => {
    await bloom(0);
    vi.spyOn(PlantService, 'harvest').mockResolvedValue(JSON.parse('{"rewards":null,"exp_gained":null}'));
    await playing.tap('Plant_01', 0.1);
    expect(plants('Plant_01').active).toBe(false);
  });

  test('a drag over several plots loads the garden anew once, after the last', async () => {
    const { game } = playing;
    await plantTulips(3);
    await game.play(24);
    vi.mocked(playing.server.handle).mock.calls.length = 0;
    for (const plot of own().plots.slice(0, 3)) {
      void GardenScene.instance?.harvestPlot(plot, { fromDrag: true });
      await game.play(0.3);
    }
    await game.play(0.5);
    const loads = () => asked().filter((path) => path.endsWith('/profile/info')).length;
    expect([asked().filter((path) => path === HARVEST).length, loads()]).toEqual([3, 0]);
    await game.play(0.5);
    expect(loads()).toBe(1);
  });

  test('opens with all plots in sight above the entries, and stays where the player has moved it', async () => {
    const { game, node } = playing;
    const { width } = game.screen;
    const plots = node('GardenPlantArea').children.filter(({ name }) => name.startsWith('Plot_'));
    const middle = () => plots.reduce((sum, plot) => sum + plot.toWorld().y, 0) / 16;
    const view = node('MapView').worldBounds();
    expect(1 - (middle() - view.y) / view.height).toBeCloseTo(0.783, 3);
    expect(plotsOutOfSight('GardenFunctionBar')).toEqual([]);
    const pavilion = node('GardenMicPavilion').worldBounds();
    expect(pavilion.x + pavilion.width).toBeLessThan(width);

    const rested = middle();
    await game.drag({ x: 400, y: 900 }, { x: 400, y: 1100 });
    await game.play(2);
    const moved = middle();
    await GardenInfoRefreshService.refreshNow();
    await game.play(1);
    expect([middle(), moved > rested + 100]).toEqual([moved, true]);
  });

  test('shows a plot that changed right after the garden did', async () => {
    const { garden } = dataCenter();
    garden.updateFlowerCoin(5);
    garden.updatePlotByIndex(0, { status: GardenPlotStatus.CanHarvest });
    await playing.game.play(0.1);
    expect(plants('Plant_01').active).toBe(true);
  });

  test('ignores the one tap that follows a harvest by dragging', async () => {
    const { game, node, tap } = playing;
    await plantTulips(1);
    await game.play(24);
    const { x, y } = node('Plant_01').toWorld(0, 100);
    game.input.press(0, x, y);
    await game.play(0.5);
    game.input.release(0, x, y);
    await game.play(1);
    await tap('Plot_16');
    expect([plants('Plant_01').active, playing.toasts]).toEqual([false, []]);
    await tap('Plot_16');
    expect(playing.toasts).toEqual(['花园等级达到18级可购买土地']);
  });

  test("shows the butler's round land by land, and leaves the garden as it was", async () => {
    const { game } = playing;
    await plantTulips(2);
    await game.play(24);
    const fly = vi.spyOn(GardenHarvestRewardEffect, 'play').mockReturnValue();
    const harvested = { flowerId: 1001, count: 3, expBase: 10, expBonus: 2 };
    const [first, second, third] = own().plots.map(({ cropId }) => Number(cropId));
    const done = vi.fn();
    const round = [
      { landId: first!, harvested, planted: null },
      { landId: third!, harvested: null, planted: { flowerId: 1001, matureAt: 0 } },
      { landId: 4711, harvested, planted: null },
      { landId: second!, harvested, planted: null },
    ];
    void GardenScene.instance?.playButlerHostedRound(round).then(done);
    await game.play(0.2);
    expect(fly).not.toHaveBeenCalled();
    await game.play(5);
    expect(done).toHaveBeenCalled();
    expect(fly.mock.calls.map(([{ sourceNode, expGained }]) => [sourceNode?.name, expGained])).toEqual([
      ['Plot_01', 12],
      ['Plot_02', 12],
    ]);
    expect(own().plots[0]?.status).toBe(GardenPlotStatus.CanHarvest);
  });
});

describe('a visit', () => {
  const visit = async () => {
    await GardenStealService.enterGuest(FRIEND.member_id);
    await playing.game.play(1);
  };

  test('is not disturbed by news of the own garden, and ends in that', async () => {
    await visit();
    const flowers = () =>
      part('MapView/Content/GardenPlantArea/PlantOverlayRoot').children.filter(({ active }) => active).length;
    const theirs = flowers();
    await plantTulips(1);
    await GardenInfoRefreshService.refreshNow();
    await playing.game.play(1);
    expect([flowers(), theirs > 4]).toEqual([theirs, true]);
    await playing.tap('ReturnHomeButton');
    expect(flowers()).toBe(1);
    const notices = playing.host.traffic.map(({ data }) => asRecord(data).is_open);
    expect(notices.filter((isOpen) => isOpen !== undefined)).toEqual([false, true, false]);
  });

  test('ends where the host leads to the building list, in front of whatever was open', async () => {
    await visit();
    const { uiManager } = App.instance;
    void uiManager.open('GardenFriendPlayingPopup');
    await playing.game.play(1);
    playing.host.tell(playing.host.notices['Open buildings']!);
    await playing.game.play(1);
    const isOpen = (['GardenFriendPlayingPopup', 'GardenBuildingExchangePopup'] as const).map((name) =>
      uiManager.isOpen(name),
    );
    expect([dataCenter().gardenSceneMode.mode, ...isOpen]).toEqual(['owner', false, true]);
    // A second link finds the list open, and leaves it as it is.
    const list = uiManager.getTopUI();
    playing.host.tell(playing.host.notices['Open buildings']!);
    await playing.game.play(1);
    expect(list?.isClosing).toBe(false);
  });

  test('shows all plots above the friends, and at home above entries that a phone has pushed up', async () => {
    const { game } = playing;
    game.screen.resize(390, 844, 3, [47, 0, 34, 0]);
    await GardenStealService.enterGuest(FRIEND.member_id, true, true);
    await game.play(1);
    expect(plotsOutOfSight('GardenGuestFriendBar')).toEqual([]);
    await playing.tap('ReturnHomeButton');
    expect(plotsOutOfSight('GardenFunctionBar')).toEqual([]);
  });

  test('brings what was plucked into the warehouse, also when the first try finds no network', async () => {
    await visit();
    const shares = () =>
      dataCenter().gardenSceneMode.activeHomeData!.plots.reduce(
        (sum, plot) => sum + (plot.remainingHarvest ?? 0),
        0,
      );
    const offered = shares();
    const { fetch } = globalThis;
    globalThis.fetch = () => Promise.reject(new TypeError('offline'));
    await playing.tap('GardenOneClickPluckButton');
    globalThis.fetch = fetch;
    expect([shares(), offered > 0]).toEqual([offered, true]);
    await playing.tap('GardenOneClickPluckButton', 0.2);
    expect([shares(), playing.read('GardenPluckFlyItem').length]).toEqual([0, 1]);
    const { data } = await playing.call('/live/v1/qz_garden/bag/list');
    const stored = data.flowers.reduce((sum: number, { count }: { count: number }) => sum + count, 0);
    // More may have ripened since the visitor came in.
    expect(stored).toBeGreaterThanOrEqual(offered);
  });
});
