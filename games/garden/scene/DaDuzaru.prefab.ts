import type { NodeSpec } from '#engine/view/build';
import { FillScreen } from '#engine/view/Pin';
import { DaDuzaruScene } from '#games/garden/scene/DaDuzaruScene';
import { GardenButlerView } from '#games/garden/scene/GardenButlerView';
import { prefabs as functionBar } from '#games/garden/scene/GardenFunctionBar.prefab';
import { GardenMapViewCtrl } from '#games/garden/scene/GardenMapViewCtrl';
import { prefabs as topHud } from '#games/garden/scene/GardenTopHud.prefab';
import { GardenVisitorControls } from '#games/garden/scene/GardenVisitorControls';

const everywhere = { left: 0, right: 0, top: 0, bottom: 0 };

export const prefabs: Record<string, NodeSpec> = {
  'scene/DaDuzaru': {
    name: 'DaDuzaru',
    with: [FillScreen, DaDuzaruScene, GardenVisitorControls, GardenButlerView],
    children: [
      {
        name: 'MapView',
        pin: everywhere,
        with: [GardenMapViewCtrl],
        children: [
          {
            name: 'Content',
            size: [1656, 2520],
            anchor: [0.5, 760 / 2520],
            // The plots, buildings and pavilions join as children of their own, above these.
            children: [
              {
                name: 'OtherArea',
                children: [
                  { name: 'Mailbox', x: -330, y: -90, size: [110, 130], button: true },
                  { name: 'garden_butler', x: 330, y: -70, active: false, children: [{ name: 'Cat' }] },
                ],
              },
            ],
          },
        ],
      },
      {
        // Its origin is 920 above the lower edge of the screen, however tall that is.
        name: 'FixedOverlayRoot',
        pin: everywhere,
        children: [
          topHud['prefab/daduzaru/hud/GardenTopHud'],
          functionBar['prefab/daduzaru/hud/GardenFunctionBar'],
        ],
      },
    ],
  },
};
