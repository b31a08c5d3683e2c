import { numberOf, recordOf, recordsOf, textOf } from '#framework/core/helpers/record';
import { pickCenterRevenue } from '#games/restaurant/api/RestaurantCenterApi';
import { DEFAULT_ORDER_THRESHOLD, HubUiFormat as format } from './HubUiFormat';

/** The data of the hub's three requests; each is absent until it has come, and if it fails. */
export interface HubAnswers {
  center?: unknown;
  familyRanking?: unknown;
  personalRanking?: unknown;
}

/** The texts of the hub's figures, by the names of their labels. */
export function hubFigures({ center, familyRanking, personalRanking }: HubAnswers): Record<string, string> {
  const family = recordOf(center, 'family');
  const me = recordOf(center, 'me');
  return {
    TvFamilyOrders: format.orders(numberOf(family, 'total_finished_orders')),
    TvFamilyRevenue: format.revenueYuan(pickCenterRevenue(family)),
    TvFamilyRank: format.rank(numberOf(family, 'rank')),
    TvFamilyBonus: format.bonusSilver(rankRewardEstimate(familyRanking)),
    TvMyOrders: format.orders(numberOf(me, 'total_finished_orders')),
    TvMyFamilyRank: format.familyOrderRank(
      numberOf(me, 'family_order_rank'),
      numberOf(me, 'family_member_count'),
    ),
    TvMyRevenue: format.revenueYuan(pickCenterRevenue(me)),
    TvMyRank: format.rank(numberOf(me, 'rank')),
    TvMyBonus: personalRanking ? myBonus(me, personalRanking) : format.personalUnrankedHint(0),
  };
}

/** The avatars of a ranking's first three; "" where there is none. */
export function topThreeAvatars(ranking: unknown): string[] {
  const list = recordsOf(ranking, 'list');
  return [1, 2, 3].map((rank) =>
    textOf(list.find((entry) => numberOf(entry, 'rank') === rank) ?? list[rank - 1], 'avatar'),
  );
}

function rankRewardEstimate(ranking: unknown): number {
  return numberOf(recordOf(ranking, 'self'), 'reward_estimate') || numberOf(ranking, 'my_reward_estimate');
}

function myBonus(me: unknown, ranking: unknown): string {
  if (numberOf(me, 'rank') > 0) return format.myBonusText(rankRewardEstimate(ranking));
  const threshold = numberOf(recordOf(ranking, 'self'), 'order_threshold');
  const need = threshold > 0 ? threshold : DEFAULT_ORDER_THRESHOLD;
  return format.personalUnrankedHint(numberOf(me, 'today_finished_orders'), need);
}
