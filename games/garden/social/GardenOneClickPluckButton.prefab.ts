import type { NodeSpec } from '#engine/view/build';
import { onTone } from '#framework/ui/specs';
import { GardenOneClickPluckButtonCtrl } from '#games/garden/social/GardenOneClickPluckButtonCtrl';

export const prefabs: Record<string, NodeSpec> = {
  'prefab/daduzaru/visitor/GardenOneClickPluckButton': {
    name: 'GardenOneClickPluckButton',
    active: false,
    // Small, as it stands in the middle of the flowers.
    size: [184, 170],
    button: 0.92,
    with: [GardenOneClickPluckButtonCtrl],
    children: [
      { name: 'Icon', y: 26, sprite: 'daduzaru/visitor/garden_one_click_pluck_icon' },
      { name: 'Plate', y: -50, size: [184, 56], sprite: 'common/tag_gold' },
      {
        name: 'TitleLabel',
        y: -49,
        size: [156, 46],
        label: { ...onTone('', 'gold', 32), overflow: 'shrink' },
      },
    ],
  },
};
