/*
 * Lays out the popup for a growing plant: the flower's plate, the time left until harvest, a row
 * of speed cards and a hint about dragging them. The cards are generated from the popup's own
 * SPEED_CARD_CONFIGS, so layout and behaviour share the same node names and icons.
 */
import type { NodeSpec } from '#engine/view/build';
import { ink, mask, panel } from '#framework/ui/specs';
import { GardenPlantDetailPopup, SPEED_CARD_CONFIGS } from '#games/garden/flowers/GardenPlantDetailPopup';
import { plate, words } from '#games/garden/flowers/specs';

/**
 * Cards stand 186 apart, 14 more than their width, and `i - 1` centres a row of three at -186, 0
 * and 186. A fourth would land at 372, beyond the panel's edge at 330. They start hidden, with
 * name and count blank.
 */
const speedCards = SPEED_CARD_CONFIGS.map(
  ({ nodeName, iconResource }, i): NodeSpec => ({
    name: nodeName,
    x: 186 * (i - 1),
    y: 4,
    size: [172, 214],
    sprite: 'common/card',
    button: 0.95,
    active: false,
    children: [
      { name: 'Icon', y: 26, size: [116, 116], sprite: `daduzaru/warehouse/${iconResource}` },
      words('CardNameLabel', [0, -50, 160, 32], 23, { bold: true }),
      words('CardCountLabel', [0, -80, 150, 30], 24, { color: ink.soft }),
    ],
  }),
);

/**
 * Three cards span 544, which leaves 23 on either side within the 590 wide background.
 */
export const prefabs = {
  'prefab/daduzaru/popup/plantArea/GardenPlantDetailPopup': {
    name: 'GardenPlantDetailPopup',
    with: [GardenPlantDetailPopup],
    children: [
      mask(),
      panel(660, 660, '', [
        plate('FlowerPlate', -208, 190, 146),
        {
          name: 'HarvestTimeGroup',
          x: 76,
          y: 188,
          children: [
            { name: 'TimeBg', size: [400, 76], sprite: 'common/pill' },
            { name: 'Clock', x: -166, y: 2, size: [80, 80], sprite: 'common/clock' },
            words('TimeLabel', [-22, 2, 200, 56], 42, { bold: true }),
            words('HarvestSuffixLabel', [132, 1, 106, 40], 28, { text: '后收获' }),
          ],
        },
        {
          name: 'SpeedCardGroup',
          y: -38,
          children: [{ name: 'SpeedCardBg', y: 2, size: [590, 250], sprite: 'common/hollow' }, ...speedCards],
        },
        {
          name: 'DragTipImage',
          x: -168,
          y: -238,
          size: [240, 84],
          sprite: 'daduzaru/platarea/garden_plant_drag_tip',
        },
        words('DragTipLabel', [128, -238, 330, 36], 24, {
          text: '长按卡片，拖过花朵连续加速',
          color: ink.soft,
          align: 'left',
        }),
      ]),
    ],
  },
} satisfies Record<string, NodeSpec>;
