/*
 * Describes the stage's node tree: two player seats, the list of side seats, and the decor between
 * the pair, which starts hidden and without a picture. `MicStageView` sits on the root and finds
 * nodes such as "SideList" by name, so names must change in both places.
 */
import type { NodeSpec } from '#engine/view/build';
import { LayoutMetrics } from '#framework/room/layout/LayoutMetrics';
import { MIC_STAGE_HEIGHT, MicStageView } from './MicStageView';
import { playerSeat, sideSeat } from './seat/seatSpecs';

const relationText = { fontSize: 16, lineHeight: 20, outline: { color: '#6b45bd', width: 2 } };

export const prefabs: Record<string, NodeSpec> = {
  'prefab/mining/room/mic/MicStage': {
    name: 'MicStage',
    size: [LayoutMetrics.DESIGN_WIDTH, MIC_STAGE_HEIGHT],
    with: [MicStageView],
    children: [
      { name: 'IntimacyDecor', active: false, sprite: { frame: null } },
      playerSeat(2),
      playerSeat(3),
      { name: 'SideList', children: [1, 2, 3].map(sideSeat) },
      {
        name: 'RelationLine',
        y: 54,
        active: false,
        sprite: { frame: null },
        children: [{ name: 'RelationText', y: -64, label: relationText }],
      },
    ],
  },
};
