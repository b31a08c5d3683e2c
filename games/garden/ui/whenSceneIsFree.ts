import { App } from '#framework/core/App';
import { GuideManager } from '#games/garden/tasks/guides/GuideManager';

const LOOK_EVERY_MS = 500;

/** Whether neither a popup nor a guide has the player's attention. */
export function isSceneFree(): boolean {
  return !GuideManager.isRunning() && !App.instance.uiManager.isSceneCovered;
}

/** What comes unasked waits for it, to get neither over nor under the player's own. Settles also when the game ends. */
export async function whenSceneIsFree(): Promise<void> {
  while (App.isRunning && !isSceneFree()) await new Promise((resolve) => setTimeout(resolve, LOOK_EVERY_MS));
}
