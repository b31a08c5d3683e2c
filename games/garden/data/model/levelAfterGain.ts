import type { GardenLevelUpInfo } from '#games/garden/data/records/GardenLevelUpInfo';
import type { GardenLevel } from '#games/garden/data/records/GardenTypes';

/**
 * What a level becomes with more experience; null when there is no more. Without the server's numbers for a new
 * level, experience stops where the next level begins.
 */
export function levelAfterGain(
  old: GardenLevel,
  gained: number,
  levelUp?: GardenLevelUpInfo | null,
): GardenLevel | null {
  if (!Number.isFinite(gained) || gained <= 0) return null;
  const cap = Math.max(old.currentLevelExp + 1, old.nextLevelExp);
  const currentExp = levelUp?.exp ?? Math.min(cap, old.currentExp + gained);
  const currentLevelExp =
    levelUp?.current_level_exp ?? (levelUp?.new_level ? currentExp : old.currentLevelExp);
  return {
    level: levelUp?.new_level ?? old.level,
    currentExp,
    currentLevelExp,
    nextLevelExp: Math.max(currentLevelExp + 1, levelUp?.next_level_exp ?? old.nextLevelExp),
  };
}
