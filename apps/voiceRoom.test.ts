/*
 * Boots games against a simulated host and server and checks what the host is told and where the
 * player ends up when the start, the entry or the player's name fails or comes late. `boot`
 * replaces a profile's first scene with one that only notes its steps; the tests of the real way
 * into a room call `bootGame` directly. Both leave their result in `booted`, which `awaited` and
 * `afterEach` use, so a test has to boot first. Work that depends on game time is awaited while
 * the game plays.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { profile as fishing } from '#apps/fishing/profile';
import { gameEvent } from '#apps/host/bridge/messages';
import { developerFile } from '#apps/host/developerFile';
import { type BootedGame, bootGame } from '#apps/host/testing/bootGame';
import { profile as mining } from '#apps/mining/profile';
import { profile as restaurant } from '#apps/restaurant/profile';
import { ApiConfig } from '#framework/bridge/ApiConfig';
import { captureConsole } from '#framework/bridge/hostFixture';
import { App } from '#framework/core/App';
import type { GameProfile } from '#framework/core/GameProfile';
import { GFM } from '#framework/core/GFM';
import { askRoomId } from '#framework/room/host/askRoomId';
import { miningJoin } from '#framework/room/join/joinFixture';
import { RoomScene, type RoomStartOptions } from '#framework/room/start/RoomScene';
import { BaseUI } from '#framework/ui/BaseUI';
import { UILayer } from '#framework/ui/UILayer';
import { UIOpenCancelledError } from '#framework/ui/UIManager';
import { AppUpdateGuard } from '#games/fishing/core/AppUpdateGuard';
import { RestaurantJoinRoom } from '#games/restaurant/session/RestaurantJoinRoom';

let booted: BootedGame;
let logged: () => string;
beforeEach(() => {
  // Capturing starts before the boot, so that errors logged during the start are caught too.
  logged = captureConsole();
});
afterEach(() => {
  // The test of the developer's join has already ended its game by now, so `end` has to bear a
  // second call.
  booted.end();
  vi.restoreAllMocks();
});

/**
 * With nothing set, no step fails and entering the room waits for nothing.
 */
interface Script {
  options?: Partial<RoomStartOptions>;
  /** The step that throws. */
  fails?: 'prepare' | 'framework' | 'enter';
  /** What its way into the room waits for. */
  entrance?: () => Promise<void>;
}

/** Boots a game's profile with a scene that only notes its steps, beside the states that the host hears. */
async function boot(
  profile: Partial<GameProfile>,
  { options, fails, entrance }: Script = {},
): Promise<string[]> {
  const steps: string[] = [];
  const step = (name: string) => {
    // The name is noted before the throw, so a step that fails is still the last one in the list.
    steps.push(name);
    if (name === fails) throw new Error(`${name} broke`);
  };
  class Scene extends RoomScene {
    protected readonly startOptions = { failed: '[Scene] failed:', ...options };
    protected override prepare = () => step('prepare');
    protected enter = async () => {
      step('enter');
      await entrance?.();
    };
    protected override lowerQuality = (to: number) => step(`quality ${to}`);
  }
  const prefabs = { 'scene/Room': { name: 'Room', with: [Scene] } };
  const startSteps = { framework: () => step('framework') };
  // These keys follow the spread, so they replace the profile's own prefabs and start steps as a
  // whole instead of adding to them.
  booted = await bootGame({ ...profile, firstScene: 'Room', prefabs, startSteps });
  await booted.game.play(0.2);
  // This is the live array: steps that run later still appear in it, and the tests of quality
  // watch it while they draw frames.
  return steps;
}

/** The result of something that needs time to pass. */
async function awaited<T>(work: Promise<T>): Promise<T> {
  // The game plays while the work is under way. Awaiting the work first would leave the clock
  // standing, and a reply that needs game time would not come.
  await booted.game.play(1);
  return work;
}

