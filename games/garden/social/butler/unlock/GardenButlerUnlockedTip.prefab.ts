import type { NodeSpec } from '#engine/view/build';
import { RoundAvatar } from '#framework/ui/pictures/RoundAvatar';
import { GardenButlerUnlockedTip } from './GardenButlerUnlockedTip';

const BAR = [760, 112] as const;

const toastBar: NodeSpec = {
  name: 'ToastBar',
  size: BAR,
  sprite: 'common/card',
  children: [
    { name: 'Avatar', x: -316, y: 2, size: [76, 76], with: [RoundAvatar] },
    { name: 'MsgRich', x: 18, y: 2, richText: { fontSize: 28, bold: true, align: 'left', maxWidth: 550 } },
  ],
};

export const prefabs = {
  'prefab/daduzaru/popup/butler/GardenButlerUnlockedTip': {
    name: 'GardenButlerUnlockedTip',
    with: [GardenButlerUnlockedTip],
    children: [
      {
        name: 'Content',
        size: BAR,
        children: [
          toastBar,
          { name: 'CloseButton', x: 332, y: 2, size: [61, 64], sprite: 'common/close', button: 0.9 },
        ],
      },
    ],
  },
} satisfies Record<string, NodeSpec>;
