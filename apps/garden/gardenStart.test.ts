import { describe, expect, test, vi } from 'vitest';
import { gardenAt } from '#apps/host/server/garden/GardenState';
import { people } from '#apps/host/server/people';
import { inSight } from '#apps/host/testing/inSight';
import { Network } from '#apps/host/testing/Network';
import { playEachTest } from '#apps/host/testing/playEachTest';
import { App } from '#framework/core/App';
import { BaseModel } from '#framework/core/BaseModel';
import { GardenPlotStatus } from '#games/garden/data/records/GardenTypes';
import { dataCenter } from '#games/garden/models';
import { plotNodeName } from '#games/garden/scene/plots/GardenPlantAreaCtrl';
import { profile } from './profile';

const [PLAYER, FRIEND] = [people[0]!, people[3]!];
const QUESTION = 'PL_GetTargetShowEncryptedUserId';
const HOME = 'GET /live/v1/qz_garden/profile/info';

/** Whose garden is on the screen. */
const shown = () => Number(dataCenter().gardenSceneMode.activeHomeData?.user.userId);

describe('asked whose garden to show', () => {
  const playing = playEachTest(profile, {
    before: ({ host }) => {
      host.manners[QUESTION] = 'never';
    },
  });
  const friend = { encrypted_user_id: FRIEND.uid, member_id: FRIEND.member_id };

  test.each([
    ['a friend', friend, 0, FRIEND],
    ['a friend in camel case', { encryptedUserId: FRIEND.uid, memberId: ` ${FRIEND.member_id} ` }, 0, FRIEND],
    ['a friend, too late', friend, 3, PLAYER],
    ['the player, with any member id', { ...friend, encrypted_user_id: PLAYER.uid }, 0, PLAYER],
    ['a text without a member id', FRIEND.uid, 0, PLAYER],
    ['a member id that is none', { ...friend, member_id: -4 }, 0, PLAYER],
    ['a member without a garden', { ...friend, member_id: 4711 }, 0, PLAYER],
  ])('the host names %s', async (_, data, seconds, owner) => {
    await playing.game.play(seconds);
    playing.host.tell({ type: 'GC_GetTargetShowEncryptedUserIdBack', data });
    await playing.game.play(0.5);
    expect(shown()).toBe(owner.member_id);
  });

  test("the host's wish for the butler waits for the garden, and is served once", async () => {
    const open = vi.spyOn(App.instance.uiManager, 'open');
    playing.host.tell({ type: 'GC_Event', data: { event: 'DaDuzaru_Native2Vantor_OpenButler' } });
    await playing.game.play(0.5);
    expect(open).not.toHaveBeenCalled();
    await playing.game.play(5);
    expect(open.mock.calls.map(([screen]) => screen)).toEqual(['GardenButlerPopup']);
  });
});

describe('the start', () => {
  let lines: unknown[][];
  const playing = playEachTest(profile, {
    before: () => {
      lines = vi.spyOn(console, 'log').mock.calls;
    },
  });

  test('logs each step in turn, loads the tables and tells the user model who plays', () => {
    const done = lines.flatMap(([line]) => /(?:完成：|业务启动 )(.*?) \|/.exec(String(line))?.[1] ?? []);
    const first = done.indexOf('startGame 开始');
    expect(done.slice(first + 1, first + 10)).toEqual([
      '画质设置 QualityManager.init',
      '原生鉴权 ApiConfig.init（等用户信息）',
      'JankMonitor.start',
      expect.stringMatching(/^多语言加载 i18n\/\w+$/),
      '配置表 ConfigManager.loadAll',
      '网络 NetManager.init',
      'RemoteConfig.init',
      '数据中心 DataCenter.init',
      'startGame 结束（即将切 DaDuzaru）',
    ]);
    expect(App.instance.configManager.getMillConfig()?.maxStealTimes).toBe(6);
    expect(dataCenter().user.data).toMatchObject({
      userId: String(playing.player.member_id),
      nickname: playing.player.nickname,
    });
    expect(Object.values(dataCenter()).filter((value) => value instanceof BaseModel)).toHaveLength(21);
  });
});

describe.each([
  ['at home', ''],
  ["at a friend's", FRIEND.uid],
])('a wish for the buildings that comes before the name of the player, %s', (_, target) => {
  const playing = playEachTest(profile, {
    before: ({ host }) => {
      host.target = target;
      const answer = host.answer.bind(host);
      host.answer = (message) => {
        if (message.type === 'GC_GetUserInfoBack')
          host.tell({ type: 'GC_Event', data: { event: 'DaDuzaru_Native2Vantor_OpenBuilding' } });
        setTimeout(() => answer(message), 500);
      };
    },
  });

  test('opens the list with its words and its buildings, in front of the own garden', async () => {
    await playing.game.play(1);
    expect(playing.read()).toEqual(expect.arrayContaining(['建筑列表', '0/24']));
    expect(shown()).toBe(PLAYER.member_id);
  });
});

