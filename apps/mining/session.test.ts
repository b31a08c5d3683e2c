/*
 * Boots the whole mining program against a test host and judges it mainly by the messages that
 * pass between them. Each test leaves its program in `booted`, which the clean-up ends. Whatever
 * is to fail must be arranged before the boot, as the start runs through at once.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { gameEvent } from '#apps/host/bridge/messages';
import { ROOM_IDS } from '#apps/host/server/room/roomIds';
import { type BootedGame, bootGame } from '#apps/host/testing/bootGame';
import { captureConsole } from '#framework/bridge/hostFixture';
import { App } from '#framework/core/App';
import { DataCenter } from '#framework/core/DataCenter';
import { asRecord, textOf } from '#framework/core/helpers/record';
import { DeviceQuality } from '#framework/core/quality/DeviceQuality';
import { dataCenter } from '#games/mining/models';
import { MiningSfx } from '#games/mining/sound/MiningSfx';
import { Phase, playTill, playUntil, takePart } from './inTheMine';
import { profile } from './profile';

let booted: BootedGame;
let logged: () => string;
/**
 * Takes any type that the pattern matches somewhere, so an exact type needs ^ and $. The traffic
 * also holds what the host told the game.
 */
const sent = (type: RegExp) => booted.host.traffic.filter((entry) => type.test(entry.type));

async function boot(): Promise<void> {
  booted = await bootGame(profile);
  await booted.game.play(1);
}

beforeEach(() => {
  // Installed before the boot, so that messages from the start itself are caught.
  logged = captureConsole();
});
afterEach(() => {
  booted.end();
  vi.restoreAllMocks();
});

/**
 * A function, so that each call makes its own rejection; a promise rejected in advance would count
 * as unhandled.
 */
const broken = () => Promise.reject(new Error('broken'));
const JOINED = 'PL_Launch PL_MiningRoomSessionProtocolReady PL_MiningRoomReady';

// A failing framework is reported and the start goes on to the end; a device that can't be rated
// stops it before the launch is announced.
test.each<[string, () => unknown, string]>([
  ['all goes well', () => {}, JOINED],
  [
    'the framework fails',
    () => vi.spyOn(DataCenter.prototype, 'init').mockImplementation(broken),
    `PL_Loaderror ${JOINED}`,
  ],
  [
    'the device can’t be rated',
    () => vi.spyOn(Object.getPrototypeOf(DeviceQuality), 'resolve').mockImplementation(broken),
    'PL_Loaderror',
  ],
])('what the host hears of the start when %s', async (_, arrange, expected) => {
  arrange();
  await boot();
  expect(
    sent(/Launch|Loaderror|PL_MiningRoom/)
      .map(({ type }) => type)
      .join(' '),
  ).toBe(expected);
});

test.each([
  ['of a named room', { roomId: String(ROOM_IDS.mining), roomEpoch: '1', attemptId: '1' }, 'succeeds'],
  ['of a named room', { roomId: String(ROOM_IDS.mining), roomEpoch: '1', attemptId: '1' }, 'fails'],
  ['in plain mode', undefined, 'succeeds'],
])(
  'a re-enter %s that comes before the host says who plays waits for that, also when the start then %3$s',
  async (_, info, outcome) => {
    // Fails only once, so a later attempt can succeed.
    if (outcome === 'fails') vi.spyOn(DataCenter.prototype, 'init').mockImplementationOnce(broken);
    // Replaced in `before`, where the host is first at hand. The extra step calls it through an
    // arrow function and so gets the replacement.
    let tell = () => {};
    booted = await bootGame(
      { ...profile, firstSteps: { ...profile.firstSteps, 'the host is quick': () => tell() } },
      {
        before({ host }) {
          // The answer about the user is held back, so the re-enter request overtakes it.
          host.manners.PL_GetUserInfo = 'late';
          tell = () => host.tell(gameEvent('qz_mining_reenter_room', { info }));
        },
      },
    );
    await booted.game.play(20);
    // The report may come more than once, so a set is compared: each one has to be a success.
    const reports = sent(/^PL_MiningRoomReady$/).map(({ data }) => asRecord(data).success);
    expect([new Set(reports), dataCenter().mining.roomId]).toEqual([new Set([true]), ROOM_IDS.mining]);
    // A refused request would have asked for a new token.
    expect(sent(/AuthRefresh/)).toEqual([]);
  },
);

test('a room that could not be built is never reported as ready', async () => {
  const { 'prefab/mining/room/input/InputBar': _, ...prefabs } = profile.prefabs ?? {};
  booted = await bootGame({ ...profile, prefabs });
  // Long enough for a late success or a second report to show up; exactly one failure is expected.
  await booted.game.play(65);
  expect(sent(/PL_MiningRoomReady/).map(({ data }) => asRecord(data).success)).toEqual([false]);
});

test('every sound of the room has its clip', async () => {
  await boot();
  expect(logged()).not.toContain('load failed');
  MiningSfx.instance.play('coin');
  await booted.game.play(0.1);
  const played = sent(/PlayEffect/).map(({ data }) => textOf(data, 'url'));
  // The music has started by itself, before the coin that the test plays.
  expect(played).toEqual([expect.stringContaining('bgm_jinhaihu'), expect.stringContaining('coin')]);
});

test('a change of room under the stacking result closes it, forgets the match, and brings the music back', async () => {
  await boot();
  const { mining, mic } = dataCenter();
  const isResultOpen = () => App.instance.uiManager.isOpen('StackResultPopupView');
  await takePart(booted, 'spectator');
  await playUntil(booted, Phase.StackResult);
  await playTill(booted, isResultOpen);
  // Collected while the old room is still open, to be told again after the change as if they had
  // been late.
  const oldPushes = sent(/WebSocketMessageTrans/).filter(({ data }) =>
    /MIC_CHANGE|ROOM_STATE/.test(textOf(data, 'msgType')),
  );
  // Without this, a pattern that finds nothing would make the replay below prove nothing.
  expect(oldPushes.length).toBeGreaterThan(3);

  await booted.host.room.enter(ROOM_IDS.otherMining);
  await booted.game.play(1.5);
  const seats = mic.seats;
  for (const { type, data } of oldPushes) booted.host.tell({ type, data });
  await booted.game.play(0.1);
  expect(isResultOpen()).toBe(false);
  expect(mining).toMatchObject({ roomId: ROOM_IDS.otherMining, sessionId: '', stackingResult: null });
  // Compares the array itself: a late push that was accepted would be noticed even if it set equal
  // seats.
  expect(mic.seats).toBe(seats);
  expect(asRecord(sent(/GameStage/).at(-1)?.data).event).toBe('show_native_ui');
  // The last of all play and stop messages has to be the music's start, so nothing has stopped it
  // since.
  expect(sent(/(Play|Stop)Effect/).at(-1)).toMatchObject({
    type: 'PL_PlayEffect',
    data: { url: expect.stringContaining('bgm_jinhaihu') },
  });
});

test('a room whose screens can’t be built is reported as a failure, never as ready', async () => {
  const { 'prefab/mining/room/input/InputBar': _, ...prefabs } = profile.prefabs ?? {};
  booted = await bootGame({ ...profile, prefabs });
  await booted.game.play(65);
  expect(sent(/^PL_MiningRoomReady$/).map(({ data }) => asRecord(data).success)).toEqual([false]);
});
