/*
 * Places the sign-in pavilion on the garden's map as one big button, with a badge that
 * GardenSignPavilionCtrl finds by name and shows or hides.
 */
import type { NodeSpec } from '#engine/view/build';
import { GardenSignPavilionCtrl } from './GardenSignPavilionCtrl';

export const prefabs: Record<string, NodeSpec> = {
  'prefab/daduzaru/map/GardenSignPavilion': {
    name: 'GardenSignPavilion',
    size: [210, 230],
    button: 0.96,
    with: [GardenSignPavilionCtrl],
    children: [
      { name: 'BuildingImage', sprite: 'daduzaru/map/sign_pavilion' },
      { name: 'SignBadge', x: 62, y: 92, sprite: 'daduzaru/map/sign_badge' },
    ],
  },
};
