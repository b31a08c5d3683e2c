import { Game } from '#engine/scene/Game';
import type { Node } from '#engine/scene/Node';
import { looksLikeHttpUrl } from '#framework/core/webAddress';
import { setPicture } from '#framework/ui/pictures/setPicture';

/**
 * Shows a thing that the game has a picture of: its own at once, the server's when that has come.
 * The icon's box must be square, so that fitting a picture into it never loses its size.
 */
export function showGoods(icon: Node | null, address: string, own: string): void {
  if (!icon) return;
  const side = Math.max(icon.width, icon.height);
  const meanwhile = Game.running.assets.hasPicture(own) ? own : null;
  void setPicture(icon, looksLikeHttpUrl(address) ? address : meanwhile, { meanwhile, inside: [side, side] });
}
