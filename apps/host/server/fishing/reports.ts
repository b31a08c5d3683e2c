/*
 * Turns the state of a fishing match into the records that clients receive. A common header holds
 * the standing, the seats and the theme; `announce` adds the round's clock and an event and pushes
 * it, while `roomState` adds the details of the running round instead. The remaining exports build
 * payloads and answers for the code that runs the rounds. Of all these functions just `announce`
 * changes the match, by raising its version.
 */
import { type Person, people } from '#apps/host/server/people';
import { tell } from '#apps/host/server/room/Room';
import type { Fields } from '#framework/core/helpers/record';
import { ratingBonusBp } from '#games/fishing/core/FishingHitLogic';
import { wireGrade } from '#games/fishing/core/mock/matchRules';
import { type Fish, gauge } from './catalogue';
import { type Fight, type Game, isPlaying, type Match, playerIn, type Role } from './Match';

/** A match in the forms that the clients read. */

const DOUBLING_MS = 60_000;
/** By `intimacy`. */
const RELATIONS = ['none', 'cp', 'friend', 'playmate', 'playmate'];

/**
 * Adds up the catches anew on each call. Fish worth 10 and 25 coins give 35; no game or no catch
 * gives 0.
 */
const sum = (game: Game | undefined, reward: 'coin' | 'silver') =>
  game?.catches.reduce((total, { fish }) => total + fish[reward], 0) ?? 0;

const rarityOf = ({ level }: Fish) => ({ rarity: level ? 'rare' : 'normal', rare_level: level });

/** What every answer carries besides its own news. */
export function standing(match: Match): Fields {
  return {
    phase: match.phase,
    ver: match.ver,
    game_id: match.game?.id,
    phase_deadline_ms: match.phaseEndsAt,
    next_rare: match.nextRare,
    reeler_ready: match.ready.reeler,
    caster_ready: match.ready.caster,
  };
}

/** What room states and pushes share. Every push has all of it, so that a lost one leaves nothing behind. */
function header(match: Match): Fields {
  const { room, invite } = match;
  // An empty seat has id 0. The ids follow the seats as they are now, while the profiles below
  // show the game's players once it has ended, so the two can differ in a result.
  const idOn = (role: Role) => playerIn(match, role)?.person.member_id ?? 0;
  // A result shows who has played, also if they have left since.
  const played = match.phase === 'ended' ? match.game?.players : undefined;
  return {
    ...standing(match),
    room_id: room.plan.id,
    host_id: [...room.plan.roles.keys()][0]?.member_id,
    reeler_id: idOn('reeler'),
    caster_id: idOn('caster'),
    reeler: profile(match, played?.reeler ?? playerIn(match, 'reeler')?.person),
    caster: profile(match, played?.caster ?? playerIn(match, 'caster')?.person),
    triggered_ms: room.world.now(),
    invite_wait: invite
      ? { target: { nickname: invite.person.nickname }, public_at_ms: invite.publicAt }
      : null,
    theme: match.theme,
    gauge,
  };
}

function profile({ rod }: Match, person?: Person): Fields {
  if (!person) return {};
  const { member_id, uid, nickname, avatar } = person;
  return { member_id, id: uid, nickname, avatar, ...rod.skin };
}

/**
 * Outside play this is 0, whatever `endsAt` the last game still holds.
 */
const endOf = (match: Match) => (isPlaying(match) ? match.game?.endsAt : 0);

/** An empty picture sets the client's own rod back. */
export function rodFields({ rod }: Match): Fields {
  // The empty defaults must come before the rod's own skin, or they would blank it.
  const skin = { rod_texture: '', rod_joystick: '', rod_spooler: '', ...rod.skin };
  return { rod_name: rod.name, rod_bonus_bp: rod.bonusBp, ...skin };
}

/** Pushes an event to the room. One that is no phase's name leaves the clients in theirs. */
export function announce(match: Match, payload: Fields = {}, event: string = match.phase): void {
  // The version rises before the header is built, so the push carries the new number. An answer
  // that calls `standing` afterwards, as in `cast` and `reel`, has the same one.
  match.ver++;
  const round = { round_no: match.game?.round.number, end_deadline_ms: endOf(match) };
  tell(match.room, 'QZ_FISHING', { data: { ...header(match), ...round, event, payload } });
}

