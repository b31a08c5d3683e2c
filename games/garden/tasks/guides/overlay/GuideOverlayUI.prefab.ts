/*
 * Declares the node that carries the overlay: it fills the screen and blocks touches.
 */
import type { NodeSpec } from '#engine/view/build';
import { FillScreen } from '#engine/view/Pin';
import { GuideOverlayUI } from './GuideOverlayUI';

export const prefabs: Record<string, NodeSpec> = {
  'prefab/GuideOverlayUI': { name: 'GuideOverlayUI', blocksTouch: true, with: [FillScreen, GuideOverlayUI] },
};
