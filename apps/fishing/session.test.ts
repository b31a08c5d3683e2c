import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { gameEvent } from '#apps/host/bridge/messages';
import { announce, roomState } from '#apps/host/server/fishing/reports';
import { people } from '#apps/host/server/people';
import { type BootedGame, type BootOptions, bootGame } from '#apps/host/testing/bootGame';
import { inSight, readInSight } from '#apps/host/testing/inSight';
import { type Journey, Network, OFFLINE } from '#apps/host/testing/Network';
import { PushLine } from '#apps/host/testing/PushLine';
import { ApiConfig } from '#framework/bridge/ApiConfig';
import { captureConsole } from '#framework/bridge/hostFixture';
import { hostPage } from '#framework/bridge/hostPage';
import { asRecord, recordOf, textOf } from '#framework/core/helpers/record';
import { Toast } from '#framework/ui/Toast';
import { FISHING_EVENT, FISHING_GESTURE_EVENT } from '#games/fishing/core/FishingModel';
import { FishingSessionService } from '#games/fishing/core/session/FishingSessionService';
import { FishingSfxService, playGradeTipSfx } from '#games/fishing/core/sound/FishingSfxService';
import { matchOn, type Part, playUntil, takePart, wish } from './atThePond';
import { profile } from './profile';

const ROOM_STATE = 'GET /live/v1/qz_fishing/room_state';

let booted: BootedGame;
let network: Network;
let toasts: string[];
const session = () => FishingSessionService.instance;
const model = () => session().sm.model;
const play = (seconds: number) => booted.game.play(seconds);
const control = (name: string) => booted.host.tell(gameEvent(`qz_fishing_${name}`));
const fetches = () => network.timesSent('room_state');
const sent = (type: RegExp) => booted.host.traffic.filter((entry) => type.test(entry.type));

/** In seconds, as the screen tells it. */
function timeLeft(): number {
  const [minutes, seconds] = readInSight('TimerValue').join().split(':').map(Number);
  return 60 * minutes! + seconds!;
}

async function boot(before?: BootOptions['before'], player?: BootOptions['player']): Promise<void> {
  booted = await bootGame(profile, {
    player,
    before(standIn) {
      network = new Network();
      return before?.(standIn);
    },
  });
  await play(0.5);
}

async function begin(part: Part): Promise<void> {
  await takePart(booted, part);
  if (part !== 'spectator') await session().toggleReady(model().selfSeat);
  await playUntil(booted, 'cast');
}

beforeEach(() => {
  captureConsole();
  toasts = [];
  vi.spyOn(Toast, 'show').mockImplementation((text) => void toasts.push(text));
});
afterEach(() => {
  booted.end();
  vi.restoreAllMocks();
});

