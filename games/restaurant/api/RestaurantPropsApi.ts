import { type Fields, numberOf, recordsOf, toText } from '#framework/core/helpers/record';
import { RestaurantAPI } from './RestaurantAPI';
import { call, entriesOf, type ForMember, type Id, memberOf, withList } from './restaurantCall';

export type PropKind = 'plate' | 'seasoning' | 'bad_review' | 'bug' | 'unknown';

/** All that servers have called each kind. */
const PROP_NAMES: [PropKind, string[]][] = [
  ['plate', ['1', 'plate', '盘子']],
  ['seasoning', ['2', 'seasoning', '调料']],
  [
    'bad_review',
    ['3', 'bad_review', 'badreview', 'coupon', 'rating', 'rating_coupon', '差评', '差评卡', '差评券'],
  ],
  ['bug', ['4', 'bug', '虫子']],
];

export function normalizePropKind(propType: unknown): PropKind {
  const name = toText(propType).toLowerCase();
  return PROP_NAMES.find(([, names]) => names.includes(name))?.[0] ?? 'unknown';
}

const fetchBag = call({
  send: 'query',
  path: RestaurantAPI.PROPS_BAG,
  tag: 'props_bag',
  fields: (owner: ForMember = {}) => ({ member_id: memberOf(owner) }),
  // The data may be the bare list.
  read: (reply) => withList(reply, [...entriesOf(reply), ...recordsOf(reply.answer, 'data')]),
});

export function quantityIn(bag: readonly Fields[], kind: PropKind): number {
  return bag
    .filter((entry) => normalizePropKind(entry.prop_type) === kind)
    .reduce((sum, entry) => sum + Math.max(0, numberOf(entry, 'quantity')), 0);
}

/** 0 also when the bag can't be had. */
const quantityOf = async (kind: PropKind, memberId?: Id) =>
  quantityIn((await fetchBag({ memberId })).list, kind);

/** The member's bag of plates, seasonings, coupons and bugs. */
export const RestaurantPropsApi = {
  fetchBag,
  getBugQty: (memberId?: Id) => quantityOf('bug', memberId),
  getBadReviewCouponQty: (memberId?: Id) => quantityOf('bad_review', memberId),
};
