import { beforeEach, describe, expect, test, vi } from 'vitest';
import { profile } from '#apps/garden/profile';
import { gardenAt } from '#apps/host/server/garden/GardenState';
import { people } from '#apps/host/server/people';
import { seededRandom } from '#apps/host/server/random';
import type { BootOptions } from '#apps/host/testing/bootGame';
import { type Journey, Network, OFFLINE } from '#apps/host/testing/Network';
import { type Playing, playEachTest } from '#apps/host/testing/playEachTest';
import { Skeleton } from '#engine/view/Skeleton';
import { App } from '#framework/core/App';
import { GardenDataMapper } from '#games/garden/data/records/GardenDataMapper';
import { type GardenHomeData, GardenPlotStatus } from '#games/garden/data/records/GardenTypes';
import { GardenInfoRefreshService } from '#games/garden/data/services/GardenInfoRefreshService';
import { PlantService } from '#games/garden/data/services/PlantService';
import { ShopService } from '#games/garden/data/services/ShopService';
import { WarehouseService } from '#games/garden/data/services/WarehouseService';
import { dataCenter } from '#games/garden/models';
import { GardenScene } from '#games/garden/scene/GardenScene';

// The whole game against the stand-in server: whatever the network does, both end with the same garden.

const TULIP = 1001;
const TULIP_EXP = 10;
const LEVEL_2_EXP = 64;
/** Until a tulip is ripe on the screen too. */
const GROWTH = 23;
const FRIEND = people[3]!;

let playing: Playing;
let network: Network;

function playEach(before?: BootOptions['before']): void {
  const booted = playEachTest(profile, { before });
  beforeEach(() => {
    playing = booted;
    network = new Network();
  });
}

const play = (seconds: number) => playing.game.play(seconds);
const home = () => dataCenter().garden.homeData!;
const onServer = () => gardenAt(playing.server, playing.player);
const statuses = () => home().plots.flatMap(({ unlocked, status }) => (unlocked ? status : []));
const plant = (index: number) => PlantService.plant(Number(home().plots[index]!.cropId), TULIP);
const harvest = (index: number) => void GardenScene.instance!.harvestPlot(home().plots[index]!);

async function grow(...plots: number[]): Promise<void> {
  for (const index of plots) await plant(index);
  await play(GROWTH);
}

/** The model, and the numbers on the screen, against what the server would answer now. */
async function expectInStep(): Promise<void> {
  const facts = ({ level, resource, unlocked_seeds, plots }: GardenHomeData) => ({
    level,
    resource,
    unlocked_seeds,
    // The screen lets a flower ripen a moment after the server does, so its time tells and not its status.
    plots: plots.map(({ cropId, flowerId, matureAt }) => ({ cropId, flowerId, matureAt })),
  });
  const { data } = await playing.call('/live/v1/qz_garden/profile/info');
  const served = GardenDataMapper.toHomeData(data);
  expect(facts(home())).toEqual(facts(served));
  expect([...playing.read('LevelLabel'), ...playing.read('FlowerCoinLabel')]).toEqual([
    `Lv.${served.level.level}`,
    String(served.resource.flowerCoin),
  ]);
  // The level bar adds up what lands on it by itself.
  const { currentExp, currentLevelExp, nextLevelExp } = served.level;
  const track = playing.node('LevelInfo').child('ProgressTrack')!;
  expect(track.child('LevelFill')!.width / track.width).toBeCloseTo(
    (currentExp - currentLevelExp) / (nextLevelExp - currentLevelExp),
  );
}

/** Lets time pass, and fails at any moment at which the game has more experience than the server. */
async function watchExp(seconds: number): Promise<void> {
  for (let left = seconds; left > 0; left -= 0.05) {
    await play(0.05);
    expect(home().level.currentExp).toBeLessThanOrEqual(onServer().exp);
  }
}

