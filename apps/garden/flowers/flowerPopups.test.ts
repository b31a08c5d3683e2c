import type { RegionAttachment } from '@esotericsoftware/spine-core';
import { beforeEach, expect, test, vi } from 'vitest';
import { profile } from '#apps/garden/profile';
import { FINGERTIP } from '#apps/garden/tasks/newcomer';
import { newGarden } from '#apps/host/server/garden/GardenState';
import { expectNothingLeft, openAndCloseOften } from '#apps/host/testing/leaks';
import { playEachTest } from '#apps/host/testing/playEachTest';
import { Game } from '#engine/scene/Game';
import { Skeleton } from '#engine/view/Skeleton';
import { Sprite } from '#engine/view/Sprite';
import { App } from '#framework/core/App';
import { asRecord } from '#framework/core/helpers/record';
import type { ScreenName } from '#framework/ui/screens';
import type { ScreenClass } from '#framework/ui/UIManager';
import { GardenDataMapper } from '#games/garden/data/records/GardenDataMapper';
import { GardenPlotStatus } from '#games/garden/data/records/GardenTypes';
import { GardenInfoRefreshService } from '#games/garden/data/services/GardenInfoRefreshService';
import { dataCenter } from '#games/garden/models';
import { GardenButlerUnlockedTip } from '#games/garden/social/butler/unlock/GardenButlerUnlockedTip';
import { GuideManager } from '#games/garden/tasks/guides/GuideManager';
import { DaDuzaruNewbieGuideV2Storage } from '#games/garden/tasks/guides/newbie/DaDuzaruNewbieGuideV2Storage';
import { NewbieGuideV2FlowerSelectPanel } from '#games/garden/tasks/guides/newbie/screens/NewbieGuideV2FlowerSelectPanel';
import { NewbieGuideV2FountainBuildCard } from '#games/garden/tasks/guides/newbie/screens/NewbieGuideV2FountainBuildCard';
import { GuideOverlayUI } from '#games/garden/tasks/guides/overlay/GuideOverlayUI';

const playing = playEachTest(profile);
const { node, tap, read } = playing;

/** The player's garden as the server keeps it. */
let server: ReturnType<typeof newGarden>;
beforeEach(async () => {
  server = playing.server.stateOf(newGarden, String(playing.player.member_id));
  Object.assign(server, { exp: 70, coins: 500, pace: 'real', flowers: { 1001: 9 }, props: { 4: 3, 6: 1 } });
  await GardenInfoRefreshService.refreshNow();
  await playing.game.play(1);
});

/** Two taps within one frame. */
async function doubleTap(what: string): Promise<void> {
  const { game } = playing;
  const { x, y } = node(what).toWorld();
  for (let i = 0; i < 2; i++) {
    game.input.press(0, x, y);
    game.input.release(0, x, y);
  }
  await game.play(1);
}

test('from fragments to a sold flower, the screen always shows the coins that the server counts', async () => {
  const steps = [
    ...['ShopEntry', 'PlusButton', '购买', 'CloseButton'],
    ...['FlowerEntry', '红玫瑰', '解锁', '去种植'],
    ...['Plot_01', '红玫瑰', 'Plant_01', 'SpeedItem5Min', 'SpeedItemInstant'],
    ...['WarehouseEntry', '出售', 'PlusButton', 'PlusButton', '确认出售', 'CloseButton'],
    ...['Plot_05', '确认'],
  ];
  for (const what of steps) {
    await (['购买', '确认出售', '确认'].includes(what) ? doubleTap(what) : tap(what));
    const shown = [...read('FlowerCoinLabel'), ...read('BalanceLabel')];
    expect([what, ...new Set(shown)]).toEqual([what, String(server.coins)]);
  }
  expect(server).toMatchObject({
    coins: 500 - 2 * 30 + 3 * 8 - 60,
    flowers: { 1001: 6 },
    fragments: { low: 3 + 2 - 3 },
    seeds: [1001, 1002],
    // The new seed brought a card.
    props: { 4: 2, 6: 1 },
    deeds: { buy: 2, synthesize: 1, plant: 1, speed: 2, sell: 3, unlock: 1 },
  });
  const { data } = await playing.call('/live/v1/qz_garden/profile/info');
  const { plots, resource, unlocked_seeds } = GardenDataMapper.toHomeData(data);
  expect(dataCenter().garden.homeData).toMatchObject({ plots, resource, unlocked_seeds });
  expect(App.instance.uiManager.getStackDepth()).toBe(0);
  // The host hides its bars while a page fills the screen: the shop, the showcase and the warehouse.
  const notices = playing.host.traffic.flatMap((message) => asRecord(message.data).is_open ?? []);
  expect(notices).toEqual([false, true, false, true, false, true, false]);
});

