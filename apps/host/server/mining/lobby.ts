/*
 * Carries a match from empty seats to the countdown, and breaks it off when a player or the owner
 * goes. Two seated persons who are both ready open a session, and equal picks within it start the
 * countdown. Readying and picking make all their checks before they change the match, so a refused
 * request leaves it as it was. The phase, the ready marks and the session live in the match, which
 * the other modules read as well.
 */
import type { Person } from '#apps/host/server/people';
import { Role } from '#apps/host/server/room/families';
import { enterPhase } from '#apps/host/server/room/phases';
import { findMember, type Member, roleOf, roomsInUse, type Seat, tell } from '#apps/host/server/room/Room';
import { fail, type World } from '#apps/host/server/routes';
import { type Fields, numberOf, textOf } from '#framework/core/helpers/record';
import { Choice, isUnderWay, type Match, matchIn, Phase, sittersIn } from './Match';
import { abandon, countDown } from './play';
import { announce, selectionIdOf } from './reports';
import type { Players } from './Stage';
import { ticketsOf } from './tickets';
import { NO_TICKETS_PUSH } from './ticketsPush';
import { openLobby } from './waiting';

export function setReady(match: Match, person: Person, isReady: boolean): void {
  const [first, second] = sittersIn(match).map((sitter) => sitter?.person);
  if (person !== first && person !== second) fail(7101, '请先坐上挖矿位');
  if (isUnderWay(match)) fail(7102, '对局已经开始');
  // Comes before the ticket check, so a repeated mark neither fails nor pushes anything.
  if (isReady === match.ready.has(person)) return;
  if (isReady && ticketsOf(match.room.world, person) < 1) fail(7103, '入场券不足');
  if (isReady) match.ready.add(person);
  else match.ready.delete(person);
  if (first && second && match.ready.size === 2) beginPicking(match, [first, second]);
  else openLobby(match);
}

function beginPicking(match: Match, players: Players): void {
  // Each session begins with no choices and an id of its own, so a pick meant for an earlier one
  // fails the check in pick.
  match.session = { id: `${match.room.plan.id}-${++match.sessionsSoFar}`, players, choices: new Map() };
  enterPhase(match, Phase.Picking);
  announce(match);
}

/** Players may pick again and again until they agree. */
export function pick(match: Match, person: Person, body: Fields): void {
  const { session } = match;
  if (!session || match.phase !== Phase.Picking) fail(7104, '现在不能选择矿区');
  // A client may leave out the selection id, and the current one then counts. The session id has
  // to match in any case.
  const selectionId = textOf(body, 'expected_selection_id') || selectionIdOf(session);
  if (textOf(body, 'session_id') !== session.id || selectionId !== selectionIdOf(session))
    fail(7105, '这次选择已经过期，请重新选择');
  if (!session.players.includes(person)) fail(7101, '请先坐上挖矿位');
  const choice = numberOf(body, 'choice');
  if (choice !== Choice.HigherMine && choice !== Choice.DefaultMine) fail(7106, '选择无效');
  if (session.choices.get(person) === choice) return;
  session.choices.set(person, choice);
  // The map keeps the last pick of each player: if one says 1, the other 2, and the first then
  // changes to 2, they agree on 2.
  if (session.players.every((player) => session.choices.get(player) === choice)) {
    countDown(match, session, choice);
    return;
  }
  enterPhase(match, Phase.Picking);
  announce(match);
}

/** The game itself only says that a seated player lacks a ticket. During a match they need no other. */
export function reportNoTickets(world: World, person: Person): void {
  for (const room of roomsInUse(world).values()) {
    const member = room.plan.game === 'mining' ? findMember(room, person) : undefined;
    if (member?.seat?.use === 'play' && !isUnderWay(matchIn(room))) tell(room, NO_TICKETS_PUSH, {}, [member]);
  }
}

/** The guests' seats change nothing, and neither does a change while the last settlement is on show. */
export function onSeatChange(match: Match, { person, seat }: Member, from?: Seat): void {
  // A move from one player's seat to the other counts as leaving too, so during a match it ends
  // the match.
  const hasLeft = from?.use === 'play';
  if (!hasLeft && seat?.use !== 'play') return;
  if (isUnderWay(match)) {
    if (hasLeft) abandon(match, 'PLAYER_EXIT', person);
  } else if (match.phase !== Phase.Ended) {
    // The clients, too, forget both marks when either player goes.
    if (hasLeft) match.ready.clear();
    openLobby(match);
  }
}

export function onQuit(match: Match, { person }: Member): void {
  if (roleOf(match.room, person) === Role.Owner) abandon(match, 'HOST_CLOSED', person);
}
