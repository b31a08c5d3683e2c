import { fail, type Request } from '#apps/host/server/routes';
import { toNumber } from '#framework/core/helpers/record';
import { type Room, type RoomPlan, roomAt } from './Room';
import { ROOM_IDS } from './roomIds';

const files = import.meta.glob<{ rooms: RoomPlan[] }>('../**/*.rooms.ts', { eager: true });

/** The room that a request names, or else the restaurant. For routes; rules are handed their room. */
export function roomOf({ world, query, body }: Request): Room {
  const id = toNumber(body.room_id ?? query.room_id ?? ROOM_IDS.restaurant);
  const plans = Object.values(files).flatMap((file) => file.rooms);
  return roomAt(world, plans.find((plan) => plan.id === id) ?? fail(4001, '房间不存在'));
}
