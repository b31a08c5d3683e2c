import { findPerson, type Person } from '#apps/host/server/people';
import { type Member, sitterOn } from '#apps/host/server/room/Room';
import { moveTo } from '#apps/host/server/room/seats';
import { fail } from '#apps/host/server/routes';
import { type Fields, toId, toNumber } from '#framework/core/helpers/record';
import { isBetweenMatches, type Match, Phase, PLAYER_SEATS, partnerOf, seatNumbered, stageOf } from './Match';
import { bind, breakOff, catchUp, cutShort } from './play';
import { BONDS } from './relations';

/** What the rules bring about only now and then, at once: for the side panel, the host's sheets and tests. */

const FAULTS = ['HOST_CLOSED', 'PLATFORM_FAULT', 'START_REJECTED'] as const;

/** By their seconds. */
const ROUND_NAMES = new Map([
  [20, '20 seconds'],
  [60, '1 minute'],
  [300, '5 minutes (real)'],
]);

const needPartner = (match: Match, person: Person) =>
  partnerOf(match, person) ?? fail(7401, '你现在没有搭档');

/** Gives a member a player's seat, for which a companion makes room. With any other number, they watch two companions. */
export function takeSeat(match: Match, member: Member, number: unknown): void {
  const isPlayers = PLAYER_SEATS.includes(toNumber(number));
  const seat = isPlayers ? seatNumbered(match, toNumber(number)) : undefined;
  const sitter = seat && sitterOn(match.room, seat);
  if (sitter && sitter !== member && !sitter.isCompanion) fail(4102, '这个麦位已经有人了');
  match.isWatched = !seat;
  if (sitter === member || (!seat && member.seat?.use !== 'play')) return;
  if (sitter) moveTo(match.room, sitter);
  moveTo(match.room, member, seat);
}

/** Ties a member to another, or else to their partner. The other one always agrees. */
export function tie(match: Match, person: Person, body: Fields): void {
  const other = toId(body.target_id) ? findPerson(body.target_id) : needPartner(match, person).person;
  if (!other || other === person) fail(7402, '找不到这个人');
  const [, bond] = Object.entries(BONDS).find(([name]) => name === body.bond) ?? fail(7403, '没有这种关系');
  bind(match, person, other, bond);
}

export function sendPartnerOff(match: Match, person: Person): void {
  const partner = needPartner(match, person);
  if (!partner.isCompanion) fail(7404, '搭档是真人，只能自己下麦');
  moveTo(match.room, partner);
}

export function endStage(match: Match): void {
  catchUp(match);
  if (stageOf(match)?.isOver !== false) fail(7405, '现在没有进行中的游戏');
  cutShort(match);
}

/** A start can be rejected only while the players pick; the other faults end a match at any point. */
export function endByFault(match: Match, name: unknown): void {
  const fault = FAULTS.find((known) => known === name) ?? fail(7406, `No fault "${name}"`);
  if (isBetweenMatches(match)) fail(7405, '现在没有进行中的游戏');
  if (fault === 'START_REJECTED' && match.phase !== Phase.Picking) fail(7102, '对局已经开始');
  breakOff(match, fault);
}

const myPlace = ({ isWatched }: Match, { seat }: Member) => {
  if (seat?.use === 'play') return `seat ${seat.number}`;
  return isWatched ? 'watching two others' : 'where I sit down';
};

/** How the switches stand, under the names that the side panel gives them. */
export const settingsFor = (match: Match, member: Member) => ({
  'My place': myPlace(match, member),
  'Mining lasts': ROUND_NAMES.get(match.roundSeconds) ?? '',
  'My partner picks': match.doPartnersDisagree ? 'the other mine' : 'my mine',
});
