import { expect, test, vi } from 'vitest';
import { profile } from '#apps/garden/profile';
import { newGarden } from '#apps/host/server/garden/GardenState';
import { people } from '#apps/host/server/people';
import { inSight } from '#apps/host/testing/inSight';
import { Network } from '#apps/host/testing/Network';
import { playEachTest } from '#apps/host/testing/playEachTest';
import { ScrollView } from '#engine/view/ScrollView';
import { App } from '#framework/core/App';
import { BasePopup } from '#framework/ui/BasePopup';
import { GardenInfoRefreshService } from '#games/garden/data/services/GardenInfoRefreshService';
import { GardenService } from '#games/garden/data/services/GardenService';
import { dataCenter } from '#games/garden/models';
import { GardenStealService } from '#games/garden/social/visiting/GardenStealService';
import { GardenTaskService } from '#games/garden/tasks/GardenTaskService';
import { GuideManager } from '#games/garden/tasks/guides/GuideManager';
import { GuideTargetRegistry } from '#games/garden/tasks/guides/GuideTargetRegistry';
import { GardenJumpRoute } from '#games/garden/tasks/routes/GardenJumpRoute';
import { GardenTaskRouteUtil } from '#games/garden/tasks/routes/GardenTaskRouteUtil';

const TO_NEXT_LAND = 'vantor_action_focus_first_locked_area';

const playing = playEachTest(profile);
const { node, tap, read } = playing;

/** The player's garden as the server keeps it. */
const served = () => playing.server.stateOf(newGarden, String(playing.player.member_id));
const front = () => App.instance.uiManager.getTopUI()?.constructor.name;

/** On the dimmed garden above the newest popup. */
async function tapBeside(): Promise<void> {
  await playing.game.tap(node('Mask'), 0, 700);
  await playing.game.play(1);
}

async function jump(route: string): Promise<boolean> {
  const jumped = GardenTaskRouteUtil.jump(route);
  await playing.game.play(1);
  return jumped;
}

test('a refused claim can be tried again, and only its buttons close the reward', async () => {
  served().deeds.plant = 3;
  await GardenTaskService.loadCurrentTask();
  await playing.game.play(0.1);
  await tap('TaskIcon');
  playing.server.refuseNext('POST /live/v1/qz_garden/task/claim_reward', 5405);
  await tap('领取');
  expect([front(), playing.toasts]).toEqual(['GardenTaskPopup', ['奖励配置异常，请稍后重试']]);

  await tap('领取');
  await tapBeside();
  expect(read()).toEqual(['恭喜获得', '花朵币x30', '开心收下']);
  expect(GuideTargetRegistry.get('popup.reward.acceptButton')).toBe(node('ConfirmButton'));
  await tap('CloseButton');
  expect(read('MainTaskItem')).toEqual(['收获9朵鲜花', '0/9', '+3']);
  expect(GuideTargetRegistry.get('popup.reward.acceptButton')).toBeNull();
});

test.each([
  ['has a reward, too', 0],
  ['leads to a page', 1],
])('a double tap that claims a reward leaves the next task alone, which %s', async (_, claimed) => {
  const { game } = playing;
  Object.assign(served(), { deeds: { ...served().deeds, plant: 3, harvest: 9 }, tasksClaimed: claimed });
  await GardenTaskService.loadCurrentTask();
  await game.play(0.1);
  new Network().usually = () => ({ back: 0.1 });
  const { x, y, width, height } = node('ClaimButton').worldBounds();
  // The second half begins before the reward covers the button, and ends after that.
  for (const pause of [0.08, 1]) {
    game.input.press(0, x + width / 2, y + height / 2);
    await game.play(0.07);
    game.input.release(0, x + width / 2, y + height / 2);
    await game.play(pause);
  }
  const { uiManager } = App.instance;
  expect([served().tasksClaimed, front(), uiManager.getStackDepth()]).toEqual([
    claimed + 1,
    'GardenTaskRewardPopup',
    1,
  ]);
});

test.each([
  ['GardenTaskPopup', 'TaskIcon', 'ActionButton'],
  ['ResourceTaskDialog', 'FlowerCoinInfo', 'TaskButton'],
])('the %s makes way for a route, unless that leads nowhere', async (popup, opener, button) => {
  await tap(opener);
  const go = () => tap(node('出售鲜花').child(button)!);
  vi.spyOn(dataCenter().gardenSceneMode, 'can').mockReturnValueOnce(false);
  await go();
  expect([front(), playing.toasts]).toEqual([popup, ['暂无法跳转，请稍后再试']]);
  await go();
  expect([front(), inSight(popup)]).toEqual(['GardenWarehousePopup', null]);
});

test('whichever popup a route names, the player can leave it again', async () => {
  const refused: string[] = [];
  for (const [name, type] of Object.entries(profile.screens ?? {})) {
    if (!(type.prototype instanceof BasePopup)) continue;
    if (await jump(`vantor:///popup/${name}`)) {
      expect(front()).toBe(name);
      const close = inSight('CloseButton') ?? inSight('BtnClose') ?? inSight('CancelButton');
      await (close ? tap(close) : tapBeside());
    } else refused.push(name);
    expect([name, front()]).toEqual([name, undefined]);
  }
  // One needs a building to show; the others are the base classes of the full pages and of the lists of members.
  expect(refused.sort()).toEqual([
    'GardenBuildingDetailPopup',
    'GardenFullScreenPopup',
    'GardenMemberListPopup',
  ]);
  expect(console.error).not.toHaveBeenCalled();
});

