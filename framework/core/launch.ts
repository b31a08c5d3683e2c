import { Game } from '#engine/scene/Game';
import { EWebGameState } from '#framework/bridge/messages';
import { GFM } from '#framework/core/GFM';
import { settledOrLate } from '#framework/core/helpers/settledOrLate';

/** The longest that the launch waits for a slow host or server, once the pictures have left the line to them. */
const CONTENT_WAIT_MS = 1000;

/**
 * Tells the host "PL_Launch" when the first screen is complete, since the host uncovers the game then. `content`
 * settles when the screen has what it asked the servers for. Fails when a picture or skeleton can't be had, which
 * the caller reports as "PL_Loaderror".
 */
export async function launch(content?: Promise<unknown>): Promise<void> {
  const { assets } = Game.running;
  if (content && (await assets.ready())) await settledOrLate(content, CONTENT_WAIT_MS);
  if (!(await assets.ready())) throw new Error(`The first screen could not be loaded. ${assets.failure}`);
  GFM.setGameState(EWebGameState.GAMELAUNCH);
  assets.preload('shared');
}