test('the fragments that fly together are of the kind that was spent', async () => {
  server.fragments.low = 3;
  for (const what of ['FlowerEntry', '红玫瑰']) await tap(what);
  await tap('解锁', 0.3);
  const { rect, pixels } = Game.running.assets.frame('daduzaru/flowercoinshop/garden_coin_shop_seed_basic')!;
  const { slots } = node('SynthesisEffect').getComponent(Skeleton)!.skeleton!;
  const shown = slots.flatMap(({ data, pose }) =>
    data.name.startsWith('fragment') ? (pose.attachment as RegionAttachment).sequence.regions[0]!.u : [],
  );
  expect(shown).toEqual(Array(6).fill(rect.x / pixels.width));
});

test('a held card speeds up every flower that the finger passes', async () => {
  const { game } = playing;
  for (const what of ['Plot_01', 'SeedCard', 'Plot_02', 'SeedCard', 'Plant_01']) await tap(what);
  const from = node('SpeedItem5Min').toWorld();
  game.input.press(0, from.x, from.y);
  await game.play(0.5);
  for (const plot of ['Plot_01', 'Plot_02']) {
    const { x, y } = node(plot).toWorld();
    game.input.move(0, x, y);
    await game.play(0.1);
  }
  game.input.release(0, from.x, from.y);
  await game.play(1);
  expect([server.deeds.speed, server.props[4], App.instance.uiManager.getStackDepth()]).toEqual([2, 1, 0]);
});

test('the rules stand one below the other, all seven', async () => {
  for (const what of ['FlowerEntry', 'QuestionButton']) await tap(what);
  expect(read('Rules').map((rule) => Number.parseInt(rule, 10))).toEqual([1, 2, 3, 4, 5, 6, 7]);
  const rows = node('Rule').parent!.children.map((row) => row.worldBounds());
  for (const [i, { y, height }] of rows.slice(1).entries()) expect(y + height).toBeLessThan(rows[i]!.y);
});

test.each([
  ['ShopEntry'],
  ['WarehouseEntry', '出售'],
  ['FlowerEntry', '红玫瑰'],
  ['Plot_01'],
  ['Plot_01', 'SeedCard', 'Plant_01'],
])("no card is empty while the server's pictures are on their way: %s", async (...steps) => {
  vi.spyOn(playing.game.assets, 'loadImage').mockReturnValue(new Promise(() => {}));
  for (const what of steps) await tap(what);
  const icons = [...App.instance.uiManager.getTopUI()!.node.walk()].filter(
    ({ name, activeInHierarchy }) => name === 'Icon' && activeInHierarchy,
  );
  expect(icons.length).toBeGreaterThan(0);
  expect(icons.filter((icon) => !icon.getComponent(Sprite)?.frame).length).toBe(0);
});

