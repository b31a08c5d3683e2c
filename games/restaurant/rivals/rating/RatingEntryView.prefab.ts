import type { NodeSpec } from '#engine/view/build';
import { LayoutMetrics } from '#framework/room/layout/LayoutMetrics';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';
import { starRow } from '#games/restaurant/rivals/stars';
import { RatingEntryView } from './RatingEntryView';

const { RATING_ENTRY_HEIGHT, topChromeHeight } = LayoutMetrics;

export const prefabs: Record<string, NodeSpec> = {
  [RestaurantPrefabPaths.ratingEntry]: {
    name: 'RatingEntry',
    size: [252, RATING_ENTRY_HEIGHT],
    pin: { left: 20, top: topChromeHeight - RATING_ENTRY_HEIGHT },
    sprite: RestaurantUiPaths.rating.badgeBg,
    button: true,
    reach: [12, 20],
    with: [RatingEntryView],
    children: [
      { name: 'WarnIcon', x: -103, y: 1, size: [32, 32], sprite: RestaurantUiPaths.rating.warn },
      {
        name: 'Title',
        x: -57,
        label: {
          text: '差评',
          fontSize: 24,
          bold: true,
          color: '#ff2c5f',
          outline: { color: '#ffffff', width: 2.5 },
        },
      },
      starRow(45, 1, 28),
    ],
  },
};
