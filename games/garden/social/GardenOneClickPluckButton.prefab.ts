import type { NodeSpec } from '#engine/view/build';
import { onTone } from '#framework/ui/specs';
import { GardenOneClickPluckButtonCtrl } from '#games/garden/social/GardenOneClickPluckButtonCtrl';

export const prefabs: Record<string, NodeSpec> = {
  'prefab/daduzaru/visitor/GardenOneClickPluckButton': {
    name: 'GardenOneClickPluckButton',
    active: false,
    size: [330, 116],
    button: 0.92,
    with: [GardenOneClickPluckButtonCtrl],
    children: [
      { name: 'Plate', size: [330, 110], sprite: 'common/button_gold' },
      { name: 'Icon', x: -104, y: 12, sprite: 'daduzaru/visitor/garden_one_click_pluck_icon' },
      {
        name: 'TitleLabel',
        x: 46,
        y: 4,
        size: [190, 60],
        label: { ...onTone('', 'gold', 42), overflow: 'shrink' },
      },
    ],
  },
};
