import { numberOf, textOf, toId } from '#framework/core/helpers/record';
import { RestaurantCookApi } from '#games/restaurant/api/RestaurantCookApi';
import { isActivelyCooking } from '#games/restaurant/bench/CookAddOverlay';
import { dataCenter } from '#games/restaurant/models';
import { type CookRoomSeat, holdsOrder } from '#games/restaurant/session/cooking/CookRoomSeat';
import { refreshCookRoomSeats } from '#games/restaurant/session/cooking/refreshCookRoomSeats';
import { resolveOrderSessionIds } from '#games/restaurant/session/resolveOrderSessionIds';
import { isCookingMicCookType, MicCookType } from './MicCookType';
import { MicModel } from './MicModel';
import type { MicSeatData } from './MicSeatData';

export type CookingSeat = Pick<CookRoomSeat, 'micNum' | 'memberId' | 'orderId'>;

const isChatSeat = (seat: MicSeatData) => seat.kind === 'hang' || seat.micCookType === MicCookType.Hang;

export function isOwnSeat(seat: MicSeatData): boolean {
  const { restaurant } = dataCenter();
  return restaurant.isSelf(seat.uid) || restaurant.isSelf(seat.memberId);
}

/** The member id of who sits there; "" if unknown. */
export function memberIdOn(seat: MicSeatData): string {
  const { roomSnapshot } = dataCenter().restaurant;
  return (
    toId(seat.memberId) ||
    (isOwnSeat(seat) ? toId(resolveOrderSessionIds().memberId) : '') ||
    toId(MicModel.findMember(roomSnapshot, seat.uid)?.member_id)
  );
}

/** Where the member on this seat cooks; null if they don't. The models may lag, so the server has the last word. */
export async function findCookingSeat(seat: MicSeatData): Promise<CookingSeat | null> {
  const known = lookUp(seat);
  if (known) return known;
  const [memberId, isOwn] = [memberIdOn(seat), isOwnSeat(seat)];
  const refreshed = await refreshCookRoomSeats();
  const found = refreshed ? lookUp(seat) : null;
  if (found) return found;
  if (isChatSeat(seat)) console.warn('[MicSeatTap] hang seat → profile');
  else if (isOwn) return askOwnPanel(seat, memberId);
  else
    console.warn('[MicSeatTap] other not cooking in room_seats', {
      micNum: seat.micNum,
      memberId,
      refreshed,
    });
  return null;
}

function lookUp(seat: MicSeatData): CookRoomSeat | null {
  const { cookSeatRoom } = dataCenter();
  const here = cookSeatRoom.isCookingActive(seat.micNum) ? cookSeatRoom.getByMic(seat.micNum) : null;
  if (isChatSeat(seat)) return isCookingMicCookType(here?.micCookType) ? here : null;
  return (
    here ??
    cookSeatRoom.findByMemberId(memberIdOn(seat)) ??
    cookSeatRoom.seats.find((stove) => holdsOrder(stove) && stove.memberId === seat.uid) ??
    null
  );
}

async function askOwnPanel(seat: MicSeatData, memberId: string): Promise<CookingSeat | null> {
  const result = await RestaurantCookApi.fetchPanel(memberId ? { memberId } : undefined);
  const panel = result.ok ? result.data : null;
  const orderId = toId(panel?.order_id);
  const isStove = [numberOf(panel, ['cook_type', 'cookType']), seat.micCookType].some(isCookingMicCookType);
  if (orderId && isStove && isActivelyCooking(panel))
    return { micNum: seat.micNum ?? 0, memberId: memberId || textOf(panel, 'member_id'), orderId };
  console.warn('[MicSeatTap] self no active cooking', { micNum: seat.micNum, ok: result.ok, orderId });
  return null;
}