describe('the start', () => {
  test.each<[string, BootOptions['before'], number, number, string[]]>([
    [
      'the host names no room',
      ({ host }) => Object.assign(host.manners, { PL_GetRoomInfo: 'never' }),
      100,
      0,
      [],
    ],
    ['the server refuses', ({ server }) => server.refuseNext(ROOM_STATE, 9, '维护中'), 2, 1, ['维护中']],
  ])('shows the ready stage when %s', async (_, before, seconds, count, shown) => {
    await boot(before);
    await play(seconds);
    expect([model().phase, model().statusText, fetches(), toasts]).toEqual([
      'Ready',
      '等待对局快照',
      count,
      shown,
    ]);
  });

  test.each<[string, BootOptions['before']]>([
    ['the first state of the room was lost', () => network.plan('room_state', { back: 'lost' })],
    ['the server refused it', ({ server }) => server.refuseNext(ROOM_STATE, 9)],
    [
      'the host was slow to name the room',
      ({ host }) => Object.assign(host.manners, { PL_GetRoomInfo: 'late' }),
    ],
  ])('a seated player can get ready in the end, although %s', async (_, before) => {
    await boot(async (standIn) => {
      await before?.(standIn);
      await standIn.host.room.join();
      await standIn.host.room.call('/stand-in/fishing/role', { role: 'caster' });
    });
    await play(20);
    expect(readInSight('FishingMainActionBtn')).toEqual(['准备']);
    await booted.game.tap(inSight('准备'));
    await play(1);
    expect(matchOn(booted.server).ready.caster).toBe(true);
  });

  test('a host that names no room is asked less and less often, and still heard when it names one', async () => {
    let id = 0;
    await boot(({ host }) => {
      id = host.room.id;
      host.room.id = 0;
    });
    const timesAskedIn = async (seconds: number) => {
      const before = sent(/PL_GetRoomInfo/).length;
      await play(seconds);
      return sent(/PL_GetRoomInfo/).length - before;
    };
    const atFirst = await timesAskedIn(60);
    expect(atFirst).toBeLessThan(6);
    expect(await timesAskedIn(60)).toBeLessThan(atFirst);
    await play(600);
    booted.host.room.id = id;
    await play(60);
    expect([fetches(), model().mockSolo]).toEqual([1, false]);
  });

  test('a room that changes faster than its state arrives is known in the end, also on a bad line', async () => {
    await boot(() => network.plan('room_state', ...Array(4).fill({ back: 2 }), { back: 'lost' }));
    for (const role of ['caster', 'reeler', 'caster', 'reeler', 'caster', 'reeler', 'caster', 'reeler']) {
      await wish(booted, 'role', { role });
      await play(1);
    }
    await play(10);
    expect(model().selfNick).toBe(ApiConfig.nickname);
  });

  test('a seat that is left while the first state of the room is on its way stays left', async () => {
    await boot(async ({ host }) => {
      await host.room.join();
      await host.room.call('/stand-in/fishing/role', { role: 'caster' });
      network.plan('room_state', { back: 1 }, { back: 5 });
    });
    await wish(booted, 'role', {});
    await play(2);
    expect([model().mockSolo, model().casterId, model().selfSeat]).toEqual([false, '', 0]);
  });

  test('entries into the room while it loads come down to one more load, afterwards', async () => {
    await boot(() => network.plan('room_state', { back: 2 }));
    control('reenter_room');
    control('reenter_room');
    await play(1);
    expect(fetches()).toBe(1);
    await play(2);
    expect([fetches(), model().mockSolo]).toEqual([2, false]);
  });

  test.each<[string, BootOptions['before'], number]>([
    ['its state is on the way', () => network.plan('room_state', { back: 2 }), 1],
    ['it is not ready', ({ server }) => server.refuseNext(ROOM_STATE, 6004), 1],
    ['its state has to be asked for again', () => network.plan('room_state', { back: 'lost' }), 1],
    ['the host has not named it', ({ host }) => Object.assign(host.manners, { PL_GetRoomInfo: 'late' }), 0],
  ])('a room that is left while %s is never shown', async (_, before, count) => {
    await boot(before);
    toasts = [];
    control('leave_room');
    await play(40);
    expect([model().phase, model().hostId, fetches(), toasts]).toEqual(['Idle', '', count, []]);
    expect(sent(/PL_GetRoomInfo/)).toHaveLength(1);
  });

  test.each<[string, BootOptions['before']]>([
    ['the state of the room is lost', () => network.plan('room_state', { there: 3, back: 'lost' })],
    ['the host names no room', ({ host }) => Object.assign(host.manners, { PL_GetRoomInfo: 'never' })],
  ])('what pushes told meanwhile stays when %s', async (_, before) => {
    await boot(before);
    const turn = { event: 'cast', ver: 9, game_id: 'g1', end_deadline_ms: Date.now() + 60_000 };
    booted.host.push({ msgType: 'QZ_FISHING', data: turn });
    await play(4);
    expect(model().phase).toBe('Cast');
  });
});

