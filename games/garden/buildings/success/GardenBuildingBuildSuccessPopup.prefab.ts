/*
 * Lays out the card that answers a successful build: the building's name on a ribbon, its picture
 * and description, the two rewards, a tip and the confirm button. The subtitle, the reward heading
 * and the button carry fixed words; the popup class finds the other labels by name, writes them,
 * and hides the parts that have nothing to show.
 */
import type { NodeSpec } from '#engine/view/build';
import { row } from '#framework/ui/kit/Layout';
import { button, icon, mask, words } from '#framework/ui/kit/specs';
import { growingPanel, paragraph, tipStrip } from '#games/garden/buildings/growingPanel';
import { BROWN, PINK, showcase, starredName } from '#games/garden/buildings/looks';
import { GardenBuildingBuildSuccessPopup } from './GardenBuildingBuildSuccessPopup';

/**
 * The name is a prefix for three nodes: Exp gives ExpReward, ExpIcon and ExpRewardLabel. The popup
 * writes the label and hides the whole card by these names.
 */
const reward = (name: string, sprite: string, color: string): NodeSpec => ({
  name: `${name}Reward`,
  size: [180, 164],
  sprite: 'common/card',
  children: [
    { name: 'Glow', y: 22, size: [150, 150], sprite: 'common/glow' },
    { ...icon(`${name}Icon`, sprite, 84), y: 24 },
    words(`${name}RewardLabel`, [0, -46, 156, 44], 34, { color, bold: true }),
  ],
});

/**
 * Two cards of 180 and a gap of 28 take 388 of the 576 width.
 */
const rewards: NodeSpec = {
  name: 'Rewards',
  size: [576, 248],
  sprite: 'common/hollow',
  children: [
    words('RewardTitleLabel', [0, 90, 520, 40], 30, { text: '建造奖励', color: BROWN, bold: true }),
    row(
      'RewardRow',
      [
        reward('Exp', 'daduzaru/hud/garden_top_exp_icon', '#2c7dbd'),
        reward('RedPacket', 'common/red_packet', PINK),
      ],
      { y: -24, gap: 28 },
    ),
  ],
};

/**
 * The tip starts inactive, and the popup turns it on only for flowers saved by the Inspiration
 * direction.
 */
export const prefabs: Record<string, NodeSpec> = {
  'prefab/daduzaru/popup/buildingShop/innerDialog/BuildSuccessPopup': {
    name: 'GardenBuildingBuildSuccessPopup',
    with: [GardenBuildingBuildSuccessPopup],
    children: [
      mask(160),
      growingPanel(
        'red',
        [
          words('SubtitleLabel', [0, 0, 576, 52], 38, {
            text: '恭喜你,建造了新建筑',
            color: '#e0553a',
            bold: true,
          }),
          showcase(340),
          paragraph('DescriptionLabel', 28),
          rewards,
          { ...tipStrip('TipsBgRect', 'TipsLabel'), active: false },
          button('ConfirmButton', '确认', { size: [328, 104] }),
        ],
        starredName(['NameDecorationLeft', 'BuildingNameLabel', 'NameDecorationRight'], 'red'),
      ),
    ],
  },
};
