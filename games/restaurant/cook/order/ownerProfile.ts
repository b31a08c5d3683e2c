import { ApiConfig } from '#framework/bridge/ApiConfig';
import {
  type Fields,
  firstOf,
  numberOf,
  textOf,
  toNumber,
  toText,
  withoutGaps,
} from '#framework/core/helpers/record';
import { pickCenterRevenue, type RestaurantCenter } from '#games/restaurant/api/RestaurantCenterApi';
import type { CookStationOpenOptions } from '#games/restaurant/cook/CookStationOpenOptions';
import type { CookStationOwnerFields } from '#games/restaurant/cook/CookStationState';
import {
  FamilyRole,
  familyRoleText,
  isImportantFamilyRole,
  resolveMemberFamilyRole,
} from '#games/restaurant/core/FamilyRole';
import { MicModel } from '#games/restaurant/mic/MicModel';
import { dataCenter } from '#games/restaurant/models';

const MALE = 0;
const FEMALE = 1;

/** The member whose station is shown. Texts that aren't known are "". */
export interface StationOwnerProfile {
  nick: string;
  role: string;
  roleImportant: boolean;
  avatarUrl: string;
  uid: string;
  memberId: string;
  isSelf: boolean;
  sex: typeof MALE | typeof FEMALE;
}

export const viewerMemberId = (): string => ApiConfig.memberId || dataCenter().restaurant.selfMemberId;

export function isSelfCookStation({ targetMemberId }: CookStationOpenOptions): boolean {
  const [viewer, target] = [viewerMemberId(), toText(targetMemberId)];
  return !viewer || !target || target === viewer;
}

export function ownerProfile(options: CookStationOpenOptions): StationOwnerProfile {
  const { restaurant } = dataCenter();
  const [targetUid, targetId] = [toText(options.targetUid), toText(options.targetMemberId)];
  const isSelf = (!targetUid && !targetId) || restaurant.isSelf(targetId) || restaurant.isSelf(targetUid);
  const [uid, memberId] = isSelf ? [restaurant.selfUid, restaurant.selfMemberId] : [targetUid, targetId];
  const member = MicModel.findMember(restaurant.roomSnapshot, uid, memberId);
  const role = resolveMemberFamilyRole(member);
  return {
    nick: textOf(member, 'nickname', 'game_nickname') || (isSelf ? restaurant.nickname : ''),
    role: familyRoleText(role),
    roleImportant: isImportantFamilyRole(role),
    avatarUrl: textOf(member, 'avatar_url', 'avatar'),
    uid: textOf(member, 'id') || uid,
    memberId: textOf(member, 'member_id') || memberId,
    isSelf,
    sex: sexOf(member, isSelf, role),
  };
}

/** The owner as the console shows them; with revenue and rank where the center tells them. */
export function ownerFields(
  options: CookStationOpenOptions,
  center?: RestaurantCenter,
): CookStationOwnerFields {
  const { nick, role, roleImportant, avatarUrl, isSelf, sex } = ownerProfile(options);
  return withoutGaps({
    nick,
    role,
    roleImportant,
    avatarUrl: avatarUrl || undefined,
    revenueTitle: isSelf ? '我的营业额' : sex === MALE ? '他的营业额' : '她的营业额',
    familyRevenue: center?.me && pickCenterRevenue(center.me),
    familyRank: center?.family && Math.max(0, numberOf(center.family, 'rank')),
  });
}

function sexOf(member: Fields | null, isSelf: boolean, role: number): StationOwnerProfile['sex'] {
  const told = toNumber(firstOf(member, 'sex', 'gender', 'sex_type'), -1);
  if (told === MALE || told === FEMALE) return told;
  if (isSelf) return ApiConfig.sex;
  // The older roles were each for one sex.
  return role === FamilyRole.NORMAL_MEMBER ? MALE : FEMALE;
}
