/*
 * Turns a grade of unknown type into a badge's path, first making it a count and then holding it
 * within 1 to 12, so 99 gives 12 and 'x' gives 1.
 */
import { clamp } from '#framework/core/helpers/numbers';
import { toCount } from '#framework/core/helpers/record';
import { program } from '#framework/core/program';

/** The grades of families and their badges. */
export class FamilyLevelUtil {
  static readonly MIN = 1;
  static readonly MAX = 12;

  static clampGrade(value: unknown): number {
    return clamp(toCount(value), FamilyLevelUtil.MIN, FamilyLevelUtil.MAX);
  }

  static spritePath(value: unknown): string {
    return `${program.profile.name}/ui/top/level/ic_family_level_${FamilyLevelUtil.clampGrade(value)}`;
  }
}
