/*
 * Turns orders, seats, bugs and the cook's stock into the field records that the client receives.
 * Small builders make the pieces, potFields joins them for one order, and both the seat list and
 * the cook panel extend that record. Apart from announce and syncSeats, which push to members of
 * the room, the functions only read state and return plain fields. A piece changed here therefore
 * changes in pushes and answers alike.
 */
import { familyOf } from '#apps/host/server/room/families';
import { type Seat, sitterOn, tell } from '#apps/host/server/room/Room';
import type { Fields } from '#framework/core/helpers/record';
import { BUG_CATCH_MAX } from '#games/restaurant/events/BugCatchEvent';
import { personalEventTypeToServer, pickPersonalEventHint } from '#games/restaurant/events/PersonalEvent';
import { micCookTypeLabel } from '#games/restaurant/mic/MicCookType';
import { OrderState } from '#games/restaurant/orders/OrderDto';
import { type Cook, cookOf, stockOf } from './Cook';
import { dishOf, type Fish, plates, rareFishes, seasonings } from './catalogue';
import {
  type Bug,
  type ClaimedOrder,
  countOf,
  isCooking,
  liveBug,
  MAX_PUT_BACKS,
  type Order,
  type PotEvent,
  savedSeconds,
  secondsLeft,
} from './Order';
import { orderOf, type Restaurant } from './Restaurant';

/** The kitchen as the client reads it. Answers and pushes are made of the same pieces, so they always agree. */

export function announce({ room }: Restaurant, event: string, payload: Fields, members = room.members): void {
  // Goes to the whole room unless the caller passes a smaller list of members.
  tell(room, 'QZ_RESTAURANT', { qz_restaurant: { event, payload } }, members);
}

/** Goes into every push about an order: a viewer takes one without an owner for their own. */
export const ownerFields = ({ id, stove, cook }: ClaimedOrder) => ({
  order_id: id,
  mic_num: stove?.number ?? 0,
  member_id: cook.member_id,
});

export const dishFields = ({ fish, count, cookType }: Order) => ({
  cook_type: cookType,
  cook_type_name: micCookTypeLabel(cookType),
  fish: { fish_id: fish.id, count, ...dishOf(fish, cookType) },
});

export const fishFields = ({ id, name, icon }: Fish) => ({ fish_id: id, name, icon });

/**
 * The better fish decides: one rainbow fish gives 3 even if supreme fish are in as well, supreme
 * alone gives 2, and neither gives 1.
 */
export const gradeOf = (order: Order) =>
  countOf(order, rareFishes.rainbow) ? 3 : countOf(order, rareFishes.supreme) ? 2 : 1;

export const stateOf = ({ stove }: Order) => (stove ? OrderState.Cooking : OrderState.Paused);

/**
 * A pot that stands on a stove without fish shows 0 seconds. A paused order keeps showing the time
 * it has left. The server's time goes along, so that the countdown has a reference.
 */
export const clockFields = ({ world }: Restaurant, order: Order) => ({
  remain_seconds: order.stove && order.isOutOfFish ? 0 : secondsLeft(order),
  server_ts: world.now(),
});

/**
 * Helpers store the seconds they save as a positive number, and the sign is turned here: 30 saved
 * seconds go out as -30.
 */
export const speedFields = (order: Order) => ({
  total_reduced_seconds: savedSeconds(order),
  members: order.helpers.map(({ person, relation, seconds }) => ({
    member_id: person.member_id,
    nickname: person.nickname,
    avatar_url: person.avatar,
    relation,
    delta_seconds: -seconds,
  })),
});

/**
 * The same kind goes out under two names: help_type with the state "ask" for a rescue, event_type
 * with a hint for an event that the cook settles alone.
 */
export function eventFields({ id, type, isRescue, expireAt }: PotEvent): Fields {
  const kind = personalEventTypeToServer(type);
  const own = isRescue
    ? { state: 'ask', help_type: kind }
    : { event_type: kind, tips: pickPersonalEventHint(type, id) };
  return { event_id: id, expire_at: expireAt, ...own };
}

/**
 * Progress counts the catch tries so far, out of the need given by BUG_CATCH_MAX.
 */
export const bugFields = ({ id, attacker, victim, catchers, state, expireAt }: Bug) => ({
  event_id: id,
  state,
  expire_at: expireAt,
  progress: catchers.length,
  need: BUG_CATCH_MAX,
  target_member_id: victim.member_id,
  victim_nickname: victim.nickname,
  victim_avatar_url: victim.avatar,
  attacker_member_id: attacker.member_id,
  attacker_nickname: attacker.nickname,
  attacker_avatar_url: attacker.avatar,
  attacker_family_id: familyOf(attacker).id,
  attacker_family_name: familyOf(attacker).name,
});

