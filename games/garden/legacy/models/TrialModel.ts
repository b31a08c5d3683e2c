/*
 * Works out an idle reward from an hourly rate, the hours gathered and the size of the team. The
 * hours don't advance by themselves: `updateAccumulatedTime` has to be called to derive them from
 * `lastClaimTime`. A claim pays for the hours stored at that moment and restarts the count.
 */
import { BaseModel } from '#framework/core/BaseModel';
import { clamp } from '#framework/core/helpers/numbers';
import { type Fields, isRecord, numberOf, toNumber } from '#framework/core/helpers/record';
import { nowInSeconds } from './readers';

/** Amounts by resource. */
export type Reward = Record<string, number>;

/** By the team's size, from 1. */
const TEAM_BONUS = [1, 1.2, 1.5, 1.75, 2];

/** An idle reward that grows by the hour. */
export class TrialModel extends BaseModel<{
  'trial:updated': [];
  'trial:claimed': [{ reward: Reward | null }];
  'trial:accumulated': [{ hours: number }];
  'trial:teamChanged': [{ teamSize: number }];
}> {
  readonly maxAccumulateHours = 12;
  private _data = read({});

  get data(): Readonly<ReturnType<typeof read>> {
    return this._data;
  }

  get isFull(): boolean {
    return this._data.accumulatedHours >= this.maxAccumulateHours;
  }

  updateFromServer(payload: Fields): void {
    this._data = read(payload);
    this.notify('trial:updated');
  }

  calcCurrentReward(): Reward | null {
    const { hourlyReward, accumulatedHours, teamSize } = this._data;
    const hours = Math.min(accumulatedHours, this.maxAccumulateHours);
    // Sizes start at 1 and the table at 0, so a team of 3 gets 1.5. A size outside the table gets
    // 1.
    const bonus = TEAM_BONUS[teamSize - 1] ?? 1;
    // Each amount is rounded down by itself: 7 an hour for 12 hours at 1.5 gives 126. Without an
    // hourly reward the result is null.
    return hourlyReward && amounts(hourlyReward, (amount) => Math.floor(amount * hours * bonus));
  }

  claim(): Reward | null {
    // Has to be computed before the hours are set to 0, or the claim would pay nothing.
    const reward = this.calcCurrentReward();
    this._data = { ...this._data, accumulatedHours: 0, lastClaimTime: nowInSeconds() };
    this.notify('trial:claimed', { reward });
    return reward;
  }

  updateAccumulatedTime(): void {
    // Fractions of an hour count: 5400 seconds give 1.5. The cap holds here and again when the
    // reward is computed, since a payload may carry more hours.
    const hours = Math.min((nowInSeconds() - this._data.lastClaimTime) / 3600, this.maxAccumulateHours);
    this._data = { ...this._data, accumulatedHours: hours };
    this.notify('trial:accumulated', { hours });
  }

  updateTeamSize(size: number): void {
    // Keeps the size within the bonus table, so 9 becomes 5 and 0 becomes 1.
    const teamSize = clamp(size, 1, TEAM_BONUS.length);
    this._data = { ...this._data, teamSize };
    this.notify('trial:teamChanged', { teamSize });
  }
}

function read(payload: Fields) {
  return {
    lastClaimTime: numberOf(payload, 'lastClaimTime'),
    accumulatedHours: numberOf(payload, 'accumulatedHours'),
    hourlyReward: isRecord(payload.hourlyReward) ? amounts(payload.hourlyReward, toNumber) : null,
    teamSize: numberOf(payload, 'teamSize', 1),
  };
}

/**
 * Builds a new record with the same names, each value passed through `amountOf`.
 */
function amounts<T>(record: Record<string, T>, amountOf: (value: T) => number): Reward {
  return Object.fromEntries(Object.entries(record).map(([name, value]) => [name, amountOf(value)]));
}
