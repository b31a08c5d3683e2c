import {
  asRecord,
  type Fields,
  listOf,
  numberOf,
  textOf,
  toCount,
  withoutGaps,
} from '#framework/core/helpers/record';

/** Fish that a new member has been given. */
export interface HallNewcomerReward {
  fish_id: number;
  name: string;
  /** A web address, or "". */
  icon: string;
  quantity: number;
}

export interface HallReportTopRow {
  avatar: string;
  nickname: string;
  /** In silver coins, as all rewards of the report. */
  reward_amount: number;
  /** From 1; absent where the server names none. */
  rank?: number;
}

/** How the family and its members did the day before. The lists can be longer than three. */
export interface HallYesterdayReport {
  family_reward_total: number;
  family_top3: HallReportTopRow[];
  personal_winner_count: number;
  personal_reward_total: number;
  personal_top3: HallReportTopRow[];
  stat_date?: string;
}

/** What greets a member at the door. */
export interface HallRewardsData {
  newcomer_rewards: HallNewcomerReward[];
  yesterday_report: HallYesterdayReport | null;
}

export function readHallRewards(data: Fields): HallRewardsData {
  const report = data.yesterday_report;
  return {
    newcomer_rewards: listOf(data, 'newcomer_rewards')
      .map(readReward)
      .filter(({ name, quantity }) => quantity > 0 || name !== ''),
    yesterday_report: report && typeof report === 'object' ? readYesterdayReport(report) : null,
  };
}

/** Whatever is missing reads as 0 or empty. */
export function readYesterdayReport(value: unknown): HallYesterdayReport {
  const report = asRecord(value);
  return withoutGaps({
    family_reward_total: toCount(report.family_reward_total),
    family_top3: listOf(report, 'family_top3').map(readRow),
    personal_winner_count: toCount(report.personal_winner_count),
    personal_reward_total: toCount(report.personal_reward_total),
    personal_top3: listOf(report, 'personal_top3').map(readRow),
    stat_date: textOf(report, 'stat_date') || undefined,
  });
}

function readReward(item: unknown): HallNewcomerReward {
  return {
    fish_id: numberOf(item, 'fish_id'),
    name: textOf(item, 'name'),
    icon: textOf(item, 'icon'),
    quantity: toCount(asRecord(item).quantity),
  };
}

function readRow(value: unknown): HallReportTopRow {
  const row = asRecord(value);
  return withoutGaps({
    avatar: textOf(row, 'avatar'),
    nickname: textOf(row, 'nickname'),
    reward_amount: toCount(row.reward_amount),
    rank: toCount(row.rank) || undefined,
  });
}
