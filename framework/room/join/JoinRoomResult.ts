import {
  asRecord,
  type Fields,
  firstOf,
  isRecord,
  recordOf,
  textOf,
  toNumberOrText,
  withoutGaps,
} from '#framework/core/helpers/record';

/** The host may answer with other codes too. */
export const JOIN_ROOM_CODE = { OK: 0, NO_ROOM: 1, FETCH_FAILED: 2 } as const;

/** The room as it is at the join. What a host adds for one game, such as the state of its match, stays in it. */
export interface JoinRoomSnapshot extends Fields {
  /** The server's record of the room, unread. */
  room: Fields;
  self_uid: string;
  self_member_id: string;
  self_family_id?: number | string;
  /** How the player stands to other members, by member id. */
  relations?: Fields;
}

/** A join has succeeded when its code is 0 and it has data. */
export interface JoinRoomResult {
  requestId?: string;
  code: number;
  msg: string;
  /** Whether the room was fetched for this answer. */
  fromServer: boolean;
  /** Whether the answer is the host's second best, such as an old copy. */
  degraded: boolean;
  data: JoinRoomSnapshot | null;
}

export function failedJoin(msg: string, more: Partial<JoinRoomResult> = {}): JoinRoomResult {
  return { code: JOIN_ROOM_CODE.FETCH_FAILED, msg, fromServer: false, degraded: false, data: null, ...more };
}

/** Null unless the value names a room. */
export function asSnapshot(value: unknown): JoinRoomSnapshot | null {
  const room = recordOf(value, 'room');
  if (firstOf(room, 'id', 'room_id') === undefined) return null;
  const fields = asRecord(value);
  return withoutGaps({
    ...fields,
    room,
    self_uid: textOf(fields, 'self_uid'),
    self_member_id: textOf(fields, 'self_member_id'),
    self_family_id: toNumberOrText(firstOf(fields, 'self_family_id', 'selfFamilyId')),
    relations: isRecord(fields.relations) ? fields.relations : undefined,
  });
}
