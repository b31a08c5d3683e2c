import type { Person } from '#apps/host/server/people';
import { freeCompanions, sendTo, tryAs } from '#apps/host/server/room/companions';
import { secondsInPhase } from '#apps/host/server/room/phases';
import type { Member } from '#apps/host/server/room/Room';
import {
  Choice,
  isBetweenMatches,
  type Match,
  Phase,
  PLAYER_SEATS,
  partnerOf,
  type Session,
  sittersIn,
} from './Match';
import { playForASecond } from './partnerPlay';
import { areClose } from './relations';
import { addTickets, ticketsOf } from './tickets';

/** How long companions wait before they act, in seconds. Alone, they leave time to read a settlement. */
const PATIENCE = { sit: 2, ready: 1, readyAlone: 3, readyAgain: 15, pick: 1, pickAlone: 2, keepFree: 20 };

/** How the companions stand towards a room's persons. */
const newManners = () => ({
  /** The onlookers for whom a seat has been cleared once. */
  served: new WeakSet<Member>(),
  /** Until when no companion takes a player's seat of their own accord, by the seat's number. */
  keptFree: new Map<number, number>(),
});

const mannersIn = ({ room }: Match) => room.world.stateOf(newManners, String(room.plan.id));

/** Once a second: a companion joins a lone player, gets ready after them, follows their pick and plays. */
export function letPartnersAct(match: Match): void {
  if (!match.room.areCompanionsAwake) return;
  const waited = secondsInPhase(match);
  if (isBetweenMatches(match)) {
    giveWay(match);
    if (waited >= PATIENCE.sit) fillSeats(match);
  }
  for (const sitter of sittersIn(match)) {
    if (!sitter?.isCompanion) continue;
    if (isBetweenMatches(match)) getReady(match, sitter.person, waited);
    else if (match.session && match.phase === Phase.Picking)
      pick(match, match.session, sitter.person, waited);
    else playForASecond(match, sitter.person);
  }
}

/** For whoever has just left a player's seat, or is to have one. */
export function keepFree(match: Match, seatNumber: number): void {
  const until = match.room.world.now() + 1000 * PATIENCE.keepFree;
  mannersIn(match).keptFree.set(seatNumber, until);
}

/** A second person gets the chance to play with the first. One who only wants to watch loses it again. */
function giveWay(match: Match): void {
  const { room } = match;
  const manners = mannersIn(match);
  const sitters = sittersIn(match);
  const onlooker = room.members.find(
    (member) => !member.isCompanion && !sitters.includes(member) && !manners.served.has(member),
  );
  if (!onlooker || sitters.filter((sitter) => sitter?.isCompanion === false).length !== 1) return;
  manners.served.add(onlooker);
  const companion = sitters.find((sitter) => sitter?.isCompanion);
  keepFree(match, PLAYER_SEATS[sitters.indexOf(companion)]!);
  if (companion) tryAs(room, companion.person, '/v1/room_intimate/mic_off');
}

function fillSeats(match: Match): void {
  const sitters = sittersIn(match);
  const isWanted = match.isWatched || sitters.some((sitter) => sitter?.isCompanion === false);
  if (!isWanted) return;
  const { keptFree } = mannersIn(match);
  const isKeptFree = (number: number) => match.room.world.now() < (keptFree.get(number) ?? 0);
  for (const [i, number] of PLAYER_SEATS.entries())
    if (!sitters[i] && !isKeptFree(number)) sendPartner(match, number);
}

/** Has a companion take a player's seat: one who is preferred, or else a stranger, who makes for a double offer. */
export function sendPartner(
  match: Match,
  seatNumber: number,
  isPreferred?: (person: Person) => boolean,
): void {
  const { room } = match;
  const player = sittersIn(match).find(Boolean)?.person;
  const isStranger = (person: Person) => !player || !areClose(room.world, player, person);
  const free = freeCompanions(room);
  const chosen = free.find(({ person }) => (isPreferred ?? isStranger)(person)) ?? free[0];
  if (chosen) sendTo(room, chosen, seatNumber);
}

function getReady(match: Match, me: Person, waited: number): void {
  const { room, ready } = match;
  const partner = partnerOf(match, me);
  if (!partner || ready.has(me)) return;
  const alone = match.phase === Phase.Ended ? PATIENCE.readyAgain : PATIENCE.readyAlone;
  const isDue = ready.has(partner.person) ? waited >= PATIENCE.ready : partner.isCompanion && waited >= alone;
  if (!isDue) return;
  if (ticketsOf(room.world, me) < 1) addTickets(room.world, me, 1);
  tryAs(room, me, '/live/v1/qz_mining/ready', { ready: true });
}

/** Among themselves they take the higher mine, which has more to watch. */
function pick(match: Match, session: Session, me: Person, waited: number): void {
  const partner = partnerOf(match, me);
  if (!partner) return;
  const theirs = session.choices.get(partner.person);
  const other = theirs === Choice.HigherMine ? Choice.DefaultMine : Choice.HigherMine;
  const isDue = theirs ? waited >= PATIENCE.pick : partner.isCompanion && waited >= PATIENCE.pickAlone;
  if (!isDue) return;
  const choice = theirs && (partner.isCompanion || !match.doPartnersDisagree) ? theirs : other;
  tryAs(match.room, me, '/live/v1/qz_mining/mode', { session_id: session.id, choice });
}
