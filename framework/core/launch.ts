import { Game } from '#engine/scene/Game';
import { EWebGameState } from '#framework/bridge/messages';
import { App } from '#framework/core/App';
import { GFM } from '#framework/core/GFM';
import { settledOrLate } from '#framework/core/helpers/settledOrLate';

/** The longest that the launch waits for a slow host or server, once the pictures have left the line to them. */
const CONTENT_WAIT_MS = 1000;

/** A sheet that can't be had is asked for again by itself, so this only needs to look. */
const LOOK_AGAIN_SEC = 1;

/**
 * Tells the host "PL_Launch" when the first screen is complete, since the host uncovers the game then. `content`
 * settles when the screen has what it asked the servers for. While a picture or skeleton can't be had the host has
 * "PL_Loaderror", and the launch follows when it comes after all.
 */
export async function launch(content?: Promise<unknown>): Promise<void> {
  const { assets } = Game.running;
  if (content && (await assets.ready())) await settledOrLate(content, CONTENT_WAIT_MS);
  while (!(await assets.ready())) {
    if (!App.isRunning) return;
    const error = `The first screen could not be loaded. ${assets.failure}`;
    GFM.setGameState(EWebGameState.LOADERROR, { error });
    await App.instance.wait(LOOK_AGAIN_SEC);
  }
  if (!App.isRunning) return;
  GFM.setGameState(EWebGameState.GAMELAUNCH);
  assets.preload('shared');
}
