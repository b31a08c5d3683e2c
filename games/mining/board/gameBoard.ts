import type { NodeSpec } from '#engine/view/build';
import { overRock } from '#games/mining/ui/specs';
import { HookController } from './hook/HookController';
import { HookLook, hookParts } from './hook/HookLook';
import { MiningGameBoard } from './MiningGameBoard';
import { MinerUnit } from './miner/MinerUnit';
import { harvestBadge } from './reward/MiningHarvestBadge';

/** A miner at a winch; `inwards` is 1 for the left one and -1 for the right. The board places them. */
function miner(name: string, inwards: number, handle: string): NodeSpec {
  const x = 36 * inwards;
  return {
    name,
    with: [MinerUnit],
    children: [
      {
        name: 'Visual',
        x,
        // The art is drawn at about the size it has in the room, where the board scales it down by half.
        children: [
          { name: 'Spine', scale: 2, skeleton: { skin: 'normal', animation: 'idle' } },
          { name: 'Full', x: -60, y: 40, size: [320, 300], active: false },
          { name: 'Handle', scale: 2, sprite: `mining/miner/${handle}/winch_handle`, active: false },
        ],
      },
      harvestBadge(-8 * inwards, 116),
      { name: 'HookRoot', x, with: [HookLook, HookController], children: hookParts },
      { name: 'Axle', x, sprite: 'mining/hook/axle' },
    ],
  };
}

/** The scene's "GameBoard". It is hidden until a round begins. */
export const gameBoard: NodeSpec = {
  name: 'GameBoard',
  active: false,
  with: [MiningGameBoard],
  children: [
    { name: 'Hud', label: overRock('', 34) },
    {
      name: 'Tip',
      size: [640, 44],
      label: overRock('点屏幕出钩 · 钩子自动摆动', 28, { overflow: 'shrink' }),
    },
    { name: 'OreLayer' },
    miner('Miner_L', 1, 'parts1'),
    miner('Miner_R', -1, 'parts2'),
  ],
};
