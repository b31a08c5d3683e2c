import type { NodeSpec } from '#engine/view/build';
import { RoundAvatar } from '#framework/ui/pictures/RoundAvatar';
import { FishingLayout } from '#games/fishing/core/resources/FishingLayout';
import { FishingUiPaths } from '#games/fishing/core/resources/FishingUiPaths';
import { overWater, sea } from '#games/fishing/ui/specs';
import { FishingTurnTip } from './FishingTurnTip';

/** The banner's picture rises to the right by so many degrees, and its words with it. */
const TILT = 4.54;

export const turnTip: NodeSpec = {
  name: 'FishingTurnTip',
  y: FishingLayout.turnTipY,
  size: [600, 116],
  active: false,
  with: [FishingTurnTip],
  children: [
    { name: 'Bg', size: [600, 116], sprite: FishingUiPaths.hudTurnTipCast },
    { name: 'Avatar', x: -165, y: -13, size: [72, 72], with: [RoundAvatar] },
    {
      name: 'NickLabel',
      x: -36,
      y: -3,
      size: [160, 36],
      angle: TILT,
      label: overWater('', 28, { lineHeight: 32, overflow: 'shrink' }),
    },
    { name: 'ActionLabel', x: 128, y: 10, angle: TILT, label: overWater('', 36, { color: sea.gold }) },
  ],
};

export const pullTip: NodeSpec = {
  name: 'FishingReelPullTip',
  x: FishingLayout.reelPullTipX,
  opacity: 0,
  pin: { bottom: FishingLayout.reelPullTipBottom },
  children: [
    { name: 'Spine', skeleton: { path: FishingUiPaths.spinePull, animation: 'pull' } },
    {
      name: 'Word',
      x: 58,
      y: 32,
      angle: 6,
      label: overWater('拉!', 48, { outline: { color: '#b02c2f', width: 5 } }),
    },
  ],
};

export const prefabs: Record<string, NodeSpec> = {
  [FishingUiPaths.prefabTurnTip]: turnTip,
  [FishingUiPaths.prefabReelPullTip]: pullTip,
};
