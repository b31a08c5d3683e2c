import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { GFM } from '#framework/core/GFM';
import { slowly } from '#framework/core/gameFixture';
import { GardenTimeUtil } from '#games/garden/data/model/GardenTimeUtil';
import { createMockGardenHomeData } from '#games/garden/data/samples/GardenMockData';
import { type GardenFixture, ok, startGarden } from '#games/garden/data/samples/gardenFixture';
import { GardenInfoRefreshService } from '#games/garden/data/services/GardenInfoRefreshService';
import { dataCenter } from '#games/garden/models';
import { GardenScene } from '#games/garden/scene/GardenScene';
import { ButlerDataMapper } from './ButlerDataMapper';
import { ButlerService } from './ButlerService';
import type { ButlerHostedLand } from './ButlerTypes';

const BATCH = 'land/butler_batch_harvest';
const PENDING = { flowers: [{ count: 3 }] };
const HOSTING = { unlocked: true, entry_status: 3, hosting: true, quota_remain: 5, pending_summary: PENDING };

let garden: GardenFixture;
/** The lands of each round whose playing has begun; each takes a second. */
let played: number[][];

const butler = () => dataCenter().butler;
const hold = (info: object) => butler().updateFromServer(ButlerDataMapper.toInfo(info));
const push = (record: object) => GFM.EventMgr.emit('WebSocketMessageTrans', record);
const harvestOf = (land_id: number) => ({ land_id, harvested: { count: 3 } });
const pushRound = (round_id: string, ...lands: number[]) =>
  push({ msg_type: 'QZ_GARDEN_BUTLER_HOSTED', round_id, lands: lands.map(harvestOf) });

beforeEach(() => {
  garden = startGarden();
  played = [];
  vi.spyOn(GardenInfoRefreshService, 'requestRefresh').mockResolvedValue(true);
  GardenScene.instance = {
    node: garden.game.root,
    isVisitorMode: () => false,
    playButlerHostedRound(lands: ButlerHostedLand[]) {
      played.push(lands.map(({ landId }) => landId));
      return new Promise((resolve) => setTimeout(resolve, 1000));
    },
  } as unknown as GardenScene;
  hold(HOSTING);
  ButlerService.init();
});
afterEach(() => {
  GardenScene.instance = null;
});

test.each([
  [
    { client_merge_window_ms: 49, client_realtime_harvest_enabled: 0 },
    { clientMergeWindowMs: 300, clientRealtimeHarvestEnabled: true },
  ],
  [
    { client_merge_window_ms: '800', client_realtime_harvest_enabled: false },
    { clientMergeWindowMs: 800, clientRealtimeHarvestEnabled: false },
  ],
  [
    { level_list: [{ level: 3 }, null, { level: 1 }] },
    { info: { levelList: [{ level: 0 }, { level: 1 }, { level: 3 }] } },
  ],
  [{ pending_summary: { host_times: 2, flowers: [{ count: 0 }] } }, { pending: null }],
  [{ ...HOSTING, entry_status: 1 }, { entryStatus: 'locked' }],
  [HOSTING, { entryStatus: 'hosting', popupState: 'normal' }],
  [{ ...HOSTING, hosting_confirmed_today: true, quota_remain: 0 }, { popupState: 'hosting' }],
])('the info %j gives %j', (info, state) => {
  hold(info);
  expect(butler()).toMatchObject(state);
});

test('pushed rounds play one after the other, and a repeated one only after 32 others', async () => {
  for (const [id, land] of [
    ['a', 1],
    ['a', 1],
    ['', 2],
    ['', 2],
    ['b', 0],
  ] as const)
    pushRound(id, land);
  expect(played).toEqual([[1]]);
  await garden.game.play(4);
  expect(played).toEqual([[1], [2], [2]]);
  for (let i = 0; i < 31; i++) pushRound(`other${i}`);
  pushRound('a', 1);
  expect(played).toHaveLength(4);
});

test('a land is his until its round is over, however many there are', async () => {
  const his = () => [1, 2, 3].filter((land) => ButlerService.isLandInRound(land));
  garden.answers[BATCH] = ok({ items: [harvestOf(3)] });
  pushRound('a', 1);
  pushRound('b', 2);
  await garden.game.play(0.5);
  void ButlerService.batchHarvest([3]).then((result) => ButlerService.applyBatchHarvestResult(result));
  await garden.game.play(0.2);
  expect(his()).toEqual([1, 2, 3]);
  await garden.game.play(0.5);
  expect(his()).toEqual([2, 3]);
  await garden.game.play(2);
  expect(his()).toEqual([]);
});

