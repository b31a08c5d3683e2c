import type { Manifest } from '#engine/assets/Manifest';
import { buildArt } from './buildArt';

const manifests = new Map<string, Promise<Manifest>>();

/** For tests: a game's art without its pixels. It is made and read once, since no source changes while tests run. */
export function testArt(game: string): Promise<Manifest> {
  const manifest = manifests.get(game) ?? buildArt(game, { pixels: false });
  manifests.set(game, manifest);
  return manifest;
}
