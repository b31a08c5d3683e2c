import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { profile } from '#apps/garden/profile';
import type { HostStandIn } from '#apps/host/bridge/HostStandIn';
import { flowerOf } from '#apps/host/server/garden/catalogue';
import { type GardenState, gardenAt } from '#apps/host/server/garden/GardenState';
import { newCrop } from '#apps/host/server/garden/lands';
import { people } from '#apps/host/server/people';
import { seededRandom } from '#apps/host/server/random';
import type { StandInServer } from '#apps/host/server/StandInServer';
import { type BootedGame, bootGame } from '#apps/host/testing/bootGame';
import { inSight, readInSight } from '#apps/host/testing/inSight';
import { type Journey, Network, OFFLINE } from '#apps/host/testing/Network';
import { App } from '#framework/core/App';
import { asRecord, recordOf } from '#framework/core/helpers/record';
import { UILayer } from '#framework/ui/UILayer';
import { FINGERTIP, followGuide, makeNewcomer } from './newcomer';

let booted: BootedGame;
let garden: GardenState;
let network: Network;

beforeEach(() => {
  for (const kind of ['log', 'warn', 'error'] as const) vi.spyOn(console, kind).mockReturnValue();
});
afterEach(() => {
  booted.end();
  vi.restoreAllMocks();
});

async function boot(
  prepare: (server: StandInServer, host: HostStandIn) => unknown = () => {},
): Promise<void> {
  booted = await bootGame(profile, {
    before({ server, host }) {
      garden = makeNewcomer(server);
      network = new Network();
      return prepare(server, host);
    },
  });
  await booted.game.play(2);
}

/** Ends the game and starts it anew on the garden as the server has it. */
async function restart(): Promise<void> {
  const { owner, push, ...kept } = garden;
  booted.end();
  await boot(() => Object.assign(garden, kept));
}

const guideScreens = () =>
  App.instance.uiManager.getLayerRoot(UILayer.Guide).children.map(({ name }) => name);

const toHost = (type: string) =>
  booted.host.traffic.filter((entry) => entry.type === type).map(({ data }) => asRecord(data));

const trackedSteps = () =>
  toHost('qz_garden_dataStatics')
    .filter(({ key }) => key === 'varno_garden_guide')
    .map((data) => recordOf(data, 'value').step);

const withdrawJumps = () => toHost('DaDuzaru_Business_Event').flatMap(({ guide }) => guide ?? []);

/** Taps whatever the guide points at, so often or until it has let go of the garden. */
async function obey(taps = 10): Promise<void> {
  for (let seconds = 0, left = taps; seconds < 60 && left > 0; seconds++) {
    const pointedAt = inSight(FINGERTIP) ?? inSight('签到得0.3元');
    if (pointedAt) await booted.game.tap(pointedAt);
    if (pointedAt) left--;
    await booted.game.play(1);
    if (guideScreens().length === 0) return;
  }
}

async function expectFreeGarden(): Promise<void> {
  await booted.game.play(3);
  // The way to the sign-in is shown once nothing else is open.
  for (let round = 0; round < 2; round++) {
    await obey();
    expect(guideScreens()).toEqual([]);
    void App.instance.uiManager.closeAll();
    await booted.game.play(2);
  }
  await booted.game.tap(inSight('WarehouseEntry'));
  await booted.game.play(1);
  expect(App.instance.uiManager.isOpen('GardenWarehousePopup')).toBe(true);
}

test('a newcomer is led from the first seed to the withdrawal, and on to the sign-in', async () => {
  // As on the play page, where the butler is still to be introduced.
  await boot((server) => {
    server.headStart = true;
    makeNewcomer(server);
  });
  const { game } = booted;
  const settle = async (check: () => Promise<void>) => {
    await game.play(3);
    await check();
  };
  await followGuide({ read: readInSight, tap: (what) => game.tap(inSight(what)), settle }, garden);

  expect(trackedSteps()).toEqual([101, 102, 103, 104, 105, 106, 107, 108, 111, 112]);
  expect(withdrawJumps()).toEqual([{ type: 'newbie_withdraw_first_tier', highlight_first_tier: true }]);
  expect(guideScreens()).toEqual([]);
  expect(readInSight('RedPacketLabel')).toEqual(['0元']);
  expect(App.instance.uiManager.getStackDepth()).toBe(1);
  expect(App.instance.uiManager.isOpen('GardenSignInPopup')).toBe(true);
  expect(console.error).not.toHaveBeenCalled();
});

