import type { NodeSpec } from '#engine/view/build';
import { ComingSoon } from '#games/garden/ComingSoon';

export const prefabs: Record<string, NodeSpec> = {
  'prefab/ComingSoon': { name: 'ComingSoon', with: [ComingSoon] },
};
