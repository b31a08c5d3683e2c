/*
 * Plays the family members who are run by the server in a restaurant: they cook, answer rescue
 * calls and catch bugs. letRelativesAct makes one pass. It first goes through the claimed orders,
 * for calls that need another relative and for the companions' own pots, and then lets one idle
 * relative look for work. Decisions rest on world.now() and on times kept in the orders, events
 * and bugs, so no timers are held here. Each deed is sent as a request in the name of the person,
 * who is brought into the room first where the deed needs it.
 */
import type { Person } from '#apps/host/server/people';
import { AS_COMPANION, askAs, seatedElsewhere, unlessRefused } from '#apps/host/server/room/companions';
import { findMember } from '#apps/host/server/room/Room';
import type { Fields } from '#framework/core/helpers/record';
import { BUG_CATCH_MAX } from '#games/restaurant/events/BugCatchEvent';
import { cookOf, stockOf } from './Cook';
import { type Bug, type ClaimedOrder, liveBug, type Order } from './Order';
import { claimedOrders, orderOf, ordersIn, type Restaurant } from './Restaurant';
import { stoveFor } from './stoves';

/** The family's companions. They go through the same routes as the player, and leave the player time to act. */

const BUSY_COOKS = 2;
/**
 * Rolled once per pass, and only while exactly one relative is cooking.
 */
const CLAIM_CHANCE = 0.12;
/**
 * Milliseconds since the event, the bug or the offer began. The value for catch is multiplied by
 * the number of tries so far plus one.
 */
const WAIT_MS = { event: 5000, rescuePerson: 14_000, rescueCompanion: 22_000, takeOver: 8000, catch: 7000 };
/** The last catch waits this long for a person who hasn't had a try. */
const LAST_CATCH_MS = 45_000;

/**
 * The family_id is that of the restaurant acted upon, which need not be the person's own family.
 * Fields in body are spread last and would replace it.
 */
export const act = ({ room, family }: Restaurant, person: Person, name: string, body: Fields = {}) =>
  askAs(room, person, `/live/v1/qz_restaurant/${name}`, { family_id: family.id, ...body });

/**
 * For somebody in the room the member's own flag decides; for anybody else it is whether they have
 * no window open on this game.
 */
export const isPlayedByServer = ({ room, world }: Restaurant, person: Person) =>
  findMember(room, person)?.isCompanion ?? !world.hasWindow(person, room.plan.game);

/** Those who are in the room come first. A guest next door stays there while a person is with them. */
export function relativesOf(restaurant: Restaurant): Person[] {
  const all = [...restaurant.family.roles.keys()].filter(
    (person) => isPlayedByServer(restaurant, person) && !seatedElsewhere(restaurant.room, person)?.stopClock,
  );
  const isIn = (person: Person) => findMember(restaurant.room, person);
  return [...all.filter(isIn), ...all.filter((person) => !isIn(person))];
}

export const idleRelatives = (restaurant: Restaurant) =>
  relativesOf(restaurant).filter((person) => !orderOf(restaurant, person));

/**
 * Does nothing for somebody who is already in, so callers needn't check first.
 */
export function bringIn({ room }: Restaurant, person: Person): void {
  if (!findMember(room, person))
    askAs(room, person, '/v1/room_intimate/join_room', { come_from: AS_COMPANION });
}

const restock = ({ room }: Restaurant, person: Person) => askAs(room, person, '/stand-in/restaurant/fish');

/**
 * The order of steps matters: the cook enters, the stock is filled up to what the order needs, and
 * only then is the order claimed.
 */
export function startCooking(restaurant: Restaurant, person: Person, order: Order): void {
  bringIn(restaurant, person);
  if (stockOf(cookOf(restaurant.world, person), order.fish) < order.count) restock(restaurant, person);
  act(restaurant, person, 'orders/claim', { order_id: order.id });
}

/** The free orders that have a stove, unless somebody is waiting for it. */
export function ordersFor(restaurant: Restaurant, person: Person): Order[] {
  // Claimed orders without a stove are waiting for one of their type. Those types are left out
  // below, so that a companion doesn't take the stove that a waiting cook needs.
  const awaited = claimedOrders(restaurant).flatMap(({ stove, cookType }) => (stove ? [] : cookType));
  const member = findMember(restaurant.room, person);
  return ordersIn(restaurant).filter(
    ({ cook, cookType }) => !cook && !awaited.includes(cookType) && stoveFor(restaurant, member, cookType),
  );
}

export function helpOut(restaurant: Restaurant, helper: Person, order: Order): void {
  bringIn(restaurant, helper);
  act(restaurant, helper, 'cooking/rescue', { order_id: order.id, event_id: order.event?.id });
}

/**
 * Neither the victim nor anybody who has already tried may catch, so each further try needs
 * another relative. Undefined when nobody is left.
 */
