import { grouped, shortened } from '#framework/core/helpers/format';
import { formatRevenueAbbrev } from '#games/restaurant/core/RevenueFormat';

/** How many orders in a day get a member ranked, unless the server says otherwise. */
export const DEFAULT_ORDER_THRESHOLD = 15;
/** Smaller times are in seconds. */
const FIRST_MILLISECONDS = 1e12;

const whole = (n: number) => grouped(Math.trunc(n));

/** The texts of the hub and of its order history. */
export const HubUiFormat = {
  orders: (n: number) => `${whole(n)} 个`,
  revenueYuan: (n: number) => formatRevenueAbbrev(n, { withYuan: true }),
  rank: (n: number) => (n > 0 ? `第 ${n} 名` : '未上榜'),
  bonusSilver: whole,
  myBonusText: (n: number) => `(奖金 ${whole(n)} 银币)`,
  personalUnrankedHint: (n: number, need = DEFAULT_ORDER_THRESHOLD) => `(今日做${n}/${need}个订单上榜)`,
  familyOrderRank: (n: number, m: number) => `(家族排名 ${n}/${m})`,

  ellipsis: (text: string | undefined, max: number) => (max > 0 ? shortened(text ?? '', max, '...') : ''),

  historyDay(time: number): string {
    if (time <= 0) return '';
    const day = new Date(time < FIRST_MILLISECONDS ? time * 1000 : time);
    return `${day.getMonth() + 1}月${day.getDate()}日`;
  },

  historyAmount: (n: number) =>
    n >= 10_000 ? `${(n / 10_000).toFixed(2)}万元` : `${whole(Math.max(0, n))}元`,
};
