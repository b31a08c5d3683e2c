import { expect, test, vi } from 'vitest';
import { profile } from '#apps/garden/profile';
import { expectNothingLeft } from '#apps/host/testing/leaks';
import { playEachTest } from '#apps/host/testing/playEachTest';
import { Label } from '#engine/view/Label';
import { App } from '#framework/core/App';
import { program } from '#framework/core/program';
import { PopupQueue } from '#framework/ui/PopupQueue';
import { GardenPlotStatus } from '#games/garden/data/records/GardenTypes';
import { GardenInfoRefreshService } from '#games/garden/data/services/GardenInfoRefreshService';
import { PlantService } from '#games/garden/data/services/PlantService';
import { dataCenter } from '#games/garden/models';
import { GardenScene } from '#games/garden/scene/GardenScene';
import { GardenHarvestRewardEffect } from '#games/garden/scene/harvest/GardenHarvestRewardEffect';
import { HarvestFloatingText } from '#games/garden/scene/harvest/HarvestFloatingText';
import { GardenPluckEffect } from '#games/garden/social/visiting/GardenPluckEffect';

const POPUP = 'GardenBuildingLevelUpPopup';

const playing = playEachTest(profile);

const hud = (path: string) => GardenScene.instance!.node.child(`FixedOverlayRoot/GardenTopHud/${path}`)!;
const text = (path: string) => hud(path).getComponent(Label)!.text;
const level = () => dataCenter().garden.homeData!.level;
const plots = (wanted: GardenPlotStatus) =>
  dataCenter().garden.homeData!.plots.filter(({ status }) => status === wanted);

/** How much of the level bar is filled. */
const share = () => hud('LevelInfo/ProgressTrack/LevelFill').width / hud('LevelInfo/ProgressTrack').width;
const flying = () => [...playing.game.root.walk()].filter(({ name }) => name === 'HarvestExpReward').length;

