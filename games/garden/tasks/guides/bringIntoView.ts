import type { Node } from '#engine/scene/Node';
import { GardenScene } from '#games/garden/scene/GardenScene';

const SCROLL_SECONDS = 0.35;
/** A little longer, so that the hole is drawn where the node has come to rest. */
const REST_SECONDS = 0.38;

/** Scrolls the map until the point so far above a node is in the middle of the view, as far as the map allows. */
export async function bringIntoView(node: Node | null, above: number): Promise<void> {
  const scene = GardenScene.instance;
  const map = scene?.getMapViewCtrl();
  if (!scene || !map || !node) return;
  map.scrollToNodeWithOffset(node, 0, above, SCROLL_SECONDS);
  await scene.wait(REST_SECONDS);
}
