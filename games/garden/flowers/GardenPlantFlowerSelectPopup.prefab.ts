/*
 * Lays out the seed chooser, a framed picture with a clipped grid of small seed cards, five to a
 * row.
 */
import type { NodeSpec } from '#engine/view/build';
import { ListView } from '#engine/view/ListView';
import { popup } from '#framework/ui/specs';
import { GardenPlantFlowerSelectPopup } from '#games/garden/flowers/GardenPlantFlowerSelectPopup';
import { SMALL_SEED_CARD } from '#games/garden/flowers/seedCard';

/**
 * Size and picture come from the popup class, so the frame, background and list all follow a
 * change made there.
 */
const { resourceName, width, height } = GardenPlantFlowerSelectPopup.imageConfig;

/**
 * The frame is 62 taller but sits 4 lower, so it reaches 27 above the picture and 35 below.
 */
export const prefabs = {
  'prefab/daduzaru/popup/plantArea/GardenPlantFlowerSelectPopup': popup(GardenPlantFlowerSelectPopup, {
    name: 'Content',
    size: [width, height],
    children: [
      {
        name: 'Frame',
        y: -4,
        size: [width + 52, height + 62],
        sprite: 'common/window',
        blocksTouch: true,
      },
      { name: 'Background', size: [width, height], sprite: `daduzaru/platarea/${resourceName}` },
      {
        name: 'ListContent',
        size: [width, height - 16],
        mask: { radius: 20 },
        with: [
          [ListView, { cell: SMALL_SEED_CARD, gap: [8, 6], columns: 5, padding: [7, 7], centred: true }],
        ],
        children: [{ name: 'Content' }],
      },
    ],
  }),
} satisfies Record<string, NodeSpec>;
