import { guarded } from '#engine/scene/loop';
import { numberOf, toId } from '#framework/core/helpers/record';
import { eachProgram } from '#framework/core/program';
import { RoomStay } from '#framework/room/RoomStay';
import { showWaitingSign } from '#framework/ui/showWaitingSign';
import { Toast } from '#framework/ui/Toast';
import { RestaurantCenterApi } from '#games/restaurant/api/RestaurantCenterApi';
import { openCookStationPopup } from '#games/restaurant/cook/openCookStationPopup';
import { openCookSeatPopup } from '#games/restaurant/cook/seatPopup/openCookSeatPopup';
import { resolveIsOwnFamilyFromRestaurant } from '#games/restaurant/core/FamilyRole';
import { RestaurantBridge } from '#games/restaurant/host/RestaurantBridge';
import { dataCenter } from '#games/restaurant/models';
import { openOrderPopup } from '#games/restaurant/orders/board/openOrderPopup';
import { resolveSelfCanDeleteOrder } from '#games/restaurant/orders/resolveSelfCanDeleteOrder';
import { isPaused } from '#games/restaurant/session/cooking/CookRoomSeat';
import { resolveOrderSessionIds } from '#games/restaurant/session/resolveOrderSessionIds';
import { findCookingSeat, isOwnSeat, memberIdOn } from './findCookingSeat';
import { isCookingMicCookType, micCookTypeLabel, micCookTypeToKind } from './MicCookType';
import type { MicSeatData } from './MicSeatData';
import type { MicStripView } from './strip/MicStripView';

/** Held while a tap waits for the server, so that a double tap opens one station and asks for one seat. */
let isTapLocked: boolean;
eachProgram(() => {
  isTapLocked = false;
});

/** What a tap on a seat does, on the map and in the strips. */
export function handleMicSeatTap(seat: MicSeatData): void {
  if (!seat.uid && seat.locked) {
    Toast.show('麦位未解锁');
    return;
  }
  if (isTapLocked) return;
  isTapLocked = true;
  const handle = () => {
    const work = (seat.uid ? visit : sitDown)(seat).finally(() => {
      isTapLocked = false;
    });
    showWaitingSign(work);
    return work;
  };
  guarded(handle, () => `A tap on seat ${seat.micNum}`);
}

export function bindMicStripSeatClick(strip: MicStripView | null | undefined): void {
  strip?.setSeatClickHandler(handleMicSeatTap);
}

async function visit(seat: MicSeatData): Promise<void> {
  const cooking = await RoomStay.during(findCookingSeat(seat));
  const targetMemberId = cooking?.memberId || memberIdOn(seat);
  const { micNum, kind, uid } = seat;
  console.warn('[MicSeatTap]', {
    micNum,
    kind,
    orderId: cooking?.orderId,
    targetMemberId,
    mine: isOwnSeat(seat),
  });
  if (!cooking) return RestaurantBridge.openMemberProfile({ memberId: uid, nickname: seat.name });
  await openCookStationPopup({
    hasOrder: true,
    orderId: cooking.orderId,
    targetMemberId,
    targetUid: uid,
    micNum: cooking.micNum || micNum,
  });
}

async function sitDown({ micCookType, micNum }: MicSeatData): Promise<void> {
  const orderType = await RoomStay.during(ownOrderType());
  if (!isCookingMicCookType(micCookType) || micCookType === orderType)
    void RestaurantBridge.upMic({ micCookType, micNum });
  else if (orderType === null) offerOrders();
  else offerRightStove(orderType);
}

/** How the viewer's order is cooked; null without one. When the server doesn't answer, their stove must tell. */
async function ownOrderType(): Promise<number | null> {
  const ids = resolveOrderSessionIds();
  const stove = dataCenter().cookSeatRoom.findByMemberId(ids.memberId);
  const stoveType = stove && isCookingMicCookType(stove.micCookType) ? stove.micCookType : null;
  if (stove && stoveType && !isPaused(stove)) return stoveType;
  const center = await RestaurantCenterApi.fetchCenter(ids);
  if (!center.ok) return stoveType;
  const order = center.data.my_order;
  const cookType = numberOf(order, 'cook_type');
  return toId(order?.order_id) && isCookingMicCookType(cookType) ? cookType : null;
}

function offerOrders(): void {
  const canChat = dataCenter().mic.firstEmptyMicNum('hang') !== null;
  Toast.show(canChat ? '当前无订单，落座闲聊区' : '当前无订单，认领订单后落座');
  void openOrderPopup({ isLeader: resolveSelfCanDeleteOrder() });
}

function offerRightStove(orderType: number): void {
  Toast.show(`你的订单需要去${micCookTypeLabel(orderType) || '对应'}麦位完成`);
  const { restaurant, mic } = dataCenter();
  const ownSeat = mic.findSelfSeat(restaurant.selfUid, restaurant.selfMemberId);
  const kind = micCookTypeToKind(orderType) ?? undefined;
  void openCookSeatPopup({
    hasOrder: true,
    onMic: ownSeat !== null,
    onCookSeat: Boolean(ownSeat?.kind) && ownSeat?.kind !== 'hang',
    isOwnFamily: resolveIsOwnFamilyFromRestaurant(restaurant),
    matchedCookKind: kind,
    matchedCookType: orderType,
    selectedCookKind: kind,
  });
}
