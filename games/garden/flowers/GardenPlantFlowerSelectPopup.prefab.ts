import type { NodeSpec } from '#engine/view/build';
import { ListView } from '#engine/view/ListView';
import { mask } from '#framework/ui/specs';
import { GardenPlantFlowerSelectPopup } from '#games/garden/flowers/GardenPlantFlowerSelectPopup';

export const prefabs = {
  'prefab/daduzaru/popup/plantArea/GardenPlantFlowerSelectPopup': {
    name: 'GardenPlantFlowerSelectPopup',
    with: [GardenPlantFlowerSelectPopup],
    children: [
      mask(),
      {
        name: 'Content',
        size: [720, 360],
        children: [
          { name: 'Background', size: [764, 404], sprite: 'common/window', blocksTouch: true },
          {
            name: 'ListContent',
            size: [720, 328],
            mask: { radius: 20 },
            with: [
              [ListView, { cell: [120, 152], gap: [24, 8], columns: 5, padding: [8, 8], centred: true }],
            ],
            children: [{ name: 'Content' }],
          },
        ],
      },
    ],
  },
} satisfies Record<string, NodeSpec>;