test('a finger that drums on the screen over a slow line sends each request once and opens nothing else', async () => {
  await boot(() => {
    network.usually = () => ({ there: 0.3, back: 0.3 });
  });
  await booted.game.play(2);
  for (let tap = 0; tap < 400 && withdrawJumps().length === 0; tap++) {
    await booted.game.tap(inSight('WarehouseEntry'));
    expect(App.instance.uiManager.isOpen('GardenWarehousePopup')).toBe(false);
  }
  expect(['land/plant', 'land/harvest', 'building/build'].map((path) => network.timesSent(path))).toEqual([
    1, 1, 1,
  ]);
  expect(trackedSteps()).toEqual([101, 102, 103, 104, 105, 106, 107, 108]);
});

test('when the view changes its size, the hole and the seed stay with the plot', async () => {
  await boot();
  booted.game.screen.resize(1035, 1840);
  await booted.game.play(0.5);
  const { x } = inSight('Plot_01')!.toWorld();
  const named = (name: string) => [...booted.game.root.walk()].filter((node) => node.name === name);
  for (const name of ['GuideSkin', 'FlowerSelectPreview'])
    expect(named(name).map((node) => node.toWorld().x)).toEqual([expect.closeTo(x)]);
  expect(readInSight('FlowerItem')).toEqual(['郁金香', 'x0']);
});

test('the garden stays dimmed while the first flower grows', async () => {
  await boot(() => {
    garden.deeds.harvest = 1;
  });
  await obey(1);
  await booted.game.play(15);
  expect(guideScreens()).toEqual(['NewbieGuideV2SessionMask']);
  await booted.game.play(10);
  expect(readInSight('GuideSkin')).toEqual(['收花花']);
});

test.each([
  ['Open butler', 'GardenButlerPopup'],
  ['Open buildings', 'GardenBuildingExchangePopup'],
] as const)('the host\'s "%s" waits until the guide has let go of the garden', async (notice, screen) => {
  await boot();
  const { uiManager } = App.instance;
  await obey(1);
  await booted.game.play(2);
  expect(guideScreens()).toEqual(['NewbieGuideV2SessionMask']);
  booted.host.tell(booted.host.notices[notice]!);
  await booted.game.play(2);
  expect(uiManager.isSceneCovered).toBe(false);
  await obey();
  await booted.game.play(2);
  expect([garden.isPaidOut, uiManager.isOpen(screen)]).toEqual([true, true]);
});

test("after a start in a friend's garden the guide begins at home", async () => {
  await boot((_, host) => {
    host.target = people[3]!.uid;
  });
  expect(guideScreens()).toEqual([]);
  // What the host then has the garden load anew comes too late.
  network.plan('profile/info', {}, { back: 60 });
  await booted.game.tap(inSight('ReturnHomeButton'));
  await booted.game.play(2);
  expect(readInSight('GuideLayer')).toContain('种花花～');
  await obey();
  expect(garden.isPaidOut).toBe(true);
});

test("what the host wants opened leads from a friend's garden to the guide, and waits for that too", async () => {
  await boot((_, host) => {
    host.target = people[3]!.uid;
  });
  booted.host.tell(booted.host.notices['Open buildings']!);
  await booted.game.play(2);
  expect(readInSight('GuideLayer')).toContain('种花花～');
  expect(App.instance.uiManager.isSceneCovered).toBe(false);
});

