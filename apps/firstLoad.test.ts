/*
 * Boots games with loaders that are slow, fail or fall silent, and checks which files they ask for
 * and what the host hears of the start. boot notes the sheets asked for before and after the
 * launch, and can make single attempts fail. Tests about slow or silent lines replace the loader's
 * copy function instead. launchStates reduces the host's traffic to launches and failed starts.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { games } from '#apps/host/games';
import { type BootedGame, bootGame } from '#apps/host/testing/bootGame';
import { MOST_TEXTURE_BYTES, textureBytes } from '#apps/host/testing/textureBytes';
import { skipWelcome } from '#apps/restaurant/inTheKitchen';
import { collectArt } from '#art/build/collectArt';
import { testArt } from '#art/build/testArt';
import type { AssetLoader } from '#engine/assets/AssetLoader';
import { Assets } from '#engine/assets/Assets';
import { nodeLoader } from '#engine/testing/nodeLoader';
import { EWebGameState } from '#framework/bridge/messages';
import type { GameProfile } from '#framework/core/GameProfile';
import { GFM } from '#framework/core/GFM';

const profiles = import.meta.glob<Partial<GameProfile>>('./*/profile.ts', { eager: true, import: 'profile' });

let booted: BootedGame | undefined;
beforeEach(() => {
  for (const kind of ['log', 'warn', 'error'] as const) vi.spyOn(console, kind).mockReturnValue();
});
afterEach(() => {
  booted?.end();
  booted = undefined;
  vi.restoreAllMocks();
});

/** Boots a game whose sheets take a while, and notes which it asks for before and after its launch. */
async function boot(game: string, fails = (_file: string, _attempt: number) => false) {
  const asked = { before: [] as string[], after: [] as string[] };
  const loader: AssetLoader = {
    ...nodeLoader,
    async image(address) {
      const file = address.slice(address.lastIndexOf('/') + 1);
      // The state at the moment of the request decides, so a sheet asked for before the launch
      // counts as such even if it arrives later.
      const list = GFM.gameState === EWebGameState.GAMELAUNCH ? asked.after : asked.before;
      list.push(file);
      // The request has just been added to the list, so the first attempt is number 1.
      if (fails(file, list.filter((other) => other === file).length)) throw new Error('503');
      await new Promise((resolve) => setTimeout(resolve, 200));
      return nodeLoader.image(address);
    },
  };
  const { sheets, pictures } = await testArt(game);
  // Spied on before the boot, so that pictures taken during the start are noted too.
  const taken = vi.spyOn(Assets.prototype, 'frame');
  // The welcome's popups wait for their own sheets, and leave no gap.
  booted = await bootGame(profiles[`./${game}/profile.ts`]!, {
    loader,
    before: game === 'restaurant' ? skipWelcome : undefined,
  });
  // A path without a picture or a sheet ends up at index -1, finds nothing and is not shared.
  const isShared = (path: string) => sheets[pictures[path]?.sheet ?? -1]?.preload === 'shared';
  // Worked out before the extra second of play, so only pictures taken up to the end of the boot
  // count.
  const sharedPictures = [...new Set(taken.mock.calls.flat())].filter(isShared);
  await booted.game.play(1);
  const among = (files: string[]) => sheets.filter(({ file }) => files.includes(file));
  return {
    sheets,
    sharedPictures,
    before: among(asked.before),
    after: among(asked.after),
    told: booted.told(),
  };
}

test.each(games())('the %s launches with few sheets, and then fetches only the shared ones', async (game) => {
  const { sheets, sharedPictures, before, after, told } = await boot(game);
  expect(told).toContain('PL_Launch');
  expect(sharedPictures, `Name these in apps/${game}/firstScreen.art.ts`).toEqual([]);
  const listed = before.map((sheet) => `${sheet.file}: ${textureBytes([sheet])}`).join('\n');
  expect(textureBytes(before), listed).toBeLessThanOrEqual(MOST_TEXTURE_BYTES);
  // By now each sheet marked for preloading must have been asked for, on either side of the
  // launch.
  expect([...before, ...after]).toEqual(expect.arrayContaining(sheets.filter(({ preload }) => preload)));
  // Any other sheet would fill a gap that the player has seen.
  expect(after.filter(({ preload }) => preload !== 'shared')).toEqual([]);
});

