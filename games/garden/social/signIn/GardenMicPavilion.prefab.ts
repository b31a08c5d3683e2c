import type { NodeSpec } from '#engine/view/build';
import { MIC_PAVILION_SHIFT } from '#games/garden/scene/map/places.art';
import { GardenMicPavilionCtrl } from './GardenMicPavilionCtrl';

export const prefabs: Record<string, NodeSpec> = {
  'prefab/daduzaru/map/GardenMicPavilion': {
    name: 'GardenMicPavilion',
    size: [210, 230],
    anchor: [0.5 - MIC_PAVILION_SHIFT / 210, 0.5],
    with: [GardenMicPavilionCtrl],
    children: [{ name: 'BuildingImage', x: MIC_PAVILION_SHIFT, sprite: 'daduzaru/map/mic_pavilion' }],
  },
};
