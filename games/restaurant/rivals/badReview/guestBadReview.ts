/*
 * Collects what the bad review popup needs, opens it, and sends the review when the popup asks for
 * that. The entry function starts from the visited family, lets the given options win, and
 * requests only the values that are still open. The same options then pass through the popup to
 * sendGuestBadReview, so the name on show and the family reviewed come from one object.
 */
import { App } from '#framework/core/App';
import { numberOf, optionalNumber, toText } from '#framework/core/helpers/record';
import { RoomStay } from '#framework/room/RoomStay';
import { RestaurantPropsApi } from '#games/restaurant/api/RestaurantPropsApi';
import { RestaurantRatingApi } from '#games/restaurant/api/RestaurantRatingApi';
import {
  type DeedResult,
  giveBadReview,
  pretendDeed,
  reviewGivenText,
  visitedFamily,
} from '#games/restaurant/rivals/deeds';
import { resolveOrderSessionIds } from '#games/restaurant/session/resolveOrderSessionIds';

export interface GuestBadReviewOpenOptions {
  /** By default the room's family. */
  targetFamilyId?: string | number;
  clanName?: string;
  stars?: number;
  /** What the family's leader would pay to clear a crisis. */
  crisisCostText?: string;
  couponStock?: number;
  alreadyRated?: boolean;
  useDemo?: boolean;
}

export type GuestBadReviewResult = DeedResult;

/**
 * An empty name counts as missing too, so the title and the toast still have words for the family.
 */
export const reviewedName = ({ clanName }: GuestBadReviewOpenOptions) => toText(clanName) || '对方家族';

export function openGuestBadReviewPopup(options: GuestBadReviewOpenOptions = {}) {
  return App.instance.uiManager.open('GuestBadReviewPopup', options);
}

/** What a guest's tap on the rating badge does. The server fills in what the options leave open. */
export async function openGuestBadReviewEntry(given: GuestBadReviewOpenOptions = {}) {
  const family = visitedFamily();
  const options = {
    ...given,
    targetFamilyId: given.targetFamilyId ?? family.targetFamilyId,
    clanName: given.clanName ?? family.clanName,
  };
  // A demo opens with the options as they are, before any request is made.
  if (options.useDemo) return openGuestBadReviewPopup(options);
  // The rating and the coupon count are fetched side by side. A given count of 0 is kept, because
  // `??` passes over only null and undefined.
  const asked = Promise.all([
    ratingFor(options),
    options.couponStock ?? RestaurantPropsApi.getBadReviewCouponQty(),
  ]);
  const [rating, couponStock] = await RoomStay.during(asked);
  return openGuestBadReviewPopup({ ...options, ...rating, couponStock });
}

async function ratingFor(options: GuestBadReviewOpenOptions): Promise<GuestBadReviewOpenOptions> {
  const { targetFamilyId: familyId, stars, crisisCostText, alreadyRated } = options;
  // Only undefined means unknown; 0, false and an empty text are answers. If just the cost is
  // open, one request is made and the given stars and flag still win over its data.
  if (![stars, crisisCostText, alreadyRated].includes(undefined)) return {};
  const { data } = await RestaurantRatingApi.fetchRating({ ...resolveOrderSessionIds(), familyId });
  // A cost of 52000.7 becomes "52000". Zero or less becomes undefined, for which the popup shows
  // its placeholder.
  const cost = numberOf(data, 'crisis_lock_cost');
  return {
    stars: stars ?? optionalNumber(data, 'star'),
    crisisCostText: crisisCostText ?? (cost > 0 ? String(Math.floor(cost)) : undefined),
    alreadyRated: alreadyRated ?? Boolean(data?.protect_today),
  };
}

export async function sendGuestBadReview(options: GuestBadReviewOpenOptions): Promise<GuestBadReviewResult> {
  const name = reviewedName(options);
  if (options.useDemo) return pretendDeed(reviewGivenText(name));
  // `||` lets an empty id fall back to the session's family as well. If that is empty too,
  // giveBadReview refuses without asking the server.
  return giveBadReview(options.targetFamilyId || resolveOrderSessionIds().familyId, name);
}
