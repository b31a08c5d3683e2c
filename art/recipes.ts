import type { ModelRecipe } from './model';
import type { MovieRecipe } from './movie';
import type { SkeletonRecipe } from './skeleton';
import type { VideoRecipe } from './video';

/** SVG markup with y pointing down. The kit's functions draw around (0, 0). */
export type Shapes = string;

/** Nine-slice borders in design units: left, top, right, bottom. */
export type Slice = [number, number, number, number];

/** How a picture is made. It holds no words: texts are the game's labels. */
export interface PictureRecipe {
  /** Size in design units; the drawing's (0, 0) lies in its centre. */
  width: number;
  height: number;
  draw: () => Shapes;
  slice?: Slice;
  /** Pixels per design unit, where the usual number would be a waste: 1 for a soft backdrop. */
  resolution?: number;
  /** Keeps every pixel as drawn, at several times the bytes: for exact colours and the finest patterns. */
  lossless?: boolean;
}

/** Sound samples between -1 and 1, at the synthesiser's rate. */
export type Samples = Float32Array;

/** How a sound is made. The build makes it as loud as others of its kind. */
export interface SoundRecipe {
  kind: 'effect' | 'loop' | 'music';
  /** The volume at which the game plays it, from 0 to 1. */
  volume: number;
  /** Decibels by which it stays below others of its kind. */
  softer?: number;
  make: () => Samples;
}

/**
 * What an `X.art.ts` file exports. Keys are resource paths without an extension, as the code asks for them.
 * Files are found by their place: framework/ serves every game, games/<game>/ and apps/<game>/ that one.
 */
export interface ArtFile {
  pictures?: Record<string, PictureRecipe>;
  skeletons?: Record<string, SkeletonRecipe>;
  models?: Record<string, ModelRecipe>;
  movies?: Record<string, MovieRecipe>;
  videos?: Record<string, VideoRecipe>;
  sounds?: Record<string, SoundRecipe>;
  /** The pictures that the game's first screen always shows, by how their paths begin. They are fetched first. */
  firstScreen?: string[];
}

/** A picture with its drawing around the centre. */
export const picture = (
  width: number,
  height: number,
  draw: () => Shapes,
  more: Pick<PictureRecipe, 'slice' | 'resolution' | 'lossless'> = {},
): PictureRecipe => ({ width, height, draw, ...more });

/** Recipes for sounds that lie in one folder and are alike in all but how they are made. */
export const soundsIn = (
  folder: string,
  like: Omit<SoundRecipe, 'make'>,
  makes: Record<string, () => Samples>,
): Record<string, SoundRecipe> =>
  Object.fromEntries(Object.entries(makes).map(([name, make]) => [`${folder}/${name}`, { ...like, make }]));