describe('a start for the buildings on a good line', () => {
  const playing = playEachTest(profile, {
    before: ({ host, server, player }) => {
      new Network().usually = () => ({ back: 0.1 });
      gardenAt(server, player).butler.pending = { times: 1, exp: 10, flowers: { 1001: 3 } };
      const answer = host.answer.bind(host);
      host.answer = (message) => {
        if (message.type === 'GC_GetUserInfoBack') host.tell(host.notices['Open buildings']!);
        answer(message);
      };
    },
  });

  test('shows them before it offers the stored harvest', async () => {
    await playing.game.play(3);
    const isListOpen = App.instance.uiManager.isOpen('GardenBuildingExchangePopup');
    expect([isListOpen, inSight('GardenButlerPendingPopup')]).toEqual([true, null]);
  });
});

describe('a garden that could not be loaded', () => {
  const playing = playEachTest(profile, { before: ({ server }) => server.refuseNext(HOME, 5000) });

  test('comes when the host shows the game again', async () => {
    expect([playing.read('GardenPlantArea'), playing.toasts.length]).toEqual([[], 1]);
    playing.host.tell({ type: 'GC_Event', data: { event: 'DaDuzaru_Native2Vantor_GardenVisible' } });
    await playing.game.play(1);
    expect(playing.read('GardenPlantArea')).toHaveLength(12);
  });
});

describe("a start in a friend's garden", () => {
  const playing = playEachTest(profile, {
    before: ({ host }) => {
      host.target = FRIEND.uid;
    },
  });

  test('shows it at once, only to be looked at', async () => {
    expect([shown(), playing.node('GardenTopHud').scale]).toEqual([FRIEND.member_id, 0]);
    const asked = vi.spyOn(playing.server, 'handle');
    const { plots } = dataCenter().gardenSceneMode.activeHomeData!;
    const ripe = plots.find(({ status }) => status === GardenPlotStatus.CanHarvest)!;
    await playing.tap(plotNodeName(ripe.index, 'Plant'));
    expect(asked).not.toHaveBeenCalled();
  });

  test('is left only when there is a garden to go home to', async () => {
    const open = vi.spyOn(App.instance.uiManager, 'open');
    // The butler is at home, so the host's wish leads there, or waits.
    playing.host.tell({ type: 'GC_Event', data: { event: 'DaDuzaru_Native2Vantor_OpenButler' } });
    playing.server.refuseNext(HOME, 5000);
    await playing.game.play(1);
    expect([shown(), open.mock.calls]).toEqual([FRIEND.member_id, []]);
    await playing.tap('ReturnHomeButton');
    expect(open.mock.calls.map(([screen]) => screen)).toEqual(['GardenButlerPopup']);
    expect([shown(), playing.node('GardenTopHud').scale]).toEqual([PLAYER.member_id, 1]);
    expect(playing.node('PlantOverlayRoot').children.filter(({ active }) => active)).toEqual([]);
  });

  test('ends with the butler whom the host wants also when the player goes home first, and he is slow', async () => {
    new Network().usually = (path) => ({ back: path.endsWith('butler/info') ? 8 : 0.1 });
    playing.host.tell(playing.host.notices['Open butler']!);
    await playing.game.play(0.3);
    await playing.tap('ReturnHomeButton', 3);
    expect(App.instance.uiManager.isOpen('GardenButlerPopup')).toBe(true);
  });

  test("ends with the host's wish for a butler who is locked in what unlocks him", async () => {
    gardenAt(playing.server, playing.player).butler.playmates = [];
    playing.host.tell(playing.host.notices['Open butler']!);
    await playing.game.play(1);
    expect(App.instance.uiManager.getTopUI()?.constructor.name).toBe('GardenButlerUnlockGuidePopup');
  });

  test("ends with the host's wish for the butler in front of him, not of a hint over him", async () => {
    gardenAt(playing.server, playing.player).redPacket = 188;
    new Network().usually = () => ({ back: 0.1 });
    playing.host.tell(playing.host.notices['Open butler']!);
    await playing.game.play(3);
    expect(App.instance.uiManager.getTopUI()?.constructor.name).toBe('GardenButlerPopup');
  });

  test('ends in a whole garden, since the host says that it shows', async () => {
    await playing.tap('ReturnHomeButton');
    for (const name of ['ButlerEntry', 'GardenSignPavilion', 'GardenMicPavilion'])
      expect(inSight(name)).not.toBeNull();
  });
});
