import { Game } from '#engine/scene/Game';
import type { Node } from '#engine/scene/Node';
import { looksLikeHttpUrl } from '#framework/core/helpers/webAddress';
import { setPicture } from './setPicture';

/**
 * Fits the server's picture into the node's box. Until it is there, and where it can't be had, the first of the game's
 * `own` resource paths that has a picture stands in; never what the node showed before. Settles when the picture is
 * shown, or can't be had for now.
 */
export function showPicture(node: Node | null, address = '', ...own: string[]): Promise<void> {
  const meanwhile = own.find((path) => Game.running.assets.hasPicture(path)) ?? null;
  const source = looksLikeHttpUrl(address) ? address : meanwhile;
  return new Promise((resolve) => {
    void setPicture(node, source, { inside: 'own', meanwhile, onMiss: resolve }).then(() => resolve());
  });
}
