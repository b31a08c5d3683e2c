import { type Fields, ifPresent, recordsOf, textOf, toCount, toNumber } from '#framework/core/helpers/record';
import { formatRatingTime, RestaurantRatingApi } from '#games/restaurant/api/RestaurantRatingApi';
import { toStars } from '#games/restaurant/rivals/stars';
import { resolveOrderSessionIds } from '#games/restaurant/session/resolveOrderSessionIds';

export type RatingTab = 'received' | 'sent';

interface ReviewRow {
  /** The member who gave the review; the avatar and `fromMemberId` are theirs too. */
  actorNick: string;
  count: number;
  timeText: string;
  avatarUrl?: string;
  fromMemberId?: string | number;
  line?: string;
}

export interface ReceivedReviewRow extends ReviewRow {
  clanName: string;
  fromFamilyId?: string | number;
  canRevenge?: boolean;
  /** A word beside the family's name. */
  badge?: string;
}

export interface SentReviewRow extends ReviewRow {
  targetClan: string;
  toFamilyId?: string | number;
}

export interface RatingPopupData {
  score: number;
  todayCount: number;
  received: ReceivedReviewRow[];
  sent: SentReviewRow[];
  tab: RatingTab;
  crisis: boolean;
  protectToday: boolean;
  /** The family revenue that clearing the crisis costs. */
  crisisLockCost: number;
}

export type RatingLoadResult =
  { ok: true; raw: Fields; data: RatingPopupData } | { ok: false; error: string };

const optionalText = (row: Fields, ...names: string[]) => textOf(row, ...names) || undefined;

const reviewRow = (row: Fields): ReviewRow => ({
  actorNick: textOf(row, 'from_member_nickname') || '未知',
  count: 1,
  timeText: formatRatingTime(row.created_at),
  avatarUrl: optionalText(row, 'from_member_avatar', 'avatar_url', 'avatar'),
  fromMemberId: optionalText(row, 'from_member_id'),
  line: optionalText(row, 'line'),
});

export function mapRatingDtoToPopupData(rating: Fields, tab: RatingTab = 'received'): RatingPopupData {
  const received = recordsOf(rating, 'received').map((row) => ({
    ...reviewRow(row),
    clanName: textOf(row, 'from_family_name') || '未知家族',
    fromFamilyId: optionalText(row, 'from_family_id'),
    canRevenge: row.can_revenge !== false,
  }));
  const sent = recordsOf(rating, 'sent').map((row) => ({
    ...reviewRow(row),
    targetClan: textOf(row, 'to_family_name') || '未知家族',
    toFamilyId: optionalText(row, 'to_family_id'),
  }));
  return {
    score: rating.star === null || rating.star === '' ? 0 : toStars(rating.star),
    todayCount: ifPresent(rating.today_received_count, toCount) ?? received.length,
    received,
    sent,
    tab,
    crisis: Boolean(rating.crisis),
    protectToday: Boolean(rating.protect_today),
    crisisLockCost: toNumber(rating.crisis_lock_cost),
  };
}

/** Fetches the rating of the family whose room is shown. */
export const RatingPanelLoader = {
  async load(tab?: RatingTab): Promise<RatingLoadResult> {
    const answer = await RestaurantRatingApi.fetchRating(resolveOrderSessionIds());
    if (!answer.ok || Object.keys(answer.data).length === 0)
      return { ok: false, error: answer.error || 'rating load fail' };
    return { ok: true, raw: answer.data, data: mapRatingDtoToPopupData(answer.data, tab) };
  },
};
