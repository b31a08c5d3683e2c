/** Friends and the CP on the mic shorten an order's cooking time. */
import { type Fields, firstOf, isRecord, numberOf, recordsOf, textOf } from '#framework/core/helpers/record';
import { type CookBoostSummary, MAX_FRIEND_AVATARS } from '#games/restaurant/cook/CookStationState';
import { MicModel } from '#games/restaurant/mic/MicModel';
import { dataCenter } from '#games/restaurant/models';

export interface CookSpeedMember {
  memberId: string;
  isCp: boolean;
  /** The seconds that this member saves. */
  seconds: number;
  /** "" where the server leaves them to the room's member list. */
  nickname: string;
  avatarUrl: string;
}

export interface CookSpeed {
  members: readonly CookSpeedMember[];
  /** The seconds that all save together. */
  totalSec: number;
}

export const NO_SPEED: CookSpeed = { members: [], totalSec: 0 };

const sum = (members: readonly CookSpeedMember[]) =>
  members.reduce((total, { seconds }) => total + seconds, 0);

export function roomRecordOf({ memberId }: CookSpeedMember): Fields | null {
  return MicModel.findMember(dataCenter().restaurant.roomSnapshot, memberId);
}

/** A record with `members` and `total_reduced_seconds`. */
export function readSpeed(block: unknown): CookSpeed {
  const members = recordsOf(block, 'members').map(readMember);
  return { members, totalSec: Math.abs(numberOf(block, 'total_reduced_seconds')) || sum(members) };
}

/** A "cook_speed" push tells of all members, or of one who joins or leaves. */
export function speedAfter(speed: CookSpeed, push: Fields): CookSpeed {
  if (isRecord(push.speed)) return readSpeed(push.speed);
  if (firstOf(push, 'members', 'total_reduced_seconds') !== undefined) return readSpeed(push);
  const member = readMember(push);
  const action = textOf(push, 'action').toLowerCase();
  if (!member.memberId || (action !== 'join' && action !== 'leave')) return speed;
  const known = speed.members.find(({ memberId }) => memberId === member.memberId);
  if (action === 'join') {
    const members = known
      ? speed.members.map((one) => (one === known ? member : one))
      : [...speed.members, member];
    // A push that comes twice must not count twice.
    return { members, totalSec: speed.totalSec + member.seconds - (known?.seconds ?? 0) };
  }
  const members = speed.members.filter((one) => one !== known);
  return { members, totalSec: members.length > 0 ? Math.max(0, speed.totalSec - member.seconds) : 0 };
}

export function boostSummary({ members, totalSec }: CookSpeed): CookBoostSummary {
  const cps = members.filter(({ isCp }) => isCp);
  const friends = members.filter(({ isCp }) => !isCp);
  // Some servers tell only the total.
  const untold = sum(members) === 0 ? totalSec : 0;
  return {
    friendOnMic: friends.length,
    friendBoostSec: friends.length > 0 ? sum(friends) + untold : 0,
    friendAvatarUrls: avatarsOf(friends).slice(0, MAX_FRIEND_AVATARS),
    cpOnMic: cps.length > 0,
    cpBoostSec: sum(cps) + (cps.length > 0 && friends.length === 0 ? untold : 0),
    cpAvatarUrl: avatarsOf(cps).at(-1),
  };
}

function avatarsOf(members: CookSpeedMember[]): string[] {
  return members
    .map((member) => member.avatarUrl || textOf(roomRecordOf(member), 'avatar_url', 'avatar', 'head_img'))
    .filter(Boolean);
}

function readMember(record: Fields): CookSpeedMember {
  return {
    memberId: textOf(record, 'member_id', 'memberId'),
    isCp: textOf(record, 'relation').toLowerCase() === 'cp',
    seconds: Math.abs(numberOf(record, ['delta_seconds', 'deltaSeconds'])),
    nickname: textOf(record, 'nickname'),
    avatarUrl: textOf(record, 'avatar_url', 'avatar'),
  };
}