describe('in the room', () => {
  beforeEach(() => boot());

  const stages = () =>
    sent(/PL_Start|PL_End|PL_GameStage/)
      .map(({ type, data }) => (type === 'PL_GameStage' ? textOf(data, 'stage') : type))
      .filter(Boolean);

  test('the host hears of each match that was seen from its countdown, and of the end of the scene', async () => {
    await begin('spectator');
    await wish(booted, 'end');
    await playUntil(booted, 'cast');
    await booted.host.room.leave();
    await booted.host.room.enter();
    await play(1);
    await wish(booted, 'end');
    session().dispose();
    expect(stages()).toEqual(['PL_Start', 'start', 'end', 'start', 'PL_End']);
  });

  test('the room is fetched once for each countdown, catch and end, and silently', async () => {
    const counts: number[] = [];
    await begin('spectator');
    for (const phase of ['reel', 'fish_result', 'cast', 'fish_result', 'cast'] as const) {
      await playUntil(booted, phase);
      counts.push(fetches());
    }
    booted.server.refuseNext(ROOM_STATE, 9);
    await wish(booted, 'end');
    await play(3);
    expect([...counts, fetches(), toasts]).toEqual([2, 3, 3, 4, 4, 5, []]);
  });

  test("a match without a known end is fetched once, and the push's gap is filled", async () => {
    await begin('caster');
    const before = fetches();
    const { endsAt } = matchOn(booted.server).game!;
    for (let i = 0; i < 3; i++) model().patch({ gameEndAt: 0 });
    await play(1);
    expect([fetches() - before, model().gameEndAt]).toEqual([1, endsAt]);
  });

  test('a ready flag that the server refuses stays as it was', async () => {
    await takePart(booted, 'caster');
    booted.server.refuseNext('POST /live/v1/qz_fishing/ready', 9, '钓鱼券不足');
    await session().toggleReady();
    expect([model().ready3, toasts]).toEqual([false, ['钓鱼券不足']]);
  });

  test('a cast waits for its swing, which is sent once', async () => {
    await begin('caster');
    network.plan('cast_gesture', { there: 1 });
    session().beginCastGesture();
    session().beginCastGesture();
    void session().doCast(7);
    await play(0.9);
    expect(network.timesSent('/cast')).toBe(0);
    await play(0.2);
    expect([network.timesSent('cast_gesture'), model().castRating]).toEqual([1, 'miss']);
  });

  test('every hold shows, one at a time is sent, and a release that comes too late is not', async () => {
    await begin('reeler');
    await playUntil(booted, 'reel');
    const gestures: string[] = [];
    model().on(FISHING_GESTURE_EVENT, ({ kind }) => gestures.push(kind));
    network.plan('reel_gesture', { back: 1 });
    session().beginReelGesture();
    session().beginReelGesture();
    void session().doReel(0.5);
    await play(0.2);
    await wish(booted, 'escape');
    await play(2);
    expect(gestures).toEqual(['reel_press', 'reel_press', 'reel_release']);
    expect([network.timesSent('reel_gesture'), network.timesSent('/reel')]).toEqual([1, 0]);
  });

  test("sound follows the host's controls and the server's music and volumes", async () => {
    const heard = async (act: () => unknown) => {
      booted.host.traffic.length = 0;
      act();
      await play(0.1);
      return sent(/Effect|Music/).map(({ type, data }) => {
        const { url, volume = '' } = asRecord(data);
        return `${type} ${/(\w+)[^/]*$/.exec(String(url))?.[1]} ${volume}`.trim();
      });
    };
    booted.game.assets.clip = (name) => ({ name, url: name, seconds: 1 });
    const match = matchOn(booted.server);
    const loop = () => FishingSfxService.instance.play('detour', { loop: true });
    const stopAsText = { type: 'GC_Event', data: JSON.stringify({ event: 'qz_fishing_stop_sfx' }) };
    match.theme = { assets: { bgm: 'https://cdn/tune.mp3' } };

    expect(await heard(() => announce(match))).toContain('PL_PlayMusic tune 60');
    expect(await heard(loop)).toEqual(['PL_PlayEffect 03_detour 72']);
    expect(await heard(() => announce(match, { audio: { sfx_volume: 0.5 } }))).toEqual([
      'PL_PlayEffect 03_detour 36',
    ]);
    expect(await heard(() => booted.host.tell(stopAsText))).toEqual(['PL_StopEffect 03_detour']);
    expect(await heard(() => control('start_sfx'))).toEqual(['PL_PlayEffect 03_detour 36']);
    expect(await heard(() => playGradeTipSfx('good'))).toEqual(['PL_PlayEffect tip_great 72']);
    expect(await heard(() => control('leave_room'))).toEqual([
      'PL_StopMusic tune',
      'PL_StopEffect 03_detour',
      'PL_StopEffect tip_great',
    ]);
    expect(await heard(() => control('start_sfx'))).toEqual([]);
  });
});

