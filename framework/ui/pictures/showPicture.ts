import { Game } from '#engine/scene/Game';
import type { Node } from '#engine/scene/Node';
import { looksLikeHttpUrl } from '#framework/core/helpers/webAddress';
import { setPicture } from './setPicture';

interface Usage {
  /** The node's size before it showed anything. */
  readonly box: readonly [number, number];
  wanted: string;
}

const usages = new WeakMap<Node, Usage>();

/**
 * Fits the server's picture into the node's box. Until it is there, and for good where it can't be had, the first of
 * the game's `own` resource paths that has a picture stands in; never what the node showed before.
 */
export async function showPicture(node: Node | null, address = '', ...own: string[]): Promise<void> {
  if (!node) return;
  const usage = usages.get(node) ?? { box: [node.width, node.height], wanted: '' };
  usages.set(node, usage);
  const meanwhile = own.find((path) => Game.running.assets.hasPicture(path)) ?? null;
  const wanted = `${address} ${meanwhile}`;
  // A list draws its rows again and again, and must not ask for a failed picture each time.
  if (usage.wanted === wanted) return;
  usage.wanted = wanted;
  await setPicture(node, looksLikeHttpUrl(address) ? address : meanwhile, { inside: usage.box, meanwhile });
}
