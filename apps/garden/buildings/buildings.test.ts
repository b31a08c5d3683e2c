import { beforeEach, describe, expect, test, vi } from 'vitest';
import { profile } from '#apps/garden/profile';
import { RELATIONS } from '#apps/host/server/garden/buildingCatalogue';
import { expAtLevel, flowers } from '#apps/host/server/garden/catalogue';
import { type GardenState, levelOf, newGarden } from '#apps/host/server/garden/GardenState';
import { people } from '#apps/host/server/people';
import { Network } from '#apps/host/testing/Network';
import { playEachTest } from '#apps/host/testing/playEachTest';
import { Game } from '#engine/scene/Game';
import { textsIn } from '#engine/testing/shown';
import { ScrollView } from '#engine/view/ScrollView';
import { Skeleton } from '#engine/view/Skeleton';
import { Sprite } from '#engine/view/Sprite';
import { App } from '#framework/core/App';
import { yuan } from '#framework/core/helpers/format';
import { GardenContext } from '#games/garden/data/model/GardenContext';
import { GardenInfoRefreshService } from '#games/garden/data/services/GardenInfoRefreshService';
import { GardenService } from '#games/garden/data/services/GardenService';
import { dataCenter } from '#games/garden/models';
import { GardenScene } from '#games/garden/scene/GardenScene';
import { GardenStealService } from '#games/garden/social/visiting/GardenStealService';

const playing = playEachTest(profile);
const { node, tap, read } = playing;

/** The player's garden as the server keeps it. */
let server: GardenState;
beforeEach(() => {
  server = playing.server.stateOf(newGarden, String(playing.player.member_id));
});

async function have(state: Partial<GardenState>): Promise<void> {
  Object.assign(server, state);
  await GardenInfoRefreshService.refreshNow();
  await playing.game.play(1);
}

async function tapOnMap(name: string): Promise<void> {
  GardenScene.instance?.getMapViewCtrl()?.scrollToNode(node(name), 0);
  await tap(name);
}

const front = () => App.instance.uiManager.getTopUI()?.constructor.name;
const pictureOf = (name: string) => node(name).child('BuildingImage')?.getComponent(Sprite)?.frame?.name;
const badgesOf = (name: string) => textsIn(node(name)).join('');
const toldHost = () => JSON.stringify(playing.host.traffic.filter(({ from }) => from === 'game'));

function expectInStep(): void {
  expect([read('RedPacketLabel'), read('LevelInfo'), dataCenter().garden.homeData?.level.currentExp]).toEqual(
    [[`${yuan(server.redPacket)}元`], [`Lv.${levelOf(server)}`], server.exp],
  );
  expect(console.error).not.toHaveBeenCalled();
}

test('a narrow phone shows the offers of all the buildings that it shows, side by side', async () => {
  const many = Object.fromEntries(flowers.map(({ id }) => [id, 99]));
  await have({ exp: expAtLevel(12), flowers: many, relations: RELATIONS.all });
  const offers = ['fountain', 'windmill', 'pavilion', 'love_tree'].map((name) =>
    node(name).find('CanBuildBadge')!.worldBounds(),
  );
  for (const { x, y, width, height } of offers) {
    expect([x > 0, x + width < Game.running.screen.width]).toEqual([true, true]);
    const overlapping = offers.filter(
      (other) => Math.abs(other.x - x) < width && Math.abs(other.y - y) < height - 4,
    );
    expect(overlapping).toHaveLength(1);
  }
});

