import { tellNotice } from '#apps/host/server/noticePush';
import type { Person } from '#apps/host/server/people';
import { HINT_PUSH } from '#apps/host/server/room/hintPush';
import type { World } from '#apps/host/server/routes';
import { yuan } from '#framework/core/helpers/format';
import type { Fields } from '#framework/core/helpers/record';
import { dayOf, gardenAt } from './GardenState';

const SIGN_CENTS = [30, 40, 50, 60, 70, 80, 100];
const SIGN_DAYS = SIGN_CENTS.length;
const FIRST_NIGHT_MS = 8000;
const SCORE_PER_YUAN = 3200;
const FULL_MIC_MINUTES = 30;
const TICKET_MINUTES = 40;

/** Cents for a day's minutes on the mic: five for each, and fifty more for each quarter of an hour. */
function micReward(minutes: number): number {
  const paid = Math.min(minutes, FULL_MIC_MINUTES);
  return 5 * paid + 50 * Math.floor(paid / 15);
}

/** The days on which a member signed in. Today is done already, or a guide would stand before the garden. */
const newCalendar = (_id: string, world: World) => ({ days: [dayOf(world.now())], isFirstNightDue: true });
const calendarOf = (world: World, person: Person) => world.stateOf(newCalendar, String(person.member_id));

export function forgetSignIns(world: World, person: Person): void {
  Object.assign(calendarOf(world, person), { days: [], isFirstNightDue: false });
}

/** Lets a member sign the next day without waiting for it. */
export function skipToNextSignIn(world: World, person: Person): void {
  const calendar = calendarOf(world, person);
  calendar.days = calendar.days.map((day) => day - 1);
}

/** With the head start, the next day begins soon after a member's first look, when no guide comes any more. */
export function awaitFirstNight(world: World, person: Person): void {
  const calendar = calendarOf(world, person);
  if (!world.headStart || !calendar.isFirstNightDue) return;
  calendar.isFirstNightDue = false;
  const { days } = calendar;
  world.after(FIRST_NIGHT_MS, () => {
    // The side panel has been quicker.
    if (calendar.days !== days) return;
    skipToNextSignIn(world, person);
    tellNotice(world, person, 'garden', 'Garden shown');
  });
}

export function sign(world: World, person: Person): Fields {
  const { days } = calendarOf(world, person);
  const today = dayOf(world.now());
  if (!days.includes(today) && days.length < SIGN_DAYS) {
    pay(world, person, '签到', SIGN_CENTS[days.length]!);
    days.push(today);
  }
  return activity(world, person);
}

export function spendOnMic(world: World, person: Person, minutes: number): void {
  const { today } = gardenAt(world, person);
  const before = micReward(today.micMinutes);
  today.micMinutes += minutes;
  pay(world, person, '连麦', micReward(today.micMinutes) - before);
}

/** This money doesn't pass through the garden's balance, so the host tells of it. */
function pay(world: World, person: Person, what: string, cents: number): void {
  const text = `${what}红包${yuan(cents)}元已存入 App 钱包`;
  if (cents > 0) world.push(person, { msgType: HINT_PUSH, text }, 'garden');
}

export function activity(world: World, person: Person): Fields {
  const { days } = calendarOf(world, person);
  const { micMinutes } = gardenAt(world, person).today;
  const today = dayOf(world.now());
  const isOver = days.length === SIGN_DAYS && !days.includes(today);
  const rewards = SIGN_CENTS.map((cents) => (cents * SCORE_PER_YUAN) / 100);
  return {
    sign_mic: {
      limit_status: 0,
      is_sign_flag: days.includes(today),
      sign_day_data_list: isOver
        ? []
        : rewards.map((reward_score, i) => ({ day: i + 1, reward_score, status: i < days.length ? 1 : 0 })),
      wallet_score: rewards.slice(0, days.length).reduce((sum, score) => sum + score, 0),
      register_nature_day: days.length,
      total_reward_score: (SIGN_DAYS * micReward(FULL_MIC_MINUTES) * SCORE_PER_YUAN) / 100,
      total_reward: micReward(FULL_MIC_MINUTES),
      // The last two days, today and the rest of the week.
      mic_reward_daily_list: [FULL_MIC_MINUTES, 0, micMinutes, 0, 0, 0, 0].map((minutes, i) => ({
        date: new Date((today + i - 2) * 86_400_000).toISOString().slice(5, 10).replace('-', '.'),
        live_mins: minutes,
        claimed_reward: micReward(minutes),
        is_today: i === 2,
      })),
      fishing_ticket_need_mins: TICKET_MINUTES,
      fishing_ticket_live_mins: Math.min(micMinutes, TICKET_MINUTES),
    },
  };
}
