import type { Person } from '#apps/host/server/people';
import { type Family, homeFamily, rivalFamily } from '#apps/host/server/room/families';
import { findMember } from '#apps/host/server/room/Room';
import type { World } from '#apps/host/server/routes';
import { cookOf } from './Cook';
import type { ClaimedOrder } from './Order';
import type { Restaurant } from './Restaurant';
import { announce, ownerFields } from './reports';

/** A family's revenue and its count of finished orders. The stand-in's day never ends. */
export interface Books {
  revenue: number;
  orders: number;
}

function newBooks(id: string, world: World): Books {
  const family = id === String(homeFamily.id) ? homeFamily : rivalFamily;
  const cooks = [...family.roles.keys()].map((person) => cookOf(world, person));
  return {
    revenue: cooks.reduce((sum, cook) => sum + cook.revenue, 0),
    orders: cooks.reduce((sum, cook) => sum + cook.ordersBefore + cook.ordersToday, 0),
  };
}

export const booksOf = (world: World, family: Family) => world.stateOf(newBooks, String(family.id));

/** Changes the family's revenue, and the plaque with it. */
export function book(restaurant: Restaurant, delta: number): void {
  const books = booksOf(restaurant.world, restaurant.family);
  books.revenue += delta;
  if (delta !== 0) announce(restaurant, 'revenue_fly', { family_amount: books.revenue, delta });
}

/** Credits a member, and the family of their own restaurant. */
export function earn(home: Restaurant, person: Person, amount: number): void {
  book(home, amount);
  cookOf(home.world, person).revenue += amount;
}

/** Raises an order's amount. Only its cook gets the `tips`, since they are toasted wherever they arrive. */
export function raise(restaurant: Restaurant, order: ClaimedOrder, delta: number, tips?: string) {
  order.amount += delta;
  const change = { current_amount: order.amount, delta };
  const cook = findMember(restaurant.room, order.cook);
  for (const member of restaurant.room.members) {
    const payload = { ...ownerFields(order), ...change, tips: member === cook ? tips : undefined };
    announce(restaurant, 'cook_amount', payload, [member]);
  }
  return change;
}
