import type { NodeSpec } from '#engine/view/build';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';

/** The shade that keeps the top bar's white words readable over the kitchen. */
export const prefabs: Record<string, NodeSpec> = {
  [RestaurantPrefabPaths.topMask]: {
    name: 'TopMask',
    sprite: RestaurantUiPaths.bg.topGradient,
    pin: { top: 0, left: 0, right: 0 },
  },
};
