import type { NodeSpec } from '#engine/view/build';
import { onTone } from '#framework/ui/kit/specs';
import { GardenOneClickPluckButtonCtrl } from './GardenOneClickPluckButtonCtrl';

export const prefabs: Record<string, NodeSpec> = {
  'prefab/daduzaru/visitor/GardenOneClickPluckButton': {
    name: 'GardenOneClickPluckButton',
    active: false,
    // Flat, so that it fits between two rows of blossoms in the middle of the field.
    size: [240, 100],
    button: 0.92,
    with: [GardenOneClickPluckButtonCtrl],
    children: [
      { name: 'Plate', sprite: 'daduzaru/visitor/garden_one_click_pluck_plate' },
      { name: 'Icon', x: -76, y: 6, sprite: 'daduzaru/visitor/garden_one_click_pluck_icon' },
      {
        name: 'TitleLabel',
        x: 31,
        y: 4,
        size: [140, 46],
        label: { ...onTone('', 'gold', 32), overflow: 'shrink' },
      },
    ],
  },
};
