import type { NodeSpec } from '#engine/view/build';
import { FillScreen } from '#engine/view/Pin';
import { EntryScene } from './EntryScene';

export const prefabs: Record<string, NodeSpec> = {
  'scene/Entry': { name: 'Entry', with: [EntryScene] },
  // The garden's own scene takes this place.
  'scene/DaDuzaru': {
    name: 'DaDuzaru',
    with: [FillScreen],
    children: [{ name: 'Title', label: { text: '我的花园', fontSize: 64, color: '#6b4a2b' } }],
  },
};
