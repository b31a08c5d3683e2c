import { beforeEach, expect, test, vi } from 'vitest';
import * as host from '#framework/bridge/hostPresent';
import { ok } from '#framework/core/gameFixture';
import { ROOM, type RoomFixture, startRoom } from '#games/mining/session/sessionFixture';
import { MiningPlayController } from './MiningPlayController';

let room: RoomFixture;
let controller: MiningPlayController;
beforeEach(() => {
  room = startRoom({ dig: [{ code: 7, error: '挖不动' }, ok({})] });
  room.mining.roomId = ROOM;
  controller = new MiningPlayController();
  controller.bind(room.mining);
});

test('one dig is asked for at a time, and a refusal does not block the next', async () => {
  await Promise.all([controller.requestDig(), controller.requestDig()]);
  expect([room.asked.map(({ sent }) => sent), room.toasts]).toEqual([[{ room_id: ROOM }], ['挖不动']]);
  await controller.requestDig();
  expect([room.timesAsked('dig'), room.mining.phase, room.mining.depth]).toEqual([2, 'digging', 0]);
});

test('without a host the depth is counted here, until the model is let go', async () => {
  vi.spyOn(host, 'hostPresent').mockReturnValue(false);
  await controller.requestDig();
  controller.unbind();
  await controller.requestDig();
  expect([room.asked, room.mining.depth]).toEqual([[], 1]);
});