describe('a newcomer at home', () => {
  playEach(({ server, player }) => {
    // Made before the head start, it has its butler, whose introduction would take the taps.
    gardenAt(server, player);
    server.headStart = true;
  });

  test('harvests, sees a flower ripen, loses the network, comes back and rises a level', async () => {
    const { tap, toasts } = playing;
    expect(statuses()).toEqual(['canHarvest', 'planted', 'purchased', 'purchased']);
    await tap('Harvest_01', 2);
    await grow(0, 2, 3);
    expect(statuses()).toEqual(Array(4).fill('canHarvest'));
    await tap('Harvest_02', 2);
    await expectInStep();

    // The network goes while an answer is on its way: the server has harvested, and the game doesn't know.
    network.usually = () => OFFLINE;
    network.plan('land/harvest', { back: 'lost' });
    await tap('Harvest_03', 2);
    await tap('Harvest_04', 2);
    expect(statuses()).toEqual(['canHarvest', 'purchased', 'canHarvest', 'canHarvest']);
    expect(onServer().exp - home().level.currentExp).toBe(TULIP_EXP);

    network.usually = () => ({});
    await tap('Harvest_03', 3);
    expect(toasts.at(-1)).toBe('该土地无法收获');
    await expectInStep();

    await grow(1);
    for (const plot of ['Harvest_01', 'Harvest_02', 'Harvest_04']) await tap(plot, 0.2);
    await play(3);
    expect(App.instance.uiManager.isOpen('GardenBuildingLevelUpPopup')).toBe(true);
    await tap('ConfirmButton');
    expect([home().level.level, home().plots[4]?.status]).toEqual([2, GardenPlotStatus.Unlockable]);
    await expectInStep();
  });

  test('what is planted in haste while slow answers are on their way never vanishes', async () => {
    await playing.tap('Harvest_01', 2);
    network.usually = (path) => ({ back: path.endsWith('profile/info') ? 0.5 : 0.1 });
    void GardenInfoRefreshService.refreshNow();
    await play(0.3);
    let free = 3;
    const watch = async (seconds: number) => {
      for (let left = seconds; left > 0; left -= 0.05) {
        await play(0.05);
        const now = statuses().filter((status) => status === 'purchased').length;
        expect(now).toBeLessThanOrEqual(free);
        free = now;
      }
    };
    void WarehouseService.sellFlower(TULIP, 1);
    await watch(0.45);
    for (const index of [0, 2, 3]) {
      void plant(index);
      await watch(0.45);
    }
    await watch(5);
    expect(free).toBe(0);
    await expectInStep();
  });

  test.each([0.05, 0.3, 2])('a double tap harvests once when the answer takes %d s', async (back) => {
    network.plan('land/harvest', { back });
    const button = playing.node('Harvest_01');
    await playing.game.tap(button);
    await playing.game.tap(button);
    await watchExp(4);
    expect([network.timesSent('land/harvest'), playing.toasts]).toEqual([1, []]);
    expect(home().level.currentExp).toBe(TULIP_EXP);
  });

  test('a device whose clock runs ahead learns the time from the first harvest that comes too early', async () => {
    vi.spyOn(playing.server, 'now').mockImplementation(() => Date.now() - 3_600_000);
    await plant(2);
    await playing.tap('Harvest_03');
    expect(playing.toasts).toEqual(['花朵尚未成熟']);
    await plant(3);
    await play(GROWTH - 5);
    expect(statuses()[3]).toBe('planted');
    await play(5);
    await playing.tap('Harvest_04', 2);
    expect(home().level.currentExp).toBe(TULIP_EXP);
  });

  test.each(['before', 'after'])('a flower ripens in time on a device set back %s a sleep', async (when) => {
    const { game, server } = playing;
    const hour = 3_600_000;
    const setBack = () => {
      vi.spyOn(server, 'now').mockImplementation(() => Date.now() + hour);
      vi.setSystemTime(Date.now() - hour);
    };
    if (when === 'before') setBack();
    game.emit('hide');
    // The monotonic clock stands still meanwhile.
    vi.setSystemTime(Date.now() + hour / 2);
    game.emit('show');
    if (when === 'after') setBack();
    await plant(2);
    await play(GROWTH);
    expect(statuses()[2]).toBe('canHarvest');
  });

  test('is sent by a task to the garden of a friend who has flowers to pluck', async () => {
    const { host, call } = playing;
    const restart = vi.spyOn(host, 'restart');
    await playing.tap('TaskIcon');
    await playing.tap(playing.node('拜访好友并摘花').child('ActionButton')!);
    expect(restart).toHaveBeenCalledOnce();
    const { data } = await call('/live/v1/qz_garden/steal/enter', { host_user_id: host.target });
    expect(data.lands).toContainEqual(expect.objectContaining({ status: 'mature', remaining_harvest: 2 }));
  });
});

describe("a start in a friend's garden", () => {
  playEach(({ host }) => {
    host.target = FRIEND.uid;
  });

  test('plucks and comes home, each at the second try, and goes on there', async () => {
    const { tap, toasts } = playing;
    const mode = dataCenter().gardenSceneMode;
    const shares = () =>
      mode.activeHomeData!.plots.reduce((sum, plot) => sum + (plot.remainingHarvest ?? 0), 0);
    const offered = shares();
    expect([mode.hostUserId, offered > 0]).toEqual([FRIEND.member_id, true]);

    network.usually = () => OFFLINE;
    await tap('ReturnHomeButton');
    await tap('GardenOneClickPluckButton');
    expect([toasts.length, mode.isVisitorMode, shares()]).toEqual([2, true, offered]);

    network.usually = () => ({});
    await tap('GardenOneClickPluckButton');
    const { flowers } = (await WarehouseService.fetchBag())!;
    expect(shares()).toBe(0);
    // More may have ripened since the garden was entered.
    expect(flowers.reduce((sum, { count }) => sum + count, 0)).toBeGreaterThanOrEqual(offered);

    await tap('ReturnHomeButton', 2);
    await expectInStep();

    await grow(0);
    await tap('Harvest_01', 2);
    expect(home().level.currentExp).toBe(TULIP_EXP);
    await expectInStep();
  });
});

