import type { NodeSpec } from '#engine/view/build';
import { GardenTopHudCtrl } from '#games/garden/scene/GardenTopHudCtrl';

export const prefabs = {
  'prefab/daduzaru/hud/GardenTopHud': {
    name: 'GardenTopHud',
    size: [828, 200],
    pin: { top: 0 },
    with: [GardenTopHudCtrl],
    children: [{ name: 'FlowerCoinInfo' }, { name: 'LevelInfo' }, { name: 'RedPacketInfo' }],
  },
} satisfies Record<string, NodeSpec>;
