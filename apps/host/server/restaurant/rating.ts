/*
 * Keeps the bad reviews that the two families give each other, and the crisis that follows from
 * too many. The stars are never stored: they are worked out from the reviews that count.
 * `badReview` checks who may review and hands over to `receiveReview`, which adds the review and
 * may begin a crisis at a fixed cost. `clearCrisis` takes that cost from the family's revenue,
 * sets the count back and keeps reviews away until midnight. The reports read the same rating, one
 * per family in a world.
 */
import { findPerson, type Person } from '#apps/host/server/people';
import { post } from '#apps/host/server/room/chat';
import { mentionsIn } from '#apps/host/server/room/chatThings';
import { type Family, familyOf, homeFamily, isAdmin, rivalFamily } from '#apps/host/server/room/families';
import { roleOf } from '#apps/host/server/room/Room';
import type { World } from '#apps/host/server/routes';
import type { Fields } from '#framework/core/helpers/record';
import { FamilyRoleUtil } from '#games/restaurant/core/FamilyRoleUtil';
import { calcBonusAmount } from '#games/restaurant/events/PersonalEvent';
import { bugFeastLossPercent } from '#games/restaurant/orders/OrderSettle';
import { book, booksOf } from './books';
import { canGetBug } from './bugs';
import { cookOf, stockOf, useUp } from './Cook';
import { BUG, COUPON } from './catalogue';
import { orderOf, type Restaurant } from './Restaurant';
import { refuse } from './refuse';
import { announce } from './reports';

const BEST = 5;
/**
 * The first review of a pair costs nothing yet: three reviews leave 4 stars, the fourth brings 3.
 */
const REVIEWS_PER_STAR = 2;
/**
 * A crisis begins at this many stars or fewer, so with the fourth review that counts.
 */
const CRISIS_STARS = 3;
const COST_PERCENT = 10;
const LEAST_COST = 50_000;
/**
 * A review is of today for 24 hours from its time, whereas the protection ends at midnight.
 */
const DAY_MS = 86_400_000;

interface Review {
  from: Person;
  at: number;
}

/**
 * The history and the count are kept apart, because clearing a crisis sets `counting` to 0 but
 * leaves `received` for the reports and for the limit of one review a day.
 */
interface Rating {
  /** Newest first. */
  received: Review[];
  /** Those since the last crisis was cleared. */
  counting: number;
  /** What it costs to clear the crisis, fixed when it begins; absent without one. */
  crisisCost?: number;
  /** Clearing a crisis keeps reviews away until this time, the next midnight. */
  protectedUntil?: number;
}

function newRating(id: string, world: World): Rating {
  // Yesterday's review gives a newcomer somebody to pay back.
  const hasOne = world.headStart && id === String(homeFamily.id);
  // The last member of the rival family is the reviewer. At exactly a day old the review no longer
  // counts as today's, so the same member may review again at once, but it does count towards the
  // stars.
  const received = [...rivalFamily.roles.keys()]
    .slice(-1)
    .map((from) => ({ from, at: world.now() - DAY_MS }));
  return hasOne ? { received, counting: 1 } : { received: [], counting: 0 };
}

/**
 * Callers change the rating they get from here in place, so it must be the one that `world` keeps,
 * not a copy.
 */
export const ratingOf = (world: World, family: Family) => world.stateOf(newRating, String(family.id));

/**
 * There are just two families, and whatever isn't the home family has the home family as its
 * rival.
 */
export const rivalOf = (family: Family) => (family === homeFamily ? rivalFamily : homeFamily);

/**
 * A set `crisisCost` is itself the sign of a crisis; no other flag has to be kept in step with it.
 */
export const isInCrisis = ({ world, family }: Restaurant) => ratingOf(world, family).crisisCost !== undefined;

/**
 * Ten reviews or more stay at 0 stars.
 */
const starsOf = ({ counting }: Rating) => Math.max(0, BEST - Math.floor(counting / REVIEWS_PER_STAR));

const reviewsToday = ({ world, family }: Restaurant) =>
  ratingOf(world, family).received.filter(({ at }) => world.now() - at < DAY_MS);

/**
 * The limit is for a person, not for their family: relatives can review the same restaurant on one
 * day.
 */
const hasReviewed = (restaurant: Restaurant, person: Person) =>
  reviewsToday(restaurant).some(({ from }) => from === person);

/**
 * Without a protection the time is 0, which has long passed.
 */
const isProtected = ({ world, family }: Restaurant) =>
  world.now() < (ratingOf(world, family).protectedUntil ?? 0);

export const takesReviewFrom = (restaurant: Restaurant, person: Person) =>
  !isProtected(restaurant) && !hasReviewed(restaurant, person);

/**
 * In a crisis this is the fixed cost; otherwise it is what a crisis would cost now, which moves
 * with the revenue but is at least 50,000.
 */
const costOfCrisis = ({ world, family }: Restaurant) =>
  ratingOf(world, family).crisisCost ??
  Math.max(LEAST_COST, calcBonusAmount(booksOf(world, family).revenue, COST_PERCENT));

/** How much revenue the family lacks to clear its crisis. */
export const shortfallOf = (restaurant: Restaurant) =>
  Math.max(0, costOfCrisis(restaurant) - booksOf(restaurant.world, restaurant.family).revenue);