test('the first flower ripens also on a device that is set back', async () => {
  await boot();
  const hour = 3_600_000;
  vi.spyOn(booted.server, 'now').mockImplementation(() => Date.now() + hour);
  vi.setSystemTime(Date.now() - hour);
  await obey();
  expect(garden.isPaidOut).toBe(true);
});

test.each([1, 2, 3])('restarted after %i taps, a newcomer still comes to the payout', async (taps) => {
  await boot();
  await obey(taps);
  await restart();
  await obey();
  expect(withdrawJumps()).toMatchObject([{ type: taps < 3 ? 'newbie_withdraw_first_tier' : 'withdraw_188' }]);
  expect([garden.isPaidOut, booted.host.sheets.lastToast]).toEqual([true, '1.88元已提现到账']);
  await expectFreeGarden();
});

test('with any one request or answer lost, the garden is never left blocked', async () => {
  await boot();
  await obey();
  const paths = [...network.sent];
  expect(paths.length).toBeGreaterThan(10);
  const unpaid = new Set<string>();

  for (const [index, path] of paths.entries())
    for (const lost of [OFFLINE, { back: 'lost' }] satisfies Journey[]) {
      booted.end();
      await boot(() => {
        network.usually = () => (network.sent.length === index + 1 ? lost : {});
      });
      await obey();
      if (!garden.isPaidOut) unpaid.add(path.split('/').slice(-2).join('/'));
      network.usually = () => ({});
      // Without its first load the garden has no entries to tap.
      if (inSight('Plot_01')) await expectFreeGarden();
      else expect(guideScreens()).toEqual([]);
    }
  // After this one the guide lets go; loading, planting and building are simply tried again.
  expect([...unpaid]).toEqual(['land/harvest']);
}, 120_000);

const fillPlots = () => {
  for (const land of garden.lands.slice(0, 4))
    land.crop = newCrop(garden, flowerOf(1001)!, garden.now + 3600);
};

test.each<[string, () => unknown]>([
  ['no plot is empty', fillPlots],
  ['there is no seed', () => Object.assign(garden, { seeds: [] })],
  ['planting never gets through', () => network.plan('land/plant', ...Array(20).fill(OFFLINE))],
  ['building never gets through', () => network.plan('building/build', ...Array(20).fill(OFFLINE))],
  ['there is no building list', () => network.plan('building/list', ...Array(20).fill(OFFLINE))],
])('the guide lets go of the garden when %s', async (_, prepare) => {
  await boot(prepare);
  await obey();
  expect(garden.isPaidOut).toBe(false);
  await expectFreeGarden();
});

test('after a failed harvest the guide goes on when the newcomer has harvested alone', async () => {
  await boot(() => network.plan('land/harvest', OFFLINE));
  await obey();
  await booted.game.tap(inSight('Harvest_01'));
  await booted.game.play(1);
  await obey();
  expect(gardenAt(booted.server, booted.player).isPaidOut).toBe(true);
});

test.each([1, 2, 3, 4, 5, 6, 7, 8, 9, 10])(
  'wild taps, notices of the host and a bad line (seed %i) never leave the garden blocked',
  async (seed) => {
    const random = seededRandom(seed);
    const leg = () => (random() < 0.08 ? 'lost' : random() ** 3 * 3);
    await boot(() => {
      // Enough for the reminder of the payout to get between the steps.
      garden.redPacket = seed % 2 ? 188 : 0;
      network.usually = () => (network.sent.length > 3 ? { there: leg(), back: leg() } : {});
    });
    const { game, host } = booted;
    for (let turn = 0; turn < 120 && guideScreens().length > 0; turn++) {
      if (random() < 0.15) host.tell(host.notices[random() < 0.5 ? 'Garden tab shown' : 'Garden shown']!);
      await game.tap(game.root, random() * game.screen.width, random() * game.screen.height);
      await game.play(random() ** 2);
    }
    network.usually = () => ({});
    await game.play(10);
    await expectFreeGarden();
    expect(vi.mocked(console.error).mock.calls.join()).not.toMatch(/guide/i);
  },
);
