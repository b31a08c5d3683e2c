import { numberOf, optionalNumber, textOf, toWireId } from '#framework/core/helpers/record';
import { RestaurantAPI } from './RestaurantAPI';
import {
  call,
  entriesOf,
  type ForFamily,
  type ForMember,
  givenId,
  type Id,
  memberOf,
  outcomeOnly,
  realId,
  resultOf,
  withData,
  withList,
} from './restaurantCall';

// The kinds of goods that a purchase can be previewed for.
export const MALL_ITEM_BAD_REVIEW = 1;
export const MALL_ITEM_BUG = 2;

/** Callers tell refusals apart by the server's `tips`, so those come before any other text. */
const deed = { send: 'json', tips: true } as const;

const rivalFields = (rival: ForMember & { targetFamilyId: Id }) => ({
  target_family_id: toWireId(rival.targetFamilyId),
  member_id: memberOf(rival),
});

/** The contest between families: bugs, bad reviews, revenge, and the way out of a crisis. */
export const RestaurantPvpApi = {
  badReview: call({
    ...deed,
    path: RestaurantAPI.PVP_BAD_REVIEW,
    tag: 'bad_review',
    fields: rivalFields,
    read: outcomeOnly,
  }),

  fetchPutBugTargets: call({
    send: 'query',
    path: RestaurantAPI.PVP_PUT_BUG_TARGETS,
    tag: 'put_bug_targets',
    fields: rivalFields,
    read: (reply) => ({
      ...withList(reply, entriesOf(reply)),
      familyId: textOf(reply.data, 'family_id') || undefined,
      familyName: textOf(reply.data, 'family_name') || undefined,
    }),
  }),

  fetchBuyPreview: call({
    send: 'query',
    path: RestaurantAPI.PVP_BUY_PREVIEW,
    tag: 'buy_preview',
    fields: (item: ForMember & { itemKind: Id }) => ({
      item_kind: toWireId(item.itemKind),
      member_id: memberOf(item),
    }),
    read: withData,
  }),

  putBug: call({
    ...deed,
    path: RestaurantAPI.PVP_PUT_BUG,
    tag: 'put_bug',
    fields: (bug: ForMember & { targetMemberId: Id; targetFamilyId?: Id; orderId?: Id }) => ({
      target_member_id: toWireId(bug.targetMemberId),
      member_id: memberOf(bug),
      target_family_id: givenId(bug.targetFamilyId),
      order_id: realId(bug.orderId),
    }),
    read: (reply) =>
      resultOf(reply, {
        rewardAmount: optionalNumber(reply.data, 'reward_amount', 'rewardAmount', 'amount', 'earn'),
      }),
  }),

  catchBug: call({
    ...deed,
    path: RestaurantAPI.PVP_CATCH_BUG,
    tag: 'catch_bug',
    fields: (bug: ForMember & { eventId: Id; orderId?: Id }) => ({
      event_id: toWireId(bug.eventId),
      member_id: memberOf(bug),
      order_id: realId(bug.orderId),
    }),
    read: (reply) =>
      resultOf(reply, {
        progress: Math.max(0, numberOf(reply.data, ['progress', 'catch_count'])),
        rewardAmount: optionalNumber(reply.data, 'reward_amount', 'rewardAmount'),
        state: textOf(reply.data, 'state') || undefined,
      }),
  }),

  clearCrisis: call({
    ...deed,
    path: RestaurantAPI.PVP_CLEAR_CRISIS,
    tag: 'clear_crisis',
    fields: (ids: ForFamily = {}) => ({ member_id: memberOf(ids), family_id: givenId(ids.familyId) }),
    read: (reply) =>
      resultOf(reply, { star: optionalNumber(reply.data, 'star'), cost: optionalNumber(reply.data, 'cost') }),
  }),

  revengeOptions: call({
    send: 'query',
    path: RestaurantAPI.PVP_REVENGE_OPTIONS,
    tag: 'revenge_options',
    fields: (culprit: ForMember & { fromFamilyId: Id; fromMemberId?: Id }) => ({
      from_family_id: toWireId(culprit.fromFamilyId),
      member_id: memberOf(culprit),
      from_member_id: givenId(culprit.fromMemberId),
    }),
    read: withData,
  }),
};
