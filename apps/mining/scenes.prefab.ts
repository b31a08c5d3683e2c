import type { NodeSpec } from '#engine/view/build';
import { FillScreen } from '#engine/view/Pin';
import { gameBoard } from '#games/mining/board/gameBoard';
import { MiningRoomScene } from './MiningRoomScene';

export const prefabs: Record<string, NodeSpec> = {
  'scene/MiningRoom': {
    name: 'MiningRoom',
    // WIRE(MiningLocalChallengeFlow): add it so that it starts before MiningRoomScene; it mounts the shell
    with: [FillScreen, MiningRoomScene],
    children: [gameBoard],
  },
};
