import { beforeEach, describe, expect, test, vi } from 'vitest';
import { profile } from '#apps/garden/profile';
import { gardenAt, landId, levelOf } from '#apps/host/server/garden/GardenState';
import { people } from '#apps/host/server/people';
import { inSight } from '#apps/host/testing/inSight';
import { Network } from '#apps/host/testing/Network';
import { playEachTest } from '#apps/host/testing/playEachTest';
import { Skeleton } from '#engine/view/Skeleton';
import { App } from '#framework/core/App';
import { LocalStorage } from '#framework/core/LocalStorage';
import { GardenInfoRefreshService } from '#games/garden/data/services/GardenInfoRefreshService';
import { PlantService } from '#games/garden/data/services/PlantService';
import { dataCenter } from '#games/garden/models';
import { GardenScene } from '#games/garden/scene/GardenScene';
import { GardenHarvestRewardEffect } from '#games/garden/scene/harvest/GardenHarvestRewardEffect';
import { PlantHarvestEffect } from '#games/garden/scene/harvest/PlantHarvestEffect';
import { GardenLandDragController } from '#games/garden/scene/plots/GardenLandDragController';
import { ButlerService } from '#games/garden/social/butler/ButlerService';
import { GardenStealService } from '#games/garden/social/visiting/GardenStealService';

// The butler in the whole game, against the stand-in server.

const TULIP = { id: 1001, flowers: 3, exp: 10 };
const BATCH = 'land/butler_batch_harvest';
const MORNING = Date.parse('2030-05-04T09:00:00+08:00');

const playing = playEachTest(profile);
const { tap, read } = playing;
let network: Network;

const play = (seconds: number) => playing.game.play(seconds);
const home = () => dataCenter().garden.homeData!;
const onServer = () => gardenAt(playing.server, playing.player);
const front = () => App.instance.uiManager.getTopUI()?.constructor.name;

beforeEach(() => {
  // The quota must not start afresh in the middle of a test.
  vi.setSystemTime(MORNING);
  network = new Network();
});

async function reload(): Promise<void> {
  await Promise.all([GardenInfoRefreshService.refreshNow(), ButlerService.loadInfo()]);
  await play(1);
}

async function startButler(): Promise<void> {
  await tap('ButlerEntry');
  await tap('去托管');
}

function expectInStep(): void {
  const garden = onServer();
  expect(home().level.currentExp).toBe(garden.exp);
  expect(read('LevelInfo')).toEqual([`Lv.${levelOf(garden)}`]);
  expect(read('FlowerCoinLabel')).toEqual([`${garden.coins}`]);
  expect(home().plots.map(({ matureAt }) => matureAt || 0)).toEqual(
    garden.lands.map(({ crop }) => crop?.matureAt ?? 0),
  );
}

