import type { StationOrder } from '#games/restaurant/cook/order/StationOrder';
import { type PersonalEventState, remainSecFromExpireAt } from '#games/restaurant/events/PersonalEvent';
import { dataCenter } from '#games/restaurant/models';
import type { CookEventTip } from '#games/restaurant/session/cooking/CookEventTip';

/** All tips: those of the station's order first, then those on its seat. */
export function tipsNearestFirst({ id, micNum }: StationOrder): CookEventTip[] {
  const rank = (tip: CookEventTip) => (id && tip.orderId === id ? 0 : tip.micNum === micNum ? 1 : 2);
  return dataCenter().cookEvent.tips.sort((a, b) => rank(a) - rank(b));
}

/** The event that the viewer's own pot asks them to answer; null if there is none. */
export function findSelfPersonalTipState(
  order: StationOrder,
  orderAmount: number,
): PersonalEventState | null {
  for (const tip of tipsNearestFirst(order)) {
    const { type, eventId = '', tips } = tip;
    const remainSec = remainSecFromExpireAt(tip.expireAtMs);
    if (type !== 'rescue' && type !== 'bug' && remainSec > 0 && isForStation(tip, order))
      return { type, remainSec, orderAmount, bonusPercent: 0, selfOnly: true, eventId, tips };
  }
  return null;
}

function isForStation(tip: CookEventTip, order: StationOrder): boolean {
  if (tip.memberId) return order.isOwner(tip.memberId);
  if (order.id && tip.orderId) return tip.orderId === order.id;
  return order.mayBeOnSeat(tip.micNum);
}
