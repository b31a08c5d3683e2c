import type { Node } from '#engine/scene/Node';
import { App } from '#framework/core/App';
import { UILayer } from '#framework/ui/UILayer';

/** The shell's node, for screens that stand among its parts. Null until it is built. */
export function shellRoot(): Node | null {
  const { children } = App.instance.uiManager.getLayerRoot(UILayer.Scene);
  return children.find((child) => child.child('BottomSheet')) ?? null;
}

/** Moves a node into the shell, right below the sheet, so that the chat stays in reach above it. */
export function sinkBelowSheet(node: Node): void {
  const root = shellRoot();
  const sheet = root?.child('BottomSheet');
  if (!root || !sheet) return;
  const isBefore = node.parent === root && node.siblingIndex < sheet.siblingIndex;
  root.addChild(node, sheet.siblingIndex - (isBefore ? 1 : 0));
}
