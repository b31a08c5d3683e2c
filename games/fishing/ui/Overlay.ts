import { Game } from '#engine/scene/Game';
import type { Node } from '#engine/scene/Node';
import { perGame } from '#engine/scene/perGame';
import { build } from '#engine/view/build';
import { picturesIn } from '#engine/view/picturesIn';
import { App } from '#framework/core/App';
import { latest } from '#framework/core/helpers/latest';
import { UILayer } from '#framework/ui/UILayer';

/**
 * A prefab that stands on the Dialog layer at most once, outside the UI manager's stack. The last `show` or `hide`
 * wins over one that is still loading.
 */
export class Overlay {
  private readonly _state = perGame(() => ({ node: null as Node | null, isWanted: false, begin: latest() }));

  constructor(
    private readonly _prefabPath: string,
    /** Called when the prefab can't be loaded, which the assets have logged by then. */
    private readonly _onFailure?: () => void,
  ) {}

  /** True while it shows or loads. */
  get isWanted(): boolean {
    return this._state().isWanted;
  }

  /** Replaces the one that shows. Null if it was overtaken or failed to load. It may be gone again on arrival. */
  async show(): Promise<Node | null> {
    this.hide();
    const state = this._state();
    const isLatest = state.begin();
    state.isWanted = true;
    const layer = App.instance.uiManager.getLayerRoot(UILayer.Dialog);
    const prefab = await Game.running.assets.loadPrefab(this._prefabPath);
    if (!isLatest() || !layer.isValid) return null;
    if (!prefab) {
      state.isWanted = false;
      this._onFailure?.();
      return null;
    }
    state.node = build(prefab);
    return layer.addChild(state.node);
  }

  hide(): void {
    const state = this._state();
    state.begin();
    state.isWanted = false;
    state.node?.destroy();
    state.node = null;
  }

  /** Fetches the pictures of an overlay that shows too briefly to wait for them. */
  async preload(): Promise<void> {
    const { assets } = Game.running;
    const prefab = await assets.loadPrefab(this._prefabPath);
    if (prefab) await assets.loadPixels(picturesIn(prefab));
  }
}
