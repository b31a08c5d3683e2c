import type { NodeSpec } from '#engine/view/build';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { COOK_BENCH_H, COOK_BENCH_W } from './CookBenchAssets';
import { CookBenchSceneView } from './CookBenchSceneView';

export const prefabs: Record<string, NodeSpec> = {
  [RestaurantPrefabPaths.cookBenchScene]: {
    name: 'CookBenchScene',
    size: [COOK_BENCH_W, COOK_BENCH_H],
    with: [CookBenchSceneView],
  },
};