describe('a locked butler', () => {
  beforeEach(async () => {
    // He remembers there whom he was introduced to.
    LocalStorage.clear();
    onServer().butler.playmates = [];
    await reload();
  });

  test('is unlocked by two playmates who agree', async () => {
    await tap('ButlerEntry');
    expect(read()).toContain('还差 2 位玩伴即可解锁');
    await tap('加玩伴', 4);
    expect(read()).toEqual(expect.arrayContaining(['还差 1 位玩伴即可解锁', '申请已发出']));
    // The popup has nothing left to ask for, and gives the garden back.
    await tap('加玩伴', 4);
    expect([front(), App.instance.uiManager.getStackDepth()]).toEqual(['GardenButlerUnlockedTip', 1]);
    expect(read('MsgRich')).toEqual([`${people[2]!.nickname}已成为你的玩伴，花园管家已解锁`]);
    expect(read('ButlerEntry')).toContain('12次');

    // A second tip takes the first one's place and its full time, without that under a page, and shows a name as it is.
    playing.host.push({
      msgType: 'PAID_BUILD_RELATION_APPLYING',
      isFriend: true,
      data: { nick_name: '<b>' },
    });
    await play(0.5);
    await tap('ShopEntry', 12);
    await tap('CloseButton');
    await play(7.5);
    expect(read('MsgRich')[0]).toMatch(/^<b>已成为/);
    await play(2);
    expect(App.instance.uiManager.getStackDepth()).toBe(0);
  });

  test('introduces himself once, also after a drag that ends before its first answer', async () => {
    network.plan('land/plant', { back: 1 });
    const drags = GardenLandDragController.instance!;
    drags.begin(
      'plant',
      { flowerId: TULIP.id, seedName: '', iconUrl: '' },
      0,
      playing.node('Plot_01').toWorld(),
    );
    drags.end();
    await play(4);
    expect(front()).toBe('GardenButlerUnlockGuidePopup');
    await tap('稍后再说');
    await PlantService.plant(Number(home().plots[1]!.cropId), TULIP.id);
    await play(4);
    expect(front()).toBeUndefined();
  });

  test.each([1, 3])('introduces himself no more when the game ends after %i s', async (seconds) => {
    await PlantService.plant(Number(home().plots[0]!.cropId), TULIP.id);
    await tap('ShopEntry', seconds);
    playing.game.root.destroy();
    // A rejection that nobody handles fails the run.
    await vi.advanceTimersByTimeAsync(2000);
    expect(vi.getTimerCount()).toBe(0);
  });

  test('waits with his introduction until the owner has chosen the next seed', async () => {
    await PlantService.plant(Number(home().plots[0]!.cropId), TULIP.id);
    await play(1);
    await tap('Plot_02', 4);
    const { uiManager } = App.instance;
    expect([front(), uiManager.getStackDepth()]).toEqual(['GardenPlantRecommendPopup', 1]);
    void uiManager.closeAll();
    await play(2);
    expect(front()).toBe('GardenButlerUnlockGuidePopup');
  });
});

