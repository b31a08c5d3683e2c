/*
 * Describes the game's first scene as a single node that carries FishingRoomScene.
 */
import type { NodeSpec } from '#engine/view/build';
import { FishingRoomScene } from './FishingRoomScene';

export const prefabs: Record<string, NodeSpec> = {
  'scene/FishingRoom': { name: 'FishingRoom', with: [FishingRoomScene] },
};
