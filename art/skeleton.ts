import type { PictureRecipe } from './recipes';

/** Times in seconds, angles counter-clockwise in degrees, distances in design units with y up. */
export interface SkeletonRecipe {
  /** Bones by name, each after its parent. "root" is there from the start and is the parent where none is named. */
  bones?: Record<string, Bone>;
  /** What is drawn, from back to front. */
  slots: Record<string, Slot>;
  /** The pictures that slots show. They join the game's pictures as "<path of the skeleton>/<name>". */
  parts: Record<string, PictureRecipe>;
  animations: Record<string, AnimationRecipe>;
}

export interface Bone {
  parent?: string;
  x?: number;
  y?: number;
  angle?: number;
}

export interface Slot {
  bone: string;
  /** The part that it shows before any animation says otherwise. */
  shows?: string;
}

export interface AnimationRecipe {
  bones?: Record<string, unknown>;
}
