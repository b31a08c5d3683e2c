/*
 * Puts ApiConfig through handshakes with a host that answers from within the test, and checks what
 * it makes of the answers. A test calls `told`, which installs the host, starts a program and
 * waits for `init`; then it reads the settings and the shared request headers. Passing `goesOn`
 * keeps the program, so settings and headers of the handshake before still count. Time moves only
 * when a test advances it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiConfig } from '#framework/bridge/ApiConfig';
import { captureConsole, hostSays, installHost } from '#framework/bridge/hostFixture';
import { GFM } from '#framework/core/GFM';

const apiServers = { test: 'https://test', production: 'https://live' };

beforeEach(() => {
  vi.useFakeTimers();
  captureConsole();
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

/** A handshake in which the host tells this, in a new program unless one goes on. */
async function told(info: unknown, goesOn = false): Promise<void> {
  // The host has to be there before `init`, which otherwise takes the developer's properties file
  // instead of asking.
  installHost(() => hostSays('GC_GetUserInfoBack', info));
  if (!goesOn) GFM.reset({ apiServers });
  await ApiConfig.init();
}

// Falsy values count as missing: `member_id: 0` gives way to `memberId`, and a rate of 0 becomes
// 1. The number 7 is no server, so the address falls back to the default one.
test.each([
  [
    { exchange_rate: '4.00', sex: '1' },
    { exchangeRate: 4, sex: 1 },
  ],
  [
    { exchange_rate: 0, sex: 2 },
    { exchangeRate: 1, sex: 0 },
  ],
  [
    { exchange_rate: 'x', currency_symbol: '' },
    { exchangeRate: 1, currencySymbol: '$' },
  ],
  [
    { uid: '', id: 'b', member_id: 0, memberId: 5, code_tag: 'varno-3.1' },
    { uid: 'b', memberId: '5', codetag: 'varno-3.1' },
  ],
  [{ base_url: '' }, { baseUrl: 'https://test' }],
  [{ base_url: 7 }, { baseUrl: 'https://test' }],
  [{ base_url: 'HTTPS://a/' }, { baseUrl: 'HTTPS://a' }],
  // A developer's page may pass requests on to the servers.
  [{ base_url: '/proxy/' }, { baseUrl: '/proxy' }],
])('reads %j', async (info, settings) => {
  await told(info);
  expect(ApiConfig).toMatchObject(settings);
});

// The code is looked up before the name, so " cn " wins over Egypt. A country on neither list gets
// "zh".
test.each([
  [{ country_code: ' cn ', country: 'Egypt' }, 'zh'],
  [{ countryISO: 'SA' }, 'ar'],
  [{ ip_area: 'SAUDI Arabia' }, 'ar'],
  [{ region: 'مصر' }, 'ar'],
  [{ country: 'France', country_code: 'FR' }, 'zh'],
  [{}, 'zh'],
])('speaks the language of %j', async (info, language) => {
  await told(info);
  expect(ApiConfig.resolveLanguageByCountry()).toBe(language);
});

// The order is enabled, threshold, interval, sample rate. Rates are clamped to 0 to 1, while a
// threshold of -5 falls back to 50.
test.each([
  [{}, [false, 50, 60_000, 0.05]],
  [{ jank_enabled: ' TRUE ', jank_threshold_ms: '80', jank_sample_rate: 3 }, [true, 80, 60_000, 1]],
  [
    { jank_enabled: 'yes', jank_threshold_ms: -5, jank_report_interval_ms: '', jank_sample_rate: -1 },
    [false, 50, 60_000, 0],
  ],
])('reads the jank settings %j', async (info, options) => {
  await told(info);
  expect(Object.values(ApiConfig.getJankMonitorOptions())).toEqual(options);
});

test('builds the addresses of requests and of the own picture', async () => {
  await told({ base_url: 'https://a/', bff_api_base: 'https://cash//', avatar: 'https://p?w=1' });
  const paths = ['x', '/cash_requests/y', 'https://other/z'];
  expect(paths.map((path) => ApiConfig.buildUrl(path))).toEqual([
    'https://a/x',
    'https://cash/cash_requests/y',
    paths[2],
  ]);
  // The clock stands still, so both sides see the same `Date.now()`. The address already has a
  // query, hence "&".
  expect(ApiConfig.getOwnerAvatarUrl('none')).toBe(`https://p?w=1&_t=${Date.now()}`);
  await told({ avatar: '-' });
  expect(ApiConfig.getOwnerAvatarUrl('none')).toBe('none');
});

test('a later handshake replaces the settings, and a missed one keeps the member and the server', async () => {
  await told({ base_url: 'https://a', access_token: 't1', nickname: 'Mia' });
  await told({ base_url: 'https://b', nickname: 'Mia' }, true);
  // An empty token is stored in the settings but never written to the headers, so the old header
  // stays.
  expect([ApiConfig.token, GFM.HttpUtil.headers.Authorization]).toEqual(['', 't1']);
  installHost();
  // Not awaited yet, since the silent host's timeout passes only once the timers are advanced.
  const missed = ApiConfig.init(200);
  await vi.advanceTimersByTimeAsync(200);
  expect([await missed, ApiConfig.baseUrl, ApiConfig.nickname]).toEqual([false, 'https://b', 'Mia']);
});

test('a later answer that is no record leaves the member who they are', async () => {
  await told({ nickname: 'Mia', sex: 1 });
  await told('busy', true);
  expect(ApiConfig).toMatchObject({ nickname: 'Mia', sex: 1 });
});

// Without a new token the old server stays along with the old header; with "t2" the default server
// may take over.
test.each([
  [{ nickname: 'Mia' }, 'https://a', 't1'],
  ['busy', 'https://a', 't1'],
  [{ access_token: 't2' }, 'https://test', 't2'],
])(
  'a later answer %j, which names no server, sends no old token to the default one',
  async (info, ...expected) => {
    await told({ base_url: 'https://a', access_token: 't1' });
    await told(info, true);
    expect([ApiConfig.baseUrl, GFM.HttpUtil.headers.Authorization]).toEqual(expected);
  },
);

test('a handshake of an ended program leaves the next one alone', async () => {
  installHost();
  GFM.reset({ apiServers });
  // Left pending on purpose: its 5000 ms run out only after the next program has had its answer.
  void ApiConfig.init();
  await told({ base_url: 'https://b' });
  await vi.runAllTimersAsync();
  expect(ApiConfig.baseUrl).toBe('https://b');
});

test('production servers serve where the host says so', async () => {
  // Has to be set before `told` starts the program.
  vi.stubGlobal('__nativeConfig__', { isTest: false });
  await told({});
  expect([GFM.TEST, ApiConfig.baseUrl]).toEqual([false, 'https://live']);
});
