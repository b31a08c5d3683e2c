import type { Node } from '#engine/scene/Node';
import { sanitizeImageUrl } from '#framework/core/helpers/webAddress';
import { RoundAvatar } from './RoundAvatar';

/** Shows a member's avatar, with the name's initial until it is there. */
export function showFace(node: Node | null, avatar: string | null | undefined, name: string): void {
  void node?.ensure(RoundAvatar).show(sanitizeImageUrl(avatar), name);
}
