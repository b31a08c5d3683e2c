/*
 * Turns the books of the families and the records of the cooks into the answers that the hub's
 * windows show. Nothing is cached: a ranking is built and sorted anew for the request that needs
 * it, and a rank is then found by looking for the same family or person object in it. Most of the
 * code just reads; `hallRewards` is the exception, as it marks a cook as welcomed and may fish for
 * them. Yesterday's report rests on `ordersBefore`, while the rankings of today use revenue.
 */
import { hostPicture } from '#apps/host/hostPicture';
import { type Person, people } from '#apps/host/server/people';
import { type Family, familyOf, homeFamily, rivalFamily } from '#apps/host/server/room/families';
import type { World } from '#apps/host/server/routes';
import { type Fields, toCount } from '#framework/core/helpers/record';
import { goFishing } from './bag';
import { booksOf } from './books';
import { type Cook, cookOf, type Sale, totalOrders } from './Cook';
import { ENDINGS, rareFishes } from './catalogue';
import { countOf, MAX_PUT_BACKS } from './Order';
import { orderOf, type Restaurant } from './Restaurant';
import { clockFields, dishFields, stateOf } from './reports';

/** The figures of the hub: the center, the rankings, the history, and what greets a member. */

const PAGE = 10;
/** Orders that a member has to finish in a day to be ranked. */
const RANKED_FROM = 3;
/** Silver coins, by rank. */
const FAMILY_PRIZES = [20_000, 12_000, 8000, 5000];
/** How a family's prize of the day before was shared. */
const FAMILY_SHARES = [3200, 2000, 1400, 900, 500];
/**
 * Nine places are paid. A place past the end reads undefined, which the callers turn into 0.
 */
const PERSONAL_PRIZES = [3000, 2000, 1500, 1000, 800, 600, 500, 400, 300];
/** Families that are only names in the ranking, for the player's to overtake. */
const STRANGERS = [
  { revenue: 96_000, avatar: hostPicture('common/avatar_5') },
  { revenue: 68_000, avatar: hostPicture('common/avatar_8') },
];

/**
 * An entrant without `who` is a stranger, who takes up a place in the ranking but has no books
 * behind it.
 */
interface Entrant {
  who?: Family | Person;
  revenue: number;
  avatar: string;
}

/**
 * Sorts in place, so it has to be given a fresh array, as both rankings do. Entrants with equal
 * revenue keep the order in which they were listed, which puts a stranger before a family.
 */
const bestFirst = (entrants: Entrant[]) => entrants.sort((a, b) => b.revenue - a.revenue);

/**
 * The first member in a family's `roles` lends it the avatar, so a family here must have at least
 * one member.
 */
const familyRanking = (world: World) =>
  bestFirst([
    ...STRANGERS,
    ...[homeFamily, rivalFamily].map((who) => ({
      who,
      revenue: booksOf(world, who).revenue,
      avatar: [...who.roles.keys()][0]!.avatar,
    })),
  ]);

/**
 * Those with fewer than three orders today are dropped before the sort. They take no place from
 * others, and `rankIn` gives them 0 however high their revenue is.
 */
const personalRanking = (world: World) =>
  bestFirst(
    people
      .map((person) => cookOf(world, person))
      .filter(({ ordersToday }) => ordersToday >= RANKED_FROM)
      .map(({ person, revenue }) => ({ who: person, revenue, avatar: person.avatar })),
  );

/** 0 is not ranked. */
const rankIn = (ranking: Entrant[], who: Entrant['who']) => ranking.findIndex((one) => one.who === who) + 1;

function myOrder(home: Restaurant, person: Person): Fields | undefined {
  const order = orderOf(home, person);
  if (!order) return undefined;
  // The named fields follow the two spreads, so they win where a key occurs twice.
  return {
    ...dishFields(order),
    ...clockFields(home, order),
    order_id: order.id,
    state: stateOf(order),
    estimate_seconds: order.seconds,
    expect_amount: order.amount,
    remain_put_back: MAX_PUT_BACKS - order.putBacks,
  };
}

