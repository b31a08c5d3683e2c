/*
 * Lays out the countdown as a ring with two lines of text below it, pinned by the ring's upper
 * edge.
 */
import type { NodeSpec } from '#engine/view/build';
import { fishingCountdownRingTop } from '#games/fishing/core/resources/FishingLayout';
import { FishingUiPaths } from '#games/fishing/core/resources/FishingUiPaths';
import { golden, overWater, text } from '#games/fishing/ui/specs';
import { FishingCountdownOverlay } from './FishingCountdownOverlay';

/**
 * Sizes the root, the circle and the animation together: the skeleton is scaled by 214 / 300,
 * about 0.71. The texts have fixed heights, so a larger ring needs them moved down.
 */
const RING = 214;

export const prefabs = {
  // The root is as high as the ring, so that the pin places the ring's upper edge.
  [FishingUiPaths.prefabCountdownOverlay]: {
    name: 'FishingCountdownOverlay',
    size: [400, RING],
    pin: { top: fishingCountdownRingTop() },
    with: [FishingCountdownOverlay],
    children: [
      { name: 'CountdownCircle', size: [RING, RING], children: [{ name: 'Spine', scale: RING / 300 }] },
      text('Title', golden('即将开始', 56), { y: -156 }),
      text('Subtitle', overWater('一人抛竿，一人拉杆，默契钓大鱼', 26), { y: -214 }),
    ],
  },
} satisfies Record<string, NodeSpec>;