describe('the start of a room scene', () => {
  const local = { goesOnWith: 'playing locally' };

  // `goesOnWith` helps only when the framework fails: the host then hears of the error and
  // afterwards of the launch, and the scene still enters. A failed `prepare` ends the start even
  // with it. When `enter` fails, the host hears of the launch and of no loading error.
  test.each<[Script, string, string[]]>([
    [{}, 'prepare framework enter', ['PL_Launch']],
    [{ fails: 'prepare', options: local }, 'prepare', ['PL_Loaderror']],
    [{ fails: 'framework' }, 'prepare framework', ['PL_Loaderror']],
    [{ fails: 'framework', options: local }, 'prepare framework enter', ['PL_Loaderror', 'PL_Launch']],
    [{ fails: 'enter' }, 'prepare framework enter', ['PL_Launch']],
  ])('%j runs %s, and the host hears %j', async (script, expected, states) => {
    const steps = await boot(restaurant, script);
    expect(steps.join(' ')).toBe(expected);
    expect(booted.told().filter((type) => /Launch|Loaderror/.test(type))).toEqual(states);
    if (script.fails) expect(logged()).toContain(`${script.fails} broke`);
  });

  test('who waits for the room sees that it is under way', async () => {
    let open = () => {};
    await boot(restaurant, {
      entrance: () =>
        new Promise((resolve) => {
          // Hands the resolver out of the promise. `enter` calls `entrance` during the boot, so
          // `open` is the real resolver by the time the test calls it.
          open = resolve;
        }),
    });
    const sign = () => booted.game.root.find('WaitingSign');
    await booted.game.play(1);
    expect(sign()).not.toBeNull();
    open();
    await booted.game.play(0.1);
    expect(sign()).toBeNull();
  });

  test.each([
    ['is entered', undefined],
    ['was left on the way in', () => Promise.reject(new UIOpenCancelledError())],
  ])('once the room %s, slow frames lower the quality', async (_, entrance) => {
    const steps = await boot(fishing, { entrance });
    // Frames of 0.1 seconds mean ten per second. The loop stops at the fourth step, after
    // `prepare`, `framework` and `enter`, and gives up after 300 frames, or 30 seconds of game
    // time.
    for (let i = 0; i < 300 && steps.length < 4; i++) booted.game.frame(0.1);
    // The frame rate drops to 30 along with the first step down in quality.
    expect([steps.at(-1), booted.game.frameRate]).toEqual(['quality 1', 30]);
  });

  test('the slow frames with which a device comes back from the background cost no quality', async () => {
    const steps = await boot(fishing);
    const { game } = booted;
    const draw = (frames: number, seconds: number) => {
      for (let i = 0; i < frames; i++) game.frame(seconds);
    };
    // The phases are 1.5 seconds at 60 frames per second, then 2.25 seconds at about 11 right
    // after the return, then 5 smooth seconds. The long last phase would also reveal a step down
    // that came late.
    draw(90, 1 / 60);
    game.emit('hide');
    game.emit('show');
    draw(25, 0.09);
    draw(300, 1 / 60);
    expect([steps.at(-1), game.frameRate]).toEqual(['enter', 60]);
  });
});

/**
 * The fields that the player's model must hold after the entry. Fishing's row in the table below
 * checks `selfNick` instead and ignores the room's id.
 */
const inRoom = (roomId: number, nickname: unknown) => ({ roomId, nickname });

test.each<
  [
    string,
    Partial<GameProfile>,
    typeof inRoom | ((id: number, selfNick: unknown) => object),
    command?: string,
  ]
>([
  ['restaurant', restaurant, inRoom],
  ['restaurant', restaurant, inRoom, 'qz_restaurant_reenter_room'],
  ['mining', mining, inRoom],
  ['fishing', fishing, (_, selfNick) => ({ selfNick })],
])(
  '%s: whom the host names late still enters the room, and never as a stranger',
  async (_, profile, entered, command = '') => {
    booted = await bootGame(profile, {
      before: ({ host }) => {
        // This has to be set in `before`: when `bootGame` returns, about five seconds of game time
        // have already passed.
        host.manners.PL_GetUserInfo = 'late';
      },
    });
    const { game, host, player, told } = booted;
    // The launch doesn't wait for the name. `closeTo(5, 0)` accepts a difference of less than half
    // a second.
    expect([told().includes('PL_Launch'), game.time]).toEqual([true, expect.closeTo(5, 0)]);
    host.tell(gameEvent(command));
    await game.play(0.1);
    // No request for the room may go out while the player is still unnamed, not even after the
    // host's command to enter again.
    expect(told().filter((type) => /join_room|GetRoomInfo/.test(type))).toEqual([]);
    // Twenty seconds leave room for the host's late answer and for the entry that follows it.
    await game.play(20);
    // Each profile names the property under which its game keeps the player's model.
    const model = Reflect.get(App.instance.dataCenter, profile.userModel!);
    expect(model).toMatchObject(entered(host.room.id, player.nickname));
    // A refused request would have asked for a new token.
    expect(told()).not.toContain('DaDuzaru_AuthRefresh');
  },
);

