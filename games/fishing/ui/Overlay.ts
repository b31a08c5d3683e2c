import { Game } from '#engine/scene/Game';
import type { Node } from '#engine/scene/Node';
import { build } from '#engine/view/build';
import { App } from '#framework/core/App';
import { latest } from '#framework/core/helpers/latest';
import { UILayer } from '#framework/ui/UILayer';

/**
 * A prefab that stands on the Dialog layer at most once, outside the UI manager's stack. The last `show` or `hide`
 * wins over one that is still loading.
 */
export class Overlay {
  private _node: Node | null = null;
  private _isWanted = false;
  private readonly _begin = latest();

  constructor(
    private readonly _prefabPath: string,
    /** Called when the prefab can't be loaded, which the assets have logged by then. */
    private readonly _onFailure?: () => void,
  ) {}

  /** True while it shows or loads. */
  get isWanted(): boolean {
    return this._isWanted;
  }

  /** Replaces the one that shows. Null if it was overtaken or failed to load. It may be gone again on arrival. */
  async show(): Promise<Node | null> {
    this.hide();
    const isLatest = this._begin();
    this._isWanted = true;
    const layer = App.instance.uiManager.getLayerRoot(UILayer.Dialog);
    const prefab = await Game.running.assets.loadPrefab(this._prefabPath);
    if (!isLatest() || !layer.isValid) return null;
    if (!prefab) {
      this._isWanted = false;
      this._onFailure?.();
      return null;
    }
    this._node = build(prefab);
    return layer.addChild(this._node);
  }

  hide(): void {
    this._begin();
    this._isWanted = false;
    this._node?.destroy();
    this._node = null;
  }
}
