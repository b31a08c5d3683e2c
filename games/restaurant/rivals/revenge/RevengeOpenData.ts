import { type Fields, ifPresent, textOf, toNumber, toText } from '#framework/core/helpers/record';
import { MAX_STARS, toStars } from '#games/restaurant/rivals/stars';

export interface RevengeOpenData {
  // Who has hurt the family.
  targetNick?: string;
  clanName?: string;
  avatarUrl?: string;
  fromFamilyId?: string | number;
  fromMemberId?: string | number;

  // What can be done about it. The server's options replace all of these.
  stars?: number;
  putBugEnabled?: boolean | null;
  badReviewEnabled?: boolean | null;
  needBuyBug?: boolean | null;
  needBuyBadReview?: boolean | null;
  putBugLabel?: string;
  badReviewLabel?: string;
  putBugLossAmount?: number | string;
  badReviewLossAmount?: number | string;

  /** In place of the requests. */
  onBug?: () => unknown;
  onRate?: () => unknown;
  useDemo?: boolean;

  // Older names. Each counts only where the opener has emptied its successor.
  cooking?: boolean;
  alreadyRated?: boolean;
  bugStock?: number;
  couponStock?: number;
  lossAmount?: number | string;
}

const NO_LOSS = '0元';

const DEFAULTS: RevengeOpenData = {
  targetNick: '捣蛋鬼',
  clanName: '隔壁厨房',
  stars: MAX_STARS,
  putBugEnabled: false,
  badReviewEnabled: false,
  needBuyBug: false,
  needBuyBadReview: false,
  putBugLossAmount: NO_LOSS,
  badReviewLossAmount: NO_LOSS,
};

export function withRevengeDefaults(given: RevengeOpenData): RevengeOpenData {
  const data = { ...DEFAULTS, ...given };
  const isEmpty = (stock: unknown) => toNumber(stock) <= 0;
  return {
    ...data,
    putBugEnabled: data.putBugEnabled ?? data.cooking,
    badReviewEnabled: data.badReviewEnabled ?? ifPresent(data.alreadyRated, (isRated) => !isRated),
    needBuyBug: data.needBuyBug ?? ifPresent(data.bugStock, isEmpty),
    needBuyBadReview: data.needBuyBadReview ?? ifPresent(data.couponStock, isEmpty),
    putBugLossAmount: data.putBugLossAmount || data.lossAmount,
    badReviewLossAmount: data.badReviewLossAmount || data.lossAmount,
  };
}

const isEnabled = (flag: unknown) =>
  typeof flag === 'string' ? /^(?:1|true|yes)$/i.test(flag.trim()) : Boolean(flag);

export function withRevengeOptions(data: RevengeOpenData, options: Fields): RevengeOpenData {
  return {
    ...data,
    stars: toStars(options.star, data.stars),
    putBugEnabled: isEnabled(options.put_bug_enabled),
    badReviewEnabled: isEnabled(options.bad_review_enabled),
    needBuyBug: Boolean(options.need_buy_bug),
    needBuyBadReview: Boolean(options.need_buy_bad_review),
    putBugLabel: textOf(options, 'put_bug_label'),
    badReviewLabel: textOf(options, 'bad_review_label'),
    putBugLossAmount: lossText(options.put_bug_loss_amount),
    badReviewLossAmount: lossText(options.bad_review_loss_amount),
  };
}

/** An amount with its unit. Where the server has no estimate it sends a row of x. */
export function lossText(amount: unknown): string {
  const text = toText(amount);
  if (!text.endsWith('元')) return `${toNumber(text)}元`;
  return ['', 'xxxx', 'xxxxxxx'].includes(text.slice(0, -1).trim()) ? NO_LOSS : text;
}