const reviewRecord = ({ from, at }: Review, to: Family) => ({
  from_family_id: familyOf(from).id,
  from_family_name: familyOf(from).name,
  from_member_id: from.member_id,
  from_member_nickname: from.nickname,
  from_member_avatar: from.avatar,
  to_family_id: to.id,
  to_family_name: to.name,
  created_at: Math.floor(at / 1000),
  can_revenge: true,
});

/**
 * As there are two families, what this one sent is what its rival received. `protect_today`
 * depends on the viewer: it is also true for somebody who has reviewed this family within the last
 * day.
 */
export function ratingReport(restaurant: Restaurant, viewer: Person): Fields {
  const { world, family } = restaurant;
  const rating = ratingOf(world, family);
  const rival = rivalOf(family);
  return {
    star: starsOf(rating),
    today_received_count: reviewsToday(restaurant).length,
    received: rating.received.map((review) => reviewRecord(review, family)),
    sent: ratingOf(world, rival).received.map((review) => reviewRecord(review, rival)),
    crisis: isInCrisis(restaurant),
    protect_today: !takesReviewFrom(restaurant, viewer),
    crisis_lock_cost: costOfCrisis(restaurant),
  };
}

/** A notice in the chat. What stands between stars is stressed. */
function hint({ room }: Restaurant, person: Person, content: string): void {
  const line = { meta_type: 'hint', hint: { content }, mentions: mentionsIn(content) };
  post(room, { person, isCompanion: true }, line);
}

/**
 * Checks nothing itself, neither the protection nor the limit for a day; `badReview` does that
 * before it calls.
 */
export function receiveReview(restaurant: Restaurant, from: Person): void {
  const rating = ratingOf(restaurant.world, restaurant.family);
  rating.received.unshift({ from, at: restaurant.world.now() });
  rating.counting++;
  hint(restaurant, from, `「${familyOf(from).name}」的@${from.nickname} 塞了一个***差评***`);
  // The count has already grown here, so the fourth review starts the crisis itself. Later ones
  // find it running and leave its cost alone.
  if (starsOf(rating) <= CRISIS_STARS && !isInCrisis(restaurant)) {
    // `crisisCost` is still absent, so `costOfCrisis` gives the present estimate, and storing it
    // fixes the price whatever the revenue does next.
    rating.crisisCost = costOfCrisis(restaurant);
    hint(restaurant, from, '家族进入 ***差评危机***，订单营业额-50%');
  }
  announce(restaurant, 'rating_hint', { scene: 'bad_review', star: starsOf(rating) });
}

export function badReview(restaurant: Restaurant, from: Person): Fields {
  // The three refusals come before `useUp`, so a review that isn't allowed costs no coupon.
  if (restaurant.family.roles.has(from)) refuse('不能给自己家族塞差评');
  if (hasReviewed(restaurant, from)) refuse('今日已差评');
  if (isProtected(restaurant)) refuse('该家族今日免受差评');
  useUp(cookOf(restaurant.world, from), COUPON);
  receiveReview(restaurant, from);
  return { tips: `已对 ${restaurant.family.name} 塞差评` };
}

export function clearCrisis(restaurant: Restaurant, person: Person): Fields {
  const rating = ratingOf(restaurant.world, restaurant.family);
  const role = roleOf(restaurant.room, person);
  if (!isAdmin(role)) refuse('仅家族长/副家族长可操作');
  // Read before the rating is reset below, as the booking and the notice still need it.
  const cost = rating.crisisCost ?? refuse('家族没有差评危机');
  // No shortfall means that the revenue covers the cost, so the booking below can't take it under
  // zero.
  if (shortfallOf(restaurant) > 0) refuse('家族营业额不足');
  // Hour 24 rolls over to the start of the next day, in the time zone of the host.
  const protectedUntil = new Date(restaurant.world.now()).setHours(24, 0, 0, 0);
  Object.assign(rating, { counting: 0, crisisCost: undefined, protectedUntil });
  book(restaurant, -cost);
  const deed = `${FamilyRoleUtil.getManageText(role)}@${person.nickname} 怒花 ***${cost}营业额*** 刷好评`;
  hint(restaurant, person, `家族陷入***差评危机***，${deed}，成功挽回餐厅口碑！`);
  announce(restaurant, 'rating_hint', { scene: 'crisis_clear', star: BEST });
  return { star: BEST, cost };
}

/** What `avenger` could do to this restaurant, and to the member of it who reviewed theirs. */
export function revengeOptions(restaurant: Restaurant, avenger: Person, memberId: unknown): Fields {
  const cook = cookOf(restaurant.world, avenger);
  // The order is that of the member to pay back, while the stock asked for below is the avenger's.
  // Without an order there is nothing to put a bug on, and the loss is worked out from 0.
  const order = orderOf(restaurant, findPerson(memberId));
  // The enabled flags don't look at the stock: a missing bug or coupon is told apart, in the
  // `need_buy` fields.
  return {
    star: starsOf(ratingOf(restaurant.world, restaurant.family)),
    put_bug_enabled: order !== undefined && canGetBug(order),
    put_bug_label: order?.bug && '这一单已被放过虫',
    put_bug_loss_amount: calcBonusAmount(order?.amount ?? 0, bugFeastLossPercent(0)),
    need_buy_bug: stockOf(cook, BUG) === 0,
    bad_review_enabled: takesReviewFrom(restaurant, avenger),
    bad_review_label: restaurant.family.name,
    bad_review_loss_amount: costOfCrisis(restaurant),
    need_buy_bad_review: stockOf(cook, COUPON) === 0,
  };
}
