/*
 * Clamps a family's grade to 1 to 12 and builds its badge's resource path in the running program's
 * folder; a count of 15 gives grade 12.
 */
import { toCount } from '#framework/core/helpers/record';
import { program } from '#framework/core/program';

/** The grades of families and their badges. */
export class FamilyLevelUtil {
  static readonly MIN = 1;
  static readonly MAX = 12;

  static clampGrade(value: unknown): number {
    return Math.min(FamilyLevelUtil.MAX, Math.max(FamilyLevelUtil.MIN, toCount(value)));
  }

  static spritePath(value: unknown): string {
    return `${program.profile.name}/ui/top/level/ic_family_level_${FamilyLevelUtil.clampGrade(value)}`;
  }
}
