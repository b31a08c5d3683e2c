import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { newGarden } from '#apps/host/server/garden/GardenState';
import { type BootedGame, bootGame } from '#apps/host/testing/bootGame';
import { loop } from '#engine/scene/loop';
import type { Node } from '#engine/scene/Node';
import { tweens } from '#engine/tween/tweens';
import { Label } from '#engine/view/Label';
import { App } from '#framework/core/App';
import { asRecord } from '#framework/core/record';
import { GardenDataMapper } from '#games/garden/data/GardenDataMapper';
import { GardenInfoRefreshService } from '#games/garden/data/GardenInfoRefreshService';
import { GardenPlotStatus } from '#games/garden/data/GardenTypes';
import { dataCenter } from '#games/garden/models';
import { profile } from './profile';

let booted: BootedGame;
/** The player's garden as the server keeps it. */
let server: ReturnType<typeof newGarden>;
beforeEach(async () => {
  for (const kind of ['log', 'warn'] as const) vi.spyOn(console, kind).mockReturnValue();
  booted = await bootGame(profile);
  server = booted.server.stateOf(newGarden, String(booted.player.member_id));
  Object.assign(server, { exp: 70, coins: 500, pace: 'real', flowers: { 1001: 9 }, props: { 4: 3, 6: 1 } });
  await GardenInfoRefreshService.refreshNow();
  await booted.game.play(1);
});
afterEach(() => {
  booted.end();
  vi.restoreAllMocks();
});

const seen = (within: Node) => [...within.walk()].filter((node) => node.activeInHierarchy);
const textOf = (node: Node) => node.getComponent(Label)?.text;

/** Taps the first thing of this name or text in the newest popup or the garden, and waits for what follows. */
async function tap(what: string, times = 1): Promise<void> {
  const { game } = booted;
  const nodes = seen(App.instance.uiManager.getTopUI()?.node ?? game.root);
  const node = nodes.find(({ name }) => name === what) ?? nodes.find((one) => textOf(one) === what)?.parent;
  if (!node) throw new Error(`There is no "${what}"`);
  const { x, y, width, height } = node.worldBounds();
  for (let i = 0; i < times; i++) {
    game.input.press(0, x + width / 2, y + height / 2);
    game.input.release(0, x + width / 2, y + height / 2);
  }
  await game.play(1.5);
}

/** Every number of flower coins on the screen. */
const balances = () =>
  seen(booted.game.root)
    .filter(({ name }) => name === 'FlowerCoinLabel' || name === 'BalanceLabel')
    .map(textOf);

test('from fragments to a sold flower, the screen always shows the coins that the server counts', async () => {
  const steps: [what: string, times?: number][] = [
    ['ShopEntry'],
    ['PlusButton'],
    ['购买', 2],
    ['CloseButton'],
    ['FlowerEntry'],
    ['红玫瑰'],
    ['解锁'],
    ['去种植'],
    ['Plot_01'],
    ['红玫瑰'],
    ['Plant_01'],
    ['SpeedItem5Min'],
    ['SpeedItemInstant'],
    ['WarehouseEntry'],
    ['出售'],
    ['PlusButton'],
    ['PlusButton'],
    ['确认出售', 2],
    ['CloseButton'],
    ['Plot_05'],
    ['确认'],
  ];
  for (const [what, times] of steps) {
    await tap(what, times);
    const shown = balances();
    expect([what, shown]).toEqual([what, shown.map(() => String(server.coins))]);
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
  const { data } = await booted.call('/live/v1/qz_garden/profile/info');
  const { plots, resource, unlocked_seeds } = GardenDataMapper.toHomeData(data);
  expect(dataCenter().garden.homeData).toMatchObject({ plots, resource, unlocked_seeds });
  expect(App.instance.uiManager.getStackDepth()).toBe(0);
  // The host hides its bars while a page fills the screen: the shop, the showcase and the warehouse.
  const notices = booted.host.traffic.flatMap((message) => asRecord(message.data).is_open ?? []);
  expect(notices).toEqual([false, true, false, true, false, true, false]);
});

/** Holds what the newest popup shows under this name, then draws the finger over things in the garden. */
async function carry(what: string, ...over: string[]): Promise<void> {
  const { game } = booted;
  const at = (name: string, within: Node) =>
    seen(within)
      .find((node) => node.name === name)!
      .toWorld();
  const from = at(what, App.instance.uiManager.getTopUI()!.node);
  game.input.press(0, from.x, from.y);
  await game.play(0.5);
  for (const name of over) {
    const { x, y } = at(name, game.root);
    game.input.move(0, x, y);
    await game.play(0.1);
  }
  game.input.release(0, from.x, from.y);
  await game.play(1);
}

test('a held seed is sown wherever the finger goes, and a held card speeds up what grows there', async () => {
  await tap('Plot_01');
  await carry('SeedCard', 'Plot_01', 'Plot_03');
  const growing = () => server.lands.flatMap(({ crop }, i) => (crop ? [i] : []));
  expect(growing()).toEqual(expect.arrayContaining([0, 2]));
  expect(App.instance.uiManager.getStackDepth()).toBe(0);

  await tap('Plant_01');
  await carry('SpeedItem5Min', 'Plant_01', 'Plant_03');
  expect(server.deeds.speed).toBeGreaterThanOrEqual(2);
  expect(server.props[4]).toBe(3 - server.deeds.speed);
});

/** Lets a second pass in few frames. */
async function leap(): Promise<void> {
  for (let i = 0; i < 3; i++) {
    vi.advanceTimersByTime(300);
    await booted.game.settle();
    booted.game.frame(0.3);
    await booted.game.settle();
  }
}

/** What could pile up: nodes, whatever runs in frames, and timers. */
const traces = () => ({
  nodes: [...booted.game.root.walk()].length,
  running: [loop.timed, loop.updating, loop.lateUpdating, tweens].map(({ size }) => size),
  timers: vi.getTimerCount(),
});

test('a popup that is opened and closed two hundred times leaves nothing behind', async () => {
  const { uiManager } = App.instance;
  const lasting = [dataCenter().garden, booted.game.screen, booted.game.input];
  const added = lasting.map((target) => vi.spyOn(target, 'on'));
  const removed = lasting.map((target) => vi.spyOn(target, 'off'));
  const listeners = () => added.map((on, i) => on.mock.calls.length - removed[i]!.mock.calls.length);
  const [empty, , , , forSale] = dataCenter().garden.homeData!.plots;
  const growing = { ...empty, status: GardenPlotStatus.Planted, matureAt: 2 ** 40 };
  const popups: [name: string, data?: object][] = [
    ['GardenWarehousePopup'],
    ['GardenFlowerCoinShopPopup'],
    ['GardenFlowerCollectionPopup', { focusFlowerId: '1001' }],
    ['GardenFlowerDescPopup'],
    ['GardenPlantRecommendPopup', { plot: empty }],
    ['GardenPlantDetailPopup', { plot: growing }],
    ['GardenPlantUnlockConfirmPopup', { plot: forSale }],
    ['GardenPlantFlowerSelectPopup', { plot: empty }],
  ];
  for (const [name, data] of popups) {
    let before = {};
    for (let time = 0; time < 200; time++) {
      const popup = uiManager.open(name, data);
      await leap();
      void uiManager.close(await popup);
      await leap();
      if (time === 0) before = { ...traces(), listeners: listeners() };
    }
    expect([name, { ...traces(), listeners: listeners() }]).toEqual([name, before]);
  }
});