function potFields(restaurant: Restaurant, order: ClaimedOrder): Fields {
  const { event } = order;
  const bug = liveBug(order);
  // The last fish put in is still cooking and isn't counted: with fishIn at 3 the count is 2, or 3
  // once the pot has run out of fish. At 0 nothing is taken off, so it can't go negative. The
  // comparison with false is deliberate, as an order without any event gives undefined and must
  // not count as having a personal one.
  return {
    ...ownerFields(order),
    ...dishFields(order),
    ...clockFields(restaurant, order),
    cook_state: order.stove ? 'cooking' : 'paused',
    current_amount: order.amount,
    cooked_count: order.fishIn - (order.fishIn > 0 && !order.isOutOfFish ? 1 : 0),
    grade: gradeOf(order),
    has_personal_event: event?.isRescue === false,
    rescue: event?.isRescue ? eventFields(event) : undefined,
    bug: bug && bugFields(bug),
  };
}

function seatRecord(restaurant: Restaurant, seat: Seat): Fields {
  const sitter = sitterOn(restaurant.room, seat)?.person;
  const order = orderOf(restaurant, sitter);
  const place = { mic_num: seat.number, mic_cook_type: seat.cookType };
  // An empty seat and a sitter without an order both end up here; only the sitter's member_id
  // tells them apart.
  if (!order) return { ...place, member_id: sitter?.member_id, order_id: 0, cook_state: 'idle' };
  // Only a seat is "bugged": in a panel, any other word than "cooking" stops the pot.
  const bugged = isCooking(order) && liveBug(order) && { cook_state: 'bugged' };
  // Later spreads win: the seat's own number replaces the one from the order, and "bugged"
  // replaces the cook_state. When there is no live bug on a cooking pot, the last spread adds
  // nothing.
  return { ...potFields(restaurant, order), ...place, ...bugged };
}

/**
 * Stools have no cookType and closed stoves aren't reported, so the list can be shorter than the
 * seats passed in.
 */
export function roomSeats(restaurant: Restaurant, seats = restaurant.room.seats): Fields {
  const stoves = seats.filter(({ cookType, isClosed }) => cookType && !isClosed);
  return { seats: stoves.map((seat) => seatRecord(restaurant, seat)), server_ts: restaurant.world.now() };
}

/** Pushes those of these seats that are stoves. */
export function syncSeats(restaurant: Restaurant, ...seats: (Seat | undefined)[]): void {
  // Callers may pass undefined or a stool; both are dropped, and without any stove left no push is
  // sent.
  const stoves = seats.flatMap((seat) => (seat?.cookType ? seat : []));
  if (stoves.length > 0) announce(restaurant, 'cook_seat_sync', roomSeats(restaurant, stoves));
}

export function fishSupply(cook: Cook, order: Order): Fields {
  // Keyed by the names in rareFishes, next to "normal". The quota is per order: with a max of 5
  // and 2 added, remain_quota is 3.
  const rare = Object.entries(rareFishes).map(([key, fish]) => {
    const added = countOf(order, fish);
    const quota = { added, max: fish.max, remain_quota: fish.max - added };
    return [
      key,
      { fish: fishFields(fish), stock: stockOf(cook, fish), bonus_pct_per: fish.percent, ...quota },
    ];
  });
  const normal = { fish: fishFields(order.fish), stock: stockOf(cook, order.fish), need: order.count };
  return { normal, ...Object.fromEntries(rare) };
}

/** The cook panel; it is empty for a member without an order. */
export function panel(restaurant: Restaurant, order?: ClaimedOrder): Fields {
  if (!order) return {};
  const cook = cookOf(restaurant.world, order.cook);
  const { event, plate, seasoning } = order;
  // An event appears in one place only: a personal one under event, a rescue under the rescue
  // field of potFields. An id of 0 means that no plate or seasoning was used. All kinds of plates
  // and seasonings are listed, including those the cook has none of.
  return {
    ...potFields(restaurant, order),
    state: stateOf(order),
    pot_qty: order.isOutOfFish ? 0 : 1,
    remain_put_back: MAX_PUT_BACKS - order.putBacks,
    speed: speedFields(order),
    event: event?.isRescue === false ? eventFields(event) : undefined,
    fish_supply: fishSupply(cook, order),
    plate_id: plate?.id ?? 0,
    seasoning_id: seasoning?.id ?? 0,
    plates: plates.map((one) => ({
      plate_id: one.id,
      name: one.name,
      icon: one.icon,
      quantity: stockOf(cook, one),
      bonus_pct: one.percent,
    })),
    seasonings: seasonings.map((one) => ({
      seasoning_id: one.id,
      name: one.name,
      icon: one.icon,
      quantity: stockOf(cook, one),
      used: one === seasoning,
    })),
  };
}
