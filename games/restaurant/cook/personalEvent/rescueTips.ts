/** A rescue is a call for help from a pot. Its cook can only wait and invite; any other member can answer it. */
import { firstOf, toId, toText } from '#framework/core/helpers/record';
import type { StationOrder } from '#games/restaurant/cook/order/StationOrder';
import {
  type PersonalEventState,
  personalEventTypeFromServer,
  remainSecFromExpireAt,
} from '#games/restaurant/events/PersonalEvent';
import { RESCUE_BONUS_PERCENT, RESCUE_TTL_SEC } from '#games/restaurant/events/RescueEvent';
import { dataCenter } from '#games/restaurant/models';
import { type CookEventTip, eventIdOf, hasEnded } from '#games/restaurant/session/cooking/CookEventTip';

export type Rescue = Pick<PersonalEventState, 'type' | 'eventId' | 'remainSec'>;

function rescueOf(id: unknown, helpType: unknown, expireAt: unknown): Rescue | null {
  const eventId = toId(id);
  const remainSec = remainSecFromExpireAt(expireAt, RESCUE_TTL_SEC);
  if (!eventId || remainSec <= 0) return null;
  // Where the server doesn't say what is needed, all viewers still arrive at the same thing.
  const type =
    personalEventTypeFromServer(helpType) ?? personalEventTypeFromServer(1 + (Number(eventId) % 3)) ?? 'flip';
  return { type, eventId, remainSec };
}

/** The first rescue that `fits`, beginning on the station's seat. */
function findRescue(
  { micNum }: StationOrder,
  fits: (tip: CookEventTip, isOnSeat: boolean) => boolean,
): Rescue | null {
  const isOnSeat = (tip: CookEventTip) => tip.micNum === micNum;
  const rescues = dataCenter()
    .cookEvent.tips.filter((tip) => tip.type === 'rescue' && fits(tip, isOnSeat(tip)))
    .sort((a, b) => Number(isOnSeat(b)) - Number(isOnSeat(a)));
  return rescues.map((tip) => rescueOf(tip.eventId, tip.helpType, tip.expireAtMs)).find(Boolean) ?? null;
}

const isOfAnotherOrder = (tip: CookEventTip, { id }: StationOrder) =>
  Boolean(id && tip.orderId && tip.orderId !== id);

/** On the viewer's own station. Not every rescue names its order. */
export function findHostRescueTip(order: StationOrder): Rescue | null {
  return findRescue(order, (tip) => {
    if (order.id && tip.orderId) return tip.orderId === order.id;
    return tip.memberId ? order.isOwner(tip.memberId) : order.mayBeOnSeat(tip.micNum);
  });
}

/** On another member's station. */
export function findAssistRescueTip(order: StationOrder): Rescue | null {
  const cook = toText(order.options.targetMemberId);
  return findRescue(order, (tip, isOnSeat) => {
    if (tip.memberId) return tip.memberId === cook;
    return !isOfAnotherOrder(tip, order) && (isOnSeat || tip.orderId === order.id);
  });
}

/** The rescue that another member's panel told of, for a viewer who has missed its push. */
export function rescueOfPanel({ panel }: StationOrder): Rescue | null {
  const rescue = panel?.rescue;
  if (hasEnded(rescue)) return null;
  return rescueOf(
    eventIdOf(rescue),
    firstOf(rescue, 'help_type', 'helpType'),
    firstOf(rescue, 'expire_at', 'expireAt'),
  );
}

export function waitingFor(rescue: Rescue, orderAmount: number): PersonalEventState {
  return { ...rescue, orderAmount, bonusPercent: 0, selfOnly: true, waitOnly: true };
}

export function assistingIn(rescue: Rescue, orderAmount: number): PersonalEventState {
  return { ...rescue, orderAmount, bonusPercent: RESCUE_BONUS_PERCENT, selfOnly: false, assist: true };
}
