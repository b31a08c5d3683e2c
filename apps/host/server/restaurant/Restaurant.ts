import type { Person } from '#apps/host/server/people';
import { type Family, homeFamily, rivalFamily } from '#apps/host/server/room/families';
import type { Member, Room, Seat } from '#apps/host/server/room/Room';
import type { World } from '#apps/host/server/routes';
import { toNumber } from '#framework/core/helpers/record';
import type { OrderState } from '#games/restaurant/orders/OrderDto';
import { type ClaimedOrder, isClaimed, type Order } from './Order';
import { refuse } from './refuse';

const SLOTS = 9;

/** A place on the order board. An empty one gets a new order at `refillAt`. */
interface Slot {
  id: number;
  order?: Order;
  refillAt: number;
}

/** A family's kitchen in its voice room. */
export interface Restaurant {
  world: World;
  room: Room;
  family: Family;
  slots: Slot[];
  ordersMade: number;
  /** Orders that were deleted, abandoned or expired, newest first. */
  discarded: { order: Order; state: OrderState; by?: Person }[];
  /** Cooks without an order, and when they have to leave their stove. */
  releases: Map<Member, { stove: Seat; at: number }>;
  /** The time up to which the pots have cooked. */
  advancedTo: number;
  /** Without it, a pot has an event only when one is wished for. */
  areEventsOn: boolean;
  /** The rivals' plans, counted in seconds for which the companions were awake. */
  mischief: { seconds: number; nextBug: number; wasPersonLast: boolean };
}

const newRestaurants = () => new Map<Room, Restaurant>();

export function restaurantIn(room: Room): Restaurant {
  const { world } = room;
  const all = world.stateOf(newRestaurants, '');
  const restaurant = all.get(room) ?? {
    world,
    room,
    family: [homeFamily, rivalFamily].find(({ id }) => id === room.plan.id) ?? refuse('这不是家族餐厅'),
    slots: Array.from({ length: SLOTS }, (_, i) => ({ id: i + 1, refillAt: 0 })),
    ordersMade: 0,
    discarded: [],
    releases: new Map(),
    advancedTo: world.now(),
    areEventsOn: world.headStart,
    mischief: { seconds: 0, nextBug: 45, wasPersonLast: true },
  };
  all.set(room, restaurant);
  return restaurant;
}

const newCounter = () => ({ last: 1000 });

/** An id for an order or an event, unique in all restaurants. */
export const nextId = (world: World) => ++world.stateOf(newCounter, '').last;

export const ordersIn = ({ slots }: Restaurant) => slots.flatMap(({ order }) => order ?? []);

export const claimedOrders = (restaurant: Restaurant) => ordersIn(restaurant).filter(isClaimed);

export const orderOf = (restaurant: Restaurant, person?: Person) =>
  claimedOrders(restaurant).find(({ cook }) => cook === person);

export const findOrder = (restaurant: Restaurant, id: unknown) =>
  ordersIn(restaurant).find((order) => order.id === toNumber(id));

/** The order that a request names, if it is the caller's. */
export function ownOrder(restaurant: Restaurant, person: Person, id: unknown): ClaimedOrder {
  const order = findOrder(restaurant, id) ?? refuse('订单已结束');
  return isClaimed(order) && order.cook === person ? order : refuse('这不是你的订单');
}

export function needFamily({ family }: Restaurant, person: Person): void {
  if (!family.roles.has(person)) refuse('只有本家族成员可以这样做');
}
