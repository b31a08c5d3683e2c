/*
 * Finds the label, nameplate status and badge ending for a role number that may arrive as any
 * type. `PLATES` is the one source of the four nameplate ranks: the management map and both
 * nameplate lists are derived from it, so a rank added there reaches all of them. Lookups first
 * pass their input through `toCount` and give undefined for a number without an entry.
 */
import { toCount } from '#framework/core/helpers/record';
import { FamilyManageRole, MEMBER_ROLE_TEXTS } from './FamilyRole';

/** The ranks that wear a nameplate; `badge` ends the name of its picture. */
const PLATES = [
  { role: FamilyManageRole.OWNER, text: '家族长', badge: 'owner' },
  { role: FamilyManageRole.VICE_OWNER, text: '副族长', badge: 'vice' },
  { role: FamilyManageRole.ELDER, text: '长老', badge: 'elder' },
  { role: FamilyManageRole.ELITE, text: '菁英', badge: 'elite' },
] as const;

/** The words and nameplates of roles, as the chat shows them. */
export class FamilyRoleUtil {
  static readonly MANAGE_MAP: Readonly<Partial<Record<number, string>>> = {
    ...Object.fromEntries(PLATES.map(({ role, text }) => [role, text])),
    [FamilyManageRole.FEMALE_MEMBER]: '女成员',
    [FamilyManageRole.MALE_MEMBER]: '男成员',
  };
  static readonly OP_MAP = MEMBER_ROLE_TEXTS;
  static readonly NAMEPLATE_MANAGE_ROLES: readonly number[] = PLATES.map(({ role }) => role);
  static readonly PLATE_IDENTITIES: readonly { role: number; text: string }[] = PLATES;

  static getManageText(value: unknown): string | undefined {
    return FamilyRoleUtil.MANAGE_MAP[toCount(value)];
  }

  static getOpText(value: unknown): string | undefined {
    return FamilyRoleUtil.OP_MAP[toCount(value)];
  }

  /**
   * The management rank comes first and the family role fills in: 17 gives '长老' at once, while 8
   * is only in `OP_MAP` and gives '成员'.
   */
  static getText(value: unknown): string | undefined {
    return FamilyRoleUtil.getManageText(value) ?? FamilyRoleUtil.getOpText(value);
  }

  static isNameplateRole(value: unknown): boolean {
    return FamilyRoleUtil.NAMEPLATE_MANAGE_ROLES.includes(toCount(value));
  }

  static badgeAssetKey(value: unknown): string | undefined {
    return PLATES.find(({ role }) => role === toCount(value))?.badge;
  }
}
