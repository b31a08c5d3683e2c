import { firstOf, recordOf, toId, toNumber, toText } from '#framework/core/helpers/record';
import { MicModel } from '#games/restaurant/mic/MicModel';
import { roomIdOf } from './roomIdOf';

/** A member's `family_role`: their place in the family. */
export enum FamilyRole {
  NONE = 0,
  LEADER_PLAYER = 1,
  /** Leads a league of families, and belongs to none of them. */
  LEAGUE_LEADER = 2,
  GROUP_MEMBER = 3,
  OWNER = 4,
  HOST = 5,
  VICE_OWNER = 6,
  NORMAL_MEMBER = 7,
  NEW_NORMAL_MEMBER = 8,
  NEW_HALL_OWNER = 12,
  NEW_HALL_LEADER = 13,
  INTERNSHIP_GUEST = 15,
  FORMAL_GUEST = 16,
}

/** A member's `family_manage_role`: their rank in its management. */
export enum FamilyManageRole {
  NONE = 0,
  FEMALE_MEMBER = 3,
  OWNER = 4,
  VICE_OWNER = 6,
  MALE_MEMBER = 7,
  ELDER = 17,
  ELITE = 18,
}

/** The roles of those who belong to the family. */
export const MEMBER_ROLE_TEXTS: Readonly<Partial<Record<number, string>>> = {
  [FamilyRole.LEADER_PLAYER]: '头号玩家',
  [FamilyRole.GROUP_MEMBER]: '女成员',
  [FamilyRole.OWNER]: '家族长',
  [FamilyRole.HOST]: '主持人',
  [FamilyRole.VICE_OWNER]: '副族长',
  [FamilyRole.NORMAL_MEMBER]: '男成员',
  [FamilyRole.NEW_NORMAL_MEMBER]: '成员',
  [FamilyRole.NEW_HALL_OWNER]: '厅长',
  [FamilyRole.NEW_HALL_LEADER]: '队长',
  [FamilyRole.INTERNSHIP_GUEST]: '实习女嘉宾',
  [FamilyRole.FORMAL_GUEST]: '正式女嘉宾',
};

const IMPORTANT_ROLES = [
  FamilyRole.OWNER,
  FamilyRole.VICE_OWNER,
  FamilyRole.HOST,
  FamilyRole.NEW_HALL_OWNER,
  FamilyRole.NEW_HALL_LEADER,
];

export function familyRoleText(role: unknown): string {
  return MEMBER_ROLE_TEXTS[toNumber(role)] ?? '';
}

export function isImportantFamilyRole(role: unknown): boolean {
  return IMPORTANT_ROLES.includes(toNumber(role));
}

export function isOwnFamilyRole(role: unknown): boolean {
  return toNumber(role) in MEMBER_ROLE_TEXTS;
}

export function canDeleteFamilyOrder(manageRole: unknown): boolean {
  return [FamilyManageRole.OWNER, FamilyManageRole.VICE_OWNER].includes(toNumber(manageRole));
}

export function resolveMemberFamilyRole(member: unknown): number {
  return roleOf(member, 'family_role', 'familyRole');
}

export function resolveMemberFamilyManageRole(member: unknown): number {
  return roleOf(member, 'family_manage_role', 'familyManageRole');
}

function roleOf(member: unknown, ...names: string[]): number {
  const family = recordOf(member, 'belong_family', 'belongFamily');
  return toNumber(firstOf(member, ...names) ?? firstOf(family, ...names));
}

/** A family's restaurant has the family's id. Null while either id is unknown. */
export function isOwnFamilyRoom(roomId: unknown, selfFamilyId: unknown): boolean | null {
  const [room, family] = [toId(roomId), toId(selfFamilyId)];
  return room && family ? room === family : null;
}

/** Who looks at which room. The restaurant model is one. */
export interface FamilyContext {
  roomSnapshot: unknown;
  selfUid?: string;
  selfMemberId?: string;
  selfFamilyId?: string;
  roomId?: number | string;
}

/** Whether the viewer belongs to the room's family. `whenUnknown` is the answer while nothing tells. */
export function resolveIsOwnFamilyFromRestaurant(context: FamilyContext, whenUnknown = true): boolean {
  const { roomSnapshot, selfUid, selfMemberId, selfFamilyId, roomId } = context;
  if (!roomSnapshot) return whenUnknown;
  const viewer = MicModel.findMember(roomSnapshot, selfUid, selfMemberId);
  const role = resolveMemberFamilyRole(viewer);
  if (role > 0) return isOwnFamilyRole(role);
  return isOwnFamilyRoom(roomIdOf(roomSnapshot) || toText(roomId), selfFamilyId) ?? (!viewer && whenUnknown);
}
