import type { GardenSceneCapabilities, GardenSceneMode } from './GardenSceneModeTypes';

/** What the scene's `previewMode` may be. */
export const GARDEN_SCENE_PREVIEW_MODES = ['owner', 'visitor'] as const;
export const DEFAULT_GARDEN_SCENE_PREVIEW_MODE: GardenSceneMode = GARDEN_SCENE_PREVIEW_MODES[0];

/** What the player may do at home, and in a friend's garden. */
export const GARDEN_SCENE_CAPABILITIES: Record<GardenSceneMode, GardenSceneCapabilities> = {
  owner: capabilitiesOf(true),
  /** Whether there is anything to steal depends on the garden; the model knows. */
  visitor: capabilitiesOf(false),
};

function capabilitiesOf(owner: boolean): GardenSceneCapabilities {
  return {
    canPlant: owner,
    canHarvest: owner,
    canStealFromLand: !owner,
    canOpenShop: owner,
    canOpenWarehouse: owner,
    canBuild: owner,
    canOpenFlowerCollection: owner,
    canOpenFriendPopup: owner,
    canOpenInbox: owner,
    canShowTaskEntry: owner,
    canShowReturnHome: !owner,
    canShowOwnerAssets: owner,
    canShowVisitorHeader: !owner,
  };
}
