import { findPerson } from '#apps/host/server/people';
import { fail } from '#apps/host/server/routes';
import { toId, toNumber } from '#framework/core/helpers/record';
import { isAdmin, Role } from './families';
import { findMember, type Member, type Room, roleOf, type Seat, sitterOn, tell } from './Room';
import { memberRecord, roomRecord } from './records';
import { VOICE_PUSH } from './voicePush';

const SPEECH_MS = 3000;
/** Clients take a speaker for silent after 900 ms without a report. */
const VOICE_REPORT_MS = 500;

export const freeSeats = (room: Room) => room.seats.filter((seat) => !seat.isClosed && !sitterOn(room, seat));

const mayUse = (room: Room, { person }: Member, seat: Seat) =>
  seat.use !== 'owner' || roleOf(room, person) === Role.Owner;

const needSeat = (member: Member) => member.seat ?? fail(4105, '还没有上麦');

function tellMicChange(room: Room, member: Member, operator: Member): void {
  tell(room, 'MIC_CHANGE', {
    room: roomRecord(room),
    member: memberRecord(room, member.person),
    operator: memberRecord(room, operator.person),
  });
}

/** Puts a member on a seat, or on none, without any check: for the games' rules, and for one who leaves. */
export function moveTo(room: Room, member: Member, seat?: Seat, operator = member): void {
  const from = member.seat;
  member.seat = seat;
  if (!seat) {
    member.isMuted = false;
    member.stopSpeaking?.();
  }
  tellMicChange(room, member, operator);
  room.plan.hooks?.onSeatChange?.(room, member, from);
}

function take(room: Room, member: Member, number: unknown): void {
  const seat = room.seats.find((seat) => seat.number === toNumber(number) && !seat.isClosed);
  if (!seat) fail(4101, '没有这个麦位');
  if (sitterOn(room, seat)) fail(4102, '这个麦位已经有人了');
  if (!mayUse(room, member, seat)) fail(4103, '这是房主的麦位');
  room.plan.hooks?.checkSeat?.(room, member, seat);
  moveTo(room, member, seat);
}

/** Takes the seat with this number, or without one the first free seat of a kind. */
export function applyForSeat(room: Room, member: Member, number: unknown, cookType: unknown): void {
  const isOfKind = (seat: Seat) => (seat.cookType ?? 0) === toNumber(cookType);
  // A cook who asks for another kind of stove changes over.
  if (member.seat && (toNumber(number) > 0 || isOfKind(member.seat)))
    fail(4104, '你已在麦上', { mic_num: member.seat.number });
  const free = freeSeats(room).find((seat) => isOfKind(seat) && mayUse(room, member, seat));
  take(room, member, toNumber(number) || (free ?? fail(4106, '没有空闲的麦位')).number);
}

export function jumpToSeat(room: Room, member: Member, number: unknown): void {
  needSeat(member);
  take(room, member, number);
}

/** Whom a mic call is about: the caller, or another member if the caller is an admin. */
function targetOf(room: Room, caller: Member, id: unknown): Member {
  if (!toId(id)) return caller;
  const target = findMember(room, findPerson(id)) ?? fail(4003, '对方不在房间里');
  if (target !== caller && !isAdmin(roleOf(room, caller.person))) fail(4107, '只有房间的管理员可以这样做');
  return target;
}

export function leaveSeat(room: Room, caller: Member, targetId: unknown): void {
  const target = targetOf(room, caller, targetId);
  needSeat(target);
  room.plan.hooks?.checkSeat?.(room, target);
  moveTo(room, target, undefined, caller);
}

export function setMuted(room: Room, caller: Member, targetId: unknown, isMuted: boolean): void {
  const target = targetOf(room, caller, targetId);
  needSeat(target);
  target.isMuted = isMuted;
  if (isMuted) target.stopSpeaking?.();
  tellMicChange(room, target, caller);
}

/** There is no real voice: everybody only learns, for a few seconds, that this member speaks. */
export function speak(room: Room, member: Member): void {
  needSeat(member);
  if (member.isMuted) fail(4108, '你已闭麦');
  member.stopSpeaking?.();
  const report = () => tell(room, VOICE_PUSH, { member_id: member.person.member_id });
  const stopReports = room.world.every(VOICE_REPORT_MS, report);
  const stopEnd = room.world.after(SPEECH_MS, stopReports);
  member.stopSpeaking = () => {
    stopReports();
    stopEnd();
  };
  report();
}
