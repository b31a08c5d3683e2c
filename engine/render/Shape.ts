import type { BLEND_MODES, Texture } from 'pixi.js';
import type { Rect } from '#engine/scene/geometry';

/** Triangles with one texture and one colour, in the space of their node. What a node shows is a list of these. */
export interface Shape {
  texture: Texture;
  /** A rectangle that shows the whole texture, or else some triangles. */
  form: Rect | Mesh;
  /** Multiplied with the texture; white when left out. */
  tint?: Tint;
  blend?: BLEND_MODES;
  /** How it depends on its size on the screen: its texture was painted for just those pixels, or its edges are. */
  madeForScale?: 'painted' | 'edges';
}

export interface Mesh {
  positions: number[] | Float32Array;
  uvs: number[] | Float32Array;
  indices: number[];
}

export interface Tint {
  /** Blue, green, red: the order in which the batch has them. */
  bgr: number;
  /** From 0 to 1. */
  opacity: number;
}
