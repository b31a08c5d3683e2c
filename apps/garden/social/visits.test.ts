import { beforeEach, describe, expect, onTestFinished, test, vi } from 'vitest';
import { profile } from '#apps/garden/profile';
import { gardenAt } from '#apps/host/server/garden/GardenState';
import { people } from '#apps/host/server/people';
import { inSight } from '#apps/host/testing/inSight';
import { Network, OFFLINE } from '#apps/host/testing/Network';
import { playEachTest } from '#apps/host/testing/playEachTest';
import type { Node } from '#engine/scene/Node';
import { textsIn } from '#engine/testing/shown';
import { Label } from '#engine/view/Label';
import { ListView } from '#engine/view/ListView';
import { App } from '#framework/core/App';
import { dataCenter } from '#games/garden/models';
import { GardenStealService } from '#games/garden/social/visiting/GardenStealService';

const playing = playEachTest(profile);
const { node, tap, read } = playing;

const OWNERS = ['GardenFunctionBar', 'GardenTaskEntry'];
const VISITORS = ['GardenVisitorOverlay', 'GardenGuestFriendBar', 'GardenOneClickPluckButton'];
const controls = () => [...OWNERS, ...VISITORS].filter(inSight);
const firstRow = () => node('ListScrollView').getComponent(ListView)!.cellAt(0)!;

test('a visitor plucks once, goes on to the next friend, and comes home', async () => {
  const [first, second] = [people[1]!, people[2]!];
  const requests = vi.spyOn(playing.server, 'handle').mock.calls;

  await GardenStealService.enterGuest(first.member_id, true, true);
  await playing.game.play(1);
  expect(read('VisitorTopHud')).toEqual([`${first.nickname}的花园`, `Lv.${first.gardenLevel}`]);
  expect(controls()).toEqual(VISITORS);
  expect(read('GardenGuestFriendBar')[0]).toBe(first.nickname);
  await tap('GardenOneClickPluckButton');
  await tap('GardenOneClickPluckButton');
  expect(requests.filter(([, url]) => url.endsWith('/steal/pluck'))).toHaveLength(1);
  expect(playing.toasts).toEqual(['对方这批花都已经被你偷过了']);
  // Whoever has nothing left to give stands behind the others.
  expect(read('GardenGuestFriendBar')[0]).not.toBe(first.nickname);

  await tap(second.nickname);
  expect(dataCenter().gardenSceneMode.hostUserId).toBe(second.member_id);
  expect(node(second.nickname).child('SelectedRing')?.active).toBe(true);
  // The garden that is already on the screen isn't entered again.
  const asked = requests.length;
  await tap(second.nickname);
  expect(requests).toHaveLength(asked);

  await tap('ReturnHomeButton');
  expect(dataCenter().gardenSceneMode.activeHomeData).toBe(dataCenter().garden.homeData);
  expect(controls()).toEqual(OWNERS);
});

test.each([
  ['Open butler', 'GardenButlerPopup'],
  ['Open buildings', 'GardenBuildingExchangePopup'],
])('the host\'s "%s" leads home from a visit', async (notice, screen) => {
  await GardenStealService.enterGuest(people[1]!.member_id);
  playing.host.tell(playing.host.notices[notice]!);
  await playing.game.play(2);
  const front = App.instance.uiManager.getTopUI()?.constructor.name;
  expect([dataCenter().gardenSceneMode.mode, front]).toEqual(['owner', screen]);
});

