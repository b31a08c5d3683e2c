import { clamp } from '#framework/core/helpers/numbers';
import { toCount } from '#framework/core/helpers/record';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';

/** A member's wealth class picks the picture of the badge that shows their wealth level. */
export class WealthLevelUtil {
  static readonly MIN = 1;
  static readonly MAX = 7;

  static clampClass(value: unknown): number {
    return clamp(toCount(value), WealthLevelUtil.MIN, WealthLevelUtil.MAX);
  }

  static spritePath(wealthClass: unknown): string {
    return RestaurantUiPaths.chat.wealthLv + WealthLevelUtil.clampClass(wealthClass);
  }
}
