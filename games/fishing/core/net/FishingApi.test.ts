import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { captureConsole, installHost } from '#framework/bridge/hostFixture';
import { GFM } from '#framework/core/GFM';
import type { Fields } from '#framework/core/helpers/record';
import { program } from '#framework/core/program';
import { FishingApi, type SnapshotOptions } from './FishingApi';

let requests: string[];
let answers: Fields[];
let toasts: string[];

beforeEach(() => {
  vi.useFakeTimers({ now: 0 });
  captureConsole();
  [requests, answers, toasts] = [[], [], []];
  GFM.reset({
    strictAnswers: true,
    fetch: async (address, init) => {
      requests.push(`${Date.now()} ${address.split('/').at(-1)} ${init?.body ?? ''}`.trim());
      return Response.json(answers.shift() ?? { code: 5 });
    },
  });
  program.showToast = (text) => toasts.push(text);
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

test.each<[string, string, () => Promise<unknown>]>([
  ['ready {"ready":true,"room_id":-1}', '准备失败', () => FishingApi.ready(true)],
  ['ready {"ready":false,"room_id":3}', '取消准备失败', () => FishingApi.ready(false, 3)],
  [
    'cast_gesture {"action":"start","room_id":3,"game_id":"g"}',
    '抛竿动画同步失败',
    () => FishingApi.castGesture(3, 'g'),
  ],
  ['cast {"bar_pos_bp":6544,"room_id":3}', '抛竿失败', () => FishingApi.cast(6543.6, 3, '')],
  ['reel_gesture {"action":"press","room_id":3}', '拉杆按压同步失败', () => FishingApi.reelGesture(3)],
  ['reel {"bar_pos_bp":0,"room_id":3,"game_id":"g"}', '拉杆失败', () => FishingApi.reel(0, 3, 'g')],
])('posts %s, and says %s when refused', async (request, toast, call) => {
  expect([await call(), requests, toasts]).toEqual([null, [`0 ${request}`], [toast]]);
});

test.each<[Fields | undefined, boolean, number, number]>([
  [{ room_id: '1001' }, true, 1001, 1001],
  [{ id: 7 }, false, 7, 7],
  [{ room_id: 0 }, true, 0, -1],
  [{ room_id: 'x' }, false, -1, -1],
  [undefined, true, 0, -1],
])('the host answers %j to a lookup (forced: %s)', async (data, force, result, cached) => {
  installHost();
  if (force) FishingApi.setRoomId(42);
  const lookup = FishingApi.resolveRoomIdFromNative(3000, force);
  if (data) GFM.EventMgr.emit('GC_GetRoomInfoBack', data);
  await vi.advanceTimersByTimeAsync(3000);
  expect([await lookup, FishingApi.getRoomId()]).toEqual([result, cached]);
});

test("a known room isn't asked for", async () => {
  const sent = installHost();
  FishingApi.setRoomId(42);
  FishingApi.setRoomId(Number.NaN);
  expect([await FishingApi.resolveRoomIdFromNative(), sent]).toEqual([42, []]);
});

const busy = { code: 6004 };
const room = { code: 0, data: { room_id: 8 } };

test.each<[string, Fields[], SnapshotOptions & { quiet?: boolean }, number[], number, string[]]>([
  ['ready at the third try', [busy, busy, room], {}, [0, 2000, 6000], 8, []],
  ['never ready', [busy, busy, busy, room], {}, [0, 2000, 6000], 3, []],
  ['not to be tried again', [busy, room], { retryCacheInternal: false }, [0], 3, []],
  ['given up meanwhile', [busy, busy, room], { shouldAbort: () => Date.now() > 2000 }, [0, 2000], 3, []],
  ['answered after it was given up', [room], { shouldAbort: () => requests.length > 0 }, [0], 3, []],
  ['refused', [{ code: 1, msg: 'no' }], {}, [0], 3, ['no']],
  ['refused without a word', [{ code: 1 }], {}, [0], 3, ['同步对局失败']],
  ['refused, quietly', [{ code: 1 }], { quiet: true }, [0], 3, []],
])('a room that is %s', async (_, planned, { quiet, ...options }, times, roomId, shown) => {
  answers = [...planned];
  const fetched = FishingApi.fetchSnapshot(3, quiet, options);
  await vi.advanceTimersByTimeAsync(30_000);
  expect(await fetched).toEqual(roomId === 8 ? room.data : null);
  expect(requests).toEqual(times.map((time) => `${time} room_state?room_id=3`));
  expect([FishingApi.getRoomId(), toasts]).toEqual([roomId, shown]);
});

test('without a room, no state is asked for', async () => {
  expect([await FishingApi.fetchSnapshot(), requests, toasts]).toEqual([null, [], []]);
});