describe('on a slow line', () => {
  const [first, second] = [people[1]!, people[2]!];
  const mode = () => dataCenter().gardenSceneMode;
  let network: Network;
  beforeEach(async () => {
    await GardenStealService.enterGuest(first.member_id, undefined, true);
    await playing.game.play(1);
    network = new Network();
  });

  test('who goes on to a friend after a tap on the way home stays with that friend', async () => {
    network.plan('profile/info', { back: 3 });
    await tap('ReturnHomeButton');
    await tap(second.nickname, 5);
    expect(mode().hostUserId).toBe(second.member_id);
  });

  test("who can't go on to a friend after a tap on the way home gets home", async () => {
    network.plan('profile/info', { back: 3 });
    network.plan('steal/enter', OFFLINE);
    await tap('ReturnHomeButton');
    await tap(second.nickname, 5);
    expect(mode().mode).toBe('owner');
  });

  test("the host's wish for the buildings, told twice, closes nothing that was opened from them since", async () => {
    network.usually = (path) => (path.endsWith('profile/info') ? { back: 1.5 } : {});
    const wish = playing.host.notices['Open buildings']!;
    playing.host.tell(wish);
    await playing.game.play(0.3);
    playing.host.tell(wish);
    await playing.game.play(1.7);
    await tap('BuildingCard_4_1', 4);
    expect(App.instance.uiManager.getTopUI()?.constructor.name).toBe('GardenBuildingDetailPopup');
  });

  test.each(['Open butler', 'Open buildings'])(
    'who goes on to another friend is not met at home by the host\'s "%s"',
    async (notice) => {
      network.plan('profile/info', { back: 3 });
      playing.host.tell(playing.host.notices[notice]!);
      await playing.game.play(0.5);
      await tap(second.nickname, 5);
      await tap('ReturnHomeButton', 3);
      expect([mode().mode, App.instance.uiManager.getStackDepth()]).toEqual(['owner', 0]);
    },
  );

  test('who goes on to another friend while the butler whom the host wants is asked for stays there', async () => {
    dataCenter().butler.updateFromServer(null);
    network.plan('butler/info', { back: 3 });
    playing.host.tell(playing.host.notices['Open butler']!);
    await playing.game.play(0.5);
    await tap(second.nickname, 6);
    expect(mode().hostUserId).toBe(second.member_id);
  });

  test('who goes on from a slow friend to a quick one stays there', async () => {
    network.plan('steal/enter', { back: 3 });
    await tap(people[3]!.nickname);
    await tap(second.nickname, 5);
    expect(mode().hostUserId).toBe(second.member_id);
  });

  test('who goes home after a tap on a friend stays at home', async () => {
    network.plan('steal/enter', { back: 3 });
    await tap(second.nickname);
    await tap('ReturnHomeButton', 5);
    expect(mode().mode).toBe('owner');
  });

  test('who goes home once more after a tap on a friend stays at home, however soon the first tap led there', async () => {
    network.plan('profile/info', { back: 1.5 });
    network.plan('steal/enter', { back: 4 });
    await tap('ReturnHomeButton', 0.2);
    await tap(second.nickname, 0.2);
    await tap('ReturnHomeButton', 2);
    expect(mode().mode).toBe('owner');
    await playing.game.play(5);
    expect(mode().mode).toBe('owner');
  });

  test('a second tap on the way home leaves the map where the player has moved it since', async () => {
    network.plan('profile/info', { back: 1 }, { back: 2 });
    await tap('ReturnHomeButton', 0.2);
    await tap('ReturnHomeButton', 1.5);
    expect(mode().mode).toBe('owner');
    const map = playing.node('MapView').child('Content')!;
    map.setPosition(map.x, map.y - 50);
    const { y } = map;
    await playing.game.play(5);
    expect(map.y).toBe(y);
  });

  test('a lost answer keeps nobody from going home, and a second tap leads there no second time', async () => {
    network.plan('profile/info', { back: 29 }, { back: 5 });
    await tap('ReturnHomeButton');
    await tap('ReturnHomeButton', 6);
    expect(mode().mode).toBe('owner');
    await GardenStealService.enterGuest(second.member_id);
    await playing.game.play(40);
    expect(mode().hostUserId).toBe(second.member_id);
  });
});

test('who comes back over the bar once the flowers have ripened can pluck them', async () => {
  const friend = people[1]!;
  const garden = gardenAt(playing.server, friend);
  garden.isPlayed = true;
  for (const land of garden.lands)
    land.crop = { flowerId: 1001, plantedAt: garden.now, matureAt: garden.now + 20, pluckedBy: [] };
  await GardenStealService.enterGuest(friend.member_id, undefined, true);
  await playing.game.play(1);
  await tap('GardenOneClickPluckButton');
  // Whoever has nothing to give stands at the bar's end.
  await tap(read('GardenGuestFriendBar')[0]!);
  await playing.game.play(25);
  const bar = node('ListScrollView').getComponent(ListView)!;
  await Promise.all([bar.scrollToIndex(bar.count - 1), playing.game.play(1)]);
  await tap(friend.nickname);
  await tap('GardenOneClickPluckButton');
  expect(playing.toasts).toEqual(['TA 暂时没有可偷的花']);
  expect(gardenAt(playing.server, playing.player).today.plucked).toEqual([friend.member_id]);
});

test.each(['FriendEntry', 'Mailbox'])(
  'flowers that ripen while the list is open can be plucked, once a day (%s)',
  async (entry) => {
    const friend = people[1]!;
    const garden = gardenAt(playing.server, friend);
    garden.isPlayed = true;
    const plant = () => {
      for (const land of garden.lands)
        land.crop = { flowerId: 1001, plantedAt: garden.now, matureAt: garden.now + 20, pluckedBy: [] };
    };
    gardenAt(playing.server, playing.player).visits = [
      { visitor: friend.member_id, at: garden.now, flowers: { 1001: 1 } },
    ];
    const visitOnceRipe = async () => {
      plant();
      await tap(entry);
      await playing.game.play(25);
      await tap(firstRow().find('VisitButton')!);
      await tap('GardenOneClickPluckButton');
    };
    await visitOnceRipe();
    expect([playing.toasts, gardenAt(playing.server, playing.player).today.plucked]).toEqual([
      [],
      [friend.member_id],
    ]);
    await tap('ReturnHomeButton');
    await visitOnceRipe();
    expect(playing.toasts).toEqual(['对方这批花都已经被你偷过了']);
  },
);

