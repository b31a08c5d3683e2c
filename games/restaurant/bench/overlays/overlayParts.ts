import type { Node } from '#engine/scene/Node';
import { looksLikeHttpUrl, withOssImageLfit } from '#framework/core/helpers/webAddress';
import { nodeIn } from '#framework/ui/nodeIn';
import { showPicture } from '#framework/ui/pictures/showPicture';

/** Draws an overlay's button faint while it can't be used. That alone doesn't stop its taps. */
export function dimControl(within: Node, name: string, isUsable: boolean): void {
  const button = nodeIn(within, name);
  if (button) button.opacity = isUsable ? 255 : 120;
}

/** Shows a row's icon, a web address or a resource path; `own` stands in where it has none or it fails. */
export function showWare(
  node: Node | null,
  icon: string,
  own: string,
  ...bounds: [string, string]
): Promise<void> {
  return looksLikeHttpUrl(icon)
    ? showPicture(node, withOssImageLfit(icon, ...bounds), own)
    : showPicture(node, '', icon, own);
}
