import { App } from '#framework/core/App';

const LOOK_EVERY_MS = 500;

/** Settles when no popup is open. What comes unasked waits for it, to get neither over nor under the player's own. */
export async function whenSceneIsFree(): Promise<void> {
  const { uiManager } = App.instance;
  while (uiManager.isSceneCovered) await new Promise((resolve) => setTimeout(resolve, LOOK_EVERY_MS));
}