test('the route to the next land brings it to the middle and has it pointed at', async () => {
  const start = vi.spyOn(GuideManager, 'start');
  expect(await jump(TO_NEXT_LAND)).toBe(true);
  const plot = node('Plot_05');
  const view = node('MapView').worldBounds();
  expect(plot.toWorld().y).toBeCloseTo(view.y + view.height / 2, 0);
  const [guide, steps] = start.mock.lastCall!;
  expect([guide, GuideTargetRegistry.get(steps[0]!.targetKey)]).toEqual([
    'task.focus_first_locked_area',
    plot,
  ]);
});

test('a page that is opened while the next land comes into view stays, and no land is pointed at', async () => {
  void GardenTaskRouteUtil.jump(TO_NEXT_LAND);
  await playing.game.play(0.15);
  await tap('ShopEntry', 2);
  expect([front(), GuideManager.isRunning()]).toEqual(['GardenFlowerCoinShopPopup', false]);
});

test.each([
  ['the next land', TO_NEXT_LAND, 'GuideOverlayUI'],
  ['the page below', GardenJumpRoute.FLOWER_COIN_SHOP_POPUP, 'GardenFlowerCoinShopPopup'],
])('a route that begins on a page above another leads to %s', async (_, route, shown) => {
  await tap('ShopEntry');
  await jump(GardenJumpRoute.WAREHOUSE_POPUP);
  expect(await jump(route)).toBe(true);
  expect([front(), App.instance.uiManager.getStackDepth()]).toEqual([shown, 1]);
});

test('the shop comes up from below the pages that have led to a missing fragment', async () => {
  served().fragments.low = 0;
  await tap('ShopEntry');
  for (const page of ['GardenWarehousePopup', 'GardenFlowerCollectionPopup'])
    await jump(`vantor:///popup/${page}`);
  for (const what of ['红玫瑰', '去获取']) await tap(what);
  expect([front(), App.instance.uiManager.getStackDepth()]).toEqual(['GardenFlowerCoinShopPopup', 1]);
});

test.each([
  ['GardenFlowerCollectionPopup', '郁金香', '去种植'],
  ['GardenBuildingExchangePopup', 'BuildingCard_4_1', '去种植'],
  ['GardenFriendPlayingPopup', 'StealIcon'],
])('%s leads from the warehouse to a garden that can be seen', async (page, ...steps) => {
  await tap('WarehouseEntry');
  await jump(`vantor:///popup/${page}`);
  for (const what of steps) await tap(what);
  expect(front()).toBeUndefined();
});

test.each<[toast: string, hinder: () => unknown]>([
  ['当前模式无法操作土地', () => GardenStealService.enterGuest(people[1]!.member_id)],
  ['请完成当前引导', () => vi.spyOn(GuideManager, 'isRunning').mockReturnValue(true)],
  [
    '暂无待解锁土地',
    () => {
      served().lands = served().lands.map((_, index) => ({ id: index + 1 }));
      return GardenInfoRefreshService.refreshNow();
    },
  ],
])('the route to the next land is refused with "%s"', async (toast, hinder) => {
  await hinder();
  await playing.game.play(1);
  expect(await jump(TO_NEXT_LAND)).toBe(false);
  expect(playing.toasts).toEqual([toast]);
});

test.each([
  ['TaskIcon', 'ActionButton'],
  ['FlowerCoinInfo', 'TaskButton'],
])('the list behind %s needs no more nodes for a thousand tasks than fit it', async (opener, button) => {
  const { game, host } = playing;
  const { gardenTask } = dataCenter();
  await tap(opener);
  const [sample] = gardenTask.getResourceTasks('flower_coin');
  const tasks = Array.from({ length: 1000 }, (_, i) => ({
    ...sample!,
    name: `#${i}`,
    jumpRoute: `page_${i}`,
  }));
  gardenTask.setResourceTasks('flower_coin', tasks);

  const list = node('TaskScrollView').ensure(ScrollView);
  while (list.offset < list.maxOffset) {
    list.offset += 333;
    await game.play(1 / 60);
  }
  expect(list.content.children.length).toBeLessThanOrEqual(5);
  // A row that has shown hundreds of tasks leads where the last one does, and only there.
  const before = host.traffic.length;
  await tap(node('#999').child(button)!);
  expect(host.traffic.slice(before)).toMatchObject([{ data: { jump_route: 'page_999' } }]);
});

test.each<[string, () => unknown, string]>([
  ['the payout', () => tap('WithdrawBadge'), 'game/package/my_package'],
  ['fishing', () => GardenService.enterFishingRoom(), 'fishing_recommend_room'],
])('the host names its page for %s', async (_, go, page) => {
  await go();
  await playing.game.play(0.1);
  expect(playing.host.sheets.shown?.text).toContain(page);
  await playing.host.sheets.choose('知道了');
});
