import type { NodeSpec } from '#engine/view/build';
import { EntryScene } from './EntryScene';

export const prefabs: Record<string, NodeSpec> = {
  'scene/Entry': { name: 'Entry', with: [EntryScene] },
};
