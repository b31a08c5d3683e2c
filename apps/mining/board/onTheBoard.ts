import { vi } from 'vitest';
import { playTill } from '#apps/host/testing/playTill';
import { testArt } from '#art/build/testArt';
import type { AssetLoader } from '#engine/assets/AssetLoader';
import { nodeLoader } from '#engine/testing/nodeLoader';
import { textOn } from '#engine/testing/shown';
import { build } from '#engine/view/build';
import { FillScreen } from '#engine/view/Pin';
import { startFixture } from '#framework/core/gameFixture';
import { componentIn } from '#framework/ui/componentIn';
import { gameBoard } from '#games/mining/board/gameBoard';
import { HookController } from '#games/mining/board/hook/HookController';
import { MiningGameBoard } from '#games/mining/board/MiningGameBoard';
import { OreItem } from '#games/mining/board/ore/OreItem';
import { models } from '#games/mining/models';
import { MiningSfx } from '#games/mining/sound/MiningSfx';

/** For tests: the board with the game's real art, in a bare room of the nodes that it looks for. */
export async function onTheBoard(loader: AssetLoader = nodeLoader) {
  const manifest = await testArt('mining');
  const assets = { manifest, base: '.cache/art/mining/', loader };
  const { game } = startFixture({}, { designSize: [720, 1600], models }, assets);
  const scene = game.root.addChild(
    build({
      name: 'Scene',
      with: [FillScreen],
      children: [
        { name: 'GameViewport', y: -278, size: [720, 820], children: [gameBoard] },
        { name: 'MiningLiveRoom', children: [{ name: 'MinerLayer', y: -278 }] },
      ],
    }),
  );
  const board = componentIn(scene, 'GameBoard', MiningGameBoard);
  const heard = {
    ticks: [] as number[],
    coins: [] as (number | null)[],
    ends: [] as string[],
    sounds: [] as string[],
  };
  vi.spyOn(MiningSfx.instance, 'play').mockImplementation((name) => void heard.sounds.push(name));
  board.onRoundTick = (seconds) => heard.ticks.push(seconds);
  board.onRoundCoins = (sum) => sum !== heard.coins.at(-1) && heard.coins.push(sum);
  board.onRoundTimeout = () => heard.ends.push('timeout');
  board.onRoundCleared = () => heard.ends.push('cleared');
  board.setEmbeddedViewport();
  board.setRoundVisible(true);

  const miners = ['Miner_L', 'Miner_R'].map((name) => scene.find(name)!);
  const all = (name: string) => [...scene.walk()].filter((node) => node.name === name);
  return {
    game,
    scene,
    board,
    heard,
    miners,
    hooks: miners.map((miner) => componentIn(miner, 'HookRoot', HookController)),
    /** Also those in a claw. */
    ores: () => [...scene.walk()].flatMap((node) => node.getComponent(OreItem) ?? []),
    /** What the labels of this name read, hidden or not. */
    read: (name: string) => all(name).map(textOn),
    tap: () => game.tap(board.node),
    /** Plays frame by frame until something is so. */
    until: (isSo: () => unknown, seconds = 15) => playTill({ game }, isSo, 1 / 60, seconds),
  };
}
