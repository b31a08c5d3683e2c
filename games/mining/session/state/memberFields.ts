import {
  asRecord,
  type Fields,
  firstOf,
  ifPresent,
  isRecord,
  numberOf,
  toCount,
  toNumber,
  toText,
} from '#framework/core/helpers/record';

/** Readers for who a record of the host is about. Seats, members and players all name their member in several ways. */

/** A member's two ids; either may be empty. */
export interface MemberIds {
  memberId?: string;
  encId?: string;
}

/** The host writes a missing id as any of these. */
function toMemberId(value: unknown): string {
  const text = toText(value);
  return ['0', 'null', 'undefined'].includes(text) ? '' : text;
}

export const memberIdOf = (record: unknown) => toMemberId(firstOf(record, 'member_id', 'memberId'));

/** The ids of an entry in a member list. */
export const listedIdsOf = (member: unknown): MemberIds => ({
  memberId: memberIdOf(member),
  encId: toText(firstOf(member, 'id', 'uid')),
});

/** The encrypted id of a seat's member. Digits alone are some other id in its field. */
export function encIdOf(area: unknown, member: unknown): string | undefined {
  const id =
    toText(firstOf(member, 'encryptedId', 'encrypted_id', 'id', 'uid')) ||
    toText(firstOf(area, 'encryptedId', 'encrypted_id', 'uid'));
  return /^\d*$/.test(id) ? undefined : id;
}

/** All ids under which a member may be looked up. */
export function memberKeysOf(member: Fields): string[] {
  return [member.member_id, member.memberId, member.id, member.uid].map(toMemberId).filter(Boolean);
}

export function isSameMember(a: MemberIds, b: MemberIds): boolean {
  return Boolean((a.memberId && a.memberId === b.memberId) || (a.encId && a.encId === b.encId));
}

/** Like `isSameMember`, but a record that names nobody doesn't contradict the seat. */
export function isSameOccupant(seat: MemberIds, ids: MemberIds): boolean {
  return isSameMember(seat, ids) || (!ids.memberId && !ids.encId);
}

/** The seat's number, -1 for one that can't be a seat's; undefined if the record names none. */
export function micNumOf(record: unknown): number | undefined {
  return ifPresent(firstOf(record, 'mic_num', 'micNum'), (value) => toCount(value) || -1);
}

/** The seat of an entry in a room state's players; 0 if it names none. */
export function seatNoOf(player: unknown): number {
  const names = ['seat_no', 'seatNo', 'seat_num', 'seatNum', 'seat', 'mic_num', 'micNum', 'mic'];
  return toCount(numberOf(player, names));
}

/** A field of the record itself, and then of each of its named wrappers. */
export function inside(record: unknown, name: string, ...wrappers: string[]): unknown[] {
  const fields = asRecord(record);
  return [fields, ...wrappers.map((wrapper) => fields[wrapper])].map((holder) => firstOf(holder, name));
}

export const firstRecord = (...candidates: unknown[]) => candidates.find(isRecord);

/** The records in the first list that isn't empty. */
export function firstList(...candidates: unknown[]): Fields[] {
  const list = candidates.find((candidate) => Array.isArray(candidate) && candidate.length > 0);
  return Array.isArray(list) ? list.filter(isRecord) : [];
}

/** Whether a record's room and the joined one are both known, and differ. */
export function isOtherRoom(named: unknown, roomId: number): boolean {
  return toNumber(named) > 0 && roomId > 0 && toNumber(named) !== roomId;
}
