import { Game } from '#engine/scene/Game';
import type { Node } from '#engine/scene/Node';
import { build, type NodeSpec } from '#engine/view/build';

/** Makes nodes of the prefabs in `RestaurantPrefabPaths`. */
export class UiPrefab {
  static async load(path: string): Promise<NodeSpec | null> {
    const prefab = await Game.running.assets.loadPrefab(path);
    if (!prefab) console.error('[UiPrefab] load fail', path);
    return prefab;
  }

  /** Adds a new copy as the last child. Null if there is no such prefab, or the parent has gone meanwhile. */
  static async instantiate(parent: Node, path: string): Promise<Node | null> {
    const prefab = await UiPrefab.load(path);
    return prefab && parent.isValid ? parent.addChild(build(prefab)) : null;
  }

  /** The same for a part without which its screen can't work: it rejects. */
  static async require(parent: Node, path: string): Promise<Node> {
    const node = await UiPrefab.instantiate(parent, path);
    if (!node) throw new Error(`[UiPrefab] required prefab missing: resources/${path}`);
    return node;
  }
}