test('build, choose a direction and upgrade: the screen shows what the server counts after every step', async () => {
  await have({ exp: expAtLevel(5), flowers: { 1001: 3, 1003: 17, 1004: 15 } });
  expect(badgesOf('fountain')).toBe('可建造|1.88元');
  await tap('BuildEntry');
  expect(read('ProgressLabel')).toEqual(['0/24']);
  await tap('BuildingCard_4_1');
  expect(read()).toEqual(expect.arrayContaining(['小喷泉', '10%', '1.88元', '3/3']));
  await tap('建造');
  expect([server.flowers[1001], server.redPacket]).toEqual([0, 188]);
  expect(read()).toEqual(expect.arrayContaining(['恭喜你,建造了新建筑', '20', '1.88元']));
  expect([pictureOf('fountain'), badgesOf('fountain'), read('ProgressLabel')]).toEqual([
    expect.stringMatching(/_default$/),
    '',
    ['1/24'],
  ]);
  await tap('ConfirmButton', 7);
  expect([front(), pictureOf('fountain'), badgesOf('fountain')]).toEqual([
    undefined,
    expect.stringMatching(/_lv1$/),
    '',
  ]);
  expectInStep();

  await tapOnMap('fountain');
  await tap('InspirationButton');
  await tap('ConfirmButton', 2);
  expect(server.growthDirection).toBe(3);
  expect(read()).toEqual(expect.arrayContaining(['你的花园成长方向:灵感花园', '10%']));
  await tap('ConfirmButton');

  // The flowers suffice only with the bonus.
  expect(badgesOf('fountain')).toBe('升级得|0.66元');
  await tapOnMap('fountain');
  await tap('升级可得0.66元');
  expect(read()).toEqual(
    expect.arrayContaining(['花瓣喷泉', '17/18 17', 'tips:灵感花园让本次建造节省2朵花']),
  );
  await tap('建造');
  expect(read()).toContain('tips:灵感花园让本次建造节省2朵花');
  await tap('CloseButton', 7);
  expect(server.flowers).toEqual({ 1001: 0, 1003: 0, 1004: 0 });
  expect(node('BuildingSpine').getComponent(Skeleton)?.animation).toBe('LV2');
  expectInStep();
});

test('a double tap in the list of buildings opens the dialog and leaves it open', async () => {
  await tap('BuildEntry');
  await playing.doubleTap('BuildingCard_1_3');
  expect(front()).toBe('GardenBuildingDetailPopup');
});

async function choose(option: string): Promise<void> {
  await have({ built: { '4_1': 1 }, flowers: { 1001: 10 } });
  await tapOnMap('fountain');
  await tap(option);
  await tap('ConfirmButton', 2);
  await tap('ConfirmButton');
}

test('Prosperity promises the bonus that a sale then pays', async () => {
  await choose('ProsperityButton');
  await tap('WarehouseEntry');
  await tap('出售');
  await tap('Slider');
  expect(read('BonusRewardLine')).toEqual(['繁荣花园加成 10%', '4']);
  await tap('确认出售');
  expect([server.flowers[1001], server.coins]).toEqual([5, 100 + 5 * 8 + 4]);
});

test('Craft shows a flower with the shorter time', async () => {
  server.pace = 'real';
  await choose('CraftButton');
  await tap('FlowerEntry');
  await tap('郁金香');
  expect(read('GrowTimeText').join('')).toMatch(/20.*18|18.*20/);
});

test('a build that brings a level shows its card after the success card, and counts the experience once', async () => {
  await have({ exp: expAtLevel(3) - 1, flowers: { 1001: 12 } });
  await tapOnMap('windmill');
  await tap('建造');
  await tap('ConfirmButton', 7);
  expect([front(), pictureOf('windmill')]).toEqual([
    'GardenBuildingLevelUpPopup',
    expect.stringMatching(/_lv1$/),
  ]);
  await tap('ConfirmButton');
  expectInStep();
});

test('a build is revealed in sight, also when the list was opened above another page', async () => {
  await have({ flowers: { 1001: 3 } });
  await tap('WarehouseEntry');
  void App.instance.uiManager.open('GardenBuildingExchangePopup');
  await playing.game.play(1);
  for (const what of ['BuildingCard_4_1', '建造', 'ConfirmButton']) await tap(what);
  expect(front()).toBeUndefined();
});

describe('what fails changes nothing', () => {
  test('too few flowers lead back to the map', async () => {
    await have({ flowers: { 1001: 2 } });
    await tap('BuildEntry');
    expect(read('BuildingCard_4_1')).toContain('花朵不足');
    await tap('BuildingCard_4_1');
    await tap('去种植');
    expect([front(), server.built, playing.toasts]).toEqual([undefined, {}, []]);
  });

  test('a refused build tells why, and can be tried again', async () => {
    await have({ flowers: { 1001: 3 } });
    await tapOnMap('fountain');
    playing.server.refuseNext('POST /live/v1/qz_garden/building/build', 5303, '');
    await tap('建造');
    expect([front(), server.built, playing.toasts]).toEqual([
      'GardenBuildingDetailPopup',
      {},
      ['材料不足，请去仓库查看'],
    ]);
    expect(badgesOf('fountain')).toBe('可建造|1.88元');
    expectInStep();
    await tap('建造');
    expect(front()).toBe('GardenBuildingBuildSuccessPopup');
  });

  test('a refused direction leaves the chooser open', async () => {
    await have({ built: { '4_1': 1 } });
    await tapOnMap('fountain');
    playing.server.refuseNext('POST /live/v1/qz_garden/building/set_growth_direction', 5304, '');
    await tap('ConfirmButton');
    await tap('CraftButton');
    expect([read('DescLabel'), server.growthDirection, playing.toasts]).toEqual([
      ['匠心花园：花朵种植时间更短'],
      0,
      ['已选择过成长方向'],
    ]);
  });
});

