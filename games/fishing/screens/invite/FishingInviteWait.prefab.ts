import type { NodeSpec } from '#engine/view/build';
import { words } from '#framework/ui/kit/specs';
import { FishingUiPaths } from '#games/fishing/core/resources/FishingUiPaths';
import { GLASS, icon } from '#games/fishing/ui/specs';
import { FishingInviteWait, INVITE_WAIT_PREFAB } from './FishingInviteWait';

export const prefabs = {
  [INVITE_WAIT_PREFAB]: {
    name: 'FishingInviteWait',
    y: -40,
    size: [640, 84],
    sprite: GLASS,
    with: [FishingInviteWait],
    children: [
      icon('Clock', FishingUiPaths.topbarTimerClock, 48, { x: -276 }),
      words('Text', [24, 0, 540, 60], 28, { color: '#ffffff', bold: true }),
    ],
  },
} satisfies Record<string, NodeSpec>;
