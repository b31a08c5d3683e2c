/*
 * Boots games against a host and a server made for tests, and checks what they tell the host on
 * the way. boot runs a profile and keeps the result in booted for afterEach to end; told lists the
 * message types the host has got, and game.play lets game time pass. The console is captured
 * before each boot, so that tests can look for errors and for credentials in it. The first group
 * runs for four games with a bare Launcher scene, the later tests look at single games.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { profile as fishing } from '#apps/fishing/profile';
import { EntryScene } from '#apps/garden/EntryScene';
import { profile as garden } from '#apps/garden/profile';
import { type BootedGame, type BootOptions, bootGame } from '#apps/host/testing/bootGame';
import { Launcher } from '#apps/host/testing/Launcher';
import { profile as mining } from '#apps/mining/profile';
import { profile as restaurant } from '#apps/restaurant/profile';
import { Node } from '#engine/scene/Node';
import { ApiConfig } from '#framework/bridge/ApiConfig';
import { ApiUtil } from '#framework/bridge/ApiUtil';
import { captureConsole } from '#framework/bridge/hostFixture';
import { App } from '#framework/core/App';
import type { GameProfile } from '#framework/core/GameProfile';
import { GFM } from '#framework/core/GFM';
import { JankMonitor } from '#framework/core/quality/JankMonitor';
import { BasePopup } from '#framework/ui/BasePopup';

/**
 * Puts one small scene in place of the game's first scene and all its prefabs, so that the start
 * is tested without the game's own content. The rest of the profile stays as it is.
 */
const withLauncher = (profile: Partial<GameProfile>): Partial<GameProfile> => ({
  ...profile,
  firstScene: 'Launcher',
  prefabs: { 'scene/Launcher': { name: 'Launcher', with: [Launcher] } },
});

let booted: BootedGame;
const boot = async (profile: Partial<GameProfile>, before?: BootOptions['before']) => {
  // The profile is spread last, so its own apiServers would win over these.
  booted = await bootGame({ apiServers: { test: 'https://own', production: '' }, ...profile }, { before });
  return booted;
};
let written: () => string;
beforeEach(() => {
  written = captureConsole();
});
afterEach(() => {
  booted.end();
  vi.restoreAllMocks();
});

/**
 * What a host gets from a good start, in this order. Tests cut off START.length messages to see
 * what came after it.
 */
const START = ['PL_Loading', 'PL_GetUserInfo', 'PL_Loaded', 'PL_Prepare', 'PL_Gaming', 'PL_Launch'];

describe.each(
  Object.entries({
    garden: withLauncher(garden),
    restaurant: withLauncher(restaurant),
    mining: withLauncher(mining),
    fishing: withLauncher(fishing),
  }),
)('the %s', (_, profile) => {
  // The numbers are the whole seconds of game time until the launch. Without an answer the game
  // waits 5 seconds and then starts with its own server. A second answer must not start it again,
  // and a late one must not change the server of a running game.
  test.each([
    ['answers', undefined, 0, 'http://stand-in'],
    ['answers twice', 'twice', 0, 'http://stand-in'],
    ['answers too late', 'late', 5, 'https://own'],
    ['stays silent', 'never', 5, 'https://own'],
  ] as const)('starts with a host that %s', async (_how, manner, takes, server) => {
    const { told, game } = await boot(profile, ({ host }) => {
      host.manners.PL_GetUserInfo = manner;
    });
    expect(told()).toEqual(START);
    expect(Math.floor(game.time)).toBe(takes);
    // Leaves 20 more seconds in which a further answer could do harm.
    await game.play(20);
    expect([told(), ApiConfig.baseUrl]).toEqual([START, server]);
  });

  // A refused login leaves the token empty but does not hold up the launch.
  test("starts with a host that can't sign the member in", async () => {
    const { told } = await boot(profile, ({ server }) => server.refuseNext('POST /auth/v1/login', 1001));
    expect([told(), ApiConfig.token]).toEqual([START, '']);
  });

  test('sends forty refused requests again after one token refresh, and logs no credential', async () => {
    const { told, server, game, player } = await boot(profile);
    const { apikey, Authorization: oldToken } = GFM.HttpUtil.headers;
    const join = () => ApiUtil.wrap(GFM.HttpUtil.post(ApiConfig.buildUrl('/v1/room_intimate/join_room'), {}));
    server.expireTokens();
    // All forty requests go out together with the expired token. They have to share one refresh,
    // which is why a single DaDuzaru_AuthRefresh may follow the start.
    const rooms = Promise.all(Array.from({ length: 40 }, join));
    await game.play(1);
    expect(await rooms).toMatchObject(Array(40).fill({ room_id: 1187 }));
    expect(told().slice(START.length)).toEqual(['DaDuzaru_AuthRefresh']);

    // The refusal quotes the uid and the old token, so that logging it as it stands would give
    // them away. wrap turns the refusal into null.
    server.refuseNext('POST /v1/room_intimate/join_room', 7, 'Not now', { uid: player.uid, token: oldToken });
    expect(await join()).toBeNull();
    // Makes sure that the login, the refresh and the api error were all logged; otherwise an empty
    // log would pass the check for secrets.
    expect(written()).toMatch(/GC_GetUserInfoBack.*DaDuzaru_AuthRefreshBack.*api error/s);
    for (const secret of [apikey, oldToken, GFM.HttpUtil.headers.Authorization, player.uid])
      expect(written()).not.toContain(secret);
  });
});

