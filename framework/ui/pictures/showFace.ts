import type { Node } from '#engine/scene/Node';
import { sanitizeImageUrl } from '#framework/core/helpers/webAddress';
import { RoundAvatar } from './RoundAvatar';

const shown = new WeakMap<Node, string>();

/**
 * Shows a member's avatar, with the name's initial until it is there. Views call this at every change of the seats,
 * so the same face isn't loaded again.
 */
export function showFace(node: Node | null, avatar: string | null | undefined, name: string): void {
  const address = sanitizeImageUrl(avatar);
  const key = JSON.stringify([address, name]);
  if (!node || shown.get(node) === key) return;
  shown.set(node, key);
  void node.ensure(RoundAvatar).show(address, name);
}
