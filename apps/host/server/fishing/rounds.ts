/*
 * Runs a game as a chain of timed phases: cast, wait for the bite, reel, show the result, then the
 * next round until the time is up. Each step changes the match, enters the next phase with a
 * callback for its timeout, and announces last, because a push takes its event name from the
 * phase. Requests of the players pass `turnOf` first and then join the same chain that the timers
 * drive. The round is replaced at its start and at the cast, and its fight object is shared by the
 * steps that follow the bite.
 */
import type { Person } from '#apps/host/server/people';
import { enterPhase } from '#apps/host/server/room/phases';
import { fail } from '#apps/host/server/routes';
import { type Fields, numberOf, textOf } from '#framework/core/helpers/record';
import { bonusBpToDamage, ratingBonusBp } from '#games/fishing/core/FishingHitLogic';
import { FISH_HP_MAX_DEFAULT } from '#games/fishing/core/FishingPhase';
import type { FishingGrade } from '#games/fishing/core/FishingTypes';
import {
  gradeAt,
  judgeCast,
  judgeHit,
  MATCH_SECONDS,
  rareLevelOf,
} from '#games/fishing/core/mock/matchRules';
import { type Fish, fishes } from './catalogue';
import { type Fight, type Game, type Match, type Phase, type Role, roleIn, runningGame } from './Match';
import { announce, fightFields, resultOf, rodFields, standing } from './reports';
import { openLobby } from './waiting';

/** Long enough for what the clients show meanwhile: a catch hangs from the line for 6 s after the last hit. */
const SECONDS = { ...MATCH_SECONDS, bite: 3, rareBite: 5, landing: 2.2, result: 4, settlement: 5 };

/** Every second game that is played to its end promises a rare fish for the next. */
const PROMISE_EVERY = 2;

export function beginGame(match: Match, game: Game): void {
  game.endsAt = match.room.world.now() + 1000 * SECONDS.match;
  nextRound(match, game);
}

/** Enters a phase of play, which the game's end cuts short. */
function play(match: Match, game: Game, phase: Phase, seconds: number, next: () => void): void {
  // With 2 s left, a bite of 3 s lasts those 2 s and leads to `endGame` instead of `next`. A phase
  // that would last exactly as long as the game ends it too. `Math.max` keeps a game that is
  // overdue from giving a negative time.
  const left = (game.endsAt - match.room.world.now()) / 1000;
  if (seconds < left) enterPhase(match, phase, seconds, next);
  else enterPhase(match, phase, Math.max(0, left), () => endGame(match, game));
}

function nextRound(match: Match, game: Game): void {
  if (match.room.world.now() >= game.endsAt) {
    endGame(match, game);
    return;
  }
  game.round = { number: game.round.number + 1 };
  // A caster who lets the time run out has the line thrown from halfway along the bar, and that
  // stop is graded and tallied like their own.
  play(match, game, 'cast', SECONDS.cast, () => throwLine(match, game, 5000));
  announce(match);
}

/** The game of a player whose turn it is; anyone else's request ends here. */
function turnOf(match: Match, person: Person, role: Role, body: Fields): Game {
  const game = runningGame(match);
  if (textOf(body, 'game_id') !== game.id) fail(6103, '这一局已经结束了');
  if (roleIn(match, person) !== role) fail(6101, role === 'caster' ? '当前不是抛竿者' : '当前不是拉杆者');
  if (match.phase !== (role === 'caster' ? 'cast' : 'reel')) fail(6104, '现在不能这样做');
  return game;
}

function barPosOf(body: Fields): number {
  // The fallback of -1 lies outside the range, so a missing position is refused and not taken for
  // 0. Both ends, 0 and 10,000, are valid.
  const barPosBp = numberOf(body, 'bar_pos_bp', -1);
  return barPosBp >= 0 && barPosBp <= 10_000 ? barPosBp : fail(6105, '落点无效');
}

/** A stop of the bar as the rules take it, counted for its player. */
function stopOf(match: Match, game: Game, role: Role, barPosBp: number) {
  const grade = gradeAt(barPosBp / 10_000);
  if (grade === 'perfect' || grade === 'good') game.tallies[role][grade]++;
  return { grade, barPosBp, actorId: game.players[role].member_id, rodBonusBp: match.rod.bonusBp };
}

export function swing(match: Match, person: Person, body: Fields): void {
  turnOf(match, person, 'caster', body).round.isSwinging = true;
  announce(match, { gesture: 'start' });
}

export function cast(match: Match, person: Person, body: Fields): Fields {
  return throwLine(match, turnOf(match, person, 'caster', body), barPosOf(body));
}

function throwLine(match: Match, game: Game, barPosBp: number): Fields {
  const stop = stopOf(match, game, 'caster', barPosBp);
  const payload = judgeCast({ ...stop, hpMax: FISH_HP_MAX_DEFAULT });
  // A fresh round keeps the number and drops `isSwinging`, so the swing ends with the throw.
  game.round = { number: game.round.number, castGrade: stop.grade };
  play(match, game, 'wait_hook', match.nextRare ? SECONDS.rareBite : SECONDS.bite, () => bite(match, game));
  announce(match, payload);
  return { ...payload, ...standing(match) };
}