test('the answer to a ready that comes after the room was left changes nothing', async () => {
  await boot();
  await takePart(booted, 'caster');
  network.plan('ready', { back: 2 });
  void session().toggleReady(3);
  await play(0.5);
  await booted.host.room.leave();
  await play(3);
  expect([model().phase, model().ver, model().ready3]).toEqual(['Idle', 0, false]);
});

test('the late answer to a ready that was taken back leaves the player not ready', async () => {
  await boot();
  await wish(booted, 'role', { role: 'caster' });
  network.plan('ready', { back: 3 });
  for (const seconds of [1, 4]) {
    void session().toggleReady(3);
    await play(seconds);
  }
  expect([model().ready3, matchOn(booted.server).ready.caster]).toEqual([false, false]);
});

test('a ready that overtakes a slow state of the room is not undone by it for good', async () => {
  await boot();
  await wish(booted, 'role', { role: 'caster' });
  network.plan('room_state', { back: 2 });
  control('reenter_room');
  await play(1);
  await session().toggleReady(3);
  await play(2);
  expect([model().ready3, matchOn(booted.server).ready.caster]).toEqual([true, true]);
});

test('the coins of a catch show although pushes have overtaken the state of the room that tells of them', async () => {
  await boot();
  await begin('caster');
  void session().doCast(0.5);
  network.usually = (path) => (path.endsWith('room_state') ? { back: 1.5 } : {});
  await playUntil(booted, 'fish_result');
  const match = matchOn(booted.server);
  for (const seconds of [1, 1]) {
    await play(seconds);
    announce(match);
  }
  expect(model().currentFishCoin).toBe(match.game!.catches[0]!.fish.coin);
});

test('the coins of a catch show from the next round on, though the line was cut at the catch', async () => {
  await boot();
  await begin('spectator');
  const match = matchOn(booted.server);
  const isCut = () => match.phase === 'fish_result';
  new PushLine(booted.host).delaysOf = () => (isCut() ? [] : [0]);
  network.usually = () => (isCut() ? OFFLINE : {});
  await playUntil(booted, 'fish_result');
  await playUntil(booted, 'cast');
  await play(0.1);
  expect(model().currentFishCoin).toBe(match.game!.catches[0]!.fish.coin);
});

test.each([-90, 90])(
  'the time left and the offer to double hold on a device that is %i s ahead',
  async (ahead) => {
    // The partner is a stranger to them, or there would be no offer.
    await boot(({ server }) => (server.now = () => Date.now() - 1000 * ahead), people[7]);
    await begin('caster');
    void session().doCast(0.5);
    await playUntil(booted, 'fish_result');
    await play(1);
    const left = (matchOn(booted.server).game!.endsAt - booted.server.now()) / 1000;
    expect(Math.abs(timeLeft() - left)).toBeLessThanOrEqual(1);
    await wish(booted, 'end');
    await play(2);
    expect(inSight('DoubleBtn')).not.toBeNull();
  },
);

