import { findMember, type Room } from '#apps/host/server/room/Room';
import { refillBoard } from './board';
import { expireBug } from './bugs';
import { cookOf, stockOf, useUp } from './Cook';
import { type ClaimedOrder, MAX_PUT_BACKS, spanMs } from './Order';
import { endEvent, passEvents } from './potEvents';
import { claimedOrders, type Restaurant, restaurantIn } from './Restaurant';
import { announce, ownerFields, syncSeats } from './reports';
import { finish } from './settling';
import { announceClock, releaseStoves } from './stoves';

function setOutOfFish(restaurant: Restaurant, order: ClaimedOrder, isOutOfFish: boolean): void {
  if (order.isOutOfFish === isOutOfFish) return;
  order.isOutOfFish = isOutOfFish;
  if (isOutOfFish) endEvent(restaurant, order);
  syncSeats(restaurant, order.stove);
  if (isOutOfFish) askForFish(restaurant, order);
  else announceClock(restaurant, order);
}

function askForFish(restaurant: Restaurant, order: ClaimedOrder): void {
  announce(restaurant, 'cook_stock_empty', {
    ...ownerFields(order),
    to_member_id: order.cook.member_id,
    title: '鱼用完啦',
    content: `${order.fish.name}用完了，还差 ${order.count - order.fishIn} 条。补鱼后继续，或放回订单请家人接力。`,
    remain_put_back: MAX_PUT_BACKS - order.putBacks,
  });
}

/** The fish go from the cook's bag into the pot one by one, each for an equal share of the time. */
function simmer(restaurant: Restaurant, order: ClaimedOrder, ms: number): void {
  const cook = cookOf(restaurant.world, order.cook);
  const span = spanMs(order);
  const reached = Math.min(span, order.cookedMs + (order.isOutOfFish ? 0 : ms));
  const fishDue = Math.min(order.count, Math.floor((order.count * reached) / span) + 1);
  const missing = Math.max(0, fishDue - order.fishIn);
  const taken = Math.min(missing, stockOf(cook, order.fish));
  useUp(cook, order.fish, taken);
  order.fishIn += taken;
  // Rounded up, so that a pot which ran dry asks for its next fish again.
  order.cookedMs = Math.min(reached, Math.ceil((span * order.fishIn) / order.count));
  order.wasMuted ||= findMember(restaurant.room, order.cook)?.isMuted === true;
  setOutOfFish(restaurant, order, taken < missing);
  if (order.cookedMs >= span) finish(restaurant, order);
}

/** Lets the time pass that has gone by since the last call. */
export function advance(restaurant: Restaurant): Restaurant {
  const now = restaurant.world.now();
  const ms = now - restaurant.advancedTo;
  restaurant.advancedTo = now;
  // The pots first: what ends after them pushes their clocks, stamped with the present.
  for (const order of claimedOrders(restaurant)) if (order.stove) simmer(restaurant, order, ms);
  for (const order of claimedOrders(restaurant)) {
    if (order.bug && order.bug.expireAt <= now) expireBug(restaurant, order);
    passEvents(restaurant, order);
  }
  releaseStoves(restaurant);
  refillBoard(restaurant);
  return restaurant;
}

/** A room's restaurant as it is now. Every request and every hook begins with it. */
export const restaurantNow = (room: Room) => advance(restaurantIn(room));
