import type { Shapes } from './recipes';

/** A video with transparency, for the alpha-video players. One unit is one pixel; the sizes must be even. */
export interface VideoRecipe {
  width: number;
  height: number;
  seconds: number;
  /** `share` runs from 0 to 1. */
  draw: (share: number) => Shapes;
  /** The mask stands above the colour picture, not on its left. */
  stacked?: true;
  /** Packs it into a zip archive. */
  zipped?: true;
}
