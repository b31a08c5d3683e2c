import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { captureConsole, hostSays, installHost } from '#framework/bridge/hostFixture';
import { hostRequest, newRequestId } from '#framework/bridge/hostRequest';
import { GFM } from '#framework/core/GFM';

beforeEach(() => {
  vi.useFakeTimers({ now: 1000 });
  captureConsole();
  GFM.reset();
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

const join = {
  event: 'qz_join_room',
  data: { fetchServer: true },
  answer: 'qz_join_room_back',
  timeoutMs: 500,
} as const;

test('two requests at a time each get their own answer', async () => {
  const sent = installHost();
  const requests = ['mining_join', 'mining_join'].map((prefix) =>
    hostRequest({ ...join, requestId: newRequestId(prefix) }),
  );
  expect(sent.map(({ requestId }) => requestId)).toEqual(['mining_join_1000_1', 'mining_join_1000_2']);
  hostSays(join.answer, { code: 9 });
  hostSays(join.answer, { request_id: 'mining_join_1000_2', code: 2 });
  hostSays(join.answer, { requestId: 'mining_join_1000_1', code: 1 });
  expect(await Promise.all(requests)).toMatchObject([{ code: 1 }, { code: 2 }]);

  const readId = vi.fn();
  GFM.EventMgr.emit(join.answer, Object.defineProperty({}, 'requestId', { get: readId }));
  expect(readId, 'nobody listens any more').not.toHaveBeenCalled();
});

test.each([
  [true, { code: 9 }],
  [false, undefined],
])('with acceptsUnmarked %j an answer without an identifier gives %j', async (acceptsUnmarked, expected) => {
  installHost(() => {
    hostSays(join.answer, { requestId: 'another' });
    hostSays(join.answer, { code: 9 });
  });
  const answer = hostRequest({ ...join, requestId: 'mine', acceptsUnmarked });
  await vi.advanceTimersByTimeAsync(500);
  expect(await answer).toEqual(expected);
});

test('an answer that is still text goes to the request that it names, and what is no record to none', async () => {
  installHost();
  const requests = ['a', 'b'].map((requestId) => hostRequest({ ...join, requestId, acceptsUnmarked: true }));
  for (const garbled of ['{"requestId":"a', 'busy', 7, [{ code: 9 }]]) hostSays(join.answer, garbled);
  for (const requestId of ['b', 'a']) hostSays(join.answer, JSON.stringify(JSON.stringify({ requestId })));
  expect(await Promise.all(requests)).toEqual([{ requestId: 'a' }, { requestId: 'b' }]);
});