test.each(['cannot open', 'is closed unconfirmed'])(
  'a building whose success card %s is shown all the same',
  async (mishap) => {
    await have({ flowers: { 1001: 3 } });
    await tapOnMap('fountain');
    if (mishap === 'cannot open') vi.spyOn(Game.running.assets, 'loadPrefab').mockResolvedValue(null);
    await tap('建造');
    void App.instance.uiManager.closeAll();
    await playing.game.play(1);
    expect(pictureOf('fountain')).toMatch(/_lv1$/);
  },
);

describe('on a slow line', () => {
  const friend = people[1]!;
  let network: Network;
  beforeEach(async () => {
    await have({ built: { '1_1': 1 }, flowers: { 1001: 3 } });
    network = new Network();
  });

  test('a dialog that waits for the catalogue keeps taps off the garden, and a tap gives it up', async () => {
    network.plan('building/list', { back: 5 });
    await tapOnMap('fountain');
    await tap('ShopEntry', 6);
    expect(front()).toBeUndefined();
  });

  test.each(['windmill', 'BuildEntry'])(
    'a tap on %s opens nothing once the player is with a friend',
    async (name) => {
      network.plan('building/list', { back: 3 });
      await (name === 'BuildEntry' ? tap(name) : tapOnMap(name));
      await GardenStealService.enterGuest(friend.member_id);
      await playing.game.play(4);
      expect(front()).toBeUndefined();
    },
  );

  describe.each(['windmill', 'BuildEntry'])('a tap on %s that waits for the catalogue', (name) => {
    const tapAwaited = (back: number) => {
      network.plan('building/list', { back });
      return name === 'BuildEntry' ? tap(name) : tapOnMap(name);
    };

    test('shows the waiting sign, but neither that nor a screen over the shop', async () => {
      const sign = () => playing.game.root.find('WaitingSign') !== null;
      await tapAwaited(4);
      await playing.game.play(0.5);
      expect(sign()).toBe(true);
      await tap('ShopEntry');
      expect(sign()).toBe(false);
      await playing.game.play(3);
      expect(front()).toBe('GardenFlowerCoinShopPopup');
    });

    test('opens nothing a second time, after the player has closed what an impatient tap opened', async () => {
      await tapAwaited(6);
      await tapAwaited(1);
      await playing.game.play(1);
      expect(front()).toMatch(/^GardenBuilding/);
      await tap('CloseButton', 5);
      expect(front()).toBeUndefined();
    });
  });

  test("a building that waits for the catalogue leaves nothing behind the couple's house", async () => {
    await have({ built: { '1_1': 1, '11_1': 1 } });
    network.plan('building/list', { back: 3 });
    await tapOnMap('windmill');
    await tapOnMap('love_tree');
    expect(toldHost()).toContain('cp_house');
    await playing.game.play(3);
    expect([front(), playing.game.root.find('WaitingSign')]).toEqual([undefined, null]);
  });

  test('the list shows the building in question at once, and then stays where the player scrolls', async () => {
    network.plan('building/list', {}, { back: 3 });
    void GardenService.openBuildingList('windmill');
    await playing.game.play(1);
    const list = node('BuildingGrid').getComponent(ScrollView)!;
    expect(list.offset).toBeGreaterThan(0);
    void list.scrollTo(0);
    await playing.game.play(4);
    expect(list.offset).toBe(0);
  });

  test('a list that opens without the catalogue goes to the building in question once it is there', async () => {
    GardenContext.buildingListItems = [];
    network.plan('building/list', { there: 'lost' });
    void GardenService.openBuildingList('windmill');
    await playing.game.play(2);
    expect(node('BuildingGrid').getComponent(ScrollView)!.offset).toBeGreaterThan(0);
  });

  test('a red packet that a load has brought before the answer is not added again', async () => {
    await tapOnMap('fountain');
    network.plan('building/build', { back: 3 });
    await tap('建造');
    await GardenInfoRefreshService.refreshNow();
    network.plan('profile/info', { back: 5 });
    await playing.game.play(4);
    expect([front(), read('RedPacketLabel')]).toEqual(['GardenBuildingBuildSuccessPopup', ['1.88元']]);
  });

  test("a building that waits for its reveal leaves a friend's garden alone, and stands at home", async () => {
    playing.server.stateOf(newGarden, String(friend.member_id)).built = { '4_3': 1 };
    const fountain = () => node('fountain').child('BuildingSpine')?.getComponent(Skeleton)?.animation;
    await tapOnMap('fountain');
    network.plan('building/build', { back: 3 });
    await tap('建造');
    await tap('CloseButton', 3);
    await GardenStealService.enterGuest(friend.member_id);
    await playing.game.play(1);
    expect(fountain()).toBe('LV3');
    await tap('ConfirmButton');
    expect(node('fountain').child('BuildUpgradeEffect')).toBeNull();
    await tap('ReturnHomeButton', 3);
    expect(fountain()).toBe('LV1');
    expectInStep();
  });
});

