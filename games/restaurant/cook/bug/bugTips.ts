import { toText } from '#framework/core/helpers/record';
import type { StationOrder } from '#games/restaurant/cook/order/StationOrder';
import { tipsNearestFirst } from '#games/restaurant/cook/personalEvent/personalTips';
import { BUG_CATCH_REWARD_PERCENT, type BugCatchState } from '#games/restaurant/events/BugCatchEvent';
import { remainSecFromExpireAt } from '#games/restaurant/events/PersonalEvent';
import { dataCenter } from '#games/restaurant/models';
import type { CookEventTip } from '#games/restaurant/session/cooking/CookEventTip';

function isInPot(tip: CookEventTip, order: StationOrder): boolean {
  if (order.id && tip.orderId) return tip.orderId === order.id;
  if (tip.memberId) return order.isOwner(tip.memberId);
  return order.mayBeOnSeat(tip.micNum);
}

function seatName({ options }: StationOrder): string | undefined {
  const cook = toText(options.targetMemberId);
  return dataCenter().mic.seats.find(({ memberId, uid }) => cook && (memberId || uid) === cook)?.name;
}

/** The bug in the station's pot, as its card shows it; null if there is none. */
export function findBug(order: StationOrder, orderAmount: number): BugCatchState | null {
  const secondsOf = (tip: CookEventTip) => remainSecFromExpireAt(tip.expireAtMs, 0);
  const tip = tipsNearestFirst(order).find(
    (tip) => tip.type === 'bug' && isInPot(tip, order) && secondsOf(tip) > 0,
  );
  if (!tip) return null;
  return {
    role: order.isOwn ? 'victim' : 'helper',
    phase: 'tip',
    catchCount: tip.catchCount ?? 0,
    remainSec: secondsOf(tip),
    orderAmount,
    rewardPercent: BUG_CATCH_REWARD_PERCENT,
    selfCaught: false,
    eventId: tip.eventId,
    victimName: tip.victimNickname || seatName(order),
    victimAvatarUrl: tip.victimAvatarUrl,
    attackerFamilyName: tip.attackerFamilyName,
    attackerNickname: tip.attackerNickname,
    attackerAvatarUrl: tip.attackerAvatarUrl,
    attackerMemberId: tip.attackerMemberId,
    attackerFamilyId: tip.attackerFamilyId,
  };
}
