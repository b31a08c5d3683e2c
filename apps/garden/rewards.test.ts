import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { type BootedGame, bootGame } from '#apps/host/testing/bootGame';
import { loop } from '#engine/scene/loop';
import { tweens } from '#engine/tween/tweens';
import { Label } from '#engine/view/Label';
import { App } from '#framework/core/App';
import { program } from '#framework/core/program';
import { Toast } from '#framework/ui/Toast';
import { GardenInfoRefreshService } from '#games/garden/data/GardenInfoRefreshService';
import { GardenPlotStatus } from '#games/garden/data/GardenTypes';
import { PlantService } from '#games/garden/data/PlantService';
import { dataCenter } from '#games/garden/models';
import { GardenHarvestRewardEffect } from '#games/garden/scene/GardenHarvestRewardEffect';
import { GardenPluckEffect } from '#games/garden/scene/GardenPluckEffect';
import { GardenScene } from '#games/garden/scene/GardenScene';
import { profile } from './profile';

const POPUP = 'GardenBuildingLevelUpPopup';

let booted: BootedGame;
beforeEach(async () => {
  for (const kind of ['log', 'warn', 'error'] as const) vi.spyOn(console, kind).mockReturnValue();
  booted = await bootGame(profile);
  await booted.game.play(1);
});
afterEach(() => {
  booted.end();
  vi.restoreAllMocks();
});

const hud = (path: string) => GardenScene.instance!.node.child(`FixedOverlayRoot/GardenTopHud/${path}`)!;
const text = (path: string) => hud(path).getComponent(Label)!.text;
const level = () => dataCenter().garden.homeData!.level;
const plots = (wanted: GardenPlotStatus) =>
  dataCenter().garden.homeData!.plots.filter(({ status }) => status === wanted);

/** How much of the level bar is filled. */
const share = () => hud('LevelInfo/ProgressTrack/LevelFill').width / hud('LevelInfo/ProgressTrack').width;
const flying = () => [...booted.game.root.walk()].filter(({ name }) => name === 'HarvestExpReward').length;

test('many harvests fly at once, are counted once each, and lead to the next level', async () => {
  const { game } = booted;
  const most = { flying: 0, exp: 0 };
  for (const expected of [40, 80]) {
    for (const { cropId } of plots(GardenPlotStatus.Purchased))
      await PlantService.plant(Number(cropId), 1001);
    await game.play(25);
    for (const plot of plots(GardenPlotStatus.CanHarvest)) void GardenScene.instance!.harvestPlot(plot);
    for (let time = 0; time < 4; time += 0.1) {
      await game.play(0.1);
      most.flying = Math.max(most.flying, flying());
      most.exp = Math.max(most.exp, level().currentExp);
    }
    expect(most).toEqual({ flying: 4, exp: expected });
    expect(level().currentExp).toBe(expected);
  }
  const { currentExp, currentLevelExp, nextLevelExp } = level();
  expect(text('LevelInfo/LevelLabel')).toBe('Lv.2');
  expect(share()).toBeCloseTo((currentExp - currentLevelExp) / (nextLevelExp - currentLevelExp));
  expect(text('FlowerCoinInfo/FlowerCoinLabel')).toBe(
    String(dataCenter().garden.homeData!.resource.flowerCoin),
  );
  expect(flying()).toBe(0);

  const popup = App.instance.uiManager.getUI(POPUP)!;
  expect(popup.node.find('tage_number')!.getComponent(Label)!.text).toBe('2');
  await game.tap(popup.node.find('ConfirmButton'));
  await game.play(1);
  expect(App.instance.uiManager.isOpen(POPUP)).toBe(false);
});

test('home data that comes between a harvest and its answer has the experience already', async () => {
  const { game } = booted;
  await PlantService.plant(Number(plots(GardenPlotStatus.Purchased)[0]!.cropId), 1001);
  await game.play(25);
  const { fetch } = program;
  const delays: Record<string, number> = { harvest: 200, info: 0 };
  program.fetch = async (address, init) => {
    const answer = await fetch(address, init);
    await new Promise((resolve) => setTimeout(resolve, delays[address.split('/').at(-1)!]));
    return answer;
  };
  void GardenScene.instance!.harvestPlot(plots(GardenPlotStatus.CanHarvest)[0]!);
  void GardenInfoRefreshService.refreshNow();
  await game.play(0.1);
  expect([level().currentExp, plots(GardenPlotStatus.CanHarvest)]).toEqual([10, []]);
  // The flight lands before the next home data.
  delays.info = 2000;
  await game.play(2);
  expect(level().currentExp).toBe(10);
});

test('money from a building leaves the balance while it flies, whatever is loaded meanwhile', async () => {
  const { game } = booted;
  const { garden } = dataCenter();
  const balance = () => text('RedPacketInfo/RedPacketLabel');
  garden.updateRedPacket(338);
  await game.play(1);
  const landed = vi.fn();
  void GardenHarvestRewardEffect.playBuildRewardsAsync({
    expGained: 0,
    amountCents: 150,
    sentAt: Date.now(),
    sourceNode: hud('FlowerCoinInfo'),
    levelTarget: null,
    redPacketTarget: hud('RedPacketInfo'),
    topHud: GardenScene.instance!.getTopHudCtrl(),
  }).then(landed);
  expect(balance()).toBe('1.88元');
  garden.updateRedPacket(1338);
  await game.play(0.6);
  expect([balance(), landed.mock.calls.length]).toEqual(['11.88元', 0]);
  await game.play(1.5);
  expect([balance(), landed.mock.calls.length]).toEqual(['13.38元', 1]);
  expect(hud('RedPacketInfo').scale).toBe(1);
});

test('what a visitor took rises from its plots', async () => {
  const { game } = booted;
  const toast = vi.spyOn(Toast, 'show').mockReturnValue();
  const show = (...amounts: number[]) => {
    const pluckedItems = amounts.map((amount, index) => ({ index, amount, landId: index, flowerId: 1001 }));
    const result = { pluckedItems, timeStolen: 1, dailyQuotaLeft: 2, totalAmount: 0 };
    GardenPluckEffect.show(result, GardenScene.instance!.plantAreaRoot);
  };
  const rising = () =>
    [...game.root.walk()].flatMap((node) =>
      node.name === 'GardenPluckFlyItem' ? node.child('AmountLabel')!.getComponent(Label)!.text : [],
    );
  show(2, 1);
  await game.play(0.1);
  expect(rising()).toEqual(['+2', '+1']);
  await game.play(1);
  expect(rising()).toEqual([]);
  show();
  expect(toast).toHaveBeenCalledWith('无可采摘花朵');
});

test('a level-up that was opened again and again leaves nothing behind', async () => {
  const { game } = booted;
  const { uiManager } = App.instance;
  const resizes = { on: vi.spyOn(game.screen, 'on'), off: vi.spyOn(game.screen, 'off') };
  const left = () => ({
    nodes: [...game.root.walk()].length,
    tweens: tweens.size,
    components: [loop.timed, loop.updating, loop.lateUpdating].map(({ size }) => size),
    timers: vi.getTimerCount(),
    listeners: resizes.on.mock.calls.length - resizes.off.mock.calls.length,
  });
  const before = left();
  const levelUp = { new_level: 3, unlocked_lands: [5, 6, 7, 8, 9, 10, 11] };
  for (let i = 0; i < 12; i++) {
    const popup = await uiManager.open(POPUP, { level_up: levelUp });
    // Also in the middle of its way in.
    await game.play(i % 2 ? 2 : 0.1);
    await Promise.all([uiManager.close(popup), game.play(1)]);
  }
  expect(left()).toEqual(before);
});
