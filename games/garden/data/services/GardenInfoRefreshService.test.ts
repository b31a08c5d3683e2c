import { beforeEach, expect, test, vi } from 'vitest';
import { GFM } from '#framework/core/GFM';
import { slowly } from '#framework/core/gameFixture';
import { GardenContext } from '#games/garden/data/model/GardenContext';
import { type GardenFixture, ok, startGarden } from '#games/garden/data/samples/gardenFixture';
import { dataCenter } from '#games/garden/models';
import { ButlerService } from '#games/garden/social/butler/ButlerService';
import { GardenInfoRefreshService } from './GardenInfoRefreshService';
import { GardenService } from './GardenService';
import { ShopService } from './ShopService';

const info = {
  profile: { user_id: 7, level: 1, exp: 0, flower_coins: 50, red_packet_balance: 0, growth_direction: 2 },
  newbie_giftbox: { name: 'gift' },
};

let garden: GardenFixture;
/** When loads began, in milliseconds from the start. */
let loads: number[];
/** How requests ended, by name. */
let ends: string[];

beforeEach(() => {
  garden = startGarden({ 'profile/info': ok(info) });
  vi.setSystemTime(0);
  loads = [];
  ends = [];
});

/** Each load takes 100 ms. */
const watchLoads = (...results: boolean[]) =>
  vi.spyOn(GardenService, 'fetchHome').mockImplementation(async () => {
    loads.push(Date.now());
    await new Promise((resolve) => setTimeout(resolve, 100));
    return results.shift() ?? true;
  });

const ask = (name: string, debounceMs?: number) =>
  GardenInfoRefreshService.requestRefresh(name, { debounceMs }).then((isLoaded) =>
    ends.push(`${name} ${isLoaded} at ${Date.now()}`),
  );
const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);

test('requests close to each other share one load, after the last', async () => {
  watchLoads();
  for (const name of ['a', 'b', 'c']) {
    void ask(name);
    await pass(50);
  }
  await pass(500);
  expect(loads).toEqual([220]);
  expect(ends).toEqual(['a true at 320', 'b true at 320', 'c true at 320']);
  expect(GardenInfoRefreshService.isRefreshing).toBe(false);
});

test('one in a hurry takes the waiting ones along', async () => {
  watchLoads();
  void ask('patient', 600);
  await pass(100);
  expect(GardenInfoRefreshService.isRefreshing).toBe(true);
  void ask('hurried', 0);
  await pass(1000);
  expect(loads).toEqual([100]);
  expect(ends).toEqual(['patient true at 200', 'hurried true at 200']);
});

test('requests during a load get one of their own right after it', async () => {
  watchLoads(false, true);
  void ask('first', 0);
  await pass(50);
  void ask('second', 5000);
  void ask('third', 0);
  await pass(1000);
  expect(loads).toEqual([0, 100]);
  expect(ends).toEqual(['first false at 100', 'second true at 200', 'third true at 200']);
});

test('a load that breaks counts as failed, and the next one works', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  vi.spyOn(GardenService, 'fetchHome').mockRejectedValueOnce(new Error('odd answer'));
  expect(await GardenInfoRefreshService.refreshNow('a')).toBe(false);
  expect(await GardenInfoRefreshService.refreshNow('b')).toBe(true);
});

test('a load brings the home data, the growth direction and the gift box', async () => {
  expect(await GardenInfoRefreshService.refreshNow()).toBe(true);
  expect(dataCenter().garden.homeData).toMatchObject({ resource: { flowerCoin: 50 } });
  expect(dataCenter().garden.newbieGiftbox).toEqual({ name: 'gift' });
  expect(GardenContext.growthDirection).toBe(2);
});

test('home data that an action overtook is asked for again, and the old never comes back', async () => {
  await GardenInfoRefreshService.refreshNow();
  const balances: number[] = [];
  dataCenter().garden.on('garden:updated', ({ resource }) => balances.push(resource.flowerCoin));
  const slow = () => new Promise<object>((resolve) => setTimeout(resolve, 100, ok(info)));
  const profile = { ...info.profile, flower_coins: 20 };
  garden.answers['profile/info'] = [slow, ok({ ...info, profile })];
  garden.answers['shop/purchase'] = ok({ new_balance: 20, purchased_count: 1 });
  const load = GardenInfoRefreshService.refreshNow();
  await pass(50);
  await ShopService.purchaseItem(101, 1);
  await pass(100);
  expect(await load).toBe(true);
  expect(balances).toEqual([20, 20]);
});

test('a flower that the butler took while older home data was on its way stays away', async () => {
  const homeWith = (seed_type: number) => ok({ ...info, lands: [{ id: 7, land_index: 1, seed_type }] });
  garden.answers['profile/info'] = [homeWith(1001), slowly(homeWith(1001)), homeWith(0)];
  await GardenInfoRefreshService.refreshNow();
  const load = GardenInfoRefreshService.refreshNow();
  await pass(50);
  const flowers: unknown[] = [];
  dataCenter().garden.on('garden:updated', ({ plots }) => flowers.push(plots[0]?.flowerId));
  ButlerService.init();
  const round = { round_id: 'a', lands: [{ land_id: 7, harvested: { count: 3 } }] };
  GFM.EventMgr.emit('WebSocketMessageTrans', { msg_type: 'QZ_GARDEN_BUTLER_HOSTED', ...round });
  await pass(500);
  expect([await load, flowers]).toEqual([true, [0]]);
});

test('a load that the game before has left behind does not hold up the next', async () => {
  garden.answers['profile/info'] = slowly(ok(info));
  void GardenService.home.refresh();
  garden.game.dispose();
  garden = startGarden({ 'profile/info': ok(info) });
  const isLoaded = vi.fn();
  void GardenService.home.refresh().then(isLoaded);
  await pass(1000);
  expect(isLoaded).toHaveBeenCalledWith(true);
});

test("a refused load shows the server's own words and leaves the garden as it was", async () => {
  await GardenInfoRefreshService.refreshNow();
  const { homeData } = dataCenter().garden;
  garden.answers['profile/info'] = [{ code: 5100, error: ' ', msg: 'later' }, { code: 5100 }];
  expect(await GardenInfoRefreshService.refreshNow()).toBe(false);
  expect(await GardenInfoRefreshService.refreshNow()).toBe(false);
  expect(garden.toasts).toEqual(['later', '获取花园信息失败']);
  expect(dataCenter().garden.homeData).toBe(homeData);
});