export function roomState(match: Match): Fields {
  const { game } = match;
  // Reading the state leaves the version alone. The coins are the plain sum, without the doubling
  // that `resultOf` may apply.
  return {
    ...header(match),
    current_fish_coin: sum(game, 'coin'),
    game: { game_id: game?.id, end_deadline_ms: endOf(match) },
    audio: { bgm_volume: 0.6, sfx_volume: 1, tip_volume: 1 },
    round: { ...rodFields(match), ...(game && isPlaying(match) && roundState(game)) },
  };
}

function roundState({ round }: Game): Fields {
  const { castGrade, fight } = round;
  return {
    round_no: round.number,
    cast_animating: round.isSwinging,
    reel_pressing: round.isPressing,
    cast: castGrade && { grade: wireGrade(castGrade), bonus_bp: ratingBonusBp(castGrade) },
    ...(fight && {
      hit_seq: fight.hits,
      last_result: fight.result,
      reel_duration_sec: fight.seconds,
      hp: { max: fight.fish.hp, left: fight.hp },
      fish: { ...fight.fish, ...rarityOf(fight.fish), category: fight.fish.id },
    }),
  };
}

function fishFields(fish: Fish): Fields {
  const { id, name, icon, coin, silver } = fish;
  return {
    fish_id: id,
    fish_name: name,
    fish_icon: icon,
    fish_category: id,
    coin,
    silver,
    ...rarityOf(fish),
  };
}

/** In every push from the bite on: the first may be overtaken, and a client would keep the last fish's 0. */
export function fightFields({ fish, hp }: Fight): Fields {
  return { ...fishFields(fish), hp_max: fish.hp, hp_left: hp };
}

export function resultOf(match: Match, game: Game, reason: string): Fields {
  const relation = relationOf(Object.values(game.players));
  // A pair with a tie has its coins doubled here; silver stays as it is. Catches of 30 coins give
  // 60 to friends, but 30 to a pair without a tie, who may still be eligible for doubling.
  const coin = sum(game, 'coin') * (relation === 'none' ? 1 : 2);
  const silver = sum(game, 'silver');
  const { name, level, bonusBp } = match.rod;
  const rod = { rod_name: name, rod_level: level, rod_bonus_bp: bonusBp };
  // Each player is given the full amounts, not a half. A pair that caught no coins isn't eligible
  // for doubling.
  return {
    reason,
    fish_coin_reeler: coin,
    fish_coin_caster: coin,
    fish_silver_reeler: silver,
    fish_silver_caster: silver,
    contribution: { reeler: { ...shareOf(game, 'reeler'), ...rod }, caster: shareOf(game, 'caster') },
    fishes: game.catches.map(({ fish, roundNo }) => ({ ...fishFields(fish), round_no: roundNo })),
    relation_type: relation,
    relation_double_eligible: relation === 'none' && coin > 0,
    double_deadline_ms: match.room.world.now() + DOUBLING_MS,
  };
}

function shareOf({ tallies }: Game, role: Role): Fields {
  const { perfect, good, damage } = tallies[role];
  return {
    perfect_cnt: perfect,
    great_cnt: good,
    perfect_bonus_bp: perfect * ratingBonusBp('perfect'),
    great_bonus_bp: good * ratingBonusBp('good'),
    total_damage: damage,
  };
}

/** Only the first member's ties are known. */
function relationOf(pair: Person[]): string {
  // If the first member isn't playing, `other` is undefined and the pair counts as 'none'.
  // Otherwise the partner's `intimacy` is the index: 1 gives 'cp', 3 and 4 both give 'playmate',
  // and a number past the list falls back to 'none'.
  const other = pair.includes(people[0]!) ? pair.find((person) => person !== people[0]) : undefined;
  return RELATIONS[other?.intimacy ?? 0] ?? 'none';
}
