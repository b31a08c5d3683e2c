import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { people } from '#apps/host/server/people';
import { type BootedGame, type BootOptions, bootGame } from '#apps/host/testing/bootGame';
import type { Node } from '#engine/scene/Node';
import { App } from '#framework/core/App';
import { Toast } from '#framework/ui/Toast';
import { GardenDataMapper } from '#games/garden/data/GardenDataMapper';
import { GardenPlotStatus } from '#games/garden/data/GardenTypes';
import { PlantService } from '#games/garden/data/PlantService';
import { dataCenter } from '#games/garden/models';
import { GardenHarvestRewardEffect } from '#games/garden/scene/GardenHarvestRewardEffect';
import { GardenScene } from '#games/garden/scene/GardenScene';
import { VisitorOverlayCtrl } from '#games/garden/social/VisitorOverlayCtrl';
import { profile } from './profile';

const FRIEND = people[3]!;
const OVERLAY = 'prefab/daduzaru/visitor/GardenVisitorOverlay';
const HARVEST = '/live/v1/qz_garden/land/harvest';

let booted: BootedGame;
let toasts: string[];
/** What the server was asked, in turn. */
let asked: string[];
beforeEach(() => {
  for (const kind of ['log', 'warn', 'error'] as const) vi.spyOn(console, kind).mockReturnValue();
  toasts = [];
  asked = [];
});
afterEach(() => {
  booted.end();
  vi.restoreAllMocks();
});

async function boot({ before }: BootOptions = {}) {
  const prefabs = { [OVERLAY]: { name: 'GardenVisitorOverlay' }, ...profile.prefabs };
  booted = await bootGame(
    { ...profile, prefabs },
    {
      before: (standIn) => {
        const handle = standIn.server.handle.bind(standIn.server);
        vi.spyOn(standIn.server, 'handle').mockImplementation((method, url, ...more) => {
          asked.push(new URL(url, 'http://stand-in').pathname);
          return handle(method, url, ...more);
        });
        return before?.(standIn);
      },
    },
  );
  vi.spyOn(Toast, 'show').mockImplementation((text) => void toasts.push(text));
  await booted.game.play(1);
}

const part = (path: string): Node => {
  const node = GardenScene.instance!.node.child(path);
  if (!node) throw new Error(`The garden has no "${path}"`);
  return node;
};
const plants = (path: string) => part(`MapView/Content/GardenPlantArea/PlantOverlayRoot/${path}`);
const own = () => dataCenter().garden.homeData!;

/** The garden as the server has it now, in the client's form. */
async function serverGarden() {
  const { data } = await booted.call('/live/v1/qz_garden/profile/info');
  return GardenDataMapper.toHomeData(data);
}

async function plantTulips(count: number) {
  for (const { cropId } of own().plots.slice(0, count)) await PlantService.plant(Number(cropId), 1001, '');
}

describe('the own garden', () => {
  test('grows, ripens and is harvested, also with the network gone for a while', async () => {
    await boot();
    const { game } = booted;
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
    expect(asked.filter((path) => path === HARVEST)).toHaveLength(1);
    expect(plants('Plant_01').active).toBe(false);

    const { fetch } = globalThis;
    globalThis.fetch = () => Promise.reject(new TypeError('offline'));
    await game.tap(plants('Plant_02'));
    await game.play(2);
    expect([toasts.length, plants('Plant_02').active]).toEqual([2, true]);
    expect(own().level.currentExp).toBe(before + 10);
    globalThis.fetch = fetch;
    await game.tap(plants('Plant_02'));
    await game.play(2);

    expect(plants('Plant_02').active).toBe(false);
    expect(own().level.currentExp).toBe(before + 20);
    const { plots, level, resource } = await serverGarden();
    expect(own()).toMatchObject({ plots, level, resource });
  });

  test('a drag over several plots loads the garden anew once, after the last', async () => {
    await boot();
    const { game } = booted;
    await plantTulips(3);
    await game.play(24);
    asked.length = 0;
    for (const plot of own().plots.slice(0, 3)) {
      void GardenScene.instance?.harvestPlot(plot, { fromDrag: true });
      await game.play(0.3);
    }
    await game.play(0.5);
    const loads = () => asked.filter((path) => path.endsWith('/profile/info')).length;
    expect([asked.filter((path) => path === HARVEST).length, loads()]).toEqual([3, 0]);
    await game.play(0.5);
    expect(loads()).toBe(1);
  });

  test("shows the butler's round land by land, and leaves the garden as it was", async () => {
    await boot();
    const { game } = booted;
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

describe("a friend's garden", () => {
  const visit = () =>
    boot({
      before: ({ host }) => {
        host.target = FRIEND.uid;
      },
    });

  test('opens at once when the host names it, and can only be looked at', async () => {
    await visit();
    const { activeHomeData, hostUserId } = dataCenter().gardenSceneMode;
    expect([hostUserId, activeHomeData?.user.userId]).toEqual([FRIEND.member_id, String(FRIEND.member_id)]);
    expect(part('FixedOverlayRoot/GardenTopHud').scale).toBe(0);
    const ripe = activeHomeData!.plots.find(({ status }) => status === GardenPlotStatus.CanHarvest)!;
    await booted.game.tap(plants(`Plant_${String(ripe.index + 1).padStart(2, '0')}`));
    await booted.game.play(1);
    expect(asked).not.toContain(HARVEST);
  });

  test('is left only when there is a garden to go home to', async () => {
    await visit();
    const goHome = async () => {
      part('FixedOverlayRoot/GardenVisitorOverlay').emit(VisitorOverlayCtrl.EVENT_RETURN_HOME_CLICKED);
      await booted.game.play(1);
    };
    const open = vi.spyOn(App.instance.uiManager, 'open').mockResolvedValue(undefined as never);
    // The butler is at home, so the host's wish has to wait.
    booted.host.tell({ type: 'GC_Event', data: { event: 'DaDuzaru_Native2Vantor_OpenButler' } });
    booted.server.refuseNext('GET /live/v1/qz_garden/profile/info', 5000);
    await goHome();
    expect([dataCenter().gardenSceneMode.isVisitorMode, open.mock.calls]).toEqual([true, []]);
    await goHome();
    await goHome();
    expect(open.mock.calls.map(([screen]) => screen)).toEqual(['GardenButlerPopup']);
    expect(dataCenter().gardenSceneMode.activeHomeData).toBe(own());
    expect(part('FixedOverlayRoot/GardenTopHud').scale).toBe(1);
    expect(plants('Plant_01').active).toBe(false);
  });
});
