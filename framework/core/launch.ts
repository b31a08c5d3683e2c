import { Game } from '#engine/scene/Game';
import { settledOrLate } from '#engine/scene/settledOrLate';
import { EWebGameState } from '#framework/bridge/messages';
import { App } from '#framework/core/App';
import { GFM } from '#framework/core/GFM';
import { eachProgram, program } from '#framework/core/program';

/** The longest that the launch waits for a slow host or server, once the pictures have left the line to them. */
const CONTENT_WAIT_MS = 1000;

/** A sheet that can't be had is asked for again by itself, so this only needs to look. */
const LOOK_AGAIN_SEC = 1;

/** Seconds without a single byte after which the host hears that the first screen isn't coming. */
const LONGEST_SILENCE = 30;

export const tellError = (reason: string) =>
  GFM.setGameState(EWebGameState.LOADERROR, { error: `The first screen could not be loaded. ${reason}` });

/**
 * Tells the host "PL_Launch" when the first screen is complete, since the host uncovers the game then. `content`
 * settles when the screen has what it asked the servers for. While a picture or skeleton can't be had the host has
 * "PL_Loaderror", and the launch follows when it comes after all.
 */
export async function launch(content?: Promise<unknown>): Promise<void> {
  const { assets } = Game.running;
  if (content && (await assets.ready())) await contentInTime(content);
  while (!(await assets.ready())) {
    if (!App.isRunning) return;
    tellError(assets.failure);
    await App.instance.wait(LOOK_AGAIN_SEC);
  }
  if (!App.isRunning) return;
  endWatch();
  GFM.setGameState(EWebGameState.GAMELAUNCH);
  assets.preload('shared');
  void assets.stockUp(program.profile.wantedFirst);
}

/** Of the watch over the first files. */
let timer: ReturnType<typeof setInterval> | undefined;
const endWatch = () => clearInterval(timer);
eachProgram(endWatch);

/**
 * Watches over files that the first screen needs, until the launch: a slow line may take its time, but a dead one is
 * told to the host. Takes the place of the watch before.
 */
export function watchFirstFiles(files: { readonly arrivals: number | null }): void {
  let { arrivals } = files;
  let silence = 0;
  endWatch();
  timer = setInterval(() => {
    const isSilent = files.arrivals !== null && files.arrivals === arrivals;
    ({ arrivals } = files);
    silence = isSilent ? silence + 1 : 0;
    if (silence === LONGEST_SILENCE) tellError(`Nothing has arrived for ${LONGEST_SILENCE} seconds.`);
  }, 1000);
}

/** Waits for the content while files still come, since some of them may belong to it, and then a moment longer. */
async function contentInTime(content: Promise<unknown>): Promise<void> {
  const { assets } = Game.running;
  let isPending = true;
  const settled = Promise.allSettled([content]).then(() => {
    isPending = false;
  });
  let arrivals: number | null | undefined;
  while (isPending && assets.arrivals !== arrivals) {
    ({ arrivals } = assets);
    await settledOrLate(settled, CONTENT_WAIT_MS);
  }
}
