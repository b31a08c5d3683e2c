import type { NodeSpec } from '#engine/view/build';
import { ComingSoonScreen } from '#games/garden/ComingSoonScreen';

export const prefabs: Record<string, NodeSpec> = {
  'prefab/ComingSoonScreen': { name: 'ComingSoonScreen', with: [ComingSoonScreen] },
};