export const catcherFor = (restaurant: Restaurant, { victim, catchers }: Bug) =>
  relativesOf(restaurant).find((person) => person !== victim && !catchers.includes(person));

export function hunt(restaurant: Restaurant, catcher: Person, bug: Bug): void {
  bringIn(restaurant, catcher);
  act(restaurant, catcher, 'pvp/catch_bug', { event_id: bug.id });
}

function tendOwnPot(restaurant: Restaurant, order: ClaimedOrder): void {
  const { room, world } = restaurant;
  const { cook, event, id: order_id } = order;
  // The first case that applies wins, so a cook does one thing per pass. Without a stove the order
  // goes back at once and nothing else is looked at. Rescue events are left out here, because
  // answerCalls sends somebody else for those.
  if (!order.stove) act(restaurant, cook, 'orders/put_back', { order_id });
  else if (order.isOutOfFish) restock(restaurant, cook);
  else if (findMember(room, cook)?.isMuted) askAs(room, cook, '/stand-in/room/mute', { muted: false });
  else if (event && !event.isRescue && world.now() - event.since >= WAIT_MS.event)
    act(restaurant, cook, 'cooking/event', { order_id, event_id: event.id });
}

function answerCalls(restaurant: Restaurant, order: ClaimedOrder): void {
  const { room, world } = restaurant;
  const { cook, event } = order;
  const helper = relativesOf(restaurant).find((person) => person !== cook);
  // A person who cooks is helped after 14 seconds, a companion after 22.
  const wait = isPlayedByServer(restaurant, cook) ? WAIT_MS.rescueCompanion : WAIT_MS.rescuePerson;
  if (helper && event?.isRescue && world.now() - event.since >= wait) helpOut(restaurant, helper, order);

  const bug = liveBug(order);
  const catcher = bug && catcherFor(restaurant, bug);
  if (!bug || !catcher) return;
  const involved = [bug.victim, bug.attacker, ...bug.catchers];
  // The last try is kept only while a person in the room is neither victim, attacker nor an
  // earlier catcher; otherwise the usual wait applies.
  const isKept =
    bug.catchers.length === BUG_CATCH_MAX - 1 &&
    room.members.some(({ person, isCompanion }) => !isCompanion && !involved.includes(person));
  // Counted from the start of the bug, not from the last try: the first catch is due after 7
  // seconds, the second after 14, the third after 21, unless the last one is kept.
  const due = isKept ? LAST_CATCH_MS : (bug.catchers.length + 1) * WAIT_MS.catch;
  if (world.now() - bug.since >= due) hunt(restaurant, catcher, bug);
}

function claimWork(restaurant: Restaurant): void {
  const { world } = restaurant;
  const idle = idleRelatives(restaurant);
  // Only the first idle relative is considered, so at most one order is claimed per pass.
  const [person] = idle;
  if (!person) return;
  const orders = ordersFor(restaurant, person);
  // An order that somebody put back is taken up after 8 seconds on the board, however many
  // relatives are busy.
  const left = orders.find(
    ({ putBacks, offeredAt }) => putBacks && world.now() - offeredAt >= WAIT_MS.takeOver,
  );
  const fresh = orders.filter(({ putBacks, isMystery }) => !putBacks && !isMystery);
  const busy = relativesOf(restaurant).length - idle.length;
  // With nobody busy a fresh order is taken at once, with one busy at a chance of 12 percent per
  // pass, and with two or more not at all. An empty list of fresh orders gives undefined, and
  // nothing is claimed.
  const isKeen = busy === 0 || (busy < BUSY_COOKS && world.random() < CLAIM_CHANCE);
  const order = left ?? (isKeen ? fresh[Math.floor(world.random() * fresh.length)] : undefined);
  if (order) startCooking(restaurant, person, order);
}

export function letRelativesAct(restaurant: Restaurant): void {
  for (const order of claimedOrders(restaurant)) {
    // Every step is wrapped by itself, so that one refused request doesn't keep the others from
    // their turn.
    unlessRefused(() => answerCalls(restaurant, order));
    if (isPlayedByServer(restaurant, order.cook)) unlessRefused(() => tendOwnPot(restaurant, order));
  }
  unlessRefused(() => claimWork(restaurant));
}

/** A room without a person stands still, so whoever is looked for there starts cooking only then. */
export function beFoundCooking(restaurant: Restaurant, person?: Person): void {
  // Ignores strangers to this family, people who play for themselves, and those who already have
  // an order.
  if (!person || !restaurant.family.roles.has(person)) return;
  if (!isPlayedByServer(restaurant, person) || orderOf(restaurant, person)) return;
  const [order] = ordersFor(restaurant, person);
  if (order) startCooking(restaurant, person, order);
}
