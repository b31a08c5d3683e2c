import type { NodeSpec } from '#engine/view/build';
import { closeButton } from '#framework/ui/kit/theme';
import { bugCatchCard, rescueCard } from '#games/restaurant/events/cards/cards.prefab';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';
import { CookStationPopup } from './CookStationPopup';
import { CookStationConsoleView } from './console/CookStationConsoleView';
import { consolePanels } from './console/consoleSpec';
import { cookPersonalEventCard } from './personalEvent/CookPersonalEventCard.prefab';
import { STAGE } from './station/stage';

const consoleSize = [STAGE.width, STAGE.consoleHeight] as const;

/** `StationFrame` places the parts; the bench, the strip and the other cards are added when the station opens. */
const station: NodeSpec = {
  name: 'CookStationPopup',
  with: [CookStationPopup],
  children: [
    {
      name: 'Content',
      active: false,
      opacity: 0,
      children: [
        {
          name: 'ConsoleMask',
          size: consoleSize,
          blocksTouch: true,
          sprite: RestaurantUiPaths.cookStation.panelling,
        },
        { name: 'MicStripHost', size: [STAGE.width, STAGE.stripHeight] },
        {
          name: 'Console',
          size: consoleSize,
          blocksTouch: true,
          with: [CookStationConsoleView],
          children: [
            {
              name: 'EventCards',
              children: [cookPersonalEventCard, bugCatchCard, rescueCard].map((card) => ({
                ...card,
                y: STAGE.cardY,
              })),
            },
            ...consolePanels,
          ],
        },
        closeButton('BtnClose', 316, 0),
      ],
    },
  ],
};

export const prefabs = { [RestaurantPrefabPaths.cookStationPopup]: station };