test('the time left is right again after the device was set right during a match', async () => {
  let ahead = -90;
  await boot(({ server }) => (server.now = () => Date.now() - 1000 * ahead));
  await begin('caster');
  void session().doCast(0.5);
  await playUntil(booted, 'reel');
  ahead = 0;
  vi.setSystemTime(Date.now() + 90_000);
  await playUntil(booted, 'fish_result');
  await play(1);
  const left = (matchOn(booted.server).game!.endsAt - booted.server.now()) / 1000;
  expect(Math.abs(timeLeft() - left)).toBeLessThanOrEqual(1);
});

test.each<[string, () => Promise<void>]>([
  ['round', () => playUntil(booted, 'reel').then(() => wish(booted, 'escape'))],
  [
    'match',
    async () => {
      await wish(booted, 'end');
      await playUntil(booted, 'ready_wait');
      await session().toggleReady(3);
    },
  ],
])('an answer to a cast that comes in the next %s leaves the player the turn', async (_, goOn) => {
  await boot();
  await begin('caster');
  network.plan('/cast', { back: 12 });
  void session().doCast(0.5);
  await goOn();
  await playUntil(booted, 'cast');
  const phases: string[] = [];
  model().on(FISHING_EVENT, () => phases.push(model().phase));
  await play(8);
  expect(matchOn(booted.server).phase).toBe('cast');
  expect(phases).not.toContain('WaitBite');
});

test.each<[string, Journey]>([
  ['late', { back: 2 }],
  ['lost', { back: 'lost' }],
])(
  'an older state of the room takes no cast back while its push is late, with the next state %s',
  async (_, next) => {
    await boot();
    await begin('caster');
    const { nativeWebBridge } = hostPage;
    const tell = nativeWebBridge!.onNativeMsg.bind(nativeWebBridge);
    vi.spyOn(nativeWebBridge!, 'onNativeMsg').mockImplementation((message) => {
      if (JSON.stringify(message).includes('QZ_FISHING')) setTimeout(tell, 3000, message);
      else tell(message);
    });
    network.plan('room_state', { back: 2 }, next);
    control('reenter_room');
    await play(0.5);
    const phases: string[] = [];
    model().on(FISHING_EVENT, () => phases.push(model().phase));
    await session().doCast(0.5);
    await play(2);
    expect(new Set(phases)).toEqual(new Set(['WaitBite']));
  },
);

test('who comes to watch a fight on a slow line sees the coins so far, and is not told to pull', async () => {
  let journey: Journey = { back: 'lost' };
  await boot(() => {
    network.usually = (path) => (path.endsWith('room_state') ? journey : {});
  });
  await takePart(booted, 'spectator');
  await playUntil(booted, 'fish_result');
  await playUntil(booted, 'reel');
  journey = { back: 2.2 };
  control('reenter_room');
  await play(4);
  const coins = matchOn(booted.server).game!.catches[0]!.fish.coin;
  expect(readInSight('FishingTopBar')).toContain(`${coins}`);
  expect(inSight('FishingReelPullTip')?.name).toBeUndefined();
});

test('a settlement stays while the states of the room lag behind it', async () => {
  await boot();
  await begin('spectator');
  await playUntil(booted, 'reel');
  const data = roomState(matchOn(booted.server));
  booted.server.edit = (record) =>
    'current_fish_coin' in recordOf(record, 'data') ? { code: 0, data } : record;
  const phases = new Set<string>();
  model().on(FISHING_EVENT, () => phases.add(model().phase));
  await wish(booted, 'end');
  await play(2.5);
  booted.server.edit = (record) => record;
  await play(2);
  expect([...phases]).toEqual(['Settle']);
  expect(inSight('FishingSettlePopup')?.name).toBeDefined();
});