describe('late and lost answers', () => {
  playEach();

  const late = (back: number): Journey => ({ back });
  const slow = (there: number): Journey => ({ there });

  // Two harvests 0.1 s apart, of which the second reaches level 2, and a load that begins between them.
  test.each<[string, harvests: Journey[], loads: Journey[]]>([
    ['everything at once', [], []],
    ['the loads after the flights', [], [late(3), late(3)]],
    ['the load before both answers', [late(1), late(1)], [slow(0.5), late(4)]],
    ['the answers in the wrong order, and no load', [late(0.5), {}], [OFFLINE, OFFLINE]],
    ['the first answer long after the second has landed', [late(3), {}], [OFFLINE, OFFLINE, late(3)]],
    ['the requests in the wrong order', [slow(0.5), late(2)], [late(5)]],
    ['the first answer never', [{ back: 'lost' }, {}], [late(2)]],
    ['the answer with the new level never', [late(1), { back: 'lost' }], []],
  ])('experience counts once with %s', async (_, harvests, loads) => {
    onServer().exp = LEVEL_2_EXP - 1.5 * TULIP_EXP;
    await GardenInfoRefreshService.refreshNow();
    await grow(0, 1);
    network.plan('land/harvest', ...harvests);
    network.plan('profile/info', ...loads);
    harvest(0);
    await play(0.05);
    void GardenInfoRefreshService.refreshNow();
    await play(0.05);
    harvest(1);
    await watchExp(12);
    await plant(2);
    await watchExp(3);
    expect(onServer().exp).toBe(LEVEL_2_EXP + 0.5 * TULIP_EXP);
    await expectInStep();
  });

  test('a new level shows when it lands, though only older home data has come meanwhile', async () => {
    onServer().exp = LEVEL_2_EXP - 1;
    await grow(0);
    network.plan('land/harvest', slow(0.5));
    network.plan('profile/info', {}, OFFLINE);
    harvest(0);
    await GardenInfoRefreshService.refreshNow();
    await play(3);
    expect(playing.read('LevelLabel')).toEqual(['Lv.2']);
  });

  test('the balance of a late answer does not stay in place of a newer one', async () => {
    network.plan('shop/purchase', late(2));
    void ShopService.purchaseItem(101, 1);
    await play(0.5);
    await ShopService.purchaseItem(101, 1);
    await play(5);
    await expectInStep();
  });

  test('a flower stays that was planted while older home data was on its way', async () => {
    network.plan('profile/info', late(2));
    void GardenInfoRefreshService.refreshNow();
    await play(0.5);
    await plant(0);
    await play(3);
    await expectInStep();
  });

  test('a late answer to a harvest leaves the flower that was planted in its place', async () => {
    await grow(0);
    network.plan('land/harvest', late(3));
    harvest(0);
    await play(0.5);
    await GardenInfoRefreshService.refreshNow();
    await plant(0);
    const shown = () => [
      home().plots[0]!.matureAt,
      playing.node('Plant_01').getComponent(Skeleton)!.state!.tracks[0]!.animation!.name,
    ];
    await play(0.1);
    const planted = shown();
    for (let left = 5; left > 0; left -= 0.1) {
      await play(0.1);
      expect(shown()).toEqual(planted);
    }
    await expectInStep();
  });

  test.each(['land/plant', 'bag/use_prop'])(
    'a late answer (%s) brings no flower back that has been harvested',
    async (path) => {
      const land = Number(home().plots[0]!.cropId);
      onServer().props[6] = 1;
      network.plan(path, late(4));
      void plant(0);
      await play(0.5);
      void PlantService.useProp(land, 6);
      await play(0.5);
      await GardenInfoRefreshService.refreshNow();
      harvest(0);
      await play(1);
      for (let left = 5; left > 0; left -= 0.1) {
        expect(statuses()[0]).toBe('purchased');
        await play(0.1);
      }
      await expectInStep();
    },
  );

  test('a good network costs no loads beyond those that actions ask for', async () => {
    await grow(0, 1);
    await ShopService.purchaseItem(101, 1);
    await PlantService.harvest(Number(home().plots[2]!.cropId));
    await play(3);
    expect(network.timesSent('profile/info')).toBe(0);
  });

  test.each([1, 2, 3])('a minute of hasty play on a wretched network (%i)', async (seed) => {
    const random = seededRandom(seed);
    const leg = () => (random() < 0.12 ? 'lost' : random() ** 3 * 4);
    const deeds = [
      plant,
      harvest,
      harvest,
      (index: number) => PlantService.useProp(Number(home().plots[index]!.cropId), 4),
      () => WarehouseService.sellFlower(TULIP, 1),
      () => GardenInfoRefreshService.refreshNow(),
    ];
    onServer().props[4] = 100;
    network.usually = () => ({ there: leg(), back: leg() });
    for (let turn = 0; turn < 400; turn++) {
      void deeds[Math.floor(random() * deeds.length)]!(Math.floor(random() * 4));
      await watchExp(0.15);
    }
    expect(onServer().exp).toBeGreaterThan(LEVEL_2_EXP);

    network.usually = () => ({});
    await watchExp(10);
    await WarehouseService.sellFlower(TULIP, 1);
    await watchExp(3);
    await expectInStep();
  });
});
