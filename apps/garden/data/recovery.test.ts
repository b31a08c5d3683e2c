import { beforeEach, describe, expect, test, vi } from 'vitest';
import { profile } from '#apps/garden/profile';
import { gardenAt } from '#apps/host/server/garden/GardenState';
import { people } from '#apps/host/server/people';
import { inSight } from '#apps/host/testing/inSight';
import { Network, OFFLINE } from '#apps/host/testing/Network';
import { playEachTest } from '#apps/host/testing/playEachTest';
import { App } from '#framework/core/App';
import { GardenInfoRefreshService } from '#games/garden/data/services/GardenInfoRefreshService';
import { dataCenter } from '#games/garden/models';
import { GardenStealService } from '#games/garden/social/visiting/GardenStealService';
import { GardenTaskService } from '#games/garden/tasks/GardenTaskService';
import { GuideManager } from '#games/garden/tasks/guides/GuideManager';
import { GardenTaskRouteUtil } from '#games/garden/tasks/routes/GardenTaskRouteUtil';

const front = () => App.instance.uiManager.getTopUI()?.constructor.name;
let network: Network;
const losing = (path: string) =>
  playEachTest(profile, {
    before: () => {
      network = new Network();
      network.usually = (sent) => (sent.endsWith(path) ? OFFLINE : {});
    },
  });

describe('without the first load', () => {
  const playing = losing('profile/info');
  test('the garden is loaded again until it is there', async () => {
    await playing.game.play(10);
    expect(dataCenter().garden.homeData).toBeNull();
    network.usually = () => ({});
    await playing.game.play(40);
    expect(playing.read('FlowerCoinLabel')).toEqual([String(gardenAt(playing.server, playing.player).coins)]);
  });
});

describe('while the first garden is slow to load', () => {
  const playing = playEachTest(profile, {
    before({ server, player }) {
      new Network().plan('profile/info', { back: 8 });
      gardenAt(server, player).butler.pending = { times: 1, exp: 10, flowers: { 1001: 3 } };
    },
  });
  test('a host that shows the game has no harvest offered before it is there', async () => {
    playing.host.tell({ type: 'GC_Event', data: { event: 'DaDuzaru_Native2Vantor_GardenVisible' } });
    const seen: unknown[] = [];
    for (let i = 0; i < 2; i++) {
      await playing.game.play(5);
      seen.push([dataCenter().garden.homeData !== null, inSight('GardenButlerPendingPopup') !== null]);
    }
    expect(seen).toEqual([
      [false, false],
      [true, true],
    ]);
  });
});

describe("in a friend's garden to which the host has led", () => {
  const playing = playEachTest(profile, {
    before({ host }) {
      host.target = people[3]!.uid;
    },
  });
  test('the way home leads there though the first load of the own garden is slow', async () => {
    new Network().plan('profile/info', { back: 8 });
    await playing.tap('ReturnHomeButton', 10);
    expect(dataCenter().gardenSceneMode.mode).toBe('owner');
  });
});

describe("on a slow way to a friend's garden to which the host leads", () => {
  const playing = playEachTest(profile, {
    before({ host }) {
      host.target = people[3]!.uid;
      new Network().plan('steal/enter', { back: 5 });
    },
  });
  test('a shop that is opened before any garden is there leaves none out', async () => {
    await playing.tap('ShopEntry', 5);
    expect(dataCenter().gardenSceneMode.mode).toBe('visitor');
  });
});

describe('without the days of the sign-in', () => {
  const playing = losing('sign_mic_activity/info');
  test('they are loaded at a tap, and open nothing over the shop', async () => {
    network.usually = () => ({});
    network.plan('sign_mic_activity/info', { back: 3 });
    await playing.tap('GardenSignPavilion');
    await playing.tap('ShopEntry', 4);
    expect(front()).toBe('GardenFlowerCoinShopPopup');
    await playing.tap('CloseButton');
    await playing.tap('GardenSignPavilion');
    expect(front()).toBe('GardenSignInPopup');
  });
});

