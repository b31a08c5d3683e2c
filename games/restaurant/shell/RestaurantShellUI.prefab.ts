import type { NodeSpec } from '#engine/view/build';
import { FillScreen } from '#engine/view/Pin';
import { RestaurantShellUI } from './RestaurantShellUI';

/** Bare, so that the shell opens even if a part's pictures can't be had. The builder adds the parts. */
export const prefabs: Record<string, NodeSpec> = {
  'prefab/restaurant/shell/RestaurantShell': {
    name: 'RestaurantShellUI',
    with: [FillScreen, RestaurantShellUI],
  },
};
