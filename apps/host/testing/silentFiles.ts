import { expect, test, vi } from 'vitest';
import { testArt } from '#art/build/testArt';
import type { AssetLoader } from '#engine/assets/AssetLoader';
import { nodeLoader } from '#engine/testing/nodeLoader';
import { EWebGameState } from '#framework/bridge/messages';
import type { GameProfile } from '#framework/core/GameProfile';
import { GFM } from '#framework/core/GFM';
import type { BootOptions } from './bootGame';
import { inSight, isScreenClosing } from './inSight';
import { type Playing, startPlaying } from './playEachTest';
import { playTill } from './playTill';
import { undrawn } from './undrawn';

/** Until all is drawn once the files answer again. */
const LONGEST_RECOVERY = 20;

/** Two seconds, and what a push and a frame take. */
const SOON = 2.3;

const nameOf = (address: string) => address.split('/').at(-1)!;

/** A line on which some of a game's files never answer from its launch on. */
export class SilentFiles {
  /** Files that the game has made use of since its launch. */
  readonly used = new Set<string>();
  /** Files that have been asked for in vain, and haven't come since. */
  readonly missing = new Set<string>();
  private _silent: ReadonlySet<string>;

  constructor(silent: readonly string[]) {
    this._silent = new Set(silent);
  }

  get loader(): AssetLoader {
    const { image, text, bytes } = nodeLoader;
    const noted =
      <T>(read: (address: string) => Promise<T>) =>
      (address: string) => {
        if (hasLaunched()) this.used.add(nameOf(address));
        return read(address);
      };
    return {
      image: noted(image),
      text: noted(text),
      bytes: noted(bytes!),
      copy: async (address, signal) => {
        const file = nameOf(address);
        if (hasLaunched() && this._silent.has(file)) {
          this.missing.add(file);
          await new Promise((_, reject) => signal.addEventListener('abort', reject));
        }
        this.missing.delete(file);
        return { address, free() {} };
      },
    };
  }

  /** What is asked for from now on comes at once. A connection that hangs goes on hanging until the game gives it up. */
  answerAgain(): void {
    this._silent = new Set();
  }
}

/** Lets time pass until something is so, and fails with these words when that takes longer than looks are waited for. */
export const playTillSoon = (playing: Playing, isSo: () => unknown, fault: () => string): Promise<void> =>
  playTill(playing, isSo, 0.1, SOON).catch(() => {
    throw new Error(fault());
  });

/** Whether something is in sight and no longer waits for its pictures. */
export function isDrawn(what: string): boolean {
  let node = inSight(what);
  if (!node) return false;
  while (node && !node.veiled && node.opacity > 0) node = node.parent;
  return !node;
}

/** Lets time pass until something can be seen and used, by its name or text, and fails when that takes too long. */
export const seeSoon = (playing: Playing, what: string): Promise<void> =>
  playTillSoon(
    playing,
    () => isDrawn(what) && !isScreenClosing(),
    () => `There is still no "${what}" on the screen, but ${playing.read()} ${playing.toasts}`,
  );

const hasLaunched = () => GFM.gameState === EWebGameState.GAMELAUNCH;

/** The files of each sheet, skeleton and data file of a game, such as a model. */
async function filesOf(game: string): Promise<string[][]> {
  const { sheets, skeletons, data } = await testArt(game);
  return [
    ...sheets.map(({ file }) => [file]),
    ...Object.values(skeletons).map(({ json, atlas }) => [json, atlas]),
    ...Object.values(data).map((file) => [file]),
  ];
}

/**
 * Tests that nobody waits for looks: plays a round once for each sheet, skeleton and model that it makes use of, while
 * this one is silent, and once while all others are. `playRound` goes from the launch to the settlement, and fails if
 * anything comes late. When the files answer again, all must soon be drawn.
 */
export function testSilentFiles(
  profile: Partial<GameProfile>,
  playRound: (playing: Playing) => Promise<void>,
  options: Pick<BootOptions, 'before'> = {},
): void {
  const playWithout = async (silent: string[]): Promise<SilentFiles> => {
    const files = new SilentFiles(silent);
    const playing = await startPlaying(profile, { ...options, loader: files.loader });
    // Ten frames a second are enough to see who waits.
    playing.game.pace = 0.1;
    try {
      await playRound(playing);
      files.answerAgain();
      await playing.game.play(LONGEST_RECOVERY);
      const late = [...undrawn().map(({ path, where }) => `${path} at ${where}`), ...files.missing];
      expect(late, late.join()).toEqual([]);
    } finally {
      playing.end();
      vi.restoreAllMocks();
    }
    return files;
  };

  test('a round never waits for a silent file', { timeout: 300_000 }, async () => {
    const { used } = await playWithout([]);
    const all = await filesOf(profile.name!);
    const needed = all.filter((files) => files.some((file) => used.has(file)));
    const others = all.filter((files) => !needed.includes(files)).flat();
    const faults: Record<string, string> = {};
    for (const silent of [...needed, others])
      await playWithout(silent).catch(({ message }) => {
        faults[silent.join()] = message;
      });
    expect(faults).toEqual({});
  });
}
