/*
 * Keeps the order board of a restaurant: fills its slots, lists them, and lets members claim, put
 * back or delete orders. An order stays in its slot while somebody cooks it, and `cook` alone
 * tells whether it is claimed. It leaves through `takeOffBoard`, which also sets when the slot
 * gets a new one; `refillBoard` has to run for that, and for expiry, to happen. Those that are
 * deleted, abandoned or expired go into `discarded`.
 */
import type { Person } from '#apps/host/server/people';
import { isAdmin } from '#apps/host/server/room/families';
import { memberOf, roleOf } from '#apps/host/server/room/Room';
import { moveTo } from '#apps/host/server/room/seats';
import { fail } from '#apps/host/server/routes';
import type { Fields } from '#framework/core/helpers/record';
import { micCookTypeLabel } from '#games/restaurant/mic/MicCookType';
import { type OrderDto, OrderState } from '#games/restaurant/orders/OrderDto';
import { expireBug } from './bugs';
import { type Cook, cookOf, stockOf } from './Cook';
import { COOK_TYPES, type CookType, tableFishes } from './catalogue';
import { type ClaimedOrder, MAX_PUT_BACKS, type Order, secondsLeft } from './Order';
import { endEvent, FIRST_EVENT_MS } from './potEvents';
import { findOrder, needFamily, nextId, orderOf, type Restaurant } from './Restaurant';
import { NO_FREE_STOVE, refuse } from './refuse';
import { clockFields, dishFields, stateOf } from './reports';
import { endRelease, placeOrder, startRelease, stoveFor } from './stoves';

const REFILL_MS = 20_000;
/** Deleting must not be a way to fish for better orders. */
const REFILL_AFTER_DELETE_MS = 3_600_000;
const EXPIRY_MS = 1_800_000;
/**
 * Beyond this many, the oldest drop out of the list of discarded orders.
 */
const KEPT_DISCARDED = 30;
const MYSTERY_MULTIPLE = 2;
/** Fish and seconds. Its length shares no factor with those of the fish and the ways, so all mixtures come up. */
const SIZES = [
  [12, 90],
  [10, 75],
  [16, 105],
  [8, 60],
  [20, 120],
  [14, 90],
  [9, 70],
] as const;

/** The orders come in a fixed row, in which every way of cooking has its turn. */
export function newOrder(restaurant: Restaurant, cookType?: CookType): Order {
  const { world } = restaurant;
  // Turn 5 is the sixth order: it takes the size of 14 fish in 90 seconds, and as 5 % 6 is 5, it
  // is a mystery. With a fish worth 10 coins, its amount is 14 * 10 * 2 = 280.
  const turn = restaurant.ordersMade++;
  const fish = tableFishes[turn % tableFishes.length]!;
  const [count, seconds] = SIZES[turn % SIZES.length]!;
  const isMystery = turn % 6 === 5;
  const amount = count * fish.coin * (isMystery ? MYSTERY_MULTIPLE : 1);
  return {
    ...{ id: nextId(world), fish, count, seconds, isMystery, amount, baseAmount: amount },
    cookType: cookType ?? COOK_TYPES[turn % COOK_TYPES.length]!,
    offeredAt: world.now(),
    putBacks: 0,
    cookedMs: 0,
    fishIn: 0,
    isOutOfFish: false,
    helpers: [],
    invited: new Set(),
    rareFish: [],
    nextEventMs: FIRST_EVENT_MS,
    wasMuted: false,
    rescuers: [],
    gains: { plate: 0, rareFish: 0, help: 0 },
  };
}

export function takeOffBoard({ slots, world }: Restaurant, order: Order, refillMs = REFILL_MS): void {
  // Compares the object itself. An order that is no longer on the board changes nothing.
  const slot = slots.find((slot) => slot.order === order);
  if (slot) Object.assign(slot, { order: undefined, refillAt: world.now() + refillMs });
}

function discard(
  restaurant: Restaurant,
  order: Order,
  state: OrderState,
  by?: Person,
  refillMs?: number,
): void {
  // When `refillMs` is undefined, the usual 20 seconds apply.
  takeOffBoard(restaurant, order, refillMs);
  restaurant.discarded = [{ order, state, by }, ...restaurant.discarded].slice(0, KEPT_DISCARDED);
}

export function refillBoard(restaurant: Restaurant): void {
  const now = restaurant.world.now();
  for (const slot of restaurant.slots) {
    const { order } = slot;
    // Only unclaimed orders expire, 30 minutes after they were last offered. A wait of 0 lets the
    // next line fill the slot in the same pass.
    if (order && !order.cook && now - order.offeredAt >= EXPIRY_MS)
      discard(restaurant, order, OrderState.Expired, undefined, 0);
    // Reads `slot.order` again, since `discard` may just have emptied the slot while `order` still
    // holds the old one.
    if (!slot.order && slot.refillAt <= now) slot.order = newOrder(restaurant);
  }
}

const face = ({ member_id, uid, nickname, avatar }: Person) => ({ member_id, id: uid, nickname, avatar });

/**
 * The viewer's own stock decides `stock_enough`, so the same order can differ between members. An
 * order of 12 with 5 fish already in needs 7 more.
 */
