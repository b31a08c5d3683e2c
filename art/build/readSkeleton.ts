import {
  AtlasAttachmentLoader,
  type SkeletonData,
  SkeletonJson,
  TextureAtlas,
} from '@esotericsoftware/spine-core';
import { type SkeletonRecipe, skeletonJson } from '#art/skeleton';

/** Reads a recipe as the game will, with regions of the right size and no pixels. */
export function readSkeleton(path: string, recipe: SkeletonRecipe): SkeletonData {
  const regions = Object.entries(recipe.parts).map(
    ([name, { width, height }]) => `${path}/${name}\nbounds:0,0,${width},${height}\n`,
  );
  const atlas = new TextureAtlas(`page.png\nsize:1,1\n${regions.join('')}`);
  const json = JSON.stringify(skeletonJson(path, recipe));
  return new SkeletonJson(new AtlasAttachmentLoader(atlas)).readSkeletonData(json);
}