/** The figures of a family, and of a member, who may be a guest there. */
export function center(restaurant: Restaurant, person: Person): Fields {
  const { world, family } = restaurant;
  const books = booksOf(world, family);
  const cook = cookOf(world, person);
  // The kin come from the person's own family, not from the restaurant's, so a guest is still
  // ranked among their own. The rank below is one more than the number of kin with a higher total,
  // so equals share it: totals of 9, 7, 7 and 2 give ranks 1, 2, 2 and 4.
  const kin = [...familyOf(person).roles.keys()].map((one) => cookOf(world, one));
  return {
    family: {
      today_revenue: books.revenue,
      total_finished_orders: books.orders,
      rank: rankIn(familyRanking(world), family),
      tycoon_slots: 5,
      tycoon_progress: 86_000,
      tycoon_slot_cost: 200_000,
    },
    me: {
      today_revenue: cook.revenue,
      total_finished_orders: totalOrders(cook),
      today_finished_orders: cook.ordersToday,
      rank: rankIn(personalRanking(world), person),
      family_order_rank: 1 + kin.filter((one) => totalOrders(one) > totalOrders(cook)).length,
      family_member_count: kin.length,
    },
    my_order: myOrder(restaurant, person),
    server_ts: world.now(),
    audio: { bgm_volume: 1, sfx_volume: 1 },
  };
}

export function ranking(world: World, person: Person, query: Fields): Fields {
  const [all, who, prizes] =
    query.type === 'family'
      ? [familyRanking(world), familyOf(person), FAMILY_PRIZES]
      : [personalRanking(world), person, PERSONAL_PRIZES];
  // The list is cut to the wanted size, but the own rank is looked up in the whole ranking, so a
  // member below the cut still sees an estimate. Rank 0 reads `prizes[-1]`, which is undefined and
  // becomes 0.
  return {
    list: all.slice(0, toCount(query.size, 3)).map(({ avatar }, i) => ({ rank: i + 1, avatar })),
    self: { reward_estimate: prizes[rankIn(all, who) - 1] ?? 0, order_threshold: RANKED_FROM },
  };
}

function historyRow({ order, at, ending, amount }: Sale): Fields {
  // The fish is taken out of the dish because a row of the history wants its fields flat, under
  // names of their own.
  const { fish, ...way } = dishFields(order);
  return {
    ...way,
    order_id: order.id,
    finished_at: Math.floor(at / 1000),
    fish_name: fish.name,
    fish_count: fish.count,
    fish_icon: fish.icon,
    supreme_count: countOf(order, rareFishes.supreme),
    rainbow_count: countOf(order, rareFishes.rainbow),
    seasoning_name: order.seasoning?.name ?? '',
    seasoning_result: ENDINGS.indexOf(ending),
    final_amount: amount,
  };
}

export function history({ sales }: Cook, page: unknown): Fields {
  // Pages count from 1, and a 0 is raised to 1. Page 2 ends at 20 and shows the sales at indexes
  // 10 to 19; it has more from the 21st sale on.
  const end = Math.max(1, toCount(page)) * PAGE;
  return { list: sales.slice(end - PAGE, end).map(historyRow), has_more: sales.length > end };
}

/** Who cooked most comes first, in the family as among all, so that every window tells of the same winners. */
function yesterday({ world, family }: Restaurant): Fields {
  const ordersOf = (person: Person) => cookOf(world, person).ordersBefore;
  // The filter drops whoever cooked nothing, as 0 is falsy. It also makes a copy, without which
  // the sort would reorder the shared `people`.
  const everybody = people.filter(ordersOf).sort((a, b) => ordersOf(b) - ordersOf(a));
  const members = everybody.filter((person) => family.roles.has(person));
  // The rows are the family's members in both reports; `ranking` decides just the place and the
  // prize. A member who is first in the family but third among all gets a share of 3200 and a
  // personal prize of 1500.
  const rows = (ranking: Person[], prizes: number[]) =>
    members.map((person) => {
      const place = ranking.indexOf(person);
      const { nickname, avatar } = person;
      return { rank: place + 1, nickname, avatar, reward_amount: prizes[place] ?? 0 };
    });
  const sum = (list: { reward_amount: number }[]) => list.reduce((all, row) => all + row.reward_amount, 0);
  const shares = rows(members, FAMILY_SHARES);
  const winners = rows(everybody, PERSONAL_PRIZES);
  return {
    family_reward_total: sum(shares),
    family_top3: shares,
    personal_winner_count: winners.length,
    personal_reward_total: sum(winners),
    personal_top3: winners,
  };
}

/** The client asks at every entry; a member gets it once, and a guest never. */
export function hallRewards(restaurant: Restaurant, person: Person): Fields {
  const cook = cookOf(restaurant.world, person);
  // A guest leaves before the mark is set, so a visit elsewhere doesn't use up the welcome at
  // home.
  if (cook.wasWelcomed || !restaurant.family.roles.has(person)) return { newcomer_rewards: [] };
  cook.wasWelcomed = true;
  const isNewcomer = cook.ordersBefore === 0;
  return { newcomer_rewards: isNewcomer ? goFishing(cook) : [], yesterday_report: yesterday(restaurant) };
}
