import type { NodeSpec } from '#engine/view/build';
import { FillScreen } from '#engine/view/Pin';
import '#games/garden/development/MockLevelUpPopupDebug';
import { prefabs as functionBar } from '#games/garden/scene/hud/GardenFunctionBar.prefab';
import { prefabs as topHud } from '#games/garden/scene/hud/GardenTopHud.prefab';
import { mapView } from '#games/garden/scene/map/GardenMap.prefab';
import { GardenButlerView } from '#games/garden/social/butler/GardenButlerView';
import { GardenPavilions } from '#games/garden/social/signIn/GardenPavilions';
import { GardenVisitorControls } from '#games/garden/social/visiting/GardenVisitorControls';
import { GardenGuides } from '#games/garden/tasks/guides/GardenGuides';
import { DaDuzaruScene } from './DaDuzaruScene';

export const prefabs: Record<string, NodeSpec> = {
  'scene/DaDuzaru': {
    name: 'DaDuzaru',
    with: [FillScreen, DaDuzaruScene, GardenGuides, GardenVisitorControls, GardenButlerView, GardenPavilions],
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
