import type { Node } from '#engine/scene/Node';
import type { GardenTopHudCtrl } from '#games/garden/scene/GardenTopHudCtrl';
import { type GainedExperience, landExperience } from '#games/garden/scene/landExperience';

export interface HarvestRewardFlyOptions extends GainedExperience {
  rewards: readonly { type: string; flower_id?: number; count?: number }[];
  /** Where the flight starts. */
  sourceNode: Node | null;
  plantNode: Node | null;
  warehouseTarget: Node | null;
  levelTarget: Node | null;
  topHud: GardenTopHudCtrl | null;
}

/** Shows what was gained flying to where it is counted. Nothing flies yet: it is counted at once. */
export class GardenHarvestRewardEffect {
  static play(options: HarvestRewardFlyOptions): void {
    if (options.expGained > 0) landExperience(options, options.topHud);
  }
}
