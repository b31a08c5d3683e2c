import { FetchedState } from '#framework/core/helpers/FetchedState';
import { eachProgram } from '#framework/core/program';
import {
  JOIN_ROOM_CODE,
  type JoinRoomResult,
  type JoinRoomSnapshot,
} from '#framework/room/join/JoinRoomResult';
import { type JoinRequest, RoomJoin } from '#framework/room/join/RoomJoin';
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

let newest: FetchedState<JoinRoomResult> | null;
eachProgram(
  () => {
    newest = null;
  },
  () => newest?.forget(),
);

/** To be called for all that the room's pushes tell, also of a room that isn't there yet. */
export const noteRoomNews = (): void => newest?.noteNews();

/** Nobody wants the join under way any more. */
export function forgetJoin(): void {
  newest?.forget();
  newest = null;
}

/**
 * Joins in place of all earlier joins, and asks again when a push has overtaken the answer. `take` writes the models,
 * later once more if the pushes never paused. A join that was itself overtaken takes nothing.
 */
export async function joinRoom(request: JoinRequest, take: (room: JoinRoomSnapshot) => void) {
  forgetJoin();
  let result!: JoinRoomResult;
  let next = request;
  const join = new FetchedState<JoinRoomResult>(
    async () => {
      result = await RestaurantJoinRoom.fetch(next);
      // What the host holds may be as old as the first answer.
      next = { ...request, fetchServer: true };
      return result.code === JOIN_ROOM_CODE.OK && result.data ? result : null;
    },
    (joined) => {
      result = joined;
      if (joined.data) take(joined.data);
    },
  );
  newest = join;
  const isJoined = await join.refresh();
  return { result, isJoined, isOvertaken: newest !== join };
}
