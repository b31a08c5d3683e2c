import type { NodeSpec } from '#engine/view/build';
import { GardenFunctionBarCtrl } from '#games/garden/scene/GardenFunctionBarCtrl';

export const prefabs = {
  'prefab/daduzaru/hud/GardenFunctionBar': {
    name: 'GardenFunctionBar',
    size: [828, 200],
    pin: { bottom: 0 },
    with: [GardenFunctionBarCtrl],
  },
} satisfies Record<string, NodeSpec>;
