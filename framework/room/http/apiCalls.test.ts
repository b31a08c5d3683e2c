import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiUtil } from '#framework/bridge/ApiUtil';
import { captureConsole } from '#framework/bridge/hostFixture';
import { GFM } from '#framework/core/GFM';
import { listOf, toWireId } from '#framework/core/helpers/record';
import { program } from '#framework/core/program';
import { apiCalls } from './apiCalls';
import { RoomAPI } from './RoomAPI';
import { readVerdict, type VerdictRules } from './readVerdict';

/** The restaurant's callers get a verdict, the mine's the answer itself, and the pond's its data or a toast. */
const verdict = apiCalls(readVerdict);
const plain = apiCalls((answer) => answer);

const Api = {
  orders: verdict({
    send: 'query',
    path: '/orders',
    tag: 'list',
    fields: (familyId: string, memberId?: string) => ({ family_id: toWireId(familyId), member_id: memberId }),
    read: ({ ok, data, error }) => ({ ok, list: ok ? listOf(data, 'list') : [], error }),
  }),
  balance: plain({ send: 'query', path: '/balance' }),
  jump: plain({
    send: 'form',
    path: RoomAPI.MIC_JUMP,
    refusal: (roomId: number) => !(roomId > 0) && '房间无效',
    fields: (roomId: number, micNum: string) => ({ room_id: roomId, mic_num: micNum }),
  }),
  ready: plain({
    send: 'json',
    path: '/ready',
    fields: (ready: boolean, gameId?: string) => ({ ready, room_id: 7, game_id: gameId || undefined }),
    read: (answer, [ready]) => ApiUtil.wrap(Promise.resolve(answer), ready ? '准备失败' : '取消准备失败'),
  }),
};

let requests: string[];
let answer: unknown;
beforeEach(() => {
  captureConsole();
  requests = [];
  answer = { code: 0 };
  GFM.reset({
    strictAnswers: true,
    fetch: async (address, init) => {
      requests.push(`${init?.method} ${address} ${init?.body ?? ''}`.trim());
      return Response.json(answer);
    },
  });
});
afterEach(() => vi.restoreAllMocks());

test.each<[string, () => Promise<unknown>]>([
  ['GET /orders?family_id=12', () => Api.orders('0012')],
  [
    'GET /orders?family_id=9007199254740993&member_id=a%26b%3D1%23',
    () => Api.orders('9007199254740993', 'a&b=1#'),
  ],
  ['GET /balance', () => Api.balance()],
  ['POST /v1/room_intimate/mic_jump room_id=7&mic_num=2%26type%3D9', () => Api.jump(7, '2&type=9')],
  ['POST /ready {"ready":true,"room_id":7}', () => Api.ready(true, '')],
  ['POST /ready {"ready":false,"room_id":7,"game_id":"a&b"}', () => Api.ready(false, 'a&b')],
])('sends %s', async (request, call) => {
  await call();
  expect(requests).toEqual([request]);
});

test("a request that is refused or can't be made is a failure like any other", async () => {
  expect(await Api.jump(0, '2')).toEqual({ code: -1, error: '房间无效' });
  // Half of a surrogate pair can't be percent-encoded.
  expect(await Api.orders('1', '\ud800')).toEqual({ ok: false, list: [], error: 'URI malformed' });
  expect(requests).toEqual([]);
  answer = null;
  expect(await Api.balance()).toEqual({ code: -1 });
});

test('a row may show its own failure text', async () => {
  const toast = vi.spyOn(program, 'showToast');
  answer = { code: 9 };
  expect([await Api.ready(false), toast.mock.calls]).toEqual([null, [['取消准备失败']]]);
});

test.each<[unknown, Partial<VerdictRules>, object]>([
  [{ status: 0 }, {}, { ok: true, code: 0 }],
  [{ code: '' }, {}, { ok: true, code: 0 }],
  [{ code: 'x' }, {}, { ok: false, code: Number.NaN, error: 'panel fail code=NaN' }],
  [{ code: 'x' }, { success: 'lenient' }, { ok: true, code: Number.NaN }],
  ['no record', {}, { ok: false, code: -1, error: 'panel fail code=-1' }],
  [{ code: 5001, error: '', msg: 'busy', errmsg: 'b' }, {}, { ok: false, code: 5001, error: 'busy' }],
  [{ code: 1, data: { ok: true } }, {}, { ok: false, code: 1, error: 'panel fail code=1' }],
  [{ code: 1, data: { ok: true } }, { success: 'codeOrData' }, { ok: true, code: 1 }],
  [
    { code: 1, msg: 'm', data: { tips: ' t ' } },
    { tips: true },
    { ok: false, code: 1, error: 't', tips: 't' },
  ],
  [{ code: 1, msg: 'm', data: { tips: 't' } }, {}, { ok: false, code: 1, error: 'm' }],
])('the verdict on %j with %j', (reply, rules, expected) => {
  GFM.reset({ strictAnswers: false });
  expect(readVerdict(reply, { tag: 'panel', ...rules })).toEqual({ ...expected, data: expect.any(Object) });
});
