import { readFileSync } from 'node:fs';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiConfig } from '#framework/bridge/ApiConfig';
import { captureConsole } from '#framework/bridge/hostFixture';
import { LocalDevConfig } from '#framework/bridge/LocalDevConfig';
import { MockAuthRefresh } from '#framework/bridge/MockAuthRefresh';
import { GFM } from '#framework/core/GFM';

beforeEach(() => {
  captureConsole();
});

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/** A program whose page serves these files. */
function serve(files: Record<string, string>) {
  const fetch = vi.fn(async (address: string) => {
    const text = files[address];
    return new Response(text ?? 'none', { status: text === undefined ? 404 : 200 });
  });
  GFM.reset({ fetch, apiServers: { test: 'https://test', production: '' } });
  return fetch;
}

test('reads the file as properties', () => {
  const lines = ['# a=1', '!b=1', '//c=1', '=d', 'e', ' f = x=y ', 'g: h=i', 'j=https://k', 'f=', 'l=1\r'];
  expect(Object.fromEntries(LocalDevConfig.parseProperties(lines.join('\n')))).toEqual({
    f: '',
    g: 'h=i',
    j: 'https://k',
    l: '1',
  });
});

test('stands in for the host', async () => {
  serve({
    'local/local.properties.txt': 'qz.auth=t\nqz.id=u\nqz.member_id=7\nqz.base_url=https://dev/\nqz.sex=1',
  });
  expect(await ApiConfig.init()).toBe(true);
  expect(ApiConfig).toMatchObject({ baseUrl: 'https://dev', memberId: '7', nickname: 'dev-user', sex: 1 });
  expect(GFM.HttpUtil.headers).toEqual({ Authorization: 't', MEMBERID: 'u' });
});

test('a run without a host never falls back to the production servers', async () => {
  const apiServers = { test: 'https://test', production: 'https://live' };
  GFM.reset({ apiServers, WEB_USE_TEST: false, fetch: async () => new Response('qz.base_url=') });
  await ApiConfig.init();
  expect(ApiConfig.baseUrl).toBe('https://test');
});

test("the file wins over a caller's values, and those over the defaults", async () => {
  serve({ 'local/local.properties.txt': 'qz.uid=u\nqz.channel=file\nqz.join.n_type=2\nqz.api_key=' });
  await LocalDevConfig.load();
  expect(LocalDevConfig.getRefreshConfig({ id: 'given', channel: 'given', apiKey: 'given' })).toMatchObject({
    id: 'given',
    channel: 'file',
    apiKey: 'given',
  });
  expect(LocalDevConfig.getJoinRoomConfig({ nType: 9, roomId: 9, ensureJoin: true })).toMatchObject({
    nType: 2,
    roomId: 9,
    roomType: 30001,
    ensureJoin: true,
  });
});

test('looks in both places once, and again when told', async () => {
  const files: Record<string, string> = {
    'local/local.properties.txt': '<!doctype html><meta charset="utf-8">',
  };
  const fetch = serve(files);
  await Promise.all([LocalDevConfig.load(), LocalDevConfig.load()]);
  expect(fetch).toHaveBeenCalledTimes(2);
  expect(LocalDevConfig.hasProperties()).toBe(false);
  expect(LocalDevConfig.getRoomId()).toBe(-1);
  expect(LocalDevConfig.getRefreshConfig().loginUrl).toBe('https://test/auth/v1/login');
  expect(LocalDevConfig.getJoinRoomConfig()).toEqual({
    roomId: 1187,
    nType: 1,
    roomType: 30001,
    comeFrom: 'msg_page',
    ensureJoin: false,
  });
  files['/local/local.properties.txt'] = 'qz.room_id=12\nqz.join.ensure_join=true';
  await LocalDevConfig.load();
  expect(LocalDevConfig.getRoomId()).toBe(-1);
  await LocalDevConfig.load(true);
  expect(LocalDevConfig.getJoinRoomConfig()).toMatchObject({ roomId: 12, ensureJoin: true });
});

test('the game starts without the file although nothing answers', async () => {
  vi.useFakeTimers();
  GFM.reset({ fetch: () => new Promise(() => {}) });
  const started = ApiConfig.init();
  await vi.advanceTimersByTimeAsync(2000);
  expect(await started).toBe(true);
  expect(ApiConfig).toMatchObject({ token: '', nickname: 'dev-user', exchangeRate: 1, currencySymbol: '$' });
});

test('the template holds no account', () => {
  const template = LocalDevConfig.parseProperties(
    readFileSync('local/local.properties.template.txt', 'utf8'),
  );
  const accountKeys = ['member_id', 'uid', 'auth', 'api_key', 'refresh.code', 'refresh.id'];
  expect(accountKeys.map((key) => template.get(`qz.${key}`))).toEqual(accountKeys.map(() => ''));
});

test.each([
  ['answer', { access_token: 'a', data: { token: 'b' } }, 'a'],
  ['data', { access_token: 'a', data: { token: 'b' } }, 'b'],
  ['data', { code: 0, auth: 'a', data: null }, 'a'],
  ['answer', { code: 0 }, ''],
] as const)('finds the new token, first in the %s, in %j', (loginTokenFirst, answer, token) => {
  GFM.reset({ loginTokenFirst });
  expect(MockAuthRefresh.extractAuthToken(answer)).toBe(token);
});

test.each([
  ['a refusal', new Response('no', { status: 401 }), 'login failed, status= 401'],
  ['no JSON', new Response('token=S3CR3T'), 'login parse failed: SyntaxError'],
])('a login that ends in %s gives no token', async (_, reply, complaint) => {
  const written = captureConsole();
  GFM.reset({ fetch: async (address) => (address.includes('login') ? reply : Response.error()) });
  expect(await MockAuthRefresh.refresh(null, 8000)).toBe('');
  expect(written()).toContain(complaint);
  expect(written()).not.toContain('S3CR3T');
});
