import { type Request, routesOn, type World } from '#apps/host/server/routes';
import type { Fields } from '#framework/core/helpers/record';
import { dayOf } from './GardenState';

const SIGN_DAYS = 7;
const SCORE_PER_YUAN = 3200;
/** Cents for a full day on the mic. */
const MIC_REWARD = 150;

/** The days on which a member signed in. */
const newCalendar = (): number[] => [];
const calendarOf = ({ world, person }: Request) => world.stateOf(newCalendar, String(person.member_id));

function activity(days: number[], world: World): Fields {
  const today = dayOf(world.now());
  const isOver = days.length === SIGN_DAYS && !days.includes(today);
  const rewards = Array.from({ length: SIGN_DAYS }, (_, i) => (SCORE_PER_YUAN / 10) * (i + 1));
  return {
    sign_mic: {
      limit_status: 0,
      is_sign_flag: days.includes(today),
      sign_day_data_list: isOver
        ? []
        : rewards.map((reward_score, i) => ({ day: i + 1, reward_score, status: i < days.length ? 1 : 0 })),
      wallet_score: rewards.slice(0, days.length).reduce((sum, score) => sum + score, 0),
      register_nature_day: days.length,
      total_reward_score: 7 * SCORE_PER_YUAN,
      total_reward: MIC_REWARD,
      // The last two days, today and the rest of the week.
      mic_reward_daily_list: Array.from({ length: SIGN_DAYS }, (_, i) => ({
        date: new Date(world.now() + (i - 2) * 86_400_000).toISOString().slice(5, 10).replace('-', '.'),
        live_mins: [30, 0, 8][i] ?? 0,
        claimed_reward: [MIC_REWARD][i] ?? 0,
        is_today: i === 2,
      })),
      fishing_ticket_need_mins: 20,
      fishing_ticket_live_mins: 8,
    },
  };
}

export const routes = routesOn(calendarOf, {
  'GET /member-asset/v1/sign_mic_activity/info': (days, { world }) => activity(days, world),
  'POST /member-asset/v1/sign_mic_activity/sign': (days, { world }) => {
    const today = dayOf(world.now());
    if (!days.includes(today) && days.length < SIGN_DAYS) days.push(today);
    return activity(days, world);
  },
});
