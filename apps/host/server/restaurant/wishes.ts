import { findPerson, type Person } from '#apps/host/server/people';
import { findMember } from '#apps/host/server/room/Room';
import { type Fields, toCount, toFlag, toNumber } from '#framework/core/helpers/record';
import { goFishing } from './bag';
import { newOrder } from './board';
import { book, booksOf } from './books';
import { expireBug } from './bugs';
import { cookOf, stockOf, useUp } from './Cook';
import { COOK_TYPES, ENDINGS, fishes, wares } from './catalogue';
import { advance } from './cooking';
import { fillSeats } from './fullHouse';
import { deliverInvitation } from './invitations';
import { type ClaimedOrder, liveBug, spanMs } from './Order';
import { EVENT_KINDS, needCooking, startEvent } from './potEvents';
import { claimedOrders, orderOf, ordersIn, type Restaurant } from './Restaurant';
import { isInCrisis, ratingOf, receiveReview, shortfallOf } from './rating';
import { openRedPacket } from './redPacket';
import { refuse } from './refuse';
import { catcherFor, helpOut, hunt, idleRelatives, ordersFor, relativesOf, startCooking } from './relatives';
import { rivalsOf, sendBug } from './rivals';
import { finish } from './settling';
import { openStoves, stoveFor, TIERS } from './stoves';

/** What the rules bring about only now and then, at once: for the side panel, and for tests. */

const NOBODY = '现在没有人能这样做';

const pick = <T>(known: readonly T[], name: unknown): T =>
  known.find((one) => one === name) ?? refuse(`No "${name}" here`);

/** A free order that has a stove. One that the board lacks takes the place of another. */
function orderToCook(restaurant: Restaurant, person: Person, wanted?: unknown) {
  const cookType = wanted === undefined ? undefined : pick(COOK_TYPES, toNumber(wanted));
  const fresh = ordersFor(restaurant, person).filter(({ putBacks }) => putBacks === 0);
  const found = fresh.find((order) => order.cookType === (cookType ?? order.cookType));
  if (found) return found;
  const member = findMember(restaurant.room, person);
  const { slots } = restaurant;
  const slot = slots.find(({ order }) => !order) ?? slots.find(({ order }) => !order?.cook) ?? refuse(NOBODY);
  slot.order = newOrder(
    restaurant,
    cookType ?? COOK_TYPES.find((type) => stoveFor(restaurant, member, type)),
  );
  return slot.order;
}

/** `who` is "me" (also when absent), "relative" or a member's id. */
function whoIs(restaurant: Restaurant, me: Person, who: unknown, relatives: Person[]): Person {
  if (who === undefined || who === 'me') return me;
  const person = who === 'relative' ? relatives[0] : findPerson(who);
  return person && restaurant.family.roles.has(person) ? person : refuse(NOBODY);
}

function cookNow(restaurant: Restaurant, person: Person, cookType?: unknown): ClaimedOrder {
  startCooking(restaurant, person, orderToCook(restaurant, person, cookType));
  return orderOf(advance(restaurant), person) ?? refuse(NOBODY);
}

/** The order that a wish is about. A member without one gets one first. */
function potOf(restaurant: Restaurant, me: Person, { who }: Fields): ClaimedOrder {
  const busy = relativesOf(restaurant).filter((person) => orderOf(restaurant, person));
  const person = whoIs(restaurant, me, who, [...busy, ...idleRelatives(restaurant)]);
  return orderOf(restaurant, person) ?? cookNow(restaurant, person);
}

function review(restaurant: Restaurant): void {
  const rivals = rivalsOf(restaurant);
  const rating = ratingOf(restaurant.world, restaurant.family);
  rating.protectedUntil = undefined;
  receiveReview(restaurant, rivals[rating.received.length % rivals.length] ?? refuse(NOBODY));
}

