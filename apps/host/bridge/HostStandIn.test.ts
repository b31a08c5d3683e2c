import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { people } from '#apps/host/server/people';
import { offerStandIn } from '#apps/host/testing/offerStandIn';
import { ApiConfig } from '#framework/bridge/ApiConfig';
import { captureConsole } from '#framework/bridge/hostFixture';
import { GFM } from '#framework/core/GFM';
import { numberOf, recordOf } from '#framework/core/helpers/record';
import type { GamePage } from './offerHost';

const page = globalThis as unknown as GamePage;
let standIn: ReturnType<typeof offerStandIn>;
let heard: { type: string; data: Record<string, unknown> }[];

beforeEach(() => {
  vi.useFakeTimers();
  standIn = offerStandIn('garden');
  heard = [];
  page.nativeWebBridge = {
    onNativeMsg: (message) => heard.push(message as (typeof heard)[0]),
    sendGameEvent() {},
  };
});
afterEach(() => {
  standIn.end();
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/**
 * The 20 ms let an asynchronous reply finish but stay far below the 15,000 ms that a late answer
 * takes.
 */
const ask = async (type: string, data: unknown = {}, requestId?: string) => {
  page.GameEvent?.postMessage?.(JSON.stringify({ type, data, requestId }));
  await vi.advanceTimersByTimeAsync(20);
};

test('the real client signs in, and gets a new token when the old one is refused', async () => {
  captureConsole();
  // With the recorder from beforeEach still in place, the host's answers would end up in heard.
  Reflect.deleteProperty(page, 'nativeWebBridge');
  GFM.reset({ hostMessageNeeds: 'type' });
  // The promise is kept and awaited only after the clock has moved; awaiting it here would hang if
  // it depends on a faked timer. The level helper below does the same.
  const started = ApiConfig.init();
  await vi.advanceTimersByTimeAsync(20);
  expect(await started).toBe(true);
  expect(ApiConfig.nickname).toBe(standIn.player.nickname);

  const level = async () => {
    const answer = GFM.HttpUtil.get(ApiConfig.buildUrl('/live/v1/qz_garden/profile/info'));
    await vi.advanceTimersByTimeAsync(20);
    return numberOf(recordOf(recordOf(await answer, 'data'), 'profile'), 'level');
  };
  expect(await level()).toBe(1);
  standIn.server.expireTokens();
  expect(await level()).toBe(1);
  // The level alone would also be right if the old token still worked; this entry proves that the
  // game asked for a new one.
  expect(standIn.host.traffic.map(({ type }) => type)).toContain('DaDuzaru_AuthRefresh');
});

test('answers carry the request identifier, wherever the game put it', async () => {
  await ask('PL_GetUserInfo', {}, 'r1');
  await ask('PL_GetUserInfo', { requestId: 7 });
  // 'r1' was sent beside the data and 7 inside it; both come back inside the answer's data, and 7
  // stays a number.
  expect(heard.map((message) => message.data.requestId)).toEqual(['r1', 7]);
});

// The numbers are the answers heard after 20 ms and after 20,000 ms more. A late answer is due at
// 15,000 ms, so it counts 0 and then 1.
test.each([
  ['late', 0, 1],
  ['never', 0, 0],
  ['twice', 2, 2],
] as const)('an answer can come %s', async (manner, atOnce, inTheEnd) => {
  standIn.host.manners.PL_GetUserInfo = manner;
  await ask('PL_GetUserInfo');
  expect(heard).toHaveLength(atOnce);
  await vi.advanceTimersByTimeAsync(20_000);
  expect(heard).toHaveLength(inTheEnd);
});

test('the log hides tokens and marks what no one knows', async () => {
  await ask('PL_GetUserInfo');
  // The misspelt type finds no reply, so it adds one entry marked unknown and no answer: three
  // entries, not four.
  await ask('PL_GetUserInof');
  const { traffic } = standIn.host;
  expect(traffic.map(({ type, unknown }) => [type, Boolean(unknown)])).toEqual([
    ['PL_GetUserInfo', false],
    ['GC_GetUserInfoBack', false],
    ['PL_GetUserInof', true],
  ]);
  const text = JSON.stringify(traffic);
  // The nickname proves that the answer's data was logged, so the two checks below can't pass on
  // an empty log.
  expect(text).toContain(standIn.player.nickname);
  expect(text).not.toContain(heard[0]!.data.access_token);
  expect(text).not.toContain(standIn.player.uid);
});

test("the server's pushes reach the game of the member they are for", () => {
  standIn.server.push(people[1]!, { msgType: 'OTHERS' });
  standIn.server.push(standIn.player, { msgType: 'MINE' });
  expect(heard).toEqual([{ type: 'WebSocketMessageTrans', data: { msgType: 'MINE' } }]);
});
