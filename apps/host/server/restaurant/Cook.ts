import { findPerson, type Person, people } from '#apps/host/server/people';
import type { World } from '#apps/host/server/routes';
import { type Ending, fishes, type Item, plates, rareFishes, seasonings, tableFishes } from './catalogue';
import type { Order } from './Order';
import { refuse } from './refuse';

/** A finished order, and what it brought in the end. */
export interface Sale {
  order: Order;
  at: number;
  ending: Ending;
  amount: number;
  /** A burst can still be delivered, or a premium recipe sold. */
  isOpen: boolean;
}

/** What a member owns and has earned. It stays theirs in whichever room they are. */
export interface Cook {
  person: Person;
  /** How many of each item, by its id. */
  bag: Map<number, number>;
  /** Family coins. */
  coins: number;
  revenue: number;
  ordersToday: number;
  ordersBefore: number;
  /** Newest first. */
  sales: Sale[];
  /** Counts their pots' events, whose kinds take turns. */
  events: number;
  /** From the side panel: how all their orders end. */
  fixedEnding?: Ending;
  wasWelcomed: boolean;
  /** When the ring of their red packet began to fill; without it, they have none. */
  packetSince?: number;
}

const FIRST_STOCK: [Item[], number][] = [
  [fishes, 2],
  [tableFishes, 60],
  [[rareFishes.supreme], 3],
  [[rareFishes.rainbow], 1],
  [plates, 2],
  [seasonings, 2],
];

function newCook(uid: string, world: World): Cook {
  const person = findPerson(uid) ?? refuse('没有这个成员');
  // The first member is new to the kitchen; the others have cooked for days, and each family has good ones.
  const place = people.indexOf(person);
  const ordersToday = place && 3 + ((place * 5) % 7) * 2;
  return {
    person,
    bag: new Map(FIRST_STOCK.flatMap(([items, count]) => items.map(({ id }) => [id, count] as const))),
    coins: 500,
    revenue: ordersToday * (1150 + place * 30),
    ordersToday,
    ordersBefore: ((place * 7) % 9) * 4,
    sales: [],
    events: place,
    wasWelcomed: false,
    packetSince: world.headStart ? world.now() : undefined,
  };
}

export const cookOf = (world: World, person: Person) => world.stateOf(newCook, person.uid);

export const totalOrders = (cook: Cook) => cook.ordersBefore + cook.ordersToday;

export const stockOf = (cook: Cook, item: Item) => cook.bag.get(item.id) ?? 0;

export function add(cook: Cook, item: Item, count: number): void {
  cook.bag.set(item.id, stockOf(cook, item) + count);
}

/** The client offers to buy more when a refusal says "不足". */
export function needStock(cook: Cook, item: Item, count = 1): void {
  if (stockOf(cook, item) < count) refuse(`${item.name}库存不足`);
}

export function useUp(cook: Cook, item: Item, count = 1): void {
  needStock(cook, item, count);
  add(cook, item, -count);
}
