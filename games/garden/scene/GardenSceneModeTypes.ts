import type { GardenHomeData } from '#games/garden/data/records/GardenTypes';
import type { GardenVisitorProfile } from '#games/garden/social/visiting/GardenStealTypes';

/** The owner's garden, or a friend's that the player visits. */
export type GardenSceneMode = 'owner' | 'visitor';

/** Replaced whole whenever a garden is entered. */
export interface GardenSceneModeState {
  readonly mode: GardenSceneMode;
  /** Whose garden a visitor is in. */
  readonly hostUserId: number | null;
  /** The garden on the screen. */
  readonly activeHomeData: GardenHomeData | null;
  readonly visitorProfile: GardenVisitorProfile | null;
  /** A sample garden, shown without a server. */
  readonly previewEnabled: boolean;
}

/** What the player may do and see in the garden on the screen. */
export interface GardenSceneCapabilities {
  readonly canPlant: boolean;
  readonly canHarvest: boolean;
  readonly canStealFromLand: boolean;
  readonly canOpenShop: boolean;
  readonly canOpenWarehouse: boolean;
  readonly canBuild: boolean;
  readonly canOpenFlowerCollection: boolean;
  readonly canOpenFriendPopup: boolean;
  readonly canOpenInbox: boolean;
  readonly canShowTaskEntry: boolean;
  readonly canShowReturnHome: boolean;
  readonly canShowOwnerAssets: boolean;
  readonly canShowVisitorHeader: boolean;
}
