/*
 * Holds the last answer about sign-in and mic rewards, turned into typed fields, and tells its
 * listeners whenever that is replaced. Answers enter only through updateFromServer, which swaps
 * everything at once; nothing is merged with the earlier data. Apart from the raw data, the
 * getters give empty lists or false while there is none, so views can read them before the first
 * load.
 */
import { BaseModel } from '#framework/core/BaseModel';
import { type Fields, firstOf, isRecord, listOf, numberOf, textOf } from '#framework/core/helpers/record';
import type { MicRewardDaily, SignMicData, SignMicDay } from './SignMicTypes';

export const SignMicEvents = { Updated: 'signMic:updated' } as const;

type Events = { [SignMicEvents.Updated]: [data: SignMicData | null] };

/** The owner's sign-in and mic activity. */
export class SignMicModel extends BaseModel<Events> {
  private _data: SignMicData | null = null;

  /** Null before the first load, after a failed one, and for a member without the activity. */
  get data(): SignMicData | null {
    return this._data;
  }

  get days(): readonly SignMicDay[] {
    return this._data?.days ?? [];
  }

  get isSignFlag(): boolean {
    return this._data?.isSignFlag ?? false;
  }

  get hasSignMicActivity(): boolean {
    return this._data !== null;
  }

  /**
   * Without data this compares undefined with 0 and gives false, so an activity that isn't loaded
   * doesn't count as completed.
   */
  get isSevenDaySignCompleted(): boolean {
    return this._data?.days.length === 0;
  }

  get micRewardDailyList(): readonly MicRewardDaily[] {
    return this._data?.micRewardDailyList ?? [];
  }

  updateFromServer(answer: unknown): void {
    const activity = firstOf(answer, 'sign_mic');
    this._data = isRecord(activity) ? toSignMicData(activity) : null;
    // Sent even when the answer holds no activity, so that views drop what they showed before.
    this.notify(SignMicEvents.Updated, this._data);
  }
}

function toSignMicData(activity: Fields): SignMicData {
  // A day number that is missing or 0 falls back to the place in the list, so the third entry
  // becomes day 3. Flags must be the boolean true, whereas a status may also come as the string
  // '1'.
  return {
    limitStatus: numberOf(activity, 'limit_status'),
    isSignFlag: activity.is_sign_flag === true,
    days: listOf(activity, 'sign_day_data_list').map((day, index) => ({
      day: numberOf(day, 'day') || index + 1,
      rewardScore: numberOf(day, 'reward_score'),
      signed: numberOf(day, 'status') === 1,
    })),
    walletScore: numberOf(activity, 'wallet_score'),
    registerNatureDay: numberOf(activity, 'register_nature_day'),
    totalRewardScore: numberOf(activity, 'total_reward_score'),
    micDailyTotalReward: numberOf(activity, 'total_reward'),
    micRewardDailyList: listOf(activity, 'mic_reward_daily_list').map((day) => ({
      date: typeof firstOf(day, 'date') === 'string' ? textOf(day, 'date') : '',
      liveMins: numberOf(day, 'live_mins'),
      claimedReward: numberOf(day, 'claimed_reward'),
      isToday: firstOf(day, 'is_today') === true,
    })),
    fishingTicketNeedMins: numberOf(activity, 'fishing_ticket_need_mins'),
    fishingTicketLiveMins: numberOf(activity, 'fishing_ticket_live_mins'),
  };
}
