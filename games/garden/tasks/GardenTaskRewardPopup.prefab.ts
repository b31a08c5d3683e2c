import type { NodeSpec } from '#engine/view/build';
import { turningRays } from '#framework/ui/kit/rays';
import { ink, mask, onTone, words } from '#framework/ui/kit/specs';
import { GardenTaskRewardPopup } from './GardenTaskRewardPopup';

const rewardItem = (name: string): NodeSpec => ({
  name,
  size: [180, 200],
  children: [
    { name: 'RewardIcon', y: 30, size: [140, 140] },
    words('RewardLabel', [0, -72, 164, 44], 32, { bold: true, color: ink.text }),
  ],
});

export const prefabs: Record<string, NodeSpec> = {
  'prefab/daduzaru/popup/reward/GardenTaskRewardPopup': {
    name: 'GardenTaskRewardPopup',
    with: [GardenTaskRewardPopup],
    children: [
      mask(160),
      {
        name: 'Content',
        size: [600, 560],
        blocksTouch: true,
        children: [
          { name: 'Bg', sprite: 'daduzaru/reward/garden_flower_coin_reward_bg' },
          {
            name: 'Ribbon',
            y: 276,
            sprite: 'common/ribbon_gold',
            children: [
              {
                name: 'TitleLabel',
                y: 14,
                size: [340, 70],
                label: { ...onTone('恭喜获得', 'gold', 46), overflow: 'shrink' },
              },
            ],
          },
          turningRays(70, 440, '#ffcb45'),
          { name: 'RewardArea', y: 40, children: [rewardItem('RewardItem_1'), rewardItem('RewardItem_2')] },
          {
            name: 'ConfirmButton',
            y: -180,
            sprite: 'daduzaru/reward/garden_flower_coin_reward_button',
            button: 0.96,
            children: [{ name: 'Label', y: 3, label: onTone('开心收下', 'green', 40) }],
          },
          {
            name: 'CloseButton',
            x: 286,
            y: 268,
            sprite: 'daduzaru/reward/garden_flower_coin_reward_close',
            button: 0.96,
          },
        ],
      },
    ],
  },
};
