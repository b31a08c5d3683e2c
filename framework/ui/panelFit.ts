import type { Screen } from '#engine/scene/Screen';
import { clamp } from '#framework/core/helpers/numbers';

/** How a popup's panel is scaled: as large as both shares allow, kept between `min` and `max`. */
export interface PanelFit {
  /** The share of the visible width that it may take; by default the share that it has of the design width. */
  width?: number;
  /** The share of the visible height that it may take; by default all. */
  height?: number;
  min?: number;
  max?: number;
  /** How far above the middle it stands, as a share of the visible height. */
  lift?: number;
}

export function panelScale(fit: PanelFit, panel: { width: number; height: number }, screen: Screen): number {
  const { width = panel.width / screen.designWidth, height = 1, min = 0, max = Infinity } = fit;
  const largest = Math.min((width * screen.width) / panel.width, (height * screen.height) / panel.height);
  return clamp(largest, min, max);
}
