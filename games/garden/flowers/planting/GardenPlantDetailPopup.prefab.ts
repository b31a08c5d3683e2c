import type { NodeSpec } from '#engine/view/build';
import { panel, plate, popup, words } from '#framework/ui/kit/specs';
import { dragTip, meadow } from '#games/garden/ui/specs';
import { GardenPlantDetailPopup, SPEED_CARD_CONFIGS } from './GardenPlantDetailPopup';

const speedCards = SPEED_CARD_CONFIGS.map(
  ({ nodeName, iconResource }, i): NodeSpec => ({
    name: nodeName,
    x: 212 * (i - 1),
    y: 2,
    size: [200, 252],
    sprite: 'common/card',
    button: 0.95,
    active: false,
    children: [
      { name: 'CardPlate', y: 32, size: [160, 160], sprite: 'common/plate' },
      { name: 'CardIcon', y: 32, size: [128, 128], sprite: `daduzaru/warehouse/${iconResource}` },
      { name: 'CountBg', x: 50, y: -26, size: [84, 44], sprite: 'common/tag_cream' },
      words('CardNameLabel', [0, -82, 184, 40], 29, { bold: true }),
      words('CardCountLabel', [50, -25, 72, 40], 30, { bold: true }),
    ],
  }),
);

export const prefabs = {
  'prefab/daduzaru/popup/plantArea/GardenPlantDetailPopup': popup(
    GardenPlantDetailPopup,
    panel(740, 880, '', [
      meadow(222, 664, 272),
      plate('FlowerPlate', 0, 254, 176),
      {
        name: 'HarvestTimeGroup',
        y: 118,
        children: [
          { name: 'TimeBg', size: [410, 88], sprite: 'common/pill' },
          { name: 'Clock', x: -168, y: 2, size: [88, 88], sprite: 'common/clock' },
          words('TimeLabel', [-20, 3, 204, 60], 46, { bold: true }),
          words('HarvestSuffixLabel', [136, 2, 106, 42], 30, { text: '后收获', bold: true }),
        ],
      },
      {
        name: 'SpeedCardGroup',
        y: -102,
        children: [{ name: 'SpeedCardBg', y: 2, size: [664, 288], sprite: 'common/hollow' }, ...speedCards],
      },
      dragTip(-328, '长按卡片，\n拖过花朵连续加速'),
    ]),
  ),
} satisfies Record<string, NodeSpec>;