test('a new tab begins at its top', async () => {
  await tap('BuildEntry');
  await tap('限定');
  await tap('常驻');
  expect(node('BuildingGrid').getComponent(ScrollView)?.offset).toBe(0);
});

test('the mentor hall leads to a room, is built with the relation, and goes dull without it', async () => {
  await have({ flowers: { 1004: 30 } });
  expect(badgesOf('mentor_hall')).toBe('建成得0.58元');
  await tapOnMap('mentor_hall');
  expect(read()).toEqual(expect.arrayContaining(['完成出师任务解锁', '0/1']));
  await tap('MentorHelpTip');
  await tap('去房间找师傅');
  expect([front(), toldHost()]).toEqual([
    'GardenBuildingDetailPopup',
    expect.stringContaining('come_from=mentor_building'),
  ]);
  await tap('CloseButton');
  await tapOnMap('mentor_hall');
  await tap('去建造');
  await tap('ConfirmButton', 7);
  await tap('ConfirmButton');
  expect(badgesOf('mentor_hall')).toBe('');
  expectInStep();

  await have({ relations: RELATIONS.none });
  await tapOnMap('mentor_hall');
  expect(read()).toContain('你的【师徒堂】落灰了，快去组建关系让建筑重新光亮起来吧');
  await tap('知道了');
  expect(front()).toBeUndefined();
});

test.each<[card: string, says: string, dialogSays: string[]]>([
  ['4_1', '已建造', ['当前有更高级的建筑正在展示中']],
  ['4_2', '展示中', ['展示中', '20%']],
  ['4_3', 'LV.11解锁', ['去升级', '花园等级达到LV.11解锁']],
  ['2_2', '去找密友', ['去找密友', '解锁条件：拥有2个密友', '0/2']],
  ['11_1', '去找CP', ['去找CP', '解锁条件：组成CP关系']],
])('the card %s says %s, and its dialog says the rest', async (card, says, dialogSays) => {
  await have({ built: { '4_1': 1, '4_2': 1 }, relations: RELATIONS.none });
  await tap('BuildEntry');
  if (!card.startsWith('4')) await tap('限定');
  expect(read(`BuildingCard_${card}`)).toContain(says);
  await tap(`BuildingCard_${card}`);
  expect(read()).toEqual(expect.arrayContaining(dialogSays));
});

test('the love tree shows its couple, and the badge of the pond leads to fishing without opening the pond', async () => {
  await have({ built: { '11_1': 1 } });
  expect(node('love_tree').child('CpAvatarBadge')?.active).toBe(true);
  await tapOnMap('FishingBadge');
  expect([front(), toldHost()]).toEqual([undefined, expect.stringContaining('fishing_recommend_room')]);
});

test('the level block tells how far the next level is', async () => {
  await have({ exp: expAtLevel(4) + 50 });
  await tap('LevelInfo');
  expect(read('ProgressRow')).toEqual(['Lv.4', 'Lv.5', `50/${expAtLevel(5) - expAtLevel(4)}`]);
});
