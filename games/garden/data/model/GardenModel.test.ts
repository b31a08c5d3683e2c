/*
 * Checks how the garden model changes its home data and which events it sends. Most tests start
 * from `load`, make changes, then compare the new record and the events recorded by a replaced
 * `emit`. The last test puts the real `emit` back, because it needs listeners that run.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { GardenPlotStatus } from '#games/garden/data/records/GardenTypes';
import { createMockGardenHomeData } from '#games/garden/data/samples/GardenMockData';
import { GardenModel } from './GardenModel';
import { GardenTimeUtil } from './GardenTimeUtil';

let model: GardenModel;
let heard: [event: string, payload: unknown][];

beforeEach(() => {
  model = new GardenModel();
  heard = [];
  vi.spyOn(model, 'emit').mockImplementation((event, payload) => void heard.push([event, payload]));
});

/**
 * Empties the record as it reads it, so a second call gives just what came since.
 */
const events = () => heard.splice(0).map(([event]) => event);
/**
 * Sets the numbers that the tests count on: 90 experience of 100, and land id 7 on the plot at
 * place 7. The event of the load itself is wiped.
 */
const load = () => {
  const homeData = createMockGardenHomeData();
  homeData.level = { level: 1, currentExp: 90, currentLevelExp: 0, nextLevelExp: 100 };
  homeData.plots[7]!.cropId = '7';
  model.updateFromServer(homeData);
  heard.length = 0;
  return homeData;
};

test('before the first home load there is nothing to change, but the clock can be set', () => {
  vi.useFakeTimers({ now: 1_700_000_000_000 });
  model.updateFlowerCoin(5);
  model.updatePlotByIndex(0, { level: 2 });
  model.updateUserProfile('a', 'b');
  model.unlockSeed(1);
  model.applyExpGained(5);
  model.setServerNow(1_700_000_100);
  expect([model.homeData, events()]).toEqual([null, []]);
  expect(GardenTimeUtil.now()).toBe(1_700_000_100);
  // The clock is shared by the tests in here, so the offset of 100 seconds must not stay behind.
  GardenTimeUtil.setServerNowOffset(0);
  vi.useRealTimers();
});

test('a change leaves the old record as it was and shares the rest', () => {
  const old = load();
  const before = structuredClone(old);
  model.updatePlot(7, { status: GardenPlotStatus.Planted, flowerId: 1001 });
  model.updateFlowerCoin(5);
  model.updateUserProfile('', '阿柚');
  expect(old).toEqual(before);
  expect(model.homeData?.plots[7]).toMatchObject({ status: 'planted', flowerId: 1001, cropId: '7' });
  expect(model.homeData?.plots[6]).toBe(old.plots[6]);
  expect(model.homeData?.user).toEqual({ userId: 'mock-user', avatar: '', nickname: '阿柚' });
  // The plot's event stands alone, the balance brings a general update after its own, and the
  // profile sends just the general one.
  expect(events()).toEqual([
    'garden:plotUpdated',
    'garden:balanceUpdated',
    'garden:updated',
    'garden:updated',
  ]);
});

test('a plot is found by land id or place, and can lose fields', () => {
  load();
  model.updatePlot('7', { cropId: undefined });
  expect(model.homeData?.plots[7]?.cropId).toBeUndefined();
  model.updatePlot(7, { level: 1 });
  // The plot has no land id by now. The text 'undefined' must not match that gap, since the sought
  // id is turned into text but the plot's is not.
  model.updatePlot('undefined', { level: 1 });
  model.updatePlotByIndex(16, { level: 1 });
  expect(events()).toEqual(['garden:plotUpdated']);
});

test('a seed is unlocked once', () => {
  load();
  model.unlockSeed(1003);
  model.unlockSeed(1003);
  expect(model.homeData?.unlocked_seeds).toEqual([1003]);
  expect(events()).toEqual(['garden:seedUnlocked', 'garden:updated']);
});

// Expected are level, experience, start of the level and start of the next. 90 + 30 stops at 100;
// with just a new level given, 100 also becomes its start, and the next is put at 101 to stay
// above it.
test.each([
  [30, undefined, [1, 100, 0, 100]],
  [5, null, [1, 95, 0, 100]],
  [0, undefined, [1, 90, 0, 100]],
  [Number.NaN, undefined, [1, 90, 0, 100]],
  [30, { new_level: 2 }, [2, 100, 100, 101]],
  [30, { new_level: 2, exp: 120, current_level_exp: 100, next_level_exp: 250 }, [2, 120, 100, 250]],
])('%d experience with %j gives %j', (gained, levelUp, expected) => {
  load();
  model.applyExpGained(gained, levelUp);
  expect(Object.values(model.homeData?.level ?? {})).toEqual(expected);
});

test('after a listener changed the garden again, the news is of the newest', () => {
  vi.mocked(model.emit).mockRestore();
  load();
  const balances: unknown[] = [];
  // Setting 1 makes this listener set 2 before the first general update goes out. Both updates
  // then carry 2, as the model reads its home data only when it sends them.
  model.on('garden:balanceUpdated', (coins) => coins === 1 && model.updateFlowerCoin(2));
  model.on('garden:updated', (homeData) => balances.push(homeData.resource.flowerCoin));
  model.updateFlowerCoin(1);
  expect(balances).toEqual([2, 2]);
});