const row = (order: Order, viewer: Cook): OrderDto => ({
  ...dishFields(order),
  order_id: order.id,
  order_type: order.isMystery ? 2 : 1,
  state: order.cook ? stateOf(order) : OrderState.Unclaimed,
  base_amount: order.baseAmount,
  amount_mult: order.isMystery ? MYSTERY_MULTIPLE : 1,
  remain_seconds: secondsLeft(order),
  claimer: order.cook && face(order.cook),
  max_put_back: MAX_PUT_BACKS,
  put_back_count: order.putBacks,
  stock_enough: stockOf(viewer, order.fish) >= order.count - order.fishIn,
});

export function listOrders({ world, slots, discarded }: Restaurant, person: Person, tab: unknown): Fields {
  const viewer = cookOf(world, person);
  const now = world.now();
  // For discarded orders, `state` has to come after the spread row: they have no cook, so the row
  // would call them unclaimed. An empty slot sends its wait in whole seconds, rounded up, so
  // 19,200 ms shows as 20.
  const list: OrderDto[] =
    tab === 'invalid'
      ? discarded.map(({ order, state, by }) => ({
          ...row(order, viewer),
          state,
          invalid_member: by && face(by),
        }))
      : slots.map(({ id, order, refillAt }) => ({
          slot_id: id,
          ...(order
            ? row(order, viewer)
            : { state: OrderState.Preparing, refresh_remain_seconds: Math.ceil((refillAt - now) / 1000) }),
        }));
  return { list, server_ts: now };
}

/**
 * Refuses claimed orders as well as unknown ones, which keeps a second cook or a deletion away
 * from a pot in use.
 */
function freeOrder(restaurant: Restaurant, id: unknown): Order {
  const order = findOrder(restaurant, id) ?? refuse('订单已失效');
  return order.cook ? refuse('订单已被认领') : order;
}

/** Seats the cook too. Without a free stove they have to confirm, and later sit down by themselves. */
export function claim(restaurant: Restaurant, person: Person, body: Fields): Fields {
  const { room, world } = restaurant;
  needFamily(restaurant, person);
  const member = memberOf(room, person);
  const order = freeOrder(restaurant, body.order_id);
  if (orderOf(restaurant, person)) refuse('你已有进行中的订单');
  // One fish is enough to begin. An order that was put back with all its fish in can be claimed
  // with none.
  if (order.fishIn < order.count && stockOf(cookOf(world, person), order.fish) === 0)
    refuse(`鱼篓里没有${order.fish.name}，先去钓几条吧`);
  // All refusals come before the first change, so a client that gets this one can send the same
  // request again with `confirm` set to true.
  const stove = stoveFor(restaurant, member, order.cookType);
  if (!stove && body.confirm !== true)
    fail(NO_FREE_STOVE, `当前没有空闲的${micCookTypeLabel(order.cookType)}麦位，确认领取？`);

  // Changes the order in place, so its slot keeps pointing to it.
  const claimed = Object.assign(order, { cook: person });
  // With an order again, the cook no longer has to leave the stove.
  if (stove) endRelease(restaurant, member, 'cancel');
  // `placeOrder` is called here only for a cook who stays put, be it at a fitting stove or without
  // any; one who changes seats goes through `moveTo`.
  if (stove && stove !== member.seat) moveTo(room, member, stove);
  else placeOrder(restaurant, claimed);
  return {
    order_id: order.id,
    ...clockFields(restaurant, order),
    auto_open_cooking_panel: stove !== undefined,
  };
}

/** Ends all that is going on around a pot. */
export function clearPot(restaurant: Restaurant, order: ClaimedOrder): void {
  // Only a rescue is closed through `endEvent`; the cook's own event is simply dropped.
  if (order.event?.isRescue) endEvent(restaurant, order);
  order.event = undefined;
  expireBug(restaurant, order);
}

/** The next cook finds the order as it was left. Without a put-back left, or if `isForGood`, it is abandoned. */
export function putBack(restaurant: Restaurant, order: ClaimedOrder, isForGood = false): Fields {
  const { cook } = order;
  // With a limit of 2, the third put-back abandons the order.
  const isAbandoned = isForGood || order.putBacks === MAX_PUT_BACKS;
  // Has to come before the cook and the stove are erased, because closing a bug reports both.
  clearPot(restaurant, order);
  // Time cooked, fish, additions and the amount aren't listed, so they stay. The helpers go, and
  // with them the seconds they saved. A past bug stays too, which keeps the order from getting
  // another.
  const unclaimed: Partial<Order> = { cook: undefined, stove: undefined, helpers: [], invited: new Set() };
  // The new `offeredAt` gives the order its full 30 minutes on the board again.
  Object.assign(order, unclaimed, { isOutOfFish: false, wasMuted: false, offeredAt: restaurant.world.now() });
  if (isAbandoned) discard(restaurant, order, OrderState.Abandoned, cook);
  else order.putBacks++;
  // Uses the cook kept from the start, as the order has none by now.
  startRelease(restaurant, cook);
  return {
    new_state: isAbandoned ? 'abandoned' : 'unclaimed',
    put_back_count: order.putBacks,
    remain_put_back: MAX_PUT_BACKS - order.putBacks,
  };
}

export function deleteOrder(restaurant: Restaurant, person: Person, id: unknown): void {
  if (!isAdmin(roleOf(restaurant.room, person))) refuse('仅族长/副族长可操作');
  // The arguments are worked out first, so a claimed or unknown order is refused before the board
  // changes.
  discard(restaurant, freeOrder(restaurant, id), OrderState.Deleted, person, REFILL_AFTER_DELETE_MS);
}
