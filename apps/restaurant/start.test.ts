/*
 * Boots the restaurant anew in each test and checks the order in which it starts. The evidence is
 * the list of messages the host was told, the captured console and the models after some play. The
 * cases are a usual start, a room entered before the framework runs, and a join that gets no
 * answer. Whatever has to interfere with the start is put in place before or during the boot.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ROOM_IDS } from '#apps/host/server/room/roomIds';
import { type BootedGame, bootGame } from '#apps/host/testing/bootGame';
import { captureConsole } from '#framework/bridge/hostFixture';
import { NativeWebBridge } from '#framework/bridge/NativeWebBridge';
import { App } from '#framework/core/App';
import { dataCenter } from '#games/restaurant/models';
import { profile } from './profile';

let booted: BootedGame;
let logged: () => string;
beforeEach(() => {
  // Captured before the boot, because the line that marks the finished start may be written while
  // booting.
  logged = captureConsole();
});
afterEach(() => {
  // The game ends first, while the spies and the captured console are still in place.
  booted.end();
  vi.restoreAllMocks();
});

const FINISHED = 'RestaurantRoom 基建启动完成';

test("the game launches, joins the family's room with its music, and follows the host to the rival's", async () => {
  booted = await bootGame(profile);
  const { game, host, player, told } = booted;
  await game.play(1);
  const steps = told().filter((type) => /Launch|join_room|PlayEffect/.test(type));
  expect(steps).toEqual(['PL_Launch', 'qz_restaurant_join_room', 'PL_PlayEffect']);
  expect(logged()).toContain(FINISHED);
  const { restaurant, mic } = dataCenter();
  expect([restaurant.roomId, restaurant.selfUid]).toEqual([ROOM_IDS.restaurant, player.uid]);
  expect(mic.seats.length).toBeGreaterThan(0);

  await Promise.all([host.room.enter(ROOM_IDS.rivalRestaurant), game.play(2)]);
  // The room changes but the player's own family does not; the home room's id doubles as that
  // family's id, as a string.
  expect([restaurant.roomId, restaurant.selfFamilyId]).toEqual([
    ROOM_IDS.rivalRestaurant,
    String(ROOM_IDS.restaurant),
  ]);
});

test('a room that is entered before the framework has started is there at the launch, without a second join', async () => {
  // Kept before the spy replaces it, so that the mock can still start the real game.
  const { startGame } = App.prototype;
  let roomBeforeStart = 0;
  booted = await bootGame(profile, {
    before: ({ host }) =>
      vi.spyOn(App.prototype, 'startGame').mockImplementation(async function (this: App) {
        host.tell({ type: 'GC_Event', data: { event: 'qz_restaurant_reenter_room' } });
        await new Promise((resolve) => setTimeout(resolve, 2000));
        // Read before the real start, which proves that the join was complete by then and not made
        // up for later.
        roomBeforeStart = dataCenter().restaurant.roomId;
        return startGame.call(this);
      }),
  });
  await booted.game.play(1);
  const steps = booted.told().filter((type) => /Launch|join_room/.test(type));
  expect([roomBeforeStart, steps]).toEqual([ROOM_IDS.restaurant, ['qz_restaurant_join_room', 'PL_Launch']]);
  const { restaurant, mic } = dataCenter();
  expect([restaurant.roomId, restaurant.selfUid]).toEqual([ROOM_IDS.restaurant, booted.player.uid]);
  expect([mic.seats.length > 0, App.instance.uiManager.isOpen('RestaurantShellUI')]).toEqual([true, true]);
});

test('when the host never answers the join, the start goes on with an empty room', async () => {
  const send = NativeWebBridge.prototype.sendGameEvent;
  vi.spyOn(NativeWebBridge.prototype, 'sendGameEvent').mockImplementation(function (
    this: NativeWebBridge,
    ...message
  ) {
    // Swallows only the join and passes every other message on, so the rest of the start runs as
    // usual.
    if (message[0] !== 'qz_restaurant_join_room') send.apply(this, message);
  });
  booted = await bootGame(profile);
  await booted.game.play(7);
  // The start is still waiting after 7 seconds and has given up on the join by 9. The room id then
  // stays at -1, and no load error is reported.
  expect(logged()).not.toContain(FINISHED);
  await booted.game.play(2);
  expect(logged()).toContain(FINISHED);
  expect([dataCenter().restaurant.roomId, booted.told().includes('PL_Loaderror')]).toEqual([-1, false]);
});
