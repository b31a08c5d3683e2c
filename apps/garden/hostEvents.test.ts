import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { type BootedGame, bootGame } from '#apps/host/testing/bootGame';
import { Network } from '#apps/host/testing/Network';
import { captureConsole } from '#framework/bridge/hostFixture';
import { App } from '#framework/core/App';
import { GFM } from '#framework/core/GFM';
import { JankMonitor } from '#framework/core/quality/JankMonitor';
import { AudioID } from '#games/garden/AudioID';
import { GardenInfoRefreshService } from '#games/garden/data/services/GardenInfoRefreshService';
import {
  consumePendingOpenButler,
  DADUZARU_ADD_PLAYMATE_RESULT_INTERNAL,
  DADUZARU_OPEN_BUTLER_INTERNAL,
} from '#games/garden/hostEvents';
import { dataCenter } from '#games/garden/models';
import { GuideManager } from '#games/garden/tasks/guides/GuideManager';
import { GardenTaskRouteUtil } from '#games/garden/tasks/routes/GardenTaskRouteUtil';
import { profile } from './profile';

let booted: BootedGame;
beforeEach(async () => {
  captureConsole();
  booted = await bootGame(profile);
});
afterEach(() => {
  booted.end();
  vi.restoreAllMocks();
});

/** Presses one of the buttons beside the game. */
const hostSays = (notice: string) => booted.host.tell(booted.host.notices[notice]!);

test('home data is loaded again when money arrives, and a changed profile and settings are taken over', async () => {
  const { host, server, player, game } = booted;
  await GardenInfoRefreshService.refreshNow();
  const { garden } = dataCenter();
  const updates = vi.fn();
  garden.on('garden:updated', updates);
  for (const notice of ['Cash paid out', 'Red packet received']) {
    hostSays(notice);
    await game.play(0.5);
  }
  expect(updates).toHaveBeenCalledTimes(2);

  const news = { nickname: '新名字', access_token: server.signIn(player), jank_enabled: '1' };
  vi.spyOn(host, 'userInfo').mockResolvedValue(news);
  hostSays('Profile changed');
  await game.play(0.1);
  expect([garden.homeData?.user.nickname, JankMonitor.isRunning]).toEqual(['新名字', true]);
});

test('the butler is opened once, also when the host asks before anything listens', () => {
  booted.game.scene?.destroy();
  hostSays('Open butler');
  const open = vi.fn(consumePendingOpenButler);
  expect([consumePendingOpenButler(), consumePendingOpenButler()]).toEqual([true, false]);
  GFM.EventMgr.on(DADUZARU_OPEN_BUTLER_INTERNAL, open);
  hostSays('Open butler');
  expect([open.mock.results, consumePendingOpenButler()]).toMatchObject([[{ value: true }], false]);
});

test('the butler is opened at once at home, though his server is slow to tell of him', async () => {
  await booted.game.play(1);
  dataCenter().butler.updateFromServer(null);
  new Network().usually = () => ({ back: 10 });
  hostSays('Open butler');
  await booted.game.play(1);
  expect(App.instance.uiManager.isOpen('GardenButlerPopup')).toBe(true);
});

test.each([
  ['Open butler', 'GardenButlerPopup'],
  ['Open buildings', 'GardenBuildingExchangePopup'],
])('a hint that points into the garden gives way to the host\'s "%s"', async (notice, screen) => {
  const { game } = booted;
  await game.play(1);
  void GardenTaskRouteUtil.jump('vantor_action_focus_first_locked_area');
  await game.play(1);
  expect(GuideManager.isRunning()).toBe(true);
  hostSays(notice);
  await game.play(1);
  const front = App.instance.uiManager.getTopUI()?.constructor.name;
  expect([GuideManager.isRunning(), front]).toEqual([false, screen]);
});

test.each([
  [{ id: 42 }, '42'],
  [{}, ''],
])('a playmate answer with %j names the member "%s"', (more, id) => {
  const heard = vi.fn();
  GFM.EventMgr.on(DADUZARU_ADD_PLAYMATE_RESULT_INTERNAL, heard);
  const event = 'DaDuzaru_Native2Vantor_AddPlaymateResult';
  booted.host.tell({ type: 'GC_Event', data: { event, ...more } });
  expect(heard.mock.calls[0]?.[0]).toEqual({ id });
});

test('the sound of building is there', async () => {
  const play = vi.spyOn(booted.game.audio, 'play');
  await App.instance.audioManager.playSFX(AudioID.SFX_BuildingBuild);
  expect(play).toHaveBeenCalledOnce();
});