describe('without the first task', () => {
  const playing = losing('task/current');
  test('it comes when the garden is shown again', async () => {
    await playing.game.play(10);
    network.usually = () => ({});
    expect(dataCenter().gardenTask.currentTask).toBeNull();
    playing.host.tell({ type: 'GC_Event', data: { event: 'DaDuzaru_Native2Vantor_GardenVisible' } });
    await playing.game.play(1);
    expect(playing.read('GardenTaskEntry').join('')).toContain('0/3');
  });
});

describe('in a running garden', () => {
  const playing = losing('nothing');

  test('the next task follows a claim whose answer was lost', async () => {
    gardenAt(playing.server, playing.player).deeds.plant = 3;
    await GardenTaskService.loadCurrentTask();
    network.plan('task/claim_reward', { back: 'lost' });
    // A lost connection takes the server's push along.
    vi.spyOn(playing.host, 'push').mockReturnValue();
    void GardenTaskService.claimReward(dataCenter().gardenTask.currentTask!.taskId);
    await playing.game.play(10);
    expect(playing.read('GardenTaskEntry').join('')).toContain('0/9');
  });

  test('a pluck that arrives after the way home loads the garden again', async () => {
    await GardenStealService.enterGuest(people[3]!.member_id);
    await playing.game.play(1);
    network.plan('steal/pluck', { there: 4 });
    await playing.tap('GardenOneClickPluckButton');
    await playing.tap('ReturnHomeButton');
    const loads = network.timesSent('profile/info');
    await playing.game.play(5);
    expect([network.timesSent('steal/pluck'), network.timesSent('profile/info')]).toEqual([1, loads + 1]);
  });

  test.each([
    ['before', { there: 2 }, { back: 1 }],
    ['after', {}, { back: 2 }],
  ])(
    'a garden that is entered anew %s its pluck is answered offers no second one',
    async (_, pluck, entry) => {
      const friend = people[3]!.member_id;
      await GardenStealService.enterGuest(friend);
      await playing.game.play(1);
      network.plan('steal/pluck', pluck);
      network.plan('steal/enter', entry);
      const isEntered = GardenStealService.enterGuest(friend);
      await playing.tap('GardenOneClickPluckButton', 3);
      await isEntered;
      await playing.tap('GardenOneClickPluckButton');
      expect(network.timesSent('steal/pluck')).toBe(1);
      expect(playing.toasts).toEqual(['对方这批花都已经被你偷过了']);
    },
  );

  test.each([
    ['a live room', 'rec_room', 'GardenMicPavilion 去连麦 CloseButton'],
    ['the stored harvest', 'butler/pending', 'ButlerEntry 去托管 ButlerEntry 查看托管情况 BtnClose'],
    ["a friend's garden", 'steal/enter', 'FriendEntry StealIcon'],
  ])('a late way to %s leaves whoever has opened the shop since in the shop', async (_, path, steps) => {
    network.plan(path, { back: 5 });
    for (const what of [...steps.split(' '), 'ShopEntry']) await playing.tap(what);
    await playing.game.play(5);
    expect(front()).toBe('GardenFlowerCoinShopPopup');
    expect(dataCenter().gardenSceneMode.mode).toBe('owner');
    expect(JSON.stringify(playing.host.traffic)).not.toContain('live/room');
  });

  describe('with a stored harvest', () => {
    const showAgain = () => playing.host.tell(playing.host.notices['Garden shown']!);

    beforeEach(() => {
      gardenAt(playing.server, playing.player).butler.pending = { times: 1, exp: 10, flowers: { 1001: 3 } };
      network.plan('butler/pending', { back: 1 });
    });

    test('it is offered once, and only when the player has left the page that they turned to meanwhile', async () => {
      showAgain();
      await playing.tap('ShopEntry', 2);
      showAgain();
      await playing.game.play(2);
      expect(front()).toBe('GardenFlowerCoinShopPopup');
      await playing.tap('CloseButton', 2);
      showAgain();
      await playing.game.play(2);
      expect(front()).toBe('GardenButlerPendingPopup');
      await playing.tap('BtnClose', 2);
      expect(front()).toBeUndefined();
    });

    test('a garden that is shown twice offers it once, also while its window is slow to come', async () => {
      const { assets } = playing.game;
      const load = assets.loadPrefab.bind(assets);
      vi.spyOn(assets, 'loadPrefab').mockImplementation(async (path) => {
        await new Promise((resolve) => setTimeout(resolve, 1500));
        return load(path);
      });
      network.plan('butler/pending', { back: 2 });
      showAgain();
      showAgain();
      await playing.game.play(4);
      await playing.tap('BtnClose', 4);
      expect(front()).toBeUndefined();
    });

    test('its offer waits for the end of a guide', async () => {
      void GardenTaskRouteUtil.jump('vantor_action_focus_first_locked_area');
      await playing.game.play(1);
      showAgain();
      await playing.game.play(2);
      expect(front()).toBe('GuideOverlayUI');
      void GuideManager.finish();
      await playing.game.play(2);
      expect(front()).toBe('GardenButlerPendingPopup');
    });

    test('its offer ends with the game', async () => {
      showAgain();
      await playing.tap('ShopEntry', 2);
      playing.game.root.destroy();
      await vi.advanceTimersByTimeAsync(1000);
      expect(console.error).not.toHaveBeenCalled();
    });

    test.each([0.5, 2])(
      'a visit that begins %f s after it was asked for has it offered at home',
      async (seconds) => {
        showAgain();
        await playing.tap('FriendEntry', seconds);
        await playing.tap('StealIcon', 3);
        expect([front(), dataCenter().gardenSceneMode.mode]).toEqual([undefined, 'visitor']);
        await playing.tap('ReturnHomeButton', 3);
        expect(front()).toBe('GardenButlerPendingPopup');
      },
    );

    test('who has looked at it meanwhile and left it there is not asked again', async () => {
      await playing.tap('ButlerEntry');
      showAgain();
      await playing.game.play(2);
      await playing.tap('查看托管情况');
      expect(front()).toBe('GardenButlerPendingPopup');
      for (const popup of ['GardenButlerPendingPopup', 'GardenButlerPopup'])
        await playing.tap(playing.node(popup).find('BtnClose')!, 2);
      expect(front()).toBeUndefined();
    });

    test("its offer doesn't end the way to a friend's garden", async () => {
      network.plan('steal/enter', { back: 3 });
      await playing.tap('FriendEntry');
      await playing.tap('StealIcon', 0);
      showAgain();
      await playing.game.play(2);
      expect([front(), dataCenter().gardenSceneMode.mode]).toEqual(['GardenButlerPendingPopup', 'owner']);
      await playing.game.play(2);
      expect(dataCenter().gardenSceneMode.mode).toBe('visitor');
    });
  });

  test("the reward of a slow claim doesn't end the way to a friend's garden", async () => {
    gardenAt(playing.server, playing.player).deeds.plant = 3;
    await GardenTaskService.loadCurrentTask();
    network.plan('task/claim_reward', { back: 3 });
    network.plan('steal/enter', { back: 3 });
    void GardenTaskService.claimReward(dataCenter().gardenTask.currentTask!.taskId);
    await playing.tap('FriendEntry');
    await playing.tap('StealIcon', 4);
    expect([front(), dataCenter().gardenSceneMode.mode]).toEqual(['GardenTaskRewardPopup', 'visitor']);
  });

  test.each([null, 'x', {}, [null]])('home data with %j in every field shows no junk', async (junk) => {
    const { data } = await playing.call('/live/v1/qz_garden/profile/info');
    const spoilt = (record: object) => Object.fromEntries(Object.keys(record).map((key) => [key, junk]));
    const damaged = {
      ...spoilt(data),
      profile: spoilt(data.profile),
      lands: [null, ...data.lands.map(spoilt)],
    };
    const answer = { status: 200, json: { code: 0, data: damaged } };
    vi.spyOn(playing.server, 'handle').mockReturnValueOnce(answer);
    expect(await GardenInfoRefreshService.refreshNow()).toBe(true);
    await playing.game.play(1);
    expect([...playing.read('LevelLabel'), ...playing.read('FlowerCoinLabel')]).toEqual(['Lv.1', '0']);
    expect(playing.read().join()).not.toMatch(/NaN|null|undefined|object/);
  });
});