test('pushed rounds wait for each other also while a batch is played beside them', async () => {
  garden.answers[BATCH] = ok({ items: [harvestOf(9)] });
  for (const land of [1, 2, 3]) pushRound(`round${land}`, land);
  await garden.game.play(0.5);
  void ButlerService.batchHarvest([9]).then((result) => ButlerService.applyBatchHarvestResult(result));
  await garden.game.play(1.3);
  expect(played).toEqual([[1], [9], [2]]);
  await garden.game.play(2);
  expect(played).toEqual([[1], [9], [2], [3]]);
});

test.each([
  ['a newer flower stays', 5, 2002],
  ['else it takes effect', 500, 1001],
])('a round whose flower is ripe by now comes late: %s', (_, seconds, flowerId) => {
  const now = GardenTimeUtil.now();
  const { garden: model } = dataCenter();
  model.updateFromServer(createMockGardenHomeData());
  model.updatePlotByIndex(0, { cropId: '1', flowerId: 2002, plantedAt: now - seconds });
  GardenScene.instance = null;
  const planted = { flower_id: 1001, mature_at: now - 60 };
  push({ msg_type: 'QZ_GARDEN_BUTLER_HOSTED', round_id: 'a', lands: [{ land_id: 1, planted }] });
  expect(model.homeData?.plots[0]?.flowerId).toBe(flowerId);
});

test("for fifteen seconds a push doesn't play the lands of this client's own batch", async () => {
  garden.answers[BATCH] = ok({ items: [harvestOf(1)] });
  await ButlerService.batchHarvest([1]);
  await garden.game.play(10);
  pushRound('a', 1, 2);
  await garden.game.play(6);
  pushRound('b', 1);
  expect(played).toEqual([[2], [1]]);
});

test.each([
  [ok({}), { hosting: true, quotaRemain: 5 }, {}],
  [ok({ quota_remain: null }), { hosting: false, quotaRemain: 0 }, {}],
  [ok({ quota_remain: '' }), { hosting: false, quotaRemain: 0 }, {}],
  [ok({ quota_remain: [] }), { hosting: true, quotaRemain: 5 }, {}],
  [
    ok({ items: [{ code: 5702 }] }),
    { hosting: false, quotaRemain: 0 },
    { quotaExhausted: true, failedLandIds: [] },
  ],
  [{ code: 5702 }, { hosting: false, quotaRemain: 0 }, { quotaExhausted: true, code: 5702 }],
  [
    ok({
      items: [
        { land_id: 7, error_msg: { code: 5106 } },
        { land_id: 8, error_msg: { code: null }, code: 5107 },
      ],
    }),
    { hosting: true },
    { lands: [], failedLandIds: [7, 8], notMatureLandIds: [7] },
  ],
])('a batch answered %j leaves the butler %j, without a toast', async (answer, state, result) => {
  garden.answers[BATCH] = answer;
  expect(await ButlerService.batchHarvest([7, 8])).toMatchObject(result);
  expect(butler()).toMatchObject(state);
  expect(garden.toasts).toEqual([]);
});

test.each([
  ['start', 'butler/start', 5703, { popupState: 'hosting' }, []],
  ['start', 'butler/start', 5702, { popupState: 'normal' }, ['今日次数已用完']],
  ['stop', 'butler/stop', 5704, { hosting: false }, []],
  ['stop', 'butler/stop', 5000, { hosting: false }, ['停止托管失败']],
  ['loadPending', 'butler/pending', 5705, { pending: null, quotaRemain: 5 }, []],
  ['loadInfo', 'butler/info', 5000, { entryStatus: 'hidden' }, ['管家信息加载失败']],
] as const)('%s (%s) refused with %i leaves the butler %j', async (request, path, code, state, toasts) => {
  garden.answers[path] = { code };
  await ButlerService[request]();
  expect(butler()).toMatchObject(state);
  expect(garden.toasts).toEqual(toasts);
});

const RESTING = { entry_status: 2, hosting: false };
const USED = { quota_remain: 4 };
const CLAIMED = { pending_summary: null };
type Load = 'loadInfo' | 'loadPending';