test.each(games())('all that the %s names for its first screen is drawn somewhere', (game) => {
  const { firstScreen, pictures } = collectArt(game);
  const paths = Object.keys(pictures);
  // An entry is the start of a path and may stand for many pictures; one that fits none is
  // reported.
  expect(firstScreen.filter((start) => !paths.some((path) => path.startsWith(start)))).toEqual([]);
});

const pause = (seconds: number) => new Promise((resolve) => setTimeout(resolve, 1000 * seconds));
const launchStates = () =>
  booted!.host.traffic.filter(({ type }) => /Launch|Loaderror/.test(type)).map(({ type }) => type);

test.each(games())(
  'the %s launches without an error on a line that brings one file after the other',
  async (game) => {
    const asked: string[] = [];
    let queue = Promise.resolve();
    // Each file waits for those before it and then comes in two parts of 3 seconds. Of ten files
    // asked for together, the last is there after 60 seconds. The start must bear that wait
    // without a PL_Loaderror.
    const copy: AssetLoader['copy'] = async (address, _, onPart) => {
      asked.push(address);
      queue = queue.then(async () => {
        for (let part = 0; part < 2; part++) await pause(3).then(onPart);
      });
      await queue;
      return { address, free() {} };
    };
    booted = await bootGame(profiles[`./${game}/profile.ts`]!, { loader: { ...nodeLoader, copy } });
    // Stops at the first launch or failure, and gives up after 400 seconds of play.
    for (let left = 400; left > 0 && launchStates().length === 0; left--) await booted.game.play(1);
    // As many requests as different addresses means that no file was asked for twice.
    expect([launchStates(), asked.length]).toEqual([['PL_Launch'], new Set(asked).size]);
  },
);

test.each([
  ['sheet', 'garden', /first/],
  ['skeleton', 'restaurant', /\.json$/],
])('a silent %s of the first screen is told to the host after half a minute', async (_, game, silent) => {
  let isSilent = true;
  const copy: AssetLoader['copy'] = async (address, signal) => {
    // A silent file never arrives. Its promise ends only when the loader aborts the signal, which
    // leaves the way free for another attempt.
    if (isSilent && silent.test(address))
      await new Promise((_, reject) => signal.addEventListener('abort', reject));
    return { address, free() {} };
  };
  booted = await bootGame(profiles[`./${game}/profile.ts`]!, { loader: { ...nodeLoader, copy } });
  // bootGame comes back while the game is still waiting. Two more seconds bring the error.
  expect(launchStates()).toEqual([]);
  await booted.game.play(2);
  expect(launchStates()).toEqual(['PL_Loaderror']);
  isSilent = false;
  await booted.game.play(20);
  // Once files arrive again, the game launches by itself, without a new call to start it.
  expect(launchStates()).toEqual(['PL_Loaderror', 'PL_Launch']);
});

test('files that stall after the launch are no failed start, however soon a match begins', async () => {
  const copy: AssetLoader['copy'] = async (address, signal) => {
    // Files asked for before the launch arrive at once, those asked for later stay silent. Start
    // is included since the test moves the state on right after the launch.
    if (/Launch|Start/.test(GFM.gameState))
      await new Promise((_, reject) => signal.addEventListener('abort', reject));
    return { address, free() {} };
  };
  booted = await bootGame(profiles['./fishing/profile.ts']!, { loader: { ...nodeLoader, copy } });
  GFM.setGameState(EWebGameState.GAMESTART);
  // Longer than the half minute after which a silent file of the first screen is told to the host.
  await booted.game.play(40);
  expect(launchStates()).toEqual(['PL_Launch']);
});

const error = expect.stringMatching(/sheet "first.*503/);

// The number says how many attempts fail for each sheet. With 2, the third succeeds and the host
// hears nothing; with 5, the error is told before the launch; without an end, the error is all
// that comes.
test.each([
  ['twice', 2, [{ type: 'PL_Launch' }]],
  ['for half a minute', 5, [{ type: 'PL_Loaderror', data: { error } }, { type: 'PL_Launch' }]],
  ['for good', Number.POSITIVE_INFINITY, [{ type: 'PL_Loaderror', data: { error } }]],
])("the first screen's sheets fail %s", async (_, failures, states) => {
  await boot('garden', (file, attempt) => file.startsWith('first') && attempt <= failures);
  await booted!.game.play(40);
  const { traffic } = booted!.host;
  expect(traffic.filter(({ type }) => /Launch|Loaderror/.test(type))).toMatchObject(states);
});
