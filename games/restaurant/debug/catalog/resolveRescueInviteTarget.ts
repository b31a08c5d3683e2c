import { toId } from '#framework/core/helpers/record';
import { Toast } from '#framework/ui/Toast';
import { RestaurantCenterApi } from '#games/restaurant/api/RestaurantCenterApi';
import { dataCenter } from '#games/restaurant/models';
import { orderIdOf } from '#games/restaurant/session/cooking/CookRoomSeat';
import { resolveOrderSessionIds } from '#games/restaurant/session/resolveOrderSessionIds';

interface RescueInviteTarget {
  orderId: string;
  /** "" while no rescue is running. */
  eventId: string;
  familyId: string;
}

/** The real order to invite helpers to: that of a running rescue, else the viewer's. Null after a toast if there is none. */
export async function resolveRescueInviteTarget(): Promise<RescueInviteTarget | null> {
  const ids = resolveOrderSessionIds();
  const { cookEvent, cookSeatRoom } = dataCenter();
  const rescue = cookEvent.tips.find(({ type, eventId }) => type === 'rescue' && toId(eventId));
  let orderId = toId(rescue?.orderId) || toId(cookSeatRoom.findByMemberId(ids.memberId)?.orderId);
  if (!orderId) {
    const center = await RestaurantCenterApi.fetchCenter(ids);
    if (center.ok) orderId = orderIdOf(center.data.my_order);
  }
  if (orderId) return { orderId, eventId: toId(rescue?.eventId), familyId: ids.familyId };
  Toast.show('当前无进行中订单（invite_list / rescue_invite 需要 order_id）');
  return null;
}
