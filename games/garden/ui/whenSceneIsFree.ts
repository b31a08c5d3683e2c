import { App } from '#framework/core/App';
import { GuideManager } from '#games/garden/tasks/guides/GuideManager';

const LOOK_EVERY_MS = 500;

/** Whether neither a popup nor a guide has the player's attention. */
export function isSceneFree(): boolean {
  return !GuideManager.isRunning() && !App.instance.uiManager.isSceneCovered;
}

/** What comes unasked waits for it, to get neither over nor under the player's own. */
export const whenSceneIsFree = () => until(isSceneFree);

/** Settles once something holds, and never after the game has ended. */
export function until(holds: () => boolean, lookEveryMs = LOOK_EVERY_MS): Promise<void> {
  return new Promise((resolve) => {
    const look = () => {
      if (!App.isRunning) return;
      if (holds()) resolve();
      else setTimeout(look, lookEveryMs);
    };
    look();
  });
}