test.each<[string, Load, () => unknown, older: object, newer: object, shown: object]>([
  ['start', 'loadInfo', () => ButlerService.start(), RESTING, {}, { hosting: true }],
  ['stop', 'loadInfo', () => ButlerService.stop(), {}, RESTING, { hosting: false }],
  ['claim', 'loadInfo', () => ButlerService.confirmPending(), {}, CLAIMED, { pending: null }],
  ['claim', 'loadPending', () => ButlerService.confirmPending(), {}, CLAIMED, { pending: null }],
  ['batch', 'loadInfo', () => ButlerService.batchHarvest([1]), {}, USED, { quotaRemain: 4 }],
  ['push', 'loadInfo', () => pushRound('a'), {}, USED, { quotaRemain: 4 }],
  ['later load', 'loadInfo', () => void ButlerService.loadInfo(), {}, USED, { quotaRemain: 4 }],
])('after a %s, an older answer to %s never shows', async (_, load, act, older, newer, shown) => {
  const answers = [slowly(ok({ ...HOSTING, ...older })), ok({ ...HOSTING, ...newer })];
  Object.assign(garden.answers, {
    'butler/info': answers,
    'butler/pending': answers,
    'butler/start': ok({}),
    'butler/stop': ok({}),
    'pending/confirm': ok({}),
    [BATCH]: ok(USED),
  });
  hold({ ...HOSTING, ...older });
  const loading = ButlerService[load]();
  await act();
  const states: unknown[] = [];
  butler().on('butler:updated', (info) => states.push(info));
  await garden.game.play(0.5);
  await loading;
  expect(states).toEqual([expect.objectContaining(shown)]);
});

test.each([
  ['batch', () => ButlerService.batchHarvest([1])],
  ['push', () => setTimeout(() => push({ msg_type: 'QZ_GARDEN_BUTLER_HOSTED', hosting: true }), 300)],
])('a %s that is older than a stop has the info asked for', async (_, report) => {
  garden.answers[BATCH] = slowly(ok({ hosting: true }));
  garden.answers['butler/info'] = ok({ ...HOSTING, hosting: false });
  void report();
  await ButlerService.stop();
  await garden.game.play(0.5);
  expect(butler()).toMatchObject({ hosting: false, quotaRemain: 5 });
});

test.each([
  ['claim', () => ButlerService.confirmPending(), CLAIMED, { pending: null, quotaRemain: 5 }],
  ['harvest', () => ButlerService.batchHarvest([1]), USED, { quotaRemain: 4 }],
])('a push that is older than a %s has the info asked for', async (_, act, newer, shown) => {
  Object.assign(garden.answers, {
    'butler/info': ok({ ...HOSTING, ...newer }),
    'pending/confirm': ok({}),
    [BATCH]: ok({ pending_summary: PENDING, ...newer }),
  });
  await act();
  push({ msg_type: 'QZ_GARDEN_BUTLER_HOSTED', ...HOSTING });
  await garden.game.play(0.5);
  expect(butler()).toMatchObject(shown);
});

test('what he stores while the owner is away is taken from his report, without a request', () => {
  hold({ ...HOSTING, ...CLAIMED });
  push({ msg_type: 'QZ_GARDEN_BUTLER_HOSTED', ...HOSTING, ...USED });
  expect(butler()).toMatchObject({ pending: {}, quotaRemain: 4 });
  expect(garden.asked).toEqual([]);
});

test('a claim keeps its id until it succeeds, and after a retry he is asked what else there is', async () => {
  garden.answers['pending/confirm'] = [{ code: 5706 }, ok({}), ok({})];
  for (let claim = 0; claim < 3; claim++) {
    await Promise.all([ButlerService.confirmPending(), ButlerService.confirmPending()]);
    await garden.game.play(0.1);
  }
  const [first, retry, info, next, ...more] = garden.asked.map(({ path, sent }) =>
    path === 'pending/confirm' ? sent : path,
  );
  expect([retry, info, more]).toEqual([first, expect.stringMatching(/butler\/info$/), []]);
  expect(next).not.toEqual(first);
});

test.each([
  [{ msgType: 'MemberFollow', follow_type: '3' }, false, 1],
  [{ msgType: 'MemberFollow', follow_type: 2 }, false, 0],
  [{ msgType: 'ROOM_RELATION_BIND' }, false, 1],
  [{ msgType: 'ROOM_RELATION_BIND' }, true, 0],
])('the push %j, twice, with unlocked %s loads the info %i times', async (record, unlocked, times) => {
  hold({ unlocked });
  push(record);
  push(record);
  await garden.game.play(0.1);
  expect(garden.asked).toHaveLength(times);
});

test('a playmate who agrees while the first info loads is announced', async () => {
  butler().updateFromServer(null);
  garden.answers['butler/info'] = [slowly(ok({ unlocked: false })), ok({ unlocked: true })];
  void ButlerService.loadInfo();
  push({ msgType: 'PAID_BUILD_RELATION_APPLYING', is_friend: true, data: { nickname: '小米' } });
  await garden.game.play(1);
  expect(garden.opened.map(([, tip]) => tip)).toEqual([{ nickname: '小米', avatarUrl: '' }]);
});