test('many harvests fly at once, are counted once each, and lead to the next level', async () => {
  const { game } = playing;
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

test("the back key doesn't take back a new level that is on its way, but closes the page below", async () => {
  const { uiManager } = App.instance;
  await playing.tap('WarehouseEntry');
  PopupQueue.enqueue(POPUP, { level_up: { new_level: 2 } });
  playing.host.tell({ type: 'DaDuzaru_AndroidBack' });
  await playing.game.play(1);
  expect([uiManager.isOpen('GardenWarehousePopup'), uiManager.isOpen(POPUP)]).toEqual([false, true]);
});

test('flowers and experience can both be read, and fly in front of the bars to their places', async () => {
  const { game, node, read } = playing;
  await PlantService.plant(Number(plots(GardenPlotStatus.Purchased)[0]!.cropId), 1001);
  await game.play(25);
  await playing.tap('Plant_01', 0.1);
  expect([read('HarvestFlowerReward'), read('HarvestExpReward')]).toEqual([['+3'], ['+10']]);
  const [flowers, exp] = ['HarvestFlowerRewardLabel', 'HarvestExpRewardLabel'].map((name) =>
    node(name).worldBounds(),
  );
  expect(flowers!.y + flowers!.height).toBeLessThan(exp!.y);
  expect(node('FixedOverlayRoot').children.at(-1)).toBe(node('HarvestExpReward'));
  await game.play(0.72);
  const gap = (reward: string, target: string) =>
    Math.abs(node(reward).toWorld().y - node(target).toWorld().y);
  expect(gap('HarvestFlowerReward', 'WarehouseEntryImage')).toBeLessThan(60);
  expect(gap('HarvestExpReward', 'LevelInfo')).toBeLessThan(60);
});

test('a floating line sums up the rewards that it knows, and goes', async () => {
  const rewards = [{ type: 'flower', count: 3 }, { type: 'odd' }, { type: 'flower_coin', amount: 20 }];
  HarvestFloatingText.play(rewards, playing.node('Plot_01'));
  expect(playing.read('HarvestFloatingText')).toEqual(['+3 朵花 +20 花朵币']);
  await playing.game.play(1.6);
  expect(playing.read('HarvestFloatingText')).toEqual([]);
});

test.each([
  ['', 0],
  [', though the device has gone back a day', -86_400_000],
])('home data that comes between a harvest and its answer has the experience already%s', async (_, jump) => {
  const { game } = playing;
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
  vi.spyOn(playing.server, 'now').mockImplementation(() => Date.now() - jump);
  vi.setSystemTime(Date.now() + jump);
  void GardenInfoRefreshService.refreshNow();
  await game.play(0.1);
  expect([level().currentExp, plots(GardenPlotStatus.CanHarvest)]).toEqual([10, []]);
  // The flight lands before the next home data.
  delays.info = 2000;
  await game.play(2);
  expect(level().currentExp).toBe(10);
});

test('money from a building leaves the balance while it flies, whatever is loaded meanwhile', async () => {
  const { game } = playing;
  const { garden } = dataCenter();
  const balance = () => text('RedPacketInfo/RedPacketLabel');
  garden.updateRedPacket(338);
  await game.play(1);
  const landed = vi.fn();
  void GardenHarvestRewardEffect.playBuildRewardsAsync({
    expGained: 0,
    amountCents: 150,
    sentAt: performance.now(),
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

test.each(['LevelInfo', 'RedPacketInfo'])(
  'what a building at the edge brings can be read (%s)',
  async (name) => {
    const { game, node } = playing;
    GardenHarvestRewardEffect.playBuildRewards({
      expGained: 20,
      amountCents: 188,
      sentAt: performance.now(),
      sourceNode: hud(name),
      flyParent: node('FixedOverlayRoot'),
      levelTarget: null,
      redPacketTarget: null,
      topHud: null,
    });
    await game.play(0.18);
    const box = (part: string) => node(part).worldBounds();
    const [exp, money] = [box('HarvestExpRewardIcon'), box('BuildRedPacketRewardIcon')];
    expect(exp.y + exp.height).toBeLessThan(money.y);
    expect(Math.min(exp.x, money.x)).toBeGreaterThan(0);
    const text = box('BuildRedPacketRewardLabel');
    expect(text.x + text.width).toBeLessThan(game.screen.width);
  },
);

test('a reward with no place to fly to rises, and is counted all the same', async () => {
  GardenHarvestRewardEffect.playBuildRewards({
    expGained: 7,
    amountCents: 0,
    sentAt: performance.now(),
    sourceNode: playing.node('Plot_01'),
    levelTarget: null,
    redPacketTarget: null,
    topHud: null,
  });
  const reward = playing.node('HarvestExpReward');
  const { x, y } = reward;
  await playing.game.play(1);
  expect([reward.x, Math.round(reward.y - y), level().currentExp]).toEqual([x, 120, 7]);
});

test('what a visitor took rises from its plots', async () => {
  const { game } = playing;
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
  expect(playing.toasts).toEqual(['无可采摘花朵']);
});

test('two level-ups come one after the other, each with its level and what it brings', async () => {
  const rewards = [{ type: 'flower_coin', amount: 100 }];
  PopupQueue.enqueue(POPUP, { level_up: { new_level: 3, unlocked_lands: [10], rewards } });
  PopupQueue.enqueue(POPUP, { level_up: { new_level: 4, unlocked_seeds: [1004] } });
  await playing.game.play(2);
  expect([playing.read('LevelBadge'), playing.read('ItemsContainer')]).toEqual([
    ['Lv.3', '3'],
    ['土地', '花朵币x100'],
  ]);
  await playing.tap('CloseButton', 2);
  expect([playing.read('LevelBadge'), playing.read('ItemsContainer')]).toEqual([
    ['Lv.4', '4'],
    ['花种#1004'],
  ]);
});

test('a level-up that was opened again and again leaves nothing behind', async () => {
  const { game } = playing;
  const { uiManager } = App.instance;
  const levelUp = { new_level: 3, unlocked_lands: [5, 6, 7, 8, 9, 10, 11] };
  await expectNothingLeft(game, async () => {
    for (let i = 0; i < 12; i++) {
      const popup = await uiManager.open(POPUP, { level_up: levelUp });
      // Also in the middle of its way in.
      await game.play(i % 2 ? 2 : 0.1);
      await Promise.all([uiManager.close(popup), game.play(1)]);
    }
  });
});