export const wishes = {
  /** `who` claims an order, of `cook_type` if given, and cooks it. */
  cook(restaurant, me, { who, cook_type }) {
    cookNow(restaurant, whoIs(restaurant, me, who, idleRelatives(restaurant)), cook_type);
  },
  /** `kind` is "flip", "oil", "fire_down" or "rescue". */
  event(restaurant, me, body) {
    const kind = pick(EVENT_KINDS, body.kind);
    const order = potOf(restaurant, me, body);
    needCooking(order);
    expireBug(restaurant, order);
    startEvent(restaurant, order, kind);
  },
  /** Whether events come by themselves: `on`. */
  events(restaurant, _, { on }) {
    restaurant.areEventsOn = toFlag(on);
  },
  /** A relative answers the open rescue. */
  help(restaurant) {
    const order = claimedOrders(restaurant).find(({ event }) => event?.isRescue) ?? refuse('没有人在求助');
    const helper = relativesOf(restaurant).find((person) => person !== order.cook) ?? refuse(NOBODY);
    helpOut(restaurant, helper, order);
  },
  /** A rival puts a bug into the pot of `who`. */
  bug(restaurant, me, body) {
    sendBug(restaurant, rivalsOf(restaurant)[0] ?? refuse(NOBODY), potOf(restaurant, me, body));
  },
  /** One more relative catches the bug. */
  catch(restaurant) {
    const bug = claimedOrders(restaurant).map(liveBug).find(Boolean) ?? refuse('锅里没有虫');
    hunt(restaurant, catcherFor(restaurant, bug) ?? refuse(NOBODY), bug);
  },
  /** The order of `who` is done, with the fish that it still needs as far as there are any; `ending` is optional. */
  finish(restaurant, me, body) {
    const ending = body.ending === undefined ? undefined : pick(ENDINGS, body.ending);
    const order = potOf(restaurant, me, body);
    const cook = cookOf(restaurant.world, order.cook);
    useUp(cook, order.fish, Math.min(order.count - order.fishIn, stockOf(cook, order.fish)));
    finish(restaurant, order, ending);
  },
  /** All of the caller's orders have this `ending`; "any" leaves it to the seasoning again. */
  ending({ world }, me, { ending }) {
    cookOf(world, me).fixedEnding = ENDINGS.find((known) => known === ending);
  },
  /** The fish of the order of `who` are gone, and the one in the pot is done. */
  run_out(restaurant, me, body) {
    const order = potOf(restaurant, me, body);
    needCooking(order);
    if (order.fishIn === order.count) refuse('最后一条鱼已经下锅了');
    cookOf(restaurant.world, order.cook).bag.set(order.fish.id, 0);
    order.cookedMs = Math.ceil((spanMs(order) * order.fishIn) / order.count);
    advance(restaurant);
  },
  /** A relative claims an order that was put back, as soon as there is a stove for it. */
  take_over(restaurant) {
    const order =
      ordersIn(restaurant).find(({ cook, putBacks }) => !cook && putBacks) ?? refuse('没有放回的订单');
    startCooking(restaurant, idleRelatives(restaurant)[0] ?? refuse(NOBODY), order);
  },
  /** A haul of all the fish that orders need. */
  fish: ({ world }, me) => goFishing(cookOf(world, me)),
  /** The caller has `count` of the item with this `id`; without an id, of every fish and ware. */
  stock({ world }, me, { id, count }) {
    const items = [...fishes, ...wares].filter((item) => item.id === toNumber(id, item.id));
    for (const item of items) cookOf(world, me).bag.set(item.id, toCount(count));
  },
  /** A rival's bad review, beyond the one a day. It ends the family's protection. */
  review,
  /** Reviews until there is a crisis, and enough revenue to clear it. */
  crisis(restaurant) {
    while (!isInCrisis(restaurant)) review(restaurant);
    book(restaurant, shortfallOf(restaurant));
  },
  /** The family has finished enough orders for `count` stoves: 8, 10, 13 or 16. */
  stoves(restaurant, _, { count }) {
    const tier = TIERS.find(({ stoves }) => stoves === toNumber(count)) ?? refuse(`No ${count} stoves here`);
    booksOf(restaurant.world, restaurant.family).orders = tier.orders;
    openStoves(restaurant);
  },
  /** Extras take all free seats; with `busy` they cook and speak. */
  full_house: (restaurant, _, { busy }) => fillSeats(restaurant, toFlag(busy)),
  /** A relative asks the caller onto the mic, or with `rescue` to their pot. */
  invite(restaurant, me, { rescue }) {
    const order = potOf(restaurant, me, { who: 'relative' });
    if (toFlag(rescue)) startEvent(restaurant, order, 'rescue');
    deliverInvitation(restaurant, order.cook, me, toFlag(rescue));
  },
  /** The caller's line breaks for so many `seconds`. */
  cut({ world }, me, { seconds }) {
    world.breakLine(me, 1000 * toCount(seconds), false);
  },
  red_packet: (restaurant, me) => openRedPacket(restaurant, me),
  /** The next entry brings again what the first one brought. */
  welcome({ world }, me) {
    cookOf(world, me).wasWelcomed = false;
  },
} satisfies Record<string, (restaurant: Restaurant, me: Person, body: Fields) => unknown>;

export type Wish = keyof typeof wishes;

/** How the switches stand, under the names that the side panel gives them. */
export const settingsFor = ({ world, room, areEventsOn }: Restaurant, me: Person) => ({
  'My orders end': cookOf(world, me).fixedEnding ?? 'any',
  Events: areEventsOn ? 'come by themselves' : 'only when asked',
  Stoves: String(room.seats.filter(({ use, isClosed }) => use === 'play' && !isClosed).length),
});
