import { testArt } from '#art/build/testArt';
import type { AssetLoader } from '#engine/assets/AssetLoader';
import { nodeLoader } from '#engine/testing/nodeLoader';
import { TestGame } from '#engine/testing/TestGame';
import { EWebGameState } from '#framework/bridge/messages';
import type { GameProfile } from '#framework/core/GameProfile';
import { GFM } from '#framework/core/GFM';
import { openGame } from '#framework/core/openGame';
import { program } from '#framework/core/program';
import { fakeSvga } from '#framework/ui/svga/svgaFixture';
import { offerStandIn } from './offerStandIn';

const LONGEST_START = 30;
const isOver = (state: string) => state === EWebGameState.GAMELAUNCH || state === EWebGameState.LOADERROR;

type StandIn = ReturnType<typeof offerStandIn>;

export interface BootOptions {
  /** Who plays; see `people`. */
  player?: StandIn['player'];
  /** Changes the host or the server before the game meets them. */
  before?: (standIn: StandIn) => unknown;
  /** Brings the game's own files, in place of one that never fails. */
  loader?: AssetLoader;
}

export interface BootedGame extends StandIn {
  game: TestGame;
  /** What the game has told its host so far, such as "PL_Launch". */
  told(): string[];
}

/**
 * Boots a whole game against the stand-in host and server and lets time pass until it has launched or given up.
 * Use it like a player: `game.tap(…)`, `game.play(60)`. Call `end` after each test.
 */
export async function bootGame(
  profile: Partial<GameProfile>,
  options: BootOptions = {},
): Promise<BootedGame> {
  const standIn = offerStandIn(profile.name ?? '', options.player);
  await options.before?.(standIn);
  const game = await openTestGame(profile, options.loader);
  return {
    ...standIn,
    game,
    told: () => standIn.host.traffic.filter(({ from }) => from === 'game').map(({ type }) => type),
    end() {
      game.dispose();
      standIn.end();
    },
  };
}

/** Starts the game for the host that is there. One that ran before must have ended. */
export async function openTestGame(profile: Partial<GameProfile>, loader = nodeLoader): Promise<TestGame> {
  const manifest = await testArt(profile.name ?? '');
  GFM.reset(profile);
  const [width, height] = program.profile.designSize;
  const { name, prefabs } = program.profile;
  const assets = { manifest, base: `.cache/art/${name}/`, prefabs, loader };
  const game = new TestGame({ width, height, assets });
  fakeSvga();
  await openGame(game);
  while (!isOver(GFM.gameState) && game.time < LONGEST_START) await game.play(0.1);
  return game;
}
