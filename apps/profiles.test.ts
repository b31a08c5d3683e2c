/*
 * Runs the profile of each game against a pretended host on a fake clock. A test installs the
 * host, resets GFM with the profile and starts ApiConfig.init(), then looks at what was sent and
 * what later requests would carry. Tokens, keys and the uid here contain one marker word, and
 * after each test the captured console output must not contain it.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { profile as fishing } from '#apps/fishing/profile';
import { profile as garden } from '#apps/garden/profile';
import { profile as mining } from '#apps/mining/profile';
import { profile as restaurant } from '#apps/restaurant/profile';
import { ApiConfig } from '#framework/bridge/ApiConfig';
import { captureConsole, hostSays, installHost } from '#framework/bridge/hostFixture';
import { GFM } from '#framework/core/GFM';

const games = { garden, restaurant, mining, fishing };
const servers = { test: 'https://test', production: 'https://live' };
const user = {
  access_token: 'S3CR3T-token',
  uid: 'S3CR3T-uid',
  api_key: 'S3CR3T-key',
  member_id: 7,
  nickname: 'Mia',
  base_url: 'https://host//',
};

let written: () => string;

beforeEach(() => {
  vi.useFakeTimers();
  written = captureConsole();
});

afterEach(() => {
  expect(written()).not.toContain('S3CR3T');
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

describe.each(Object.entries(games))('the %s and its host', (_name, profile) => {
  // The first answer comes after 100 ms, the second after 200. Without arguments the host stays
  // silent.
  const answering = (...answers: unknown[]) => {
    const sent = installHost(({ type }) => {
      if (type !== 'PL_GetUserInfo') return;
      answers.forEach((answer, index) => {
        setTimeout(hostSays, 100 * (index + 1), 'GC_GetUserInfoBack', answer);
      });
    });
    GFM.reset({ ...profile, apiServers: servers });
    return sent;
  };
  /** The game's own view: the result, how long it took and what requests will carry. */
  const handshake = async () => {
    // Date.now() runs on the fake clock, so ms is exact. Init is started but not awaited until the
    // timers have run: awaited first, it would wait for a clock that nobody moves.
    const start = Date.now();
    const result = ApiConfig.init().then((answered) => ({ answered, ms: Date.now() - start }));
    await vi.runAllTimersAsync();
    return { ...(await result), server: ApiConfig.baseUrl, headers: GFM.HttpUtil.headers };
  };
  // MEMBERID carries the uid, while getUserData() gives member_id as its userId, the 7 turned into
  // text.
  const headers = { apikey: 'S3CR3T-key', Authorization: 'S3CR3T-token', MEMBERID: 'S3CR3T-uid' };

  test.each([
    ['a record', user],
    ['JSON text', JSON.stringify(user)],
  ])('take over the user info that comes as %s', async (_, answer) => {
    const sent = answering(answer);
    expect(await handshake()).toEqual({ answered: true, ms: 100, server: 'https://host', headers });
    expect(ApiConfig.getUserData()).toEqual({ userId: '7', nickname: 'Mia' });
    expect(sent).toEqual([{ type: 'PL_GetUserInfo', data: {} }]);
  });

  test('go on without an answer', async () => {
    answering();
    expect(await handshake()).toEqual({ answered: false, ms: 5000, server: 'https://test', headers: {} });
  });

  test('keep the first of two answers', async () => {
    // The second answer arrives at 200 ms, when init is already through. The handshake still runs
    // that timer before it reads the server and headers, so an overwrite would show.
    answering(user, { ...user, base_url: 'https://other', access_token: 'S3CR3T-2' });
    expect(await handshake()).toEqual({ answered: true, ms: 100, server: 'https://host', headers });
  });

  test('go on after a refusal', async () => {
    // Where a message needs data, an empty one doesn't count as an answer.
    const heard = profile.hostMessageNeeds === 'type';
    answering(null);
    expect(await handshake()).toMatchObject({
      answered: heard,
      ms: heard ? 100 : 5000,
      server: 'https://test',
    });
    answering('no user');
    expect(await handshake()).toEqual({ answered: true, ms: 100, server: 'https://test', headers: {} });
  });

  test('send forty refused requests again after one token refresh', async () => {
    // Request n is answered after 20 * (1 + n) ms. The first refusal comes at 20 and asks for a
    // token, which arrives at 320; land/16 is refused only at 340 and land/39 at 800. Those late
    // ones must go out again with the new token instead of asking for another.
    const fetch = vi.fn(async (address: string, init?: RequestInit) => {
      // A browser queues them, so the last refusals come long after the new token.
      await new Promise((resolve) => setTimeout(resolve, 20 * (1 + Number(address.split('/').at(-1)))));
      const token = new Headers(init?.headers).get('Authorization');
      if (token === 'S3CR3T-new') return Response.json({ code: 0, data: address });
      return Response.json({ token }, { status: 401 });
    });
    const sent = installHost(({ type }) => {
      // This answer needs no timer, so init can be awaited before the clock is run.
      if (type === 'PL_GetUserInfo') hostSays('GC_GetUserInfoBack', user);
      if (type === 'DaDuzaru_AuthRefresh')
        setTimeout(hostSays, 300, 'DaDuzaru_AuthRefreshBack', 'S3CR3T-new');
    });
    GFM.reset({ ...profile, fetch });
    await ApiConfig.init();
    const paths = Array.from({ length: 40 }, (_, index) => ApiConfig.buildUrl(`land/${index}`));
    const answers = Promise.all(paths.map((path) => GFM.HttpUtil.get(path)));
    await vi.runAllTimersAsync();
    expect(await answers).toEqual(paths.map((path) => ({ code: 0, data: path })));
    expect(sent.filter(({ type }) => type === 'DaDuzaru_AuthRefresh')).toHaveLength(1);
    // Forty refused and the same forty sent again.
    expect(fetch).toHaveBeenCalledTimes(80);
  });
});
