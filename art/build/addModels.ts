import { NodeIO } from '@gltf-transform/core';
import sharp from 'sharp';
import { GLTFExporter } from 'three/addons/exporters/GLTFExporter.js';
import type { ModelRecipe } from '#art/model';
import type { ArtFile } from '#art/recipes';
import type { Manifest } from '#engine/assets/Manifest';
import { drawing, rasterise } from './addPictures';
import type { OutputFolder } from './OutputFolder';
import type { RealFiles } from './readResources';

/** Makes a ".glb" file of each model for which the game has no real one. */
export async function addModels(
  manifest: Manifest,
  art: Required<ArtFile>,
  real: RealFiles,
  folder: OutputFolder,
) {
  for (const [key, recipe] of Object.entries(art.models)) {
    if (real.data.has(key)) continue;
    const bare = await exportBare(recipe);
    const picture = drawing(key, recipe.picture);
    const source = Buffer.concat([bare, Buffer.from(picture.svg)]);
    manifest.data[key] = await folder.make(key, '.glb', source, async () =>
      withTexture(bare, await (await rasterise(picture)).png()),
    );
  }
}

/** As much of a browser's FileReader as the exporter uses. */
class BlobReader {
  result: ArrayBuffer | null = null;
  onloadend?: () => void;

  async readAsArrayBuffer(blob: Blob): Promise<void> {
    this.result = await blob.arrayBuffer();
    this.onloadend?.();
  }
}

/** Without its texture, for which the exporter would need a canvas. */
export async function exportBare({ build }: ModelRecipe): Promise<Buffer> {
  if (!('FileReader' in globalThis)) Object.assign(globalThis, { FileReader: BlobReader });
  const model = build();
  const options = { binary: true, trs: true, animations: model.animations };
  return Buffer.from((await new GLTFExporter().parseAsync(model, options)) as ArrayBuffer);
}

async function withTexture(bare: Buffer, png: Buffer): Promise<Buffer> {
  const io = new NodeIO();
  const file = await io.readBinary(new Uint8Array(bare));
  const jpeg = await sharp(png).jpeg({ quality: 90, chromaSubsampling: '4:4:4', mozjpeg: true }).toBuffer();
  const texture = file.createTexture().setImage(jpeg).setMimeType('image/jpeg');
  for (const material of file.getRoot().listMaterials()) material.setBaseColorTexture(texture);
  return Buffer.from(await io.writeBinary(file));
}
