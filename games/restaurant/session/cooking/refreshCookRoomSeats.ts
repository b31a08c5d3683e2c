import type { NewParts } from '#framework/core/helpers/FetchedState';
import { RoomStay } from '#framework/room/RoomStay';
import { RestaurantCookApi } from '#games/restaurant/api/RestaurantCookApi';
import { dataCenter } from '#games/restaurant/core/dataCenter';
import { resolveOrderSessionIds } from '#games/restaurant/session/resolveOrderSessionIds';

/**
 * Who cooks in the room. The cooking models tell it themselves of whatever else is written to them. Its parts are the
 * stoves, the orders on them, the tips over them, and the events of these, by their ids.
 */
export const roomSeats = RoomStay.fetched(fetchSeats, takeSeats, { isRetried: true });

export const stovePart = (micNum: number): string => `stove ${micNum}`;
export const orderPart = (orderId: string): string => `order ${orderId}`;
export const tipPart = (micNum: number): string => `tip ${micNum}`;

/** Fetches who cooks in the room into both cooking models; false if that failed. Callers share one request. */
export const refreshCookRoomSeats = (): Promise<boolean> => roomSeats.refresh();

async function fetchSeats(): Promise<unknown> {
  const { memberId, familyId: roomId } = resolveOrderSessionIds();
  const result = await RestaurantCookApi.fetchRoomSeats({ memberId, roomId });
  if (result.ok) return result.data;
  console.warn('[CookRoomSeats] fetch fail', result.error, { memberId, roomId });
  return null;
}

function takeSeats(data: unknown, newParts: NewParts): void {
  const { cookSeatRoom, cookEvent } = dataCenter();
  cookSeatRoom.applyRoomSeats(data, newParts);
  cookEvent.hydrateFromRoomSeats(data, newParts);
  console.warn('[CookRoomSeats] ok', {
    roomId: resolveOrderSessionIds().familyId,
    seatCount: cookSeatRoom.seats.length,
    mics: cookSeatRoom.seats.map((s) => ({
      mic: s.micNum,
      mid: s.memberId,
      state: s.cookState,
      oid: s.orderId,
    })),
    tips: cookEvent.tips.map((tip) => ({ mic: tip.micNum, type: tip.type, eid: tip.eventId })),
  });
}
