import { RoomJoin } from '#framework/room/join/RoomJoin';
import { EWebGameEvent, EWebGameEventBack } from '#games/restaurant/messages';

/** Asks the host for the room. Older hosts answer without the request's id. */
export const RestaurantJoinRoom = new RoomJoin({
  name: 'RestaurantJoinRoom',
  event: EWebGameEvent.QZ_RESTAURANT_JOIN_ROOM,
  answer: EWebGameEventBack.QZ_RESTAURANT_JOIN_ROOM_BACK,
  idPrefix: 'jr',
  acceptsUnmarked: true,
  timeoutMs: 8000,
  timedOut: (ms) => ({ msg: `join_room bridge timeout after ${ms}ms` }),
});
