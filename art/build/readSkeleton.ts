import type { SkeletonData } from '@esotericsoftware/spine-core';
import { type SkeletonRecipe, skeletonJson } from '#art/skeleton';
import { readSkeleton as readFiles } from '#engine/assets/SkeletonAsset';
import { Pixels } from '#engine/assets/SpriteFrame';

/** Reads a recipe as the game will, with regions of the right size and no pixels. */
export function readSkeleton(path: string, recipe: SkeletonRecipe): SkeletonData {
  const regions = Object.entries(recipe.parts).map(
    ([name, { width, height }]) => `${path}/${name}\nbounds:0,0,${width},${height}\n`,
  );
  const atlas = `page.png\nsize:1,1\n${regions.join('')}`;
  return readFiles(JSON.stringify(skeletonJson(path, recipe)), atlas, () => new Pixels(1, 1));
}
