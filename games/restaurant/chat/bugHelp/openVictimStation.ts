import { toId } from '#framework/core/helpers/record';
import { RoomStay } from '#framework/room/RoomStay';
import type { ChatMessage } from '#games/restaurant/chat/ChatMessage';
import { openCookStationPopup } from '#games/restaurant/cook/openCookStationPopup';
import { dataCenter } from '#games/restaurant/models';
import { restaurantLog } from '#games/restaurant/projectDef';
import { refreshCookRoomSeats } from '#games/restaurant/session/cooking/refreshCookRoomSeats';

/** Takes the viewer to the pot of a card's sender, where the bug is caught; nowhere if that pot is no longer on. */
export async function openVictimStation({ sender, bugHelp }: ChatMessage): Promise<void> {
  const { restaurant, cookSeatRoom, mic } = dataCenter();
  const memberId = toId(sender?.userId);
  if (!memberId || restaurant.isSelf(memberId) || restaurant.isSelf(sender?.uid)) return;
  await RoomStay.during(refreshCookRoomSeats());

  const orderId = toId(bugHelp?.orderId);
  const seats = [cookSeatRoom.findByMemberId(memberId), cookSeatRoom.findByOrderId(orderId)];
  const seat = seats.find((one) => one && cookSeatRoom.isCookingActive(one.micNum));
  if (!seat) {
    restaurantLog('[ChatBugHelp] victim not cooking', { memberId, orderId, seats });
    return;
  }
  restaurantLog('[ChatBugHelp] open victim cook station', { memberId, orderId, seat });
  await openCookStationPopup({
    hasOrder: true,
    orderId: seat.orderId || orderId || undefined,
    targetMemberId: memberId,
    targetUid: sender?.uid ?? mic.seats.find((one) => one.memberId === memberId || one.uid === memberId)?.uid,
    micNum: seat.micNum,
  });
}
