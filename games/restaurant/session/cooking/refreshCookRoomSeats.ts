import { App } from '#framework/core/App';
import { singleFlight } from '#framework/core/helpers/singleFlight';
import { eachProgram } from '#framework/core/program';
import { RestaurantCookApi } from '#games/restaurant/api/RestaurantCookApi';
import { dataCenter } from '#games/restaurant/models';
import { resolveOrderSessionIds } from '#games/restaurant/session/resolveOrderSessionIds';

let refreshOf: typeof fetchAndApply;
eachProgram(() => {
  refreshOf = singleFlight(fetchAndApply);
});

/** Fetches who cooks in the room into both cooking models; false if that failed. Callers share one request. */
export function refreshCookRoomSeats(): Promise<boolean> {
  return refreshOf(resolveOrderSessionIds().familyId);
}

async function fetchAndApply(roomId: string): Promise<boolean> {
  const { memberId } = resolveOrderSessionIds();
  const result = await RestaurantCookApi.fetchRoomSeats({ memberId, roomId });
  if (!result.ok) {
    console.warn('[CookRoomSeats] fetch fail', result.error, { memberId, roomId });
    return false;
  }
  // The cooks of a room that was left meanwhile must not appear in the next one.
  if (!App.isRunning || resolveOrderSessionIds().familyId !== roomId) return false;
  const { cookSeatRoom, cookEvent } = dataCenter();
  cookSeatRoom.applyRoomSeats(result.data);
  cookEvent.hydrateFromRoomSeats(result.data);
  console.warn('[CookRoomSeats] ok', {
    roomId,
    seatCount: cookSeatRoom.seats.length,
    mics: cookSeatRoom.seats.map((s) => ({
      mic: s.micNum,
      mid: s.memberId,
      state: s.cookState,
      oid: s.orderId,
    })),
    tips: cookEvent.tips.map((tip) => ({ mic: tip.micNum, type: tip.type, eid: tip.eventId })),
  });
  return true;
}
