import {
  type Fields,
  firstOf,
  numberOf,
  recordOf,
  textOf,
  toNumber,
  withoutGaps,
} from '#framework/core/helpers/record';
import type { ChatSender } from '#games/restaurant/chat/ChatMessage';
import { FamilyRoleUtil } from '#games/restaurant/core/FamilyRoleUtil';
import { MicModel } from '#games/restaurant/mic/MicModel';
import { dataCenter } from '#games/restaurant/models';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';

export const UNKNOWN_NAME = '用户';

const { chat: art } = RestaurantUiPaths;
const PLATES: Partial<Record<string, string>> = {
  owner: art.familyManageRoleOwner,
  vice: art.familyManageRoleVice,
  elder: art.familyManageRoleElder,
  elite: art.familyManageRoleElite,
};

/** The picture behind a role's name. */
export const familyPlateOf = (role: unknown): string =>
  PLATES[FamilyRoleUtil.badgeAssetKey(role) ?? ''] ?? art.familyPlateDefault;

/** The member of the room who is known by this id. */
export const roomMember = (id: string): Fields | null =>
  MicModel.findMember(dataCenter().restaurant.roomSnapshot, id);

/** The sender that a message's member record stands for. */
export function senderOf(member: Fields, fallbackId = ''): ChatSender | undefined {
  return mapChatSender(textOf(member, 'member_id', 'id', 'uid') || fallbackId, '', member);
}

/** A sender with its badges. What the arguments and the member record lack comes from the room's member list. */
export function mapChatSender(
  userId: string,
  name: string,
  member: Fields | null,
  avatarUrl = '',
  uid = '',
): ChatSender | undefined {
  const known = roomMember(userId) ?? {};
  const merged = mergeMemberForBadges(known, member ?? {});
  const shownName = name || textOf(merged, 'nickname', 'user_name', 'name');
  if (!userId && !shownName) return undefined;
  const avatars = [merged, known].map((record) => textOf(record, 'avatar_url', 'avatar'));
  return withoutGaps({
    userId: userId || '0',
    name: shownName || UNKNOWN_NAME,
    avatarUrl: [avatarUrl, ...avatars].find(Boolean),
    uid: uid || textOf(merged, 'id') || textOf(member, 'uid') || undefined,
    ...nameplateOf(merged),
    titlePlateUrl: textOf(merged.brand, 'title') || textOf(merged, 'title_plate_url') || undefined,
    wealthLv: positive(firstOf(merged.wealth_info, 'wealth_lv', 'wealthLv') ?? merged.wealth_lv),
    wealthClass: positive(firstOf(merged.wealth_info, 'wealth_class', 'wealthClass') ?? merged.wealth_class),
  });
}

/** The message's member laid over the room's, one level deep. */
function mergeMemberForBadges(known: Fields, member: Fields): Fields {
  const both = (...names: string[]) => ({ ...recordOf(known, ...names), ...recordOf(member, ...names) });
  const familyRoleOf = (record: Fields) =>
    record.family_role ?? recordOf(record, 'belong_family', 'belongFamily').family_role;
  return {
    ...known,
    ...member,
    belong_family: both('belong_family', 'belongFamily'),
    wealth_info: both('wealth_info', 'wealthInfo'),
    brand: both('brand'),
    family_role: familyRoleOf(member) ?? familyRoleOf(known),
  };
}

function nameplateOf(member: Fields): Partial<ChatSender> {
  const family = recordOf(member, 'belong_family');
  const manageRole = toNumber(
    family.family_manage_role ??
      member.family_manage_role ??
      family.familyManageRole ??
      member.familyManageRole,
  );
  const familyRole = numberOf(family, 'family_role', numberOf(member, 'family_role'));
  const role = [manageRole, familyRole].find(FamilyRoleUtil.isNameplateRole);
  if (role === undefined) return {};
  return {
    familyManageRole: role,
    familyPlateText: FamilyRoleUtil.getManageText(role),
    familyPlateBgUrl: familyPlateOf(role),
  };
}

function positive(value: unknown): number | undefined {
  return toNumber(value) > 0 ? toNumber(value) : undefined;
}
