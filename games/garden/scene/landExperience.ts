import type { GardenLevelUpInfo } from '#games/garden/data/GardenLevelUpInfo';
import { dataCenter } from '#games/garden/models';
import type { GardenTopHudCtrl } from '#games/garden/scene/GardenTopHudCtrl';

export interface GainedExperience {
  expGained: number;
  levelUp?: GardenLevelUpInfo | null;
  /** When the server's answer came, in the device's milliseconds. */
  answeredAt: number;
}

/** Counts experience at the moment it has flown to the level bar. */
export function landExperience(
  { expGained, levelUp, answeredAt }: GainedExperience,
  topHud: GardenTopHudCtrl | null,
): void {
  const { garden } = dataCenter();
  // Home data that was asked for after the answer has it already.
  if (!levelUp && (garden.homeData?.askedAt ?? 0) >= answeredAt) return;
  topHud?.applyExpGained(expGained, levelUp);
  garden.applyExpGained(expGained, levelUp);
}
