/*
 * Fills a restaurant's free seats with extras: they join the room, sit down and, in a busy house,
 * get an order that goes into a slot of its own and onto a stove.
 */
import { extras } from '#apps/host/server/people';
import { join } from '#apps/host/server/room/presence';
import { memberOf } from '#apps/host/server/room/Room';
import { freeSeats, moveTo, speak } from '#apps/host/server/room/seats';
import { newOrder } from './board';
import { COOK_TYPES } from './catalogue';
import { EVENT_KINDS, startEvent } from './potEvents';
import type { Restaurant } from './Restaurant';
import { placeOrder } from './stoves';

/** Puts an extra on every free seat. With `areBusy` they cook, every other pot has an event, and some speak. */
export function fillSeats(restaurant: Restaurant, areBusy: boolean): void {
  const { room, slots } = restaurant;
  for (const seat of freeSeats(room)) {
    // Seats count from 1 and extras from 0, so seat 1 takes `extras[0]`.
    const cook = extras[seat.number - 1]!;
    join(room, cook, true);
    moveTo(room, memberOf(room, cook), seat);
    if (!areBusy) continue;
    if (seat.number % 3 === 0) speak(room, memberOf(room, cook));
    const cookType = COOK_TYPES.find((type) => type === seat.cookType);
    if (!cookType) continue;
    const order = Object.assign(newOrder(restaurant, cookType), { cook });
    slots.push({ ...slots[0]!, order });
    placeOrder(restaurant, order);
    // Odd seats get an event, and half the number picks the kind: seats 1, 3, 5 and 7 give indexes
    // 0, 1, 2 and 3.
    if (seat.number % 2) startEvent(restaurant, order, EVENT_KINDS[(seat.number >> 1) % EVENT_KINDS.length]!);
  }
}