test('restaurant: a host that enters again before it has named the player is not asked for the room yet', async () => {
  booted = await bootGame(restaurant, {
    before: ({ host }) => {
      host.manners.PL_GetUserInfo = 'late';
    },
  });
  const { game, host, player, told } = booted;
  // Here the command is itself the type of the message, whereas the table above sends it through
  // `gameEvent`.
  host.tell({ type: 'qz_restaurant_reenter_room', data: {} });
  await game.play(1);
  expect(told()).not.toContain('qz_restaurant_join_room');
  await game.play(20);
  expect(App.instance.dataCenter).toMatchObject({ restaurant: inRoom(host.room.id, player.nickname) });
  expect(told()).not.toContain('DaDuzaru_AuthRefresh');
});

class Popup extends BaseUI {
  override layer = UILayer.Popup;
}

// The count of 2 is one message for hiding the controls and one for showing them again; fishing
// must send none for a popup.
test.each([
  ['restaurant', restaurant, 2],
  ['mining', mining, 2],
  ['fishing', fishing, 0],
])(
  "%s: a popup has the host's controls hidden and shown again, where the screens don't see to it",
  async (_, profile, count) => {
    await boot(profile);
    const popup = await awaited(App.instance.uiManager.open(Popup));
    await awaited(App.instance.uiManager.close(popup));
    expect(booted.told().filter((type) => type === 'PL_GameStage')).toHaveLength(count);
  },
);

test.each([
  ['restaurant', restaurant, RestaurantJoinRoom],
  ['mining', mining, miningJoin],
])(
  "%s: without a host, the developer's join gives the same room and the same player",
  async (_, profile, join) => {
    // The scene from `boot` only notes its steps and doesn't join, so the join compared here is
    // the one that the test makes.
    await boot(profile);
    const hosted = await awaited(join.fetch({ fetchServer: true }));
    const roomId = await awaited(askRoomId(3000));
    expect(hosted).toMatchObject({ code: 0, data: { self_uid: booted.player.uid } });
    // Converted because the join may give the id as a string, while `askRoomId` gives a number.
    expect(Number(hosted.data?.room.id)).toBe(roomId);

    // The address and the server's `fetch` are taken while the hosted game still runs, because the
    // second half ends it and resets the framework.
    const { baseUrl } = ApiConfig;
    const { fetch } = booted.server;
    const file = developerFile(baseUrl, profile.name);
    booted.end();
    GFM.reset({
      ...profile,
      // Only an address that ends in `.txt` is answered with the developer's file. Other requests
      // reach the same server as before, which makes the two joins comparable.
      fetch: async (url, init) => (url.endsWith('.txt') ? new Response(file) : fetch(url, init)),
    });
    const alone = await join.fetch();

    // Reduces a result to what must agree between the two ways of joining. The family's id becomes
    // a string, so 7 and '7' count as equal.
    const essence = ({ code, fromServer, degraded, data }: typeof alone) => ({
      ...{ code, fromServer, degraded },
      room: data?.room,
      self: [data?.self_uid, data?.self_member_id, String(data?.self_family_id)],
    });
    expect(essence(alone)).toEqual(essence(hosted));
  },
);

test.each([
  ['varno-3.0.940', true],
  ['krelvandor-3.0.9', true],
  ['krelvandor-3.0.950', false],
  ['', false],
])('fishing sends the host "%s" to its update page: %s', async (codetag, isOld) => {
  await boot(fishing);
  // The boot comes first and the tag is set afterwards, just before `check` runs, so each row is
  // judged by its own tag.
  Object.assign(ApiConfig, { codetag });
  const send = vi.spyOn(GFM.NativeWebBridge, 'sendGameEvent');
  AppUpdateGuard.check();
  const route = { event: 'qz_garden_jump_route', jump_route: '/app/update/check' };
  expect(send.mock.calls).toEqual(isOld ? [['DaDuzaru_Business_Event', route]] : []);
  // The name before the version plays no part in this comparison: krelvandor-3.0.950 counts as at
  // least varno-3.0.940, and krelvandor-3.0.9 doesn't. The first row shows that a host can pass it
  // and still be sent to the update page.
  expect(ApiConfig.isCodeTagAtLeast('varno-3.0.940')).toBe(/9[45]0/.test(codetag));
});
