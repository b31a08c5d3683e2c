import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { profile as fishing } from '#apps/fishing/profile';
import { profile as garden } from '#apps/garden/profile';
import { type BootedGame, type BootOptions, bootGame } from '#apps/host/testing/bootGame';
import { profile as mining } from '#apps/mining/profile';
import { profile as restaurant } from '#apps/restaurant/profile';
import { Component } from '#engine/scene/Component';
import { ApiConfig } from '#framework/bridge/ApiConfig';
import { captureConsole } from '#framework/bridge/hostFixture';
import { EWebGameState } from '#framework/bridge/messages';
import { App } from '#framework/core/App';
import type { GameProfile } from '#framework/core/GameProfile';
import { GFM } from '#framework/core/GFM';
import { BasePopup } from '#framework/ui/BasePopup';

/** The least that a game's first scene does. */
class Launcher extends Component {
  override async start() {
    await App.instance.startGame();
    GFM.setGameState(EWebGameState.GAMELAUNCH);
  }
}
const withLauncher = (profile: Partial<GameProfile>): Partial<GameProfile> => ({
  ...profile,
  firstScene: 'Launcher',
  prefabs: { 'scene/Launcher': { name: 'Launcher', with: [Launcher] } },
});

let booted: BootedGame;
const boot = async (profile: Partial<GameProfile>, before?: BootOptions['before']) => {
  booted = await bootGame({ apiServers: { test: 'https://own', production: '' }, ...profile }, { before });
  return booted;
};
beforeEach(() => {
  captureConsole();
});
afterEach(() => booted.end());

const START = ['PL_Loading', 'PL_GetUserInfo', 'PL_Loaded', 'PL_Prepare', 'PL_Gaming', 'PL_Launch'];

describe.each(
  Object.entries({
    garden: withLauncher(garden),
    restaurant: withLauncher(restaurant),
    mining: withLauncher(mining),
    fishing: withLauncher(fishing),
  }),
)('the %s', (_, profile) => {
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
    await game.play(20);
    expect([told(), ApiConfig.baseUrl]).toEqual([START, server]);
  });

  test("starts with a host that can't sign the member in", async () => {
    const { told } = await boot(profile, ({ server }) => server.refuseNext('POST /auth/v1/login', 1001));
    expect([told(), ApiConfig.token]).toEqual([START, '']);
  });
});

test('the first scene gives way to the next, and the program stays', async () => {
  const { game } = await boot(garden);
  const { sceneManager, timerManager } = App.instance;
  expect([sceneManager.currentScene, game.scene?.name]).toEqual(['DaDuzaru', 'DaDuzaru']);
  const ticks = vi.fn();
  timerManager.setInterval(ticks, 1);
  const [first, second] = await Promise.allSettled(
    ['DaDuzaru', 'Entry'].map((name) => sceneManager.loadScene(name)),
  );
  await game.play(3.1);
  expect([first?.status, second?.status, ticks.mock.calls.length]).toEqual(['fulfilled', 'rejected', 3]);
});

test('the model that wants to know who plays is told', async () => {
  const told = vi.fn();
  class Who {
    updateFromServer = told;
  }
  const { player } = await boot({ ...garden, models: { who: Who }, userModel: 'who' });
  const { member_id, nickname } = player;
  expect(told.mock.calls).toMatchObject([[{ user: { userId: String(member_id), nickname } }]]);
});

test('a garden that has no scene is a failed start', async () => {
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
  expect(told()).toEqual(['PL_Loading', 'PL_GetUserInfo', 'PL_Loaderror']);
  expect(host.traffic.at(-1)?.data).toEqual({ error: 'Error: no roof' });

  isBroken = false;
  const { instance: app } = App;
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
  host.tell({ type: 'GC_Event', data: { event: 'toString' } });
  host.tell({ type: 'GC_Event', data: { event } });
  await game.play(0.1);
  expect([ApiConfig.token === before, GFM.HttpUtil.headers.Authorization]).toEqual([false, ApiConfig.token]);
});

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
  const pressBack = async () => {
    host.tell({ type: 'DaDuzaru_AndroidBack' });
    await game.play(0.05);
    return host.traffic.at(-1)?.data;
  };
  for (const popup of [Window, Notice, Second]) void uiManager.open(popup);
  await game.play(1);
  expect(await pressBack()).toEqual({ handled: true });
  expect([uiManager.isOpen(Second), uiManager.isOpen(Window)]).toEqual([false, true]);
  // The second press comes while the window is still closing.
  expect([await pressBack(), await pressBack()]).toEqual([{ handled: true }, { handled: true }]);
  await game.play(1);
  expect([uiManager.getStackDepth(), await pressBack()]).toEqual([1, { handled: false }]);
});
