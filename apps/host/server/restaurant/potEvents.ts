/*
 * Runs the events that interrupt a cooking pot: small tasks for the cook, and rescues that need
 * somebody else. An order holds one event at a time in `order.event`. `passEvents` ends it when
 * its time is up and starts the next when one is due; `answerEvent` and `rescue` end it early and
 * pay for it. Starts and ends are told to the clients, so the field should be changed through
 * `startEvent` and `endEvent`.
 */
import type { Person } from '#apps/host/server/people';
import { memberOf } from '#apps/host/server/room/Room';
import { type Fields, toNumber } from '#framework/core/helpers/record';
import {
  calcBonusAmount,
  PERSONAL_EVENT_TTL_SEC,
  type PersonalEventType,
  personalEventTitle,
  personalEventTypeFromServer,
} from '#games/restaurant/events/PersonalEvent';
import { RESCUE_TTL_SEC, rescueBonusAmount } from '#games/restaurant/events/RescueEvent';
import { earn, raise } from './books';
import { cookOf } from './Cook';
import { type ClaimedOrder, isClaimed, isCooking, liveBug, secondsLeft } from './Order';
import { findOrder, nextId, type Restaurant } from './Restaurant';
import { refuse } from './refuse';
import { announce, eventFields, ownerFields, syncSeats } from './reports';

export const FIRST_EVENT_MS = 8000;
/**
 * Measured in the order's cooked time, not by the clock.
 */
const BETWEEN_EVENTS_MS = 20_000;
const BONUS_PERCENT = { flip: 2, oil: 3, fire_down: 3 };
const TYPES: PersonalEventType[] = ['flip', 'oil', 'fire_down'];

/** They take turns, so that a cook soon meets them all. */
export const EVENT_KINDS = [...TYPES, 'rescue'] as const;
export type EventKind = (typeof EVENT_KINDS)[number];

/**
 * Ends a running event first, so that the clients hear of its end before the new one takes its
 * place.
 */
export function startEvent(restaurant: Restaurant, order: ClaimedOrder, kind: EventKind): void {
  const { world } = restaurant;
  endEvent(restaurant, order);
  const id = nextId(world);
  const isRescue = kind === 'rescue';
  const since = world.now();
  const expireAt = since + (isRescue ? RESCUE_TTL_SEC : PERSONAL_EVENT_TTL_SEC) * 1000;
  // A rescue also needs one of the three tasks as its type, and the id picks it: id 7 gives 7 % 3
  // = 1, which is `oil`.
  order.event = { id, type: isRescue ? TYPES[id % TYPES.length]! : kind, isRescue, since, expireAt };
  // An event that starts at 8000 ms of cooking sets the next for 28,000 ms.
  order.nextEventMs = order.cookedMs + BETWEEN_EVENTS_MS;
  announce(restaurant, isRescue ? 'cook_rescue' : 'cook_event', {
    ...ownerFields(order),
    ...eventFields(order.event),
  });
}

/** The client brings an event's card back unless it hears of its end. */
export function endEvent(restaurant: Restaurant, order: ClaimedOrder, state = 'expired'): void {
  const { event } = order;
  if (!event) return;
  // Cleared before the clients are told, so whatever reads the order from here on finds no event.
  order.event = undefined;
  if (event.isRescue)
    announce(restaurant, 'cook_rescue', { ...ownerFields(order), event_id: event.id, state });
  else syncSeats(restaurant, order.stove);
}

export function passEvents(restaurant: Restaurant, order: ClaimedOrder): void {
  const { world, areEventsOn } = restaurant;
  // Comes before the checks below, so an event still runs out when events are switched off or the
  // pot has stopped.
  if (order.event && order.event.expireAt <= world.now()) endEvent(restaurant, order);
  // The settlement must not open under a finger that still answers an event.
  const isDue = order.cookedMs >= order.nextEventMs && secondsLeft(order) > PERSONAL_EVENT_TTL_SEC;
  // The client shows no event on a pot with a bug.
  if (!areEventsOn || !isDue || !isCooking(order) || order.event || liveBug(order)) return;
  // The count belongs to the cook, not to the order, so the turns go on with the next order. It
  // grows only when an event really starts: a count of 5 gives 5 % 4 = 1, `oil`, and the next is
  // `fire_down`.
  startEvent(restaurant, order, EVENT_KINDS[cookOf(world, order.cook).events++ % EVENT_KINDS.length]!);
}

export function needCooking(order: ClaimedOrder): void {
  if (!isCooking(order)) refuse(order.stove ? '锅里没有鱼了' : '订单暂停中，请先回到灶位');
}

/** Without an event's id it is the cook's own idea, which pays only if the pot is asking for just that. */
export function answerEvent(restaurant: Restaurant, order: ClaimedOrder, body: Fields): Fields {
  needCooking(order);
  const id = toNumber(body.event_id);
  const { event } = order;
  // With an id the event must be that very one; without, its type has to match. A miss is refused
  // in the first case and in the second just earns nothing.
  const isMeant = id ? event?.id === id : event?.type === personalEventTypeFromServer(body.event_type);
  if (!event || event.isRescue || !isMeant)
    return id ? refuse('事件已结束') : { current_amount: order.amount, delta: 0 };
  const change = raise(restaurant, order, calcBonusAmount(order.amount, BONUS_PERCENT[event.type]));
  endEvent(restaurant, order);
  return change;
}

/** Helper and cook both gain. `home` is the helper's own restaurant. */
export function rescue(restaurant: Restaurant, home: Restaurant, helper: Person, body: Fields): Fields {
  memberOf(restaurant.room, helper);
  const order = findOrder(restaurant, body.order_id);
  const event = order?.event;
  // The id must be that of the event now on the pot, so a late helper can't be paid for an older
  // rescue.
  if (!isClaimed(order) || !event?.isRescue || event.id !== toNumber(body.event_id))
    refuse('来晚了，求助已结束');
  if (order.cook === helper) refuse('无法自己操作，请等待他人协助');
  // Worked out once, before `raise` changes the amount, so that the order, its `gains.help` and
  // the helper all get the same sum.
  const bonus = rescueBonusAmount(order.amount);
  // The event ends before anything is paid, so a second helper with the same id is refused.
  endEvent(restaurant, order, 'done');
  order.rescuers.push(helper);
  order.gains.help += bonus;
  raise(restaurant, order, bonus, `${helper.nickname} 帮你${personalEventTitle(event.type)}，订单 +${bonus}`);
  earn(home, helper, bonus);
  return { bonus_amount: bonus, current_amount: order.amount };
}
