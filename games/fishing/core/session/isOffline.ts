import type { FishingModel } from '#games/fishing/core/FishingModel';
import { FISHING_USE_MOCK } from '#games/fishing/projectDef';

/** Whether the mock driver plays the server: in a build that allows it, for as long as no server has answered. */
export function isOffline(model: FishingModel): boolean {
  return FISHING_USE_MOCK && model.mockSolo;
}
