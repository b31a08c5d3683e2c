/*
 * Checks how raw server answers become sign-in days and how mic days are sorted into kinds. The
 * cases go through updateFromServer, so the parsing is tested together with the getters.
 */
import { expect, test } from 'vitest';
import { SignMicModel } from './SignMicModel';
import { formatSignRewardYuan, resolveMicRewardDayKind } from './SignMicTypes';

function modelOf(sign_mic: unknown): SignMicModel {
  const model = new SignMicModel();
  model.updateFromServer({ sign_mic });
  return model;
}

// The string '1' counts as a number but 'true' not as true, and 960 / 3200 gives 0.3元. An activity
// without a day list counts as completed; no activity at all doesn't.
test('odd fields are read as absent, and a day without a number gets its place', () => {
  const model = modelOf({
    is_sign_flag: 'true',
    sign_day_data_list: [null, { status: '1', reward_score: 960 }],
    mic_reward_daily_list: 7,
  });
  expect(model).toMatchObject({ isSignFlag: false, isSevenDaySignCompleted: false, micRewardDailyList: [] });
  expect(
    model.days.map(({ day, signed, rewardScore }) => [day, signed, formatSignRewardYuan(rewardScore)]),
  ).toEqual([
    [1, false, '0元'],
    [2, true, '0.3元'],
  ]);
  expect(modelOf({}).isSevenDaySignCompleted).toBe(true);
  expect(modelOf(undefined)).toMatchObject({ hasSignMicActivity: false, isSevenDaySignCompleted: false });
});

// In the second list no day is today, so 12 minutes on the mic are enough to make a day past, and
// the empty one stays in the future.
test.each([
  [
    [{ claimed_reward: 50 }, {}, { is_today: true }, { live_mins: 3 }],
    ['past_claimed', 'past_missed', 'today', 'future'],
  ],
  [
    [{ claimed_reward: 50 }, { live_mins: 12 }, {}],
    ['past_claimed', 'past_missed', 'future', 'future'],
  ],
])('the mic days %j are %j', (mic_reward_daily_list, kinds) => {
  const days = modelOf({ mic_reward_daily_list }).micRewardDailyList;
  expect(kinds.map((_, index) => resolveMicRewardDayKind(days, index))).toEqual(kinds);
});
