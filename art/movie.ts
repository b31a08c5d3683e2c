import type { PictureRecipe } from './recipes';

/** Where a part's middle is, from the movie's middle with y down, and how it looks there. */
export interface Pose {
  x?: number;
  y?: number;
  scale?: number;
  /** Degrees, clockwise. */
  turn?: number;
  /** From 0 to 1. */
  opacity?: number;
}

/** A square SVGA movie that loops: pictures that move, turn, grow and fade. One unit is one pixel. */
export interface MovieRecipe {
  size: number;
  seconds: number;
  parts: Record<string, PictureRecipe>;
  /** The lowest first. `share` runs from 0 to 1 in each round. */
  layers: readonly { part: string; pose?: (share: number) => Pose }[];
}
