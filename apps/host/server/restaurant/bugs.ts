/*
 * Runs a bug from the moment a rival puts it into a pot until it is caught or its hunt ends.
 * `putBug` makes it active, `catchBug` adds catchers until there are enough and it is done, and
 * `expireBug` closes one that is still active; no state leads back. Rewards go through `earn` to
 * the restaurant of whoever gets them, and the order's amount is left as it is. The bug stays on
 * its order afterwards.
 */
import { findPerson, type Person } from '#apps/host/server/people';
import { post } from '#apps/host/server/room/chat';
import { memberOf } from '#apps/host/server/room/Room';
import { type Fields, toNumber } from '#framework/core/helpers/record';
import {
  BUG_CATCH_MAX,
  BUG_CATCH_TTL_SEC,
  bugCatchRewardAmount,
} from '#games/restaurant/events/BugCatchEvent';
import { calcBonusAmount } from '#games/restaurant/events/PersonalEvent';
import { earn } from './books';
import { cookOf, useUp } from './Cook';
import { BUG } from './catalogue';
import { type Bug, type ClaimedOrder, isCooking, liveBug, type Order } from './Order';
import { endEvent } from './potEvents';
import { claimedOrders, nextId, orderOf, type Restaurant } from './Restaurant';
import { refuse } from './refuse';
import { announce, bugFields, ownerFields, syncSeats } from './reports';

const ATTACKER_PERCENT = 3;
/** The client fills in the names. */
const CALL_FOR_HELP = '我被{family_name}家族的{user_name}放虫了，快来三个人帮忙抓虫';

/**
 * A bug that is done or expired still counts, so an order gets one in its whole life.
 */
export const canGetBug = (order: Order) => isCooking(order) && !order.bug;

/**
 * Serves both the estimate in the list and the payment. The two differ if the amount changes in
 * between.
 */
const rewardFor = (order: Order) => calcBonusAmount(order.amount, ATTACKER_PERCENT);

export function bugTargets(restaurant: Restaurant): Fields {
  const list = claimedOrders(restaurant)
    .filter(isCooking)
    .map((order) => ({
      ...ownerFields(order),
      nickname: order.cook.nickname,
      avatar: order.cook.avatar,
      current_amount: order.amount,
      estimate_reward: rewardFor(order),
      can_put: canGetBug(order),
    }));
  return { family_id: restaurant.family.id, family_name: restaurant.family.name, list };
}

/** `home` is the attacker's own restaurant. */
export function putBug(restaurant: Restaurant, home: Restaurant, attacker: Person, body: Fields): Fields {
  const { world, room } = restaurant;
  if (restaurant === home) refuse('不能给自己家族放虫');
  // An unknown member gives undefined, which matches no claimed order and is refused below.
  const order = orderOf(restaurant, findPerson(body.target_member_id));
  // The order's id is compared too, so a request made for the target's earlier order can't hit
  // their new one.
  if (!order || !isCooking(order) || toNumber(body.order_id, order.id) !== order.id) refuse('对方暂未烹饪');
  if (order.bug) refuse('这一单已经被放过虫了');
  // The last step that can refuse for lack of stock, so it comes before the pot is touched.
  useUp(cookOf(world, attacker), BUG);
  endEvent(restaurant, order);

  const since = world.now();
  const bug: Bug = {
    ...{ id: nextId(world), attacker, victim: order.cook, catchers: [], state: 'active' },
    ...{ since, expireAt: since + BUG_CATCH_TTL_SEC * 1000, card: {} },
  };
  order.bug = bug;
  // Filled in only now, because `bugFields` reads the finished bug.
  bug.card = { ...ownerFields(order), ...bugFields(bug) };
  announce(restaurant, 'bug_card', bug.card);
  syncSeats(restaurant, order.stove);
  const line = { meta_type: 'bug_card', content: CALL_FOR_HELP, extra: { bug_card: bug.card } };
  post(room, memberOf(room, order.cook), line);

  const reward = rewardFor(order);
  earn(home, attacker, reward);
  return { event_id: bug.id, order_id: order.id, reward_amount: reward, tips: `放虫成功，营业额 +${reward}` };
}

function reportBug(restaurant: Restaurant, order: ClaimedOrder, bug: Bug): void {
  // Writes into the card instead of replacing it, since the chat line was posted with this very
  // object.
  Object.assign(bug.card, ownerFields(order), bugFields(bug));
  announce(restaurant, 'bug_progress', bug.card);
  // The seats were synced when the bug came, and need it again only once it is over; a catch in
  // between changes just the card.
  if (bug.state !== 'active') syncSeats(restaurant, order.stove);
}

/** `home` is the catcher's own restaurant. */
export function catchBug(
  restaurant: Restaurant,
  home: Restaurant,
  catcher: Person,
  eventId: unknown,
): Fields {
  memberOf(restaurant.room, catcher);
  // Looks for active bugs only, so a catch that comes after the last one needed is refused.
  const order = claimedOrders(restaurant).find((order) => liveBug(order)?.id === toNumber(eventId));
  const bug = order?.bug;
  if (!order || !bug) refuse('虫子已经不在了');
  if (catcher === bug.victim) refuse('自己锅里的虫要请别人来抓');
  if (catcher === bug.attacker) refuse('放虫方不能捉虫');
  if (bug.catchers.includes(catcher)) refuse('你已帮忙抓过虫了');
  bug.catchers.push(catcher);
  // Set before the report, which sends the state and syncs the seats by it.
  if (bug.catchers.length === BUG_CATCH_MAX) bug.state = 'done';
  reportBug(restaurant, order, bug);
  // Paid for each catch, whether or not the bug is finished in the end.
  const reward = bugCatchRewardAmount(order.amount);
  earn(home, catcher, reward);
  return { progress: bug.catchers.length, state: bug.state, reward_amount: reward };
}

/** The hunt is over; the catches so far decide what the bug costs. */
export function expireBug(restaurant: Restaurant, order: ClaimedOrder): void {
  // Finds nothing if the bug is already done, so clearing the pot later can't turn a full catch
  // into an expired one.
  const bug = liveBug(order);
  if (!bug) return;
  bug.state = 'expired';
  reportBug(restaurant, order, bug);
}
