/*
 * Governs the time around a game: who sits in the two players' seats, who is ready, and when the
 * countdown starts. When both players are ready, setReady creates the game and hands it to the
 * rounds; until then changes lead back to the open lobby. Seat changes arrive through
 * onSeatChange, which clears the readiness and ends a running game. Refusals come before the first
 * change, so a refused request leaves the match as it was.
 */
import { type Person, people } from '#apps/host/server/people';
import { HINT_PUSH } from '#apps/host/server/room/hintPush';
import { enterPhase } from '#apps/host/server/room/phases';
import { findMember, type Member, type Seat, tell } from '#apps/host/server/room/Room';
import { moveTo } from '#apps/host/server/room/seats';
import { fail } from '#apps/host/server/routes';
import type { Fields } from '#framework/core/helpers/record';
import { MATCH_SECONDS } from '#games/fishing/core/mock/matchRules';
import { type Game, isPlaying, type Match, playerIn, ROLES, type Role, roleIn, seatFor } from './Match';
import { announce, standing } from './reports';
import { beginGame, endGame } from './rounds';
import { openLobby } from './waiting';

const INVITE_MS = 15_000;

export function setReady(match: Match, person: Person, isReady: boolean): Fields {
  const role = roleIn(match, person) ?? fail(6101, '请先坐上收线位或抛竿位');
  if (isPlaying(match)) fail(6107, '对局已经开始');
  match.ready[role] = isReady;
  // Each entry is the person only if the seat is both ready and taken, and otherwise false or
  // undefined.
  const [reeler, caster] = ROLES.map((each) => match.ready[each] && playerIn(match, each)?.person);
  // Taking "ready" back during the countdown also ends up here and returns the match to the lobby.
  // A repeated "ready" during the countdown changes nothing, so it does not start a second game.
  if (!reeler || !caster) openLobby(match);
  else if (match.phase !== 'countdown') countDown(match, { reeler, caster });
  return standing(match);
}

function countDown(match: Match, players: Game['players']): void {
  const game: Game = {
    id: `${match.room.plan.id}-${++match.gamesSoFar}`,
    endsAt: 0,
    players,
    tallies: { reeler: { perfect: 0, good: 0, damage: 0 }, caster: { perfect: 0, good: 0, damage: 0 } },
    catches: [],
    round: { number: 0 },
  };
  // The game is stored before the phase changes and is announced afterwards, so the push already
  // shows the countdown with its game. The callback keeps this very game, whatever match.game
  // holds later.
  match.game = game;
  enterPhase(match, 'countdown', MATCH_SECONDS.countdown, () => beginGame(match, game));
  announce(match);
}

/** A player who leaves the seat breaks the game off, and the others learn who it was. The guests' seats change nothing. */
export function onSeatChange(match: Match, member: Member, from?: Seat): void {
  // Looks at the seat left and the seat taken, so a move from reeler to caster clears both. A
  // member who now has no seat matches only through "from".
  const changed = ROLES.filter((role) => [from, member.seat].includes(seatFor(match, role)));
  if (changed.length === 0) return;
  for (const role of changed) match.ready[role] = false;
  // A countdown does not count as playing, so leaving during it just reopens the lobby.
  if (isPlaying(match) && match.game) {
    endGame(match, match.game, 'peer_abort');
    const { members } = match.room;
    const text = `${member.person.nickname}离开，本局提前结束`;
    tell(
      match.room,
      HINT_PUSH,
      { text },
      members.filter((other) => other !== member),
    );
  }
  // A lobby's push right behind the result could overtake it.
  else if (match.phase === 'ended') announce(match, {}, 'seats');
  else openLobby(match);
}

/** Gives a member a player's seat, for which a companion makes room; without a role, the member watches. */
export function takeRole(match: Match, member: Member, role?: Role): void {
  const sitter = role && playerIn(match, role);
  // Nothing to do for someone who already sits there, or who wants to watch and has no seat.
  if (sitter === member || (!role && !member.seat)) return;
  if (sitter && !sitter.isCompanion) fail(4102, '这个麦位已经有人了');
  // The companion has to leave first, so that the seat is free for the member.
  if (sitter) moveTo(match.room, sitter);
  moveTo(match.room, member, role && seatFor(match, role));
}

/** Keeps the other seat for a friend who is not in the room, and never comes. */
export function invite(match: Match, person: Person): void {
  const { room } = match;
  const role = roleIn(match, person) ?? fail(6101, '请先坐上收线位或抛竿位');
  if (isPlaying(match)) fail(6107, '对局已经开始');
  const partner = playerIn(match, role === 'reeler' ? 'caster' : 'reeler');
  if (partner && !partner.isCompanion) fail(4102, '这个麦位已经有人了');
  // Picks the first person who is not in the room. This comes before the companion is moved, so a
  // refusal does not cost it the seat.
  const friend = people.find((other) => !findMember(room, other)) ?? fail(6108, '大家都在房间里了');
  if (partner) moveTo(room, partner);
  match.invite = { person: friend, publicAt: room.world.now() + INVITE_MS };
  openLobby(match);
}
