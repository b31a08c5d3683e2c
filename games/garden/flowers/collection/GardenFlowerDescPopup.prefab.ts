import type { NodeSpec } from '#engine/view/build';
import { ScrollView } from '#engine/view/ScrollView';
import { mask, panel } from '#framework/ui/kit/specs';
import { GardenFlowerDescPopup } from './GardenFlowerDescPopup';

export const prefabs = {
  'prefab/daduzaru/popup/flowerShop/innerDialog/GardenFlowerDescPopup': {
    name: 'GardenFlowerDescPopup',
    with: [GardenFlowerDescPopup],
    children: [
      mask(120),
      panel(
        760,
        1170,
        '',
        [
          {
            name: 'Rules',
            y: -20,
            size: [700, 1050],
            mask: { radius: 20 },
            with: [ScrollView],
            children: [{ name: 'Content', size: [700, 0], anchor: [0.5, 1] }],
          },
        ],
        { tone: 'blue' },
      ),
    ],
  },
} satisfies Record<string, NodeSpec>;
