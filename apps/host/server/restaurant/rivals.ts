/*
 * Lets the rival family send bugs and bad reviews to a restaurant while one of its own people is
 * in the room. letRivalsAct is meant to be called once a second, and counts its own seconds in
 * restaurant.mischief, where the time of the next bug and the kind of the last victim are kept
 * too. Deeds go out as requests through act, after the rival has been given the item needed.
 */
import type { Person } from '#apps/host/server/people';
import { unlessRefused } from '#apps/host/server/room/companions';
import type { Member } from '#apps/host/server/room/Room';
import { canGetBug } from './bugs';
import { add, cookOf, totalOrders } from './Cook';
import { BUG, COUPON } from './catalogue';
import { type ClaimedOrder, secondsLeft } from './Order';
import { claimedOrders, type Restaurant } from './Restaurant';
import { rivalOf, takesReviewFrom } from './rating';
import { act, isPlayedByServer } from './relatives';

/** The other family's mischief against a restaurant in which one of its own people is at play. */

/** So many orders a newcomer may cook before the rivals take an interest. */
const PEACEFUL_ORDERS = 3;
/**
 * Measured in passes of letRivalsAct, apart from worthABug, which is compared with the seconds
 * left on a pot.
 */
const SECONDS = { betweenBugs: 80, patience: 40, betweenReviews: 90, worthABug: 35 };

/**
 * Rivals with a window open on this game are left out, so that nothing is done in the name of a
 * person who is playing.
 */
export const rivalsOf = ({ family, world, room }: Restaurant) =>
  [...rivalOf(family).roles.keys()].filter((person) => !world.hasWindow(person, room.plan.game));

export function sendBug(restaurant: Restaurant, rival: Person, { cook }: ClaimedOrder): void {
  add(cookOf(restaurant.world, rival), BUG, 1);
  act(restaurant, rival, 'pvp/put_bug', { target_member_id: cook.member_id });
}

/** People and companions take turns as victims, so that the player gets to know both sides. */
function pickVictim(restaurant: Restaurant): ClaimedOrder | undefined {
  const { seconds, nextBug, wasPersonLast } = restaurant.mischief;
  if (seconds < nextBug) return undefined;
  const pots = claimedOrders(restaurant).filter(
    (order) => canGetBug(order) && !order.event && secondsLeft(order) >= SECONDS.worthABug,
  );
  // After a person the search is for a companion's pot, and the other way round. With nextBug at
  // 80, only such a pot will do from 80 to 119; from 120 on the first suitable pot is taken,
  // whoever cooks there.
  const inTurn = pots.find(({ cook }) => isPlayedByServer(restaurant, cook) === wasPersonLast);
  return inTurn ?? (seconds >= nextBug + SECONDS.patience ? pots[0] : undefined);
}

export function letRivalsAct(restaurant: Restaurant): void {
  const { room, world, family, mischief } = restaurant;
  const atHome = room.members.filter(({ person, isCompanion }) => !isCompanion && family.roles.has(person));
  const isNew = ({ person }: Member) => totalOrders(cookOf(world, person)) < PEACEFUL_ORDERS;
  // Returns before the seconds are counted, so the clock stands still while nobody is at home or
  // any of them is a newcomer.
  if (atHome.length === 0 || atHome.some(isNew)) return;
  const rivals = rivalsOf(restaurant);
  // The same counter moves the clock and passes the turn: with 3 rivals, second 80 falls to index
  // 2. Without rivals the remainder is NaN and rival is undefined.
  const rival = rivals[++mischief.seconds % rivals.length];
  const victim = pickVictim(restaurant);
  if (rival && victim) {
    unlessRefused(() => sendBug(restaurant, rival, victim));
    // Set after a refused attempt as well, so the next bug is 80 seconds off either way.
    mischief.nextBug = mischief.seconds + SECONDS.betweenBugs;
    mischief.wasPersonLast = !isPlayedByServer(restaurant, victim.cook);
  }
  const reviewer = rivals.find((person) => takesReviewFrom(restaurant, person));
  // Looked at only on multiples of 90; if no reviewer is available at that second, the chance
  // passes until the next multiple.
  if (reviewer && mischief.seconds % SECONDS.betweenReviews === 0) {
    add(cookOf(world, reviewer), COUPON, 1);
    act(restaurant, reviewer, 'pvp/bad_review', { target_family_id: family.id });
  }
}
