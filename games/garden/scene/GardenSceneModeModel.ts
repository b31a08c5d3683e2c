import { BaseModel } from '#framework/core/BaseModel';
import type { GardenHomeData } from '#games/garden/data/GardenTypes';
import type { GardenVisitorProfile } from '#games/garden/social/GardenStealTypes';

/** Whose garden the scene shows. There is no scene yet that could show another member's. */
export class GardenSceneModeModel extends BaseModel {
  /** Null for `hostCanSteal`: not known. */
  enterVisitorMode(
    _homeData: GardenHomeData,
    _profile: GardenVisitorProfile,
    _preview = false,
    _hostCanSteal: boolean | null = null,
    _showFriendBar = false,
  ): void {}
}