test.each(['never', 'late', 'twice'] as const)(
  'the whole garden launches and goes on when all answers of its host come %s',
  async (manner) => {
    const { host, game, player } = await boot(garden, ({ host }) => {
      // Here it is not just the user info: each type that the host answers gets the same manner.
      for (const type of host.answered) host.manners[type] = manner;
    });
    await game.play(30);
    const states = host.traffic.filter(({ channel }) => channel === 'GameState').map(({ type }) => type);
    // PL_GetUserInfo is left out because it does not travel on the GameState channel.
    expect(states).toEqual(START.filter((type) => type !== 'PL_GetUserInfo'));
    expect(game.scene?.name).toBe('DaDuzaru');
    expect(written()).not.toMatch(/\[Engine\]|onNativeMsg error/);
    const { access_token } = await host.userInfo();
    for (const secret of [access_token, player.uid]) expect(written()).not.toContain(secret);
  },
);

test('a second boot component removes itself and leaves the first one at work', async () => {
  const { game, host, told } = await boot(withLauncher(restaurant));
  const first = App.instance;
  const node = game.root.addChild(new Node('Second'));
  node.addComponent(App);
  // The first component has to be listening still. A single PL_GetUserInfo in reply shows that the
  // second one does not answer as well.
  host.tell({ type: 'GC_Event', data: { event: 'LoginSuccess' } });
  expect([App.instance === first, node.getComponent(App), node.isValid]).toEqual([true, null, true]);
  expect(told().slice(START.length)).toEqual(['PL_GetUserInfo']);
});

test('the garden starts although its jank monitor does not', async () => {
  // The spy sits on the prototype, where the call to init finds it. The error must end up in the
  // log and not stop the start.
  vi.spyOn(Object.getPrototypeOf(JankMonitor), 'init').mockImplementation(() => {
    throw new Error('no clock');
  });
  expect((await boot(garden)).told()).toContain('PL_Launch');
  expect(written()).toContain('[App] JankMonitor init failed:');
});

test('a garden that is launched in another scene says so and does nothing else', async () => {
  const prefabs = { 'scene/Attic': { name: 'Attic', with: [EntryScene] } };
  const { host } = await boot({ ...garden, firstScene: 'Attic', prefabs });
  // toMatchObject compares the length of arrays too, so this error is the only message: not even
  // PL_Loading was sent.
  expect(host.traffic).toMatchObject([
    { type: 'PL_Loaderror', data: { error: 'unexpected launch scene: Attic' } },
  ]);
});

test('the first scene gives way to the next, and the program stays', async () => {
  const { game } = await boot(garden);
  const { sceneManager, timerManager } = App.instance;
  expect([sceneManager.currentScene, game.scene?.name]).toEqual(['DaDuzaru', 'DaDuzaru']);
  const ticks = vi.fn();
  timerManager.setInterval(ticks, 1);
  // Both loads are asked for in the same moment. The first is carried out and the second is
  // rejected, which allSettled reports without throwing.
  const [first, second] = await Promise.allSettled(
    ['DaDuzaru', 'Entry'].map((name) => sceneManager.loadScene(name)),
  );
  await game.play(3.1);
  // The interval was set before the scene changed. Its ticks at 1, 2 and 3 seconds, within 3.1
  // seconds of play, show that timers outlive a scene.
  expect([first?.status, second?.status, ticks.mock.calls.length]).toEqual(['fulfilled', 'rejected', 3]);
});

