import { component, type NodeSpec } from '#engine/view/build';
import { ListView } from '#engine/view/ListView';
import { panel, popup } from '#framework/ui/kit/specs';
import { dragTip } from '#games/garden/ui/specs';
import { GardenPlantFlowerSelectPopup } from './GardenPlantFlowerSelectPopup';
import { SEED_DRAG_TIP, SMALL_SEED_CARD } from './seedCard';

const { resourceName, width, height } = GardenPlantFlowerSelectPopup.imageConfig;

export const prefabs = {
  'prefab/daduzaru/popup/plantArea/GardenPlantFlowerSelectPopup': popup(GardenPlantFlowerSelectPopup, {
    name: 'Content',
    size: [width, height],
    children: [
      // Stands around the list, whose size and middle a guide relies on.
      panel(width + 52, height + 256, '选择花种', [dragTip(-218, SEED_DRAG_TIP)], {
        name: 'Frame',
        y: -32,
        tone: 'green',
      }),
      { name: 'Background', size: [width, height], sprite: `daduzaru/platarea/${resourceName}` },
      {
        name: 'ListContent',
        size: [width, height - 16],
        mask: { radius: 20 },
        with: [
          component(ListView, {
            cell: SMALL_SEED_CARD,
            gap: [8, 6],
            columns: 5,
            padding: [7, 7],
            centred: true,
          }),
        ],
        children: [{ name: 'Content' }],
      },
    ],
  }),
} satisfies Record<string, NodeSpec>;
