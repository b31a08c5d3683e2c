import { type Person, people } from '#apps/host/server/people';
import { findMember, type Member, type Seat, sitterOn, tell } from '#apps/host/server/room/Room';
import { roomRecord } from '#apps/host/server/room/records';
import { freeSeats, moveTo } from '#apps/host/server/room/seats';
import { booksOf } from './books';
import { type ClaimedOrder, type Helper, savedSeconds } from './Order';
import { endEvent } from './potEvents';
import { claimedOrders, orderOf, type Restaurant } from './Restaurant';
import { announce, clockFields, ownerFields, speedFields, syncSeats } from './reports';

/** How many stoves a family has, from how many finished orders on. */
export const TIERS = [
  { stoves: 8, orders: 0 },
  { stoves: 10, orders: 800 },
  { stoves: 13, orders: 1000 },
  { stoves: 16, orders: 2000 },
];

const RELEASE_MS = 15_000;
const SAVED_SECONDS = { cp: 10, friend: 5 };

/** The stand-in knows only the first member's ties. */
export function relationBetween(one: Person, other: Person): Helper['relation'] | undefined {
  const intimacy = one === people[0] ? other.intimacy : other === people[0] ? one.intimacy : 0;
  return intimacy === 0 ? undefined : intimacy === 1 ? 'cp' : 'friend';
}

/** The stove that a member could cook this way on: the one they sit at, or a free one. */
export const stoveFor = ({ room }: Restaurant, member: Member | undefined, cookType: number) =>
  member?.seat?.cookType === cookType
    ? member.seat
    : freeSeats(room).find((seat) => seat.cookType === cookType);

export function announceClock(restaurant: Restaurant, order: ClaimedOrder): void {
  announce(restaurant, 'cook_speed', {
    ...ownerFields(order),
    ...clockFields(restaurant, order),
    speed: speedFields(order),
  });
}

/** Finds the cook's friends on the mic, and says whether that changes the order's time. */
function recountHelpers({ room }: Restaurant, order: ClaimedOrder): boolean {
  const before = savedSeconds(order);
  order.helpers = room.members.flatMap(({ person, seat }) => {
    const relation = seat && relationBetween(order.cook, person);
    return relation ? { person, relation, seconds: SAVED_SECONDS[relation] } : [];
  });
  return savedSeconds(order) !== before;
}

/** Brings an order in step with where its cook sits: it cooks on a stove of its kind, and pauses elsewhere. */
export function placeOrder(restaurant: Restaurant, order: ClaimedOrder, from?: Seat): void {
  const seat = findMember(restaurant.room, order.cook)?.seat;
  const stove = seat?.cookType === order.cookType ? seat : undefined;
  if (!stove && order.event?.isRescue) endEvent(restaurant, order);
  if (!stove) Object.assign(order, { event: undefined, isOutOfFish: false });
  order.stove = stove;
  const isTimeChanged = recountHelpers(restaurant, order);
  // The new seat first, or the client would lose sight of the order in between.
  syncSeats(restaurant, seat, from);
  if (isTimeChanged) announceClock(restaurant, order);
}

export function onSeatChange(restaurant: Restaurant, member: Member, from?: Seat): void {
  endRelease(restaurant, member, 'cancel');
  const own = orderOf(restaurant, member.person);
  if (own) placeOrder(restaurant, own, from);
  for (const order of claimedOrders(restaurant))
    if (recountHelpers(restaurant, order)) announceClock(restaurant, order);
}

function announceRelease(
  restaurant: Restaurant,
  { person }: Member,
  stove: Seat,
  action: string,
  at?: number,
) {
  const { member_id } = person;
  const payload = { action, mic_num: stove.number, member_id, to_member_id: member_id, release_at: at };
  announce(restaurant, 'mic_release', payload);
}

/** A cook whose order is over keeps the stove for a moment, in case they claim another of its kind. */
export function startRelease(restaurant: Restaurant, person: Person): void {
  const member = findMember(restaurant.room, person);
  const stove = member?.seat;
  if (!stove?.cookType || !member) return;
  const at = restaurant.world.now() + RELEASE_MS;
  restaurant.releases.set(member, { stove, at });
  syncSeats(restaurant, stove);
  announceRelease(restaurant, member, stove, 'start', at);
}

export function endRelease(restaurant: Restaurant, member: Member, action: string): void {
  const release = restaurant.releases.get(member);
  restaurant.releases.delete(member);
  if (release) announceRelease(restaurant, member, release.stove, action);
}

export function releaseStoves(restaurant: Restaurant): void {
  const { room, world, releases } = restaurant;
  for (const [member, { at }] of releases) {
    if (at > world.now()) continue;
    const stool = freeSeats(room).find(({ use }) => use === 'talk');
    endRelease(restaurant, member, stool ? 'to_hang' : 'off_no_hang');
    moveTo(room, member, stool);
  }
}

/** Opens as many stoves as the family has earned. */
export function openStoves({ room, world, family }: Restaurant): void {
  const { orders } = booksOf(world, family);
  const open = Math.max(...TIERS.filter((tier) => orders >= tier.orders).map((tier) => tier.stoves));
  const changing = room.seats.filter(
    ({ cookType, number, isClosed }) => cookType && isClosed !== number > open,
  );
  for (const seat of changing) {
    const sitter = sitterOn(room, seat);
    if (sitter) moveTo(room, sitter);
    seat.isClosed = !seat.isClosed;
  }
  if (changing.length > 0) tell(room, 'ROOM_INFO_CHANGE', { room: roomRecord(room) });
}