describe('with sixteen plots', () => {
  const QUOTA = 20;

  beforeEach(async () => {
    const garden = onServer();
    garden.butler.playmates = people.slice(1, 5).map(({ member_id }) => member_id);
    garden.lands = garden.lands.map((_, index) => ({ id: landId(garden.owner, index) }));
    // So high that no new level puts its popup in the way.
    garden.exp = 1_000_000;
    garden.seeds = [TULIP.id];
    await reload();
  });

  /** Sows every plot with tulips that are ripe already. */
  async function ripenAll(): Promise<void> {
    const { lands, now } = onServer();
    for (const land of lands)
      land.crop = { flowerId: TULIP.id, plantedAt: now - 30, matureAt: now - 10, pluckedBy: [] };
    await reload();
  }

  test.each<[string, () => unknown, number]>([
    ['undisturbed', () => {}, 0],
    ['with a busy server', () => playing.server.refuseNext(`POST /live/v1/qz_garden/${BATCH}`, 5708), 0],
    [
      'with every push doubled',
      () => playing.server.listen(playing.player.uid, (push) => playing.host.push(push)),
      0,
    ],
    [
      'with the owner harvesting beside him',
      () => {
        // The first batch is still on its way when she takes one of its lands.
        network.plan(BATCH, { there: 2 });
        const watch = setInterval(() => {
          if (network.timesSent(BATCH) === 0) return;
          clearInterval(watch);
          void GardenScene.instance!.harvestPlot(home().plots[1]!);
        }, 100);
      },
      1,
    ],
  ])('he works until the quota ends and each crop is harvested once, %s', async (_, disturb, byOwner) => {
    const flights = vi.spyOn(GardenHarvestRewardEffect, 'play');
    await ripenAll();
    disturb();
    await startButler();
    expect([front(), read('ButlerEntry')]).toEqual([undefined, expect.arrayContaining(['使用中'])]);
    for (let second = 0; second < 70; second += 10) await play(10);

    expect(onServer().flowers[TULIP.id]).toBe((QUOTA + byOwner) * TULIP.flowers);
    expect(flights).toHaveBeenCalledTimes(QUOTA + byOwner);
    expect(dataCenter().butler).toMatchObject({ quotaRemain: 0, hosting: false });
    expectInStep();
    expect([playing.toasts, inSight('ButlerHostingBadge'), inSight('garden_butler')]).toEqual([
      [],
      null,
      null,
    ]);
    await tap('ButlerEntry');
    expect(read()).toEqual(expect.arrayContaining(['0', `/${QUOTA}`, '可托管', '今日次数已用完']));
    await tap('去托管');
    expect(network.timesSent('butler/start')).toBe(1);
    expect(console.error).not.toHaveBeenCalled();
  });

  test('a tap on a flower that waits for his hand does nothing', async () => {
    await ripenAll();
    await startButler();
    await tap('Plot_08');
    expect([home().plots[7]?.status, network.timesSent('land/harvest')]).toEqual(['canHarvest', 0]);
  });

  test('a plot on which he has only sown offers her no seeds while he still picks elsewhere', async () => {
    await ripenAll();
    onServer().lands[15]!.crop = undefined;
    await reload();
    await startButler();
    await tap('Plot_16');
    expect([front(), ButlerService.isRoundPlaying()]).toEqual(['GardenPlantDetailPopup', true]);
    await play(15);
    expectInStep();
  });

  test('a load that began before he sowed leaves his seed on the screen, and the flowers that he still picks', async () => {
    await ripenAll();
    onServer().lands[15]!.crop = undefined;
    await reload();
    const picks = vi.spyOn(PlantHarvestEffect, 'play');
    network.plan('profile/info', { back: 2 });
    void GardenInfoRefreshService.refreshNow();
    await play(0.5);
    // As on another device.
    await playing.call('/live/v1/qz_garden/butler/start', {});
    await play(2);
    expect(home().plots[15]!.status).toBe('planted');
    while (ButlerService.isRoundPlaying()) await play(0.1);
    expect(picks).toHaveBeenCalledTimes(15);
    await play(2);
  });

  test('what he has only sown can be sped up, and he is still seen picking the others', async () => {
    await ripenAll();
    onServer().lands[15]!.crop = undefined;
    await reload();
    const picks = vi.spyOn(PlantHarvestEffect, 'play');
    await startButler();
    await tap('Plot_16');
    await tap('SpeedItemInstant');
    while (ButlerService.isRoundPlaying()) await play(0.1);
    expect([home().plots[15]!.status, picks.mock.calls.length]).toEqual(['canHarvest', 15]);
    // What the last one brought is still flying.
    await play(2);
  });

  test('what he has sown where he picked for the store shows before the garden is loaded again', async () => {
    const garden = onServer();
    garden.pace = 'real';
    const [plantedAt, matureAt] = [garden.now - 30, garden.now + 5];
    for (const land of garden.lands) land.crop = { flowerId: TULIP.id, plantedAt, matureAt, pluckedBy: [] };
    await reload();
    // Else the client would have him pick in her sight.
    network.usually = (path) => {
      if (path.endsWith(BATCH)) return { there: 'lost' };
      return path.endsWith('profile/info') ? { back: 4 } : {};
    };
    await startButler();
    const pushes = vi.spyOn(playing.host, 'push').mock.calls;
    const hasReported = () => pushes.some(([{ msgType }]) => msgType === 'QZ_GARDEN_BUTLER_HOSTED');
    while (!hasReported()) await play(0.5);
    await play(0.5);
    expect(home().plots[0]!.status).toBe('planted');
  });

  test.each([5106, 5107])(
    'when he is quicker with a flower that she has tapped, no toast tells her of %i',
    async (code) => {
      await ripenAll();
      playing.server.refuseNext('POST /live/v1/qz_garden/land/harvest', code);
      network.plan('land/harvest', { there: 0.5 });
      await tap('Plot_08', 0);
      void ButlerService.start();
      await play(2);
      expect([network.timesSent('land/harvest'), playing.toasts]).toEqual([1, []]);
    },
  );

  test('a round whose harvest the home data holds already is shown land by land, and adds no experience', async () => {
    const flights = vi.spyOn(GardenHarvestRewardEffect, 'play');
    await ripenAll();
    const push = vi.spyOn(playing.server, 'push').mockReturnValue();
    await playing.call('/live/v1/qz_garden/butler/start', {});
    await playing.call('/live/v1/qz_garden/butler/stop', {});
    await reload();
    const round = push.mock.calls.map(([, record]) => record).find(({ round_id }) => round_id)!;
    playing.host.push({ ...round, hosting: false });
    await play(1);
    expect(flights.mock.calls.length).toBeLessThan(6);
    for (let second = 0; second < 20; second++) {
      await play(1);
      expect(home().level.currentExp).toBe(onServer().exp);
    }
  });

  test.each([
    ['a load brings it first', () => GardenInfoRefreshService.refreshNow()],
    ['the owner goes to a friend', () => GardenStealService.enterGuest(people[1]!.member_id)],
  ])('what grows where he picks can be seen, also when %s meanwhile', async (_, disturb) => {
    await ripenAll();
    const friend = gardenAt(playing.server, people[1]!);
    for (const garden of [friend, onServer()]) garden.pace = 'real';
    friend.lands = onServer().lands.map(({ crop }, index) => ({ id: landId(friend.owner, index), crop }));
    void ButlerService.start();
    await play(1.5);
    void disturb();
    await play(20);
    const plants = playing.node('PlantOverlayRoot').children.map((plant) => plant.getComponent(Skeleton));
    expect(plants.map((plant) => plant?.animation)).not.toContain('level_4');
  });

  test('what she plants where he has left bare soil stays, though his round ends only then', async () => {
    await ripenAll();
    const { lands } = onServer();
    const harvested = { flower_id: TULIP.id, count: TULIP.flowers };
    const round = lands.map(({ id }) => ({ land_id: id, harvested }));
    for (const land of lands) land.crop = undefined;
    playing.host.push({ msgType: 'QZ_GARDEN_BUTLER_HOSTED', lands: round });
    await reload();
    await PlantService.plant(lands[0]!.id, TULIP.id);
    await play(10);
    expectInStep();
  });

  test('what he harvests while the owner is away waits to be claimed, and a lost answer pays once', async () => {
    await startButler();
    await GardenStealService.enterGuest(people[1]!.member_id);
    await play(1);
    expect([inSight('ButlerHostingBadge'), inSight('garden_butler')]).toEqual([null, null]);
    await play(180);
    await tap('ReturnHomeButton');
    expect(network.timesSent(BATCH)).toBe(0);

    await tap('ButlerEntry');
    await tap('查看托管情况');
    const shown = [`${QUOTA}次`, `x${QUOTA * TULIP.flowers}`, `${QUOTA * TULIP.exp}`, '+ 30'];
    expect(read()).toEqual(expect.arrayContaining(shown));
    network.plan('pending/confirm', { back: 'lost' });
    await tap('开心收下');
    expect(read()).toContain('领取失败，请重试');
    await tap('再试一次', 3);
    expect([front(), inSight('PendingEntry')]).toEqual(['GardenButlerPopup', null]);
    expect(onServer().flowers[TULIP.id]).toBe(QUOTA * TULIP.flowers);
    expectInStep();
  });

  test('he stops only when the owner confirms it', async () => {
    await startButler();
    await tap('ButlerEntry');
    await tap('取消托管');
    await tap('再想想');
    expect(onServer().butler.hostingSince).toBeGreaterThan(0);
    await tap('取消托管');
    await tap('确认停止');
    expect([onServer().butler.hostingSince, read('ActionButton')]).toEqual([0, ['去托管']]);
  });
});

test('a claim that brings a level is followed by its popup and its coins', async () => {
  onServer().butler.pending = { times: 7, exp: 70, flowers: { [TULIP.id]: 21 } };
  playing.host.tell(playing.host.notices['Garden shown']!);
  await play(1);
  await tap('开心收下', 3);
  expect(front()).toBe('GardenBuildingLevelUpPopup');
  expectInStep();
});
