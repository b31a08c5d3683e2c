import type { NodeSpec } from '#engine/view/build';
import { progressBar } from '#framework/ui/kit/ProgressBar';
import { ink, words } from '#framework/ui/kit/specs';
import { tabs } from '#framework/ui/kit/Tabs';
import { bed, page, pageList } from '#games/garden/ui/specs';
import { BUILDING_CARD } from './buildingCard';
import { GardenBuildingExchangePopup } from './GardenBuildingExchangePopup';

export const prefabs = {
  'prefab/daduzaru/popup/buildingShop/GardenBuildingExchangePopup': page(
    GardenBuildingExchangePopup,
    'gold',
    [
      {
        name: 'ProgressPanel',
        pin: { top: 118 },
        children: [
          words('ProgressTitle', [-232, 18, 180, 44], 32, { text: '收集进度', bold: true, align: 'left' }),
          words('ProgressLabel', [232, 18, 180, 44], 34, { bold: true, align: 'right' }),
          progressBar('ProgressBar', [0, -26, 640, 22]),
        ],
      },
      tabs('BuildingTypeTabs', { PermanentHit: '', LimitedHit: '' }, { pin: { top: 222 } }),
      pageList('BuildingGrid', 276, 126, {
        cell: BUILDING_CARD,
        gap: [40, 32],
        columns: 2,
        padding: [24, 24],
      }),
      words('LimitedEmptyTipLabel', [0, 0, 600, 60], 34, { color: ink.soft }),
      bed,
    ],
  ),
} satisfies Record<string, NodeSpec>;