test("the friends list leads into a friend's garden, and its bar on to the next", async () => {
  const [first, second] = [people[1]!, people[2]!];
  await tap('FriendEntry');
  expect(textsIn(firstRow())).toEqual([first.nickname, `Lv.${first.gardenLevel}`]);
  await tap(firstRow().find('StealIcon')!);
  expect([inSight('GardenFriendPlayingPopup'), controls()]).toEqual([null, VISITORS]);
  await tap('GardenOneClickPluckButton');
  await tap(second.nickname);
  expect(read('VisitorTopHud')[0]).toBe(`${second.nickname}的花园`);

  await tap('ReturnHomeButton');
  await tap('FriendEntry');
  expect(textsIn(firstRow())).toContain('拜访');
});

test("a list that fails to close is told of, and leads into the friend's garden all the same", async () => {
  await tap('FriendEntry');
  vi.spyOn(App.instance.uiManager, 'uncoverScene').mockRejectedValue(new Error('stuck'));
  await tap(firstRow().find('StealIcon')!);
  expect(dataCenter().gardenSceneMode.mode).toBe('visitor');
  expect(console.error).toHaveBeenCalledOnce();
});

test("a friend's name is cut only where its tags would reach the button", async () => {
  const [friend] = (await GardenStealService.fetchFriends())!;
  const items = ['Alexandra', 'Alexandra the Great of Lower Saxony'].map((nickname) => ({
    ...friend!,
    nickname,
  }));
  await App.instance.uiManager.open('GardenFriendPlayingPopup', { items });
  await playing.game.play(1);
  const [short, long] = [0, 1].map((i) => node('ListScrollView').getComponent(ListView)!.cellAt(i)!);
  const shown = (cell: Node) => {
    const { pieces } = cell.find('NameLabel')!.getComponent(Label)!.block;
    return pieces.map(({ text }) => text).join('');
  };
  expect([shown(short!), shown(long!)]).toEqual(['Alexandra', expect.stringMatching(/^Alexandra .*…$/)]);
  const tags = long!.find('RelationTag')!.worldBounds();
  expect(tags.x + tags.width).toBeLessThan(long!.find('StealIcon')!.worldBounds().x);
});

test.each(['GardenButlerUnlockGuidePopup', 'GardenVisitorRecordPopup'] as const)(
  'a long name is cut where it would be too small to read (%s)',
  async (popup) => {
    const member = people[4]!;
    const { nickname } = member;
    onTestFinished(() => {
      member.nickname = nickname;
    });
    member.nickname = 'Alexandra the Great of Lower Saxony';
    const garden = gardenAt(playing.server, playing.player);
    garden.visits = [{ visitor: member.member_id, at: garden.now, flowers: { 1001: 1 } }];
    await App.instance.uiManager.open(popup);
    await playing.game.play(1);
    const labels = [...node(popup).walk()].flatMap((part) => part.getComponent(Label) ?? []);
    const { block, fontSize } = labels.find(({ text }) => text === member.nickname)!;
    expect(block.pieces[0]!.fontSize).toBe(fontSize);
    expect(block.pieces.map(({ text }) => text).join('')).toMatch(/^Alex.*…$/);
  },
);

test('without friends the list recommends playmates, and without those it says that it is empty', async () => {
  const refuse = (path: string) => playing.server.refuseNext(`GET /live/v1/${path}`, 5500);
  refuse('qz_garden/steal/friends');
  await tap('FriendEntry');
  await tap('加玩伴');
  expect(read('PlaymateItem')).toEqual(
    expect.arrayContaining(['推荐玩伴', people[1]!.nickname, '申请已发出']),
  );
  await tap('CloseButton');

  refuse('qz_garden/steal/friends');
  refuse('match/playmate/recommend');
  await tap('FriendEntry');
  expect(read('GardenFriendPlayingPopup')).toEqual(['暂无数据', '好友在玩']);
});

test('the mailbox shows who plucked what and when, and leads into their garden', async () => {
  const visitor = people[3]!;
  await tap('Mailbox');
  expect(read()).toContain('暂无数据');
  await tap('CloseButton');

  const garden = gardenAt(playing.server, playing.player);
  garden.visits.push({ visitor: visitor.member_id, at: garden.now - 3600, flowers: { 1001: 2, 1002: 1 } });
  await tap('Mailbox');
  expect(read()).toEqual([visitor.nickname, '郁金香×2、红玫瑰×1', '1小时前', '访客记录']);
  await tap(node('VisitorItem').child('StealIcon')!);
  expect([dataCenter().gardenSceneMode.hostUserId, controls()]).toEqual([visitor.member_id, VISITORS]);
});
