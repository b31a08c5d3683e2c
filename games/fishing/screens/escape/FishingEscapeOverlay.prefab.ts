/*
 * Lays out the escape notice, with the animation filling the root's 653 by 204 and the text over
 * its lower part.
 */
import type { NodeSpec } from '#engine/view/build';
import { overWater, text } from '#games/fishing/ui/specs';
import { ESCAPE_PREFAB, FishingEscapeOverlay } from './FishingEscapeOverlay';

export const prefabs = {
  [ESCAPE_PREFAB]: {
    name: 'FishingEscapeOverlay',
    y: -280,
    size: [653, 204],
    with: [FishingEscapeOverlay],
    children: [{ name: 'Spine', size: [653, 204] }, text('Text', overWater('鱼儿逃跑了…', 48), { y: -52 })],
  },
} satisfies Record<string, NodeSpec>;
