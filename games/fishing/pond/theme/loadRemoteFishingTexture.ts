import { SRGBColorSpace, Texture } from 'three';
import { Game } from '#engine/scene/Game';
import { eachProgram } from '#framework/core/program';

let loads: Map<string, Promise<Texture | null>>;
eachProgram(() => {
  loads = new Map();
});

async function load(address: string): Promise<Texture | null> {
  const frame = await Game.running.assets.loadImage(address);
  if (!frame) return null;
  // As in a model file: the picture's first row is at v = 0.
  const settings = { name: address, flipY: false, colorSpace: SRGBColorSpace, needsUpdate: true };
  return Object.assign(new Texture(frame.pixels.image), settings);
}

/** A server's picture as a texture, loaded once. Null when it can't be had; the next call tries again. */
export async function loadRemoteFishingTexture(address: string): Promise<Texture | null> {
  const loading = loads.get(address) ?? load(address);
  loads.set(address, loading);
  const texture = await loading;
  if (!texture && loads.get(address) === loading) loads.delete(address);
  return texture;
}
