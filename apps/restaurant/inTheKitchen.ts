import type { Person } from '#apps/host/server/people';
import { booksOf } from '#apps/host/server/restaurant/books';
import { type Cook, cookOf } from '#apps/host/server/restaurant/Cook';
import { restaurantNow } from '#apps/host/server/restaurant/cooking';
import { type ClaimedOrder, secondsLeft } from '#apps/host/server/restaurant/Order';
import { orderOf, type Restaurant } from '#apps/host/server/restaurant/Restaurant';
import { rooms } from '#apps/host/server/restaurant/restaurant.rooms';
import type { Wish } from '#apps/host/server/restaurant/wishes';
import { roomAt } from '#apps/host/server/room/Room';
import type { BootedGame } from '#apps/host/testing/bootGame';
import { wishesOf } from '#apps/host/testing/wishes';
import { pageStorage } from '#framework/core/pageStorage';

/**
 * For tests: the stand-in's side of a restaurant game that is running. There, the others rest and no event comes by
 * itself until `wakeEverybody`.
 */

/** Where the device notes that the guide was seen, with the game's prefix, which isn't known before it boots. */
export const GUIDE_DONE_KEY = 'restaurant_restaurant_newbie_guide_done';

/** The server's state of the restaurant that the player is in, or of the family with this id, as it is now. */
export function kitchenOf({ server, host }: BootedGame, familyId = host.room.id): Restaurant {
  const plan = rooms.find(({ id }) => id === familyId);
  if (!plan) throw new Error(`No restaurant has the id ${familyId}`);
  return restaurantNow(roomAt(server, plan));
}

/** The order that a member has claimed, with its `amount`, `event`, `bug` and `stove`. */
export const orderOn = (booted: BootedGame, person = booted.player): ClaimedOrder | undefined =>
  orderOf(kitchenOf(booted), person);

/** The seconds that a member's order still has to cook; 0 without one. */
export function secondsLeftOn(booted: BootedGame, person = booted.player): number {
  const order = orderOn(booted, person);
  return order ? secondsLeft(order) : 0;
}

/** A member's bag, coins, revenue and sales. */
export function cookOn(booted: BootedGame, person = booted.player): Cook {
  return cookOf(kitchenOf(booted).world, person);
}

/** What the plaque should show. */
export const revenueOn = (booted: BootedGame) => booksOf(booted.server, kitchenOf(booted).family).revenue;

/** One of the side panel's buttons; `wishes.ts` says what each takes. */
export const wish = wishesOf<Wish>('restaurant');

/** Has a member claim an order and cook it, past the game. */
export async function startCooking(booted: BootedGame, person: Person = booted.player, cookType?: number) {
  await wish(booted, 'cook', { who: person.member_id, cook_type: cookType });
  return orderOn(booted, person)!;
}

/** Keeps the guide, the gift of fish and yesterday's report from opening; for `before` of `bootGame`. */
export function skipWelcome({ server, player }: Pick<BootedGame, 'server' | 'player'>): void {
  cookOf(server, player).wasWelcomed = true;
  pageStorage().setItem(GUIDE_DONE_KEY, 'true');
}

/** From now on relatives and rivals do as they like, and the pots have their events. */
export function wakeEverybody(booted: BootedGame): void {
  const kitchen = kitchenOf(booted);
  kitchen.areEventsOn = true;
  kitchen.room.areCompanionsAwake = true;
}
