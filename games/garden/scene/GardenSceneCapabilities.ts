import type { GardenSceneCapabilities, GardenSceneMode } from '#games/garden/scene/GardenSceneModeTypes';

/** Whatever differs between the modes asks here, never for the mode itself. */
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
