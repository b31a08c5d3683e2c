import type { NodeSpec } from '#engine/view/build';
import { GardenMicPavilionCtrl } from '#games/garden/social/GardenMicPavilionCtrl';

export const prefabs: Record<string, NodeSpec> = {
  'prefab/daduzaru/map/GardenMicPavilion': {
    name: 'GardenMicPavilion',
    size: [210, 230],
    with: [GardenMicPavilionCtrl],
    children: [{ name: 'BuildingImage', sprite: 'daduzaru/map/mic_pavilion' }],
  },
};
