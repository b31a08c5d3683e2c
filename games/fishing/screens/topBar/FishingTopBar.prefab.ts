import type { NodeSpec } from '#engine/view/build';
import { row } from '#framework/ui/kit/Layout';
import { words } from '#framework/ui/kit/specs';
import { FishingUiPaths as paths } from '#games/fishing/core/resources/FishingUiPaths';
import { GLASS, golden, icon, overWater, sea } from '#games/fishing/ui/specs';
import { FishingTopBar } from './FishingTopBar';

const timer: NodeSpec = {
  name: 'Timer',
  size: [176, 100],
  sprite: GLASS,
  children: [
    words('TimerTitle', [0, 23, 150, 30], 23, { text: '本场剩余时长', color: sea.foam }),
    icon('Clock', paths.topbarTimerClock, 36, { x: -50, y: -14 }),
    words('TimerValue', [19, -14, 96, 40], 32, overWater('', 32, { color: '#ffffff' })),
  ],
};

const coin: NodeSpec = {
  name: 'Coin',
  size: [216, 100],
  sprite: GLASS,
  children: [
    words('CoinTitle', [-30, 23, 116, 30], 23, { text: '本场鱼币', color: sea.foam }),
    words('CoinValue', [-30, -14, 116, 40], 32, golden('', 32)),
    icon('Jar', paths.topbarCoinJar, 76, { x: 66, y: 2 }),
  ],
};

export const prefabs = {
  [paths.prefabTopBar]: row('FishingTopBar', [timer, coin], {
    gap: 8,
    pin: { right: 24 },
    with: [FishingTopBar],
  }),
} satisfies Record<string, NodeSpec>;