function nextFish(match: Match): Fish {
  const { random } = match.room.world;
  const due = rareLevelOf(++match.fishSoFar);
  // A fixed rare level outranks the promise, and the promise outranks the level that is due by
  // count. The count goes up in every case. Each level that can come out of this needs at least
  // one fish in the catalogue, or the pick below is undefined.
  const isRare = match.nextRare && !match.fixedLevel;
  const kinds = fishes.filter(({ level }) => (isRare ? level : level === (match.fixedLevel ?? due)));
  return kinds[Math.floor(random() * kinds.length)]!;
}

function bite(match: Match, game: Game): void {
  const fish = nextFish(match);
  const fight = { fish, hp: fish.hp, hits: 0, hookedAt: match.room.world.now() };
  game.round.fight = fight;
  // The promise is used up after `nextFish` has read it and before the push, which then shows it
  // as gone.
  match.nextRare = false;
  play(match, game, 'reel', SECONDS.reel, () => showResult(match, game, fight));
  announce(match, { ...rodFields(match), ...fightFields(fight), hit_seq: 0 });
}

function fightOf({ round: { fight } }: Game): Fight {
  // After the last hit the phase is still 'reel' while the fish lands, so `turnOf` lets another
  // hit through. The empty `hp` stops it here.
  return fight?.hp && !fight.result ? fight : fail(6106, '现在没有鱼在钩上');
}

export function press(match: Match, person: Person, body: Fields): void {
  const game = turnOf(match, person, 'reeler', body);
  const fight = fightOf(game);
  game.round.isPressing = true;
  announce(match, { ...fightFields(fight), gesture: 'press' });
}

/** The last hit is told like any other, and the catch only later: else no fish would hang on the clients' lines. */
export function reel(match: Match, person: Person, body: Fields): Fields {
  const game = turnOf(match, person, 'reeler', body);
  const fight = fightOf(game);
  const { castGrade = 'normal' } = game.round;
  // Comes after `fightOf`, so a stop without a fish on the hook isn't tallied; a bad position is
  // refused before the tally as well.
  const stop = stopOf(match, game, 'reeler', barPosOf(body));
  const hit = judgeHit({ ...stop, castGrade, hp: fight.hp, hpMax: fight.fish.hp, hitSeq: ++fight.hits });
  fight.hp = hit.hp_left;
  game.round.isPressing = false;
  shareDamage(game, hit.damage, castGrade, fight.fish);
  // Uses `enterPhase` and not `play`, so the end of the game doesn't cut the landing short.
  // `nextRound` checks the clock later.
  if (hit.finished) enterPhase(match, 'reel', SECONDS.landing, () => showResult(match, game, fight));
  const payload = { ...fightFields(fight), ...hit };
  announce(match, payload);
  return { ...payload, ...standing(match) };
}

/** What the cast's bonus adds to a hit is the caster's. */
function shareDamage({ tallies }: Game, damage: number, castGrade: FishingGrade, fish: Fish): void {
  // If the bonus is worth 30, a hit of 120 gives the caster 30 and the reeler 90, while a hit of
  // 20 goes wholly to the caster. A negative bonus counts as 0, so neither share drops below zero.
  const casters = Math.min(damage, bonusBpToDamage(Math.max(0, ratingBonusBp(castGrade)), fish.hp));
  tallies.caster.damage += casters;
  tallies.reeler.damage += damage - casters;
}

export function letEscape(match: Match): void {
  const game = runningGame(match);
  showResult(match, game, fightOf(game));
}

function endFight(match: Match, game: Game, fight: Fight): void {
  fight.result = fight.hp === 0 ? 'catch' : 'escape';
  // At least 1: a fight of 400 ms would round to 0, and one of 7,600 ms gives 8.
  fight.seconds = Math.max(1, Math.round((match.room.world.now() - fight.hookedAt) / 1000));
  game.round.isPressing = false;
  // This must run once per fight, or the fish would be counted twice. `endGame` checks `result`
  // for that reason.
  if (fight.result === 'catch') game.catches.push({ fish: fight.fish, roundNo: game.round.number });
}

function showResult(match: Match, game: Game, fight: Fight): void {
  endFight(match, game, fight);
  enterPhase(match, 'fish_result', SECONDS.result, () => nextRound(match, game));
  announce(match, { ...fightFields(fight), result: fight.result, reel_duration_sec: fight.seconds });
}

export function endGame(match: Match, game: Game, reason: 'time_up' | 'peer_abort' = 'time_up'): void {
  const { fight } = game.round;
  // A game may break off while a fish that is theirs still rises from the water.
  if (fight && !fight.result) endFight(match, game, fight);
  // A promise that still stands survives a game played to its end, and otherwise an even
  // `gamesSoFar` makes a new one: 4 does, 3 doesn't. A game that a player breaks off clears it.
  match.nextRare = reason === 'time_up' && (match.nextRare || match.gamesSoFar % PROMISE_EVERY === 0);
  match.ready = { reeler: false, caster: false };
  enterPhase(match, 'ended', SECONDS.settlement, () => openLobby(match));
  announce(match, resultOf(match, game, reason));
}
