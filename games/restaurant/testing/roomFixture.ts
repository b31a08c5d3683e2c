import { vi } from 'vitest';
import { testArt } from '#art/build/testArt';
import { nodeLoader } from '#engine/testing/nodeLoader';
import type { NodeSpec } from '#engine/view/build';
import { App } from '#framework/core/App';
import type { GameProfile } from '#framework/core/GameProfile';
import { GFM } from '#framework/core/GFM';
import { type GameFixture, startFixture } from '#framework/core/gameFixture';
import { asRecord, type Fields, withoutGaps } from '#framework/core/helpers/record';
import { NativeUiGuard } from '#framework/room/host/NativeUiGuard';
import { type PopupFixture, popupsIn } from '#framework/ui/popupFixture';
import { UIManager } from '#framework/ui/UIManager';
import { models } from '#games/restaurant/models';
import type { RestaurantPushEvent } from '#games/restaurant/session/RestaurantPushEvent';
import { RestaurantSessionService } from '#games/restaurant/session/RestaurantSessionService';
import { ME, ROOM_ID, roomWith } from './madeUpRoom';

const prefabFiles = import.meta.glob<Record<string, NodeSpec>>(
  '/{framework,games/restaurant}/**/*.prefab.ts',
  {
    eager: true,
    import: 'prefabs',
  },
);

export interface RoomOptions {
  /** The room that the host answers the join with (see `roomWith`); null leaves the viewer outside. */
  room?: Fields | null;
  /** More for the join's snapshot, such as `relations` or another `self_family_id`. */
  snapshot?: Fields;
  /** Screens that really open when code asks for them by name. All others are only noted in `opened`. */
  screens?: GameProfile['screens'];
}

export interface RoomFixture extends GameFixture, PopupFixture {
  /** A message from the host. */
  hostSays(type: string, data?: unknown): void;
  /** One of the room's pushes, such as "MIC_CHANGE". */
  roomPush(msgType: string, fields: Fields): void;
  /** One of the restaurant's own pushes. */
  push(event: RestaurantPushEvent, payload: unknown): void;
  /** Answers the game's newest request to join. */
  answerJoin(room: Fields, snapshot?: Fields): Promise<void>;
  /** The data of all messages of this type that the host has got since the fixture was ready. */
  told(type: string): unknown[];
}

/**
 * For tests: a joined room without scene or shell, on made-up answers, with the game's prefabs and its pictures' sizes.
 * The viewer is `ME`, leads the family and is on no seat. Call `game.dispose()` after each test.
 */
export async function startRoom(
  answers: GameFixture['answers'] = {},
  { room = roomWith(), snapshot, screens = {} }: RoomOptions = {},
): Promise<RoomFixture> {
  const manifest = await testArt('restaurant');
  const prefabs = Object.assign({}, ...Object.values(prefabFiles));
  const fixture = startFixture(
    answers,
    {
      name: 'restaurant',
      designSize: [720, 1600],
      models,
      userModel: 'restaurant',
      screens,
      popupNativeUiHooks: NativeUiGuard,
    },
    { manifest, prefabs, base: '.cache/art/restaurant/', loader: nodeLoader },
  );
  const { game, toHost } = fixture;
  const { uiManager } = App.instance;
  const reallyOpen = UIManager.prototype.open.bind(uiManager);
  const note = vi.mocked(uiManager.open).getMockImplementation()!;
  vi.mocked(uiManager.open).mockImplementation((...args) => {
    const [screen, openData] = args;
    void note(...args);
    const isReal = typeof screen !== 'string' || screen in screens;
    return isReal ? Reflect.apply(reallyOpen, uiManager, args) : Promise.resolve({ openData } as never);
  });

  const hostSays = (type: string, data: unknown = {}) => GFM.NativeWebBridge.onNativeMsg({ type, data });
  const roomPush = (msgType: string, fields: Fields) =>
    hostSays('WebSocketMessageTrans', { msgType, ...fields });
  async function answerJoin(joined: Fields, more: Fields = {}): Promise<void> {
    const { requestId } = asRecord(toHost.filter(({ type }) => type === 'qz_restaurant_join_room').at(-1));
    const self = { self_uid: ME.id, self_member_id: ME.member_id, self_family_id: ROOM_ID };
    const data = { room: joined, ...self, ...more };
    hostSays('qz_restaurant_join_room_back', withoutGaps({ requestId, code: 0, data }));
    await game.settle();
  }

  await Promise.all([App.instance.startGame(), game.play(0.1)]);
  const session = RestaurantSessionService.instance;
  session.ensureNativeRoomEventsBound();
  if (room) await Promise.all([session.startAfterLaunch(), answerJoin(room, snapshot)]);
  toHost.length = 0;

  return {
    ...fixture,
    ...popupsIn(game, { open: reallyOpen }),
    hostSays,
    roomPush,
    push: (event, payload) => roomPush('QZ_RESTAURANT', { qz_restaurant: { event, payload } }),
    answerJoin,
    told: (wanted) => toHost.filter(({ type }) => type === wanted).map(({ data }) => data),
  };
}
