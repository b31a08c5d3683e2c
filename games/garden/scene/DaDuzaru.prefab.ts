import type { NodeSpec } from '#engine/view/build';
import { FillScreen } from '#engine/view/Pin';
import { DaDuzaruScene } from '#games/garden/scene/DaDuzaruScene';
import { GardenButlerView } from '#games/garden/scene/GardenButlerView';
import { prefabs as functionBar } from '#games/garden/scene/GardenFunctionBar.prefab';
import { prefabs as topHud } from '#games/garden/scene/GardenTopHud.prefab';
import { GardenVisitorControls } from '#games/garden/scene/GardenVisitorControls';
import { mapView } from '#games/garden/scene/map/GardenMap.prefab';

export const prefabs: Record<string, NodeSpec> = {
  'scene/DaDuzaru': {
    name: 'DaDuzaru',
    with: [FillScreen, DaDuzaruScene, GardenVisitorControls, GardenButlerView],
    children: [
      mapView,
      {
        name: 'FixedOverlayRoot',
        pin: { left: 0, right: 0, top: 0, bottom: 0 },
        children: [
          topHud['prefab/daduzaru/hud/GardenTopHud'],
          functionBar['prefab/daduzaru/hud/GardenFunctionBar'],
        ],
      },
    ],
  },
};
