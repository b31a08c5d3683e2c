/*
 * Lets the owner of a room fill the two players' seats with partners, who come three seconds after
 * the call. Both kinds of call pass the same check of owner and seat, set a deadline in whole
 * seconds and plan the arrival on the world's timer. The state functions then compare those
 * deadlines with the clock, so nothing has to count down. The deadlines are kept in the world
 * under the room's id.
 */
import type { Person } from '#apps/host/server/people';
import { Role } from '#apps/host/server/room/families';
import { roleOf, tell } from '#apps/host/server/room/Room';
import { fail } from '#apps/host/server/routes';
import { type Fields, toNumber } from '#framework/core/helpers/record';
import { type Match, PLAYER_SEATS } from './Match';
import { sendPartner } from './partners';

/** The two ways in which a room's owner calls for players: a search for each seat, and a summons for the last. */

const SECONDS = { untilSomebodyComes: 3, inviting: 15, cooldown: 30, search: 60 };
const SCORE = { search: 5, summons: 10 };

/**
 * A function, so that each new state has its own searchEndsAt array, which a search changes in
 * place.
 */
const newCalls = () => ({ summonsSoFar: 0, cooldownEndsAt: 0, searchEndsAt: [0, 0] });

const callsIn = ({ room }: Match) => room.world.stateOf(newCalls, String(room.plan.id));
const isOwner = ({ room }: Match, person: Person) => roleOf(room, person) === Role.Owner;
const secondsNow = ({ room }: Match) => Math.floor(room.world.now() / 1000);

/** 0 for seat 2, which is the man's, and 1 for the woman's seat 3. */
function placeFor(match: Match, caller: Person, seatNumber: unknown): number {
  if (!isOwner(match, caller)) fail(7301, '只有房主可以这样做');
  const place = PLAYER_SEATS.indexOf(toNumber(seatNumber));
  return place < 0 ? fail(4101, '没有这个麦位') : place;
}

export function searchState(match: Match, person: Person): Fields {
  const [male, female] = callsIn(match).searchEndsAt.map((end) => Math.max(0, end - secondsNow(match)));
  return {
    room_id: match.room.plan.id,
    allowed: isOwner(match, person),
    score: SCORE.search,
    male_seconds: male,
    female_seconds: female,
  };
}

export function search(match: Match, caller: Person, seatNumber: unknown): Fields {
  const place = placeFor(match, caller, seatNumber);
  const { searchEndsAt } = callsIn(match);
  // Each seat has its own deadline, so a search for seat 2 does not hold up one for seat 3.
  if (secondsNow(match) < searchEndsAt[place]!) fail(7302, '正在寻找嘉宾');
  searchEndsAt[place] = secondsNow(match) + SECONDS.search;
  // The place is also the sex to look for: 0 for seat 2, 1 for seat 3. A summons asks for no
  // particular sex.
  match.room.world.after(1000 * SECONDS.untilSomebodyComes, () =>
    sendPartner(match, PLAYER_SEATS[place]!, ({ sex }) => sex === place),
  );
  return searchState(match, caller);
}

export function summonsState(match: Match): Fields {
  const { summonsSoFar, cooldownEndsAt } = callsIn(match);
  return {
    room_id: match.room.plan.id,
    state: secondsNow(match) < cooldownEndsAt ? 'cooldown' : 'idle',
    summon_id: String(summonsSoFar),
    task_score_bonus: SCORE.summons,
    cooldown_end_at: cooldownEndsAt,
    server_time: secondsNow(match),
  };
}

export function summon(match: Match, caller: Person, seatNumber: unknown): Fields {
  const place = placeFor(match, caller, seatNumber);
  const calls = callsIn(match);
  if (secondsNow(match) < calls.cooldownEndsAt) fail(7303, '召集冷却中');
  calls.summonsSoFar++;
  // Counted from the call, 3 + 30 = 33 seconds, so about 30 are left when the partner comes.
  calls.cooldownEndsAt = secondsNow(match) + SECONDS.untilSomebodyComes + SECONDS.cooldown;
  match.room.world.after(1000 * SECONDS.untilSomebodyComes, () => {
    sendPartner(match, PLAYER_SEATS[place]!);
    tell(match.room, 'GAME_SUMMON_STATE', summonsState(match));
  });
  // The cooldown has begun by now, so the spread says 'cooldown' and the fields after it must
  // overwrite that for the caller.
  return { ...summonsState(match), state: 'inviting', seconds: SECONDS.inviting };
}
