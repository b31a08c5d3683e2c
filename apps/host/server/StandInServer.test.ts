import { expect, onTestFinished, test, vi } from 'vitest';
import { developerFile } from '#apps/host/developerFile';
import { people } from './people';
import { joinRoutes } from './routes';
import { StandInServer } from './StandInServer';

const [player, friend] = people as [(typeof people)[0], (typeof people)[0]];
const PROFILE = 'GET /live/v1/qz_garden/profile/info';

/** Asks a route as a member would. */
const ask = (server: StandInServer, route: string, headers: Record<string, string> = {}) => {
  const [method = '', path = ''] = route.split(' ');
  const signedIn = { Authorization: server.signIn(player), MEMBERID: player.uid };
  return server.handle(method, path, { ...signedIn, ...headers });
};

test.each([
  ['a signed-in member', PROFILE, {}, 200],
  ['an unknown token', PROFILE, { Authorization: 'made up' }, 401],
  ["another member's id", PROFILE, { MEMBERID: friend.uid }, 401],
  ['an unknown path', 'GET /live/v1/qz_garden/nothing', {}, 404],
  ['the wrong method', PROFILE.replace('GET', 'POST'), {}, 404],
])('%s', (_, route, headers, status) => {
  expect(ask(new StandInServer(), route, headers).status).toBe(status);
});

test('a login with a wrong code is refused', () => {
  const login = (code: string) =>
    new StandInServer().handle(
      'POST',
      '/auth/v1/login',
      { 'Content-Type': 'application/json' },
      JSON.stringify({ id: player.uid, code }),
    ).json;
  expect(login(player.code).code).toBe(0);
  expect(login('').code).not.toBe(0);
});

test('a game without a host can sign in with what the developer file says', () => {
  const value = (name: string) =>
    new RegExp(`^qz.${name}=(.*)$`, 'm').exec(developerFile('http://here'))?.[1];
  const body = `id=${value('refresh.id')}&code=${value('refresh.code')}`;
  const { json } = new StandInServer().handle('POST', `${value('base_url')}/auth/v1/login`, {}, body);
  expect(json.code).toBe(0);
});

test('the games’ forms are read in all three encodings, without the extra line break', () => {
  const server = new StandInServer();
  const code = (type: string, body: string) =>
    server.handle('POST', '/auth/v1/login', { 'content-type': type }, body).json.code;
  const form = [
    '--gfmformdata\r\nContent-Disposition: form-data; name="id"\r\n\r\n',
    player.uid,
    '\r\n--gfmformdata\r\nContent-Disposition: form-data; name="code"\r\n\r\n',
    player.code,
    '\r\n\r\n--gfmformdata--',
  ].join('');
  expect(code('multipart/form-data; boundary=gfmformdata;charset=utf-8', form)).toBe(0);
  expect(code('application/x-www-form-urlencoded', `id=${player.uid}&code=${player.code}`)).toBe(0);
});

test('a planned refusal comes once, and nothing happens', () => {
  const server = new StandInServer();
  server.refuseNext(PROFILE, 5205, 'later');
  expect(ask(server, PROFILE).json).toMatchObject({ code: 5205, error: 'later' });
  expect(ask(server, PROFILE).json.code).toBe(0);
});

test('what a client does to an answer leaves the server as it was', () => {
  const server = new StandInServer();
  const seeds = () => (ask(server, PROFILE).json.data as { unlocked_seeds: number[] }).unlocked_seeds;
  seeds().push(1009);
  expect(seeds()).toEqual([1001]);
});

test("timers follow the test's clock, outlive an error, and end with the server", () => {
  vi.useFakeTimers();
  const logged = vi.spyOn(console, 'error').mockReturnValue();
  onTestFinished(() => {
    vi.useRealTimers();
    logged.mockRestore();
  });
  const server = new StandInServer();
  const start = server.now();
  const acted: string[] = [];
  const note = (name: string) => () => acted.push(`${name} ${server.now() - start}`);
  server.every(400, note('every'));
  server.after(500, note('after'));
  server.after(600, note('stopped'))();
  server.after(100, () => JSON.parse('{'));
  server.after(2000, note('too late'));
  vi.advanceTimersByTime(1000);
  server.close();
  server.after(1, note('closed'));
  vi.advanceTimersByTime(5000);
  expect(acted).toEqual(['every 400', 'after 500', 'every 800']);
  expect(logged).toHaveBeenCalledOnce();
});

test.each(['routes', 'openRoutes'])(
  'a name among the %s that another file has already is an error',
  (kind) => {
    const twice = { 'GET /shop': () => ({}) };
    expect(() => joinRoutes({ 'a.routes.ts': { routes: twice }, 'b.routes.ts': { [kind]: twice } })).toThrow(
      '"GET /shop" is a route in both a.routes.ts and b.routes.ts',
    );
  },
);
