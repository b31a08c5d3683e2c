import { ApiConfig } from '#framework/bridge/ApiConfig';
import {
  asRecord,
  type Fields,
  firstOf,
  isRecord,
  recordOf,
  recordsOf,
  textOf,
} from '#framework/core/helpers/record';
import { dataCenter } from '#games/mining/models';
import { ownUid } from '#games/mining/room/ownUid';

/** All that a room snapshot says about who the room belongs to. Servers spread it over several places. */
export interface RoomOwner {
  snapshot: Fields;
  ext: Fields;
  owner: Fields;
  /** The owner's entry in the member list, which has the fuller profile. */
  member: Fields | null;
}

export function roomOwnerOf(roomSnapshot: unknown): RoomOwner {
  const snapshot = asRecord(roomSnapshot);
  const ext = recordOf(snapshot, 'ext');
  const owner = isRecord(snapshot.owner) ? snapshot.owner : recordOf(ext, 'owner');
  const keys = [
    ...textsOf(owner, 'id', 'uid', 'member_id'),
    ...textsOf(ext, 'owner_uid', 'owner_member_id'),
    ...textsOf(snapshot, 'owner_uid'),
  ];
  const isOwner = (member: Fields) =>
    keys.includes(textOf(member, 'id', 'uid')) || keys.includes(textOf(member, 'member_id', 'memberId'));
  return { snapshot, ext, owner, member: recordsOf(snapshot, 'member_list').find(isOwner) ?? null };
}

/** The owner's encrypted id from every place that has one, the surest first. */
export function ownerUidsOf({ snapshot, ext, owner, member }: RoomOwner): string[] {
  return [
    ...textsOf(owner, 'id', 'uid'),
    ...textsOf(member, 'id', 'uid'),
    ...textsOf(ext, 'owner_uid'),
    ...textsOf(snapshot, 'owner_uid'),
  ];
}

/** Whether the own member leads, owns or hosts the room. */
export function runsTheRoom(): boolean {
  const { mining, mic } = dataCenter();
  if (mining.canChangeRoomType || mic.selfMicNum === 1) return true;
  const uid = ownUid();
  if (!uid) return false;
  return mic.occupantAt(1)?.encId === uid || ownerUidsOf(roomOwnerOf(mining.roomSnapshot)).includes(uid);
}

/** The own member's ids of both kinds. */
export function ownIds(): string[] {
  return [ownUid(), dataCenter().mining.selfMemberId || ApiConfig.memberId].filter(Boolean);
}

/** The leader's ids. An `ext` that names no leader where it has the key says that there is none. */
export function leaderIdsOf({ snapshot, ext }: RoomOwner, hostUid: string): string[] {
  const isToldByExt = Object.hasOwn(ext, 'leader');
  const leader = isToldByExt ? ext.leader : firstOf(snapshot, 'leader', 'owner');
  if (isRecord(leader)) return textsOf(leader, 'id', 'uid', 'member_id');
  return isToldByExt || !hostUid ? [] : [hostUid];
}

function textsOf(record: unknown, ...names: string[]): string[] {
  return names.map((name) => textOf(record, name)).filter(Boolean);
}