test('the model that wants to know who plays is told', async () => {
  const told = vi.fn();
  class Who {
    updateFromServer = told;
  }
  const { player } = await boot({ ...garden, models: { who: Who }, userModel: 'who' });
  const { member_id, nickname } = player;
  // One call is expected, with the number of the member turned into a string.
  expect(told.mock.calls).toMatchObject([[{ user: { userId: String(member_id), nickname } }]]);
});

test('a garden that has no scene is a failed start', async () => {
  // Takes out the scene that follows the first one and keeps all other prefabs. The start
  // therefore gets as far as PL_Gaming and fails where PL_Launch would come.
  const { 'scene/DaDuzaru': _, ...prefabs } = garden.prefabs!;
  const { told, host } = await boot({ ...garden, prefabs });
  expect(told().slice(-2)).toEqual(['PL_Gaming', 'PL_Loaderror']);
  expect(host.traffic.at(-1)?.data).toEqual({ error: '[SceneManager] There is no scene "DaDuzaru"' });
});

test('a start that fails is told once, and the next one begins anew', async () => {
  let isBroken = true;
  const step = () => {
    if (isBroken) throw new Error('no roof');
  };
  const { told, host } = await boot({ ...garden, startSteps: { 'raise the roof': step } });
  // The step runs after the user info and before PL_Loaded, so neither that nor a later state is
  // told.
  expect(told()).toEqual(['PL_Loading', 'PL_GetUserInfo', 'PL_Loaderror']);
  expect(host.traffic.at(-1)?.data).toEqual({ error: 'Error: no roof' });

  isBroken = false;
  const { instance: app } = App;
  // Two calls at once and a third one afterwards add up to one new start: a call joins a start
  // that is under way, and does nothing after one that has succeeded. PL_Launch is not yet told
  // when startGame resolves, hence the list without its last entry.
  await Promise.all([app.startGame(), app.startGame()]);
  await app.startGame();
  expect(told().slice(3)).toEqual(START.slice(0, -1));
});

test.each([
  ['garden', garden, 'DaDuzaru_Native2Vantor_LoginSuccess'],
  ['restaurant', withLauncher(restaurant), 'LoginSuccess'],
])('the %s takes over a new login', async (_, profile, event) => {
  const { host, server, game } = await boot(profile);
  const before = ApiConfig.token;
  server.expireTokens();
  await host.refreshToken();
  // Every plain object has a toString, so a handler looked up carelessly by the event's name would
  // be found here. Such an event must not disturb the real one that follows.
  host.tell({ type: 'GC_Event', data: { event: 'toString' } });
  host.tell({ type: 'GC_Event', data: { event } });
  await game.play(0.1);
  // The new token must have reached both places, the config and the headers of later requests.
  expect([ApiConfig.token === before, GFM.HttpUtil.headers.Authorization]).toEqual([false, ApiConfig.token]);
});

/**
 * Takes part in the back key, as does Second, which inherits the flag. Notice leaves it at the
 * default and stays open.
 */
class Window extends BasePopup {
  override closeOnBackKey = true;
}
class Notice extends BasePopup {}

test.each([
  ['garden', garden],
  ['mining', withLauncher(mining)],
])('the back key closes one window of the %s after the other, then leaves the game', async (_, profile) => {
  class Second extends Window {}
  const { host, game } = await boot({
    ...profile,
    prefabs: {
      ...profile.prefabs,
      'prefab/Window': { name: 'Window', with: [Window], children: [{ name: 'Content', size: [600, 600] }] },
    },
  });
  const { uiManager } = App.instance;
  // Plays just 0.05 seconds, less than a window takes to close, and then reads the last message as
  // the answer.
  const pressBack = async () => {
    host.tell({ type: 'DaDuzaru_AndroidBack' });
    await game.play(0.05);
    return host.traffic.at(-1)?.data;
  };
  // Opened from the bottom to the top: Notice, Window, Second.
  for (const popup of [Notice, Window, Second]) void uiManager.open(popup);
  await game.play(1);
  expect(await pressBack()).toEqual({ handled: true });
  expect([uiManager.isOpen(Second), uiManager.isOpen(Window)]).toEqual([false, true]);
  // The second press comes while the window is still closing.
  expect([await pressBack(), await pressBack()]).toEqual([{ handled: true }, { handled: true }]);
  await game.play(1);
  // Three presses were handled although only two windows close on the back key, so a press during
  // a closing counts as handled too. Notice is left, which makes the depth 1, and the next press
  // is passed on to the host as not handled.
  expect([uiManager.getStackDepth(), await pressBack()]).toEqual([1, { handled: false }]);
});
