import { SRGBColorSpace, Texture } from 'three';
import { Supply } from '#engine/assets/Supply';
import { Game } from '#engine/scene/Game';
import { eachProgram } from '#framework/core/program';

/** In seconds. Nobody may want the picture any more by then, so it isn't asked for by itself. */
const REST = { rest: 4, longestRest: 60, isWanted: () => false };

let supplies: Map<string, Supply<Texture>>;
eachProgram(() => {
  supplies = new Map();
});

async function load(address: string): Promise<Texture | null> {
  const frame = await Game.running.assets.loadImage(address);
  if (!frame) return null;
  // As in a model file: the picture's first row is at v = 0.
  const settings = { name: address, flipY: false, colorSpace: SRGBColorSpace, needsUpdate: true };
  return Object.assign(new Texture(frame.pixels.image), settings);
}

/**
 * A server's picture as a texture, loaded once. Null when it can't be had. It may be missing for good, so whoever asks
 * again soon hears null at once, and the server is asked less and less often.
 */
export async function loadRemoteFishingTexture(address: string): Promise<Texture | null> {
  const supply = supplies.get(address) ?? new Supply(() => load(address), REST);
  supplies.set(address, supply);
  return supply.isResting ? null : supply.ask();
}
