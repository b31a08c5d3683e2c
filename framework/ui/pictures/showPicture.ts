import { Game } from '#engine/scene/Game';
import type { Node } from '#engine/scene/Node';
import { latest } from '#framework/core/latest';
import { looksLikeHttpUrl } from '#framework/core/webAddress';
import { setPicture } from './setPicture';

interface Usage {
  /** The node's size before it showed anything. */
  readonly box: readonly [number, number];
  readonly begin: () => () => boolean;
  wanted: string;
}

const usages = new WeakMap<Node, Usage>();

/**
 * Fits the server's picture into the node's box; where that can't be had, the game's own at this resource path.
 * Nothing shows meanwhile, since the node may have shown something else before.
 */
export async function showPicture(node: Node | null, address = '', own = ''): Promise<void> {
  if (!node) return;
  const usage = usages.get(node) ?? { box: [node.width, node.height], begin: latest(), wanted: '' };
  usages.set(node, usage);
  const wanted = `${address} ${own}`;
  if (usage.wanted === wanted) return;
  usage.wanted = wanted;
  const isLatest = usage.begin();
  const options = { inside: usage.box, meanwhile: null };
  if (looksLikeHttpUrl(address) && (await setPicture(node, address, options))) return;
  if (!node.isValid || !isLatest()) return;
  void setPicture(node, Game.running.assets.hasPicture(own) ? own : '', options);
}
