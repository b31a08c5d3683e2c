import { Component } from '#engine/scene/Component';
import { Game } from '#engine/scene/Game';
import { GFM } from '#framework/core/GFM';

/**
 * The root of a scene that is drawn for another size than the rest of its game. As always, all of it fits.
 * It also brings the layers of the older UI stack.
 */
export abstract class BaseScene extends Component {
  protected abstract setDesignResolutionSize(): { width: number; height: number };

  override onLoad(): void {
    GFM.UIMgr.init();
    const { width, height } = this.setDesignResolutionSize();
    Game.running.screen.setDesignSize(width, height);
  }
}
