import { yuan } from '#framework/core/helpers/format';

/** Sign-in rewards and the week's mic total come in score; so many make a yuan. */
export const SIGN_MIC_SCORE_TO_YUAN_PROPORTION = 3200;
/** Minutes on the mic that bring a bonus. */
export const MIC_REWARD_MILESTONE_MINS = [15, 30] as const;
/** A day on the mic earns no more after this. */
export const MIC_REWARD_FULL_MINS = MIC_REWARD_MILESTONE_MINS[1];

/** One of a newcomer's seven days of signing in. */
export interface SignMicDay {
  day: number;
  rewardScore: number;
  signed: boolean;
}

/** One day of the mic reward. */
export interface MicRewardDaily {
  /** Shown as it is. */
  date: string;
  liveMins: number;
  /** In fen. */
  claimedReward: number;
  isToday: boolean;
}

/** The activity that rewards signing in and time on the mic. */
export interface SignMicData {
  limitStatus: number;
  /** The owner has signed today. */
  isSignFlag: boolean;
  /** Empty once all seven days are done. */
  days: SignMicDay[];
  walletScore: number;
  registerNatureDay: number;
  /** What a week on the mic brings, in score. */
  totalRewardScore: number;
  /** What a day on the mic brings, in fen. */
  micDailyTotalReward: number;
  micRewardDailyList: MicRewardDaily[];
  fishingTicketNeedMins: number;
  fishingTicketLiveMins: number;
}

export type MicRewardDayKind = 'future' | 'today' | 'past_claimed' | 'past_missed';

export const formatMicRewardFenToYuan = yuan;

export const formatMicRewardFenYuanLabel = (fen: number): string => `${yuan(fen)}元`;

/** 960 reads "0.3元". */
export function formatSignRewardYuan(score: number, proportion = SIGN_MIC_SCORE_TO_YUAN_PROPORTION): string {
  const perYuan = proportion > 0 ? proportion : SIGN_MIC_SCORE_TO_YUAN_PROPORTION;
  return formatMicRewardFenYuanLabel((100 * score) / perYuan);
}

export function resolveMicRewardDayKind(days: readonly MicRewardDaily[], index: number): MicRewardDayKind {
  const day = days[index];
  if (!day) return 'future';
  if (day.isToday) return 'today';
  const today = days.findIndex(({ isToday }) => isToday);
  // In a list without today, only what happened on a day tells that it is over.
  const isPast = today < 0 ? day.claimedReward > 0 || day.liveMins > 0 : index < today;
  if (!isPast) return 'future';
  return day.claimedReward > 0 ? 'past_claimed' : 'past_missed';
}
