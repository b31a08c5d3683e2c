/*
 * One root that fills the screen, with a single child whose component starts the game.
 */
import type { NodeSpec } from '#engine/view/build';
import { FillScreen } from '#engine/view/Pin';
import { StackDemo } from './StackDemo';

export const prefabs = {
  'scene/StackDemo': {
    name: 'StackDemo',
    with: [FillScreen],
    children: [{ name: 'Demo', with: [StackDemo] }],
  },
} satisfies Record<string, NodeSpec>;
