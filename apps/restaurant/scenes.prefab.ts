/*
 * Maps the name of the restaurant room scene to a node spec that fills the screen and holds the
 * kitchen map.
 */
import type { NodeSpec } from '#engine/view/build';
import { FillScreen } from '#engine/view/Pin';
import { kitchenMap } from '#games/restaurant/map/KitchenMapView';
import { RestaurantRoomScene } from './RestaurantRoomScene';

export const prefabs: Record<string, NodeSpec> = {
  'scene/RestaurantRoom': {
    name: 'RestaurantRoom',
    with: [FillScreen, RestaurantRoomScene],
    children: [kitchenMap],
  },
};
