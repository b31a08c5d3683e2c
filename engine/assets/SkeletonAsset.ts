import {
  AtlasAttachmentLoader,
  type SkeletonData,
  SkeletonJson,
  Texture,
  TextureAtlas,
} from '@esotericsoftware/spine-core';
import type { Pixels } from './SpriteFrame';

/** What a skeleton's regions are cut from, in the form its runtime asks for. */
export class SheetTexture extends Texture {
  readonly pixels: Pixels;

  constructor(pixels: Pixels) {
    super(pixels.image);
    this.pixels = pixels;
  }

  override setFilters(): void {}
  override setWraps(): void {}
  override dispose(): void {}
}

/** Reads a skeleton whose atlas pages are sheets. */
export function readSkeleton(
  json: string,
  atlasText: string,
  sheet: (file: string) => Pixels | null,
): SkeletonData {
  const atlas = new TextureAtlas(atlasText);
  for (const page of atlas.pages) {
    const pixels = sheet(page.name);
    if (!pixels) throw new Error(`No sheet "${page.name}"`);
    pixels.isPremultiplied = page.pma;
    page.setTexture(new SheetTexture(pixels));
  }
  return new SkeletonJson(new AtlasAttachmentLoader(atlas)).readSkeletonData(json);
}