test.each<[popup: ScreenName, shown: string, dialog?: string]>([
  ['GardenWarehousePopup', 'DetailButton', 'SellItemDialog'],
  ['GardenFlowerCoinShopPopup', 'ItemPlate', 'SeedFragmentDialog'],
  ['GardenFlowerCollectionPopup', '1001', 'PlantDialog'],
  ['GardenFlowerDescPopup', 'Rule'],
  ['GardenPlantRecommendPopup', 'SeedCard'],
  ['GardenPlantDetailPopup', 'SpeedItem5Min'],
  ['GardenPlantUnlockConfirmPopup', 'ConfirmButton'],
  ['GardenPlantFlowerSelectPopup', 'SeedCard'],
  ['GardenTaskPopup', 'ResourceTaskItem'],
  ['GardenTaskRewardPopup', 'ConfirmButton'],
  ['ResourceTaskDialog', 'TaskRow'],
  ['GardenBuildingExchangePopup', 'BuildingCard_4_1'],
  ['GardenBuildingDetailPopup', 'ResourceCard'],
  ['GardenBuildingBuildSuccessPopup', 'Mask'],
  ['GardenBuildingGrowthDirectionV2Popup', 'CraftButton'],
  ['GardenGrowthDirectionInfoPopup', 'DirectionIcon'],
  ['GardenBuildingDescPopup', 'DescLabel'],
  ['GardenBuildReminderPopup', 'ViewButton'],
  ['GardenMentorTaskHelpPopup', 'GoRoomButton'],
  ['GardenLevelIntroPopup', 'ProgressTrack'],
  ['GardenLevelDescPopup', 'ScrollArea'],
  ['GardenButlerPopup', 'ActionButton'],
  ['GardenButlerStopConfirmPopup', 'TipLabel'],
  ['GardenButlerDescPopup', 'LevelItem3'],
  ['GardenButlerPendingPopup', 'EmptyBasket'],
  ['GardenButlerMicProgressPopup', 'ProgressItem'],
  ['GardenButlerUnlockGuidePopup', 'PlaymateItem'],
  ['GardenButlerUnlockPopup', 'ConditionGarden'],
  ['GardenFriendPlayingPopup', 'FriendItem'],
  ['GardenVisitorRecordPopup', 'EmptyLabel'],
  ['GardenSignInPopup', 'DayItem_7'],
  ['GardenMicRewardPopup', 'DayItem_0'],
  ['GardenNewbieGiftPopup', 'Gift'],
])('%s, opened and closed two hundred times, leaves nothing behind', async (name, shown, dialog) => {
  const { uiManager } = App.instance;
  const plot = {
    ...dataCenter().garden.homeData!.plots[0],
    status: GardenPlotStatus.Planted,
    matureAt: 2 ** 40,
  };
  await openAndCloseOften(
    playing.game,
    () => uiManager.open(name, { plot, categoryId: 4 }),
    async (popup) => {
      const thing = node(shown);
      if (!dialog) return;
      thing.emit('click');
      await playing.game.settle();
      expect(popup.node.find(dialog)).not.toBeNull();
    },
  );
  expect(console.error).not.toHaveBeenCalled();
});

test("the butler's tip leaves nothing behind, whether it is replaced, closed or runs out", async () => {
  await expectNothingLeft(playing.game, async () => {
    for (let time = 0; time < 50; time++) await GardenButlerUnlockedTip.show({ nickname: `${time}` });
    await tap('CloseButton');
  });
  await expectNothingLeft(playing.game, async () => {
    await Promise.all([GardenButlerUnlockedTip.show({}), GardenButlerUnlockedTip.show({})]);
    expect(read('MsgRich')).toEqual(['玩伴已成为你的玩伴，花园管家已解锁']);
    await playing.game.play(11);
  });
});

test.each<[string, ScreenClass]>([
  ['plant_seed', NewbieGuideV2FlowerSelectPanel],
  ['fountain_build', NewbieGuideV2FountainBuildCard],
  ['withdraw_entry', GuideOverlayUI],
])(
  "the newbie guide's step %s, shown and given up twenty times, leaves nothing behind",
  async (step, screen) => {
    const { uiManager } = App.instance;
    const jumpTo: (step: string) => void = Reflect.get(globalThis, '__daDuzaruGuideV2JumpTo');
    // Else the guide would go on to its first step by itself.
    DaDuzaruNewbieGuideV2Storage.markShown('plant_seed');
    await expectNothingLeft(playing.game, async () => {
      for (let time = 0; time < 20; time++) {
        jumpTo(step);
        await playing.game.play(1);
        expect([uiManager.isOpen(screen), node(FINGERTIP).isValid]).toEqual([true, true]);
        void GuideManager.stop();
        if (screen !== GuideOverlayUI) uiManager.getUI(screen)?.closeSelf();
        await playing.game.play(1);
      }
    });
    expect(console.error).not.toHaveBeenCalled();
  },
);
