import type { NodeSpec } from '#engine/view/build';
import { FillScreen } from '#engine/view/Pin';
import { RestaurantRoomScene } from './RestaurantRoomScene';

export const prefabs: Record<string, NodeSpec> = {
  'scene/RestaurantRoom': {
    name: 'RestaurantRoom',
    with: [FillScreen, RestaurantRoomScene],
    // WIRE(kitchen map): its node "Background" is the child of "Canvas".
    children: [{ name: 'Canvas', with: [FillScreen] }],
  },
};
