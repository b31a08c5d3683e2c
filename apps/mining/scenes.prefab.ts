/*
 * Describes the mining room's scene as data: a root that fills the screen and carries the scene's
 * component, with the board and the local challenge flow under it.
 */
import type { NodeSpec } from '#engine/view/build';
import { FillScreen } from '#engine/view/Pin';
import { gameBoard } from '#games/mining/board/gameBoard';
import { MiningLocalChallengeFlow } from '#games/mining/flow/MiningLocalChallengeFlow';
import { MiningRoomScene } from './MiningRoomScene';

export const prefabs: Record<string, NodeSpec> = {
  'scene/MiningRoom': {
    name: 'MiningRoom',
    with: [FillScreen, MiningRoomScene],
    children: [gameBoard, { name: 'MiningLocalChallengeFlow', with: [MiningLocalChallengeFlow] }],
  },
};
