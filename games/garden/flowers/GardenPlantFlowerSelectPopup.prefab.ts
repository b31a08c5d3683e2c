import type { NodeSpec } from '#engine/view/build';
import { ListView } from '#engine/view/ListView';
import { mask } from '#framework/ui/specs';
import { GardenPlantFlowerSelectPopup } from '#games/garden/flowers/GardenPlantFlowerSelectPopup';
import { SMALL_SEED_CARD } from '#games/garden/flowers/seedCard';
import { meadow } from '#games/garden/flowers/specs';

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
          { name: 'Background', size: [780, 404], sprite: 'common/window', blocksTouch: true },
          { ...meadow(4, 728, 344), opacity: 200 },
          {
            name: 'ListContent',
            size: [720, 328],
            mask: { radius: 20 },
            with: [
              [ListView, { cell: SMALL_SEED_CARD, gap: [8, 6], columns: 5, padding: [7, 7], centred: true }],
            ],
            children: [{ name: 'Content' }],
          },
        ],
      },
    ],
  },
} satisfies Record<string, NodeSpec>;
