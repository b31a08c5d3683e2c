import { Component } from '#engine/scene/Component';
import { Game } from '#engine/scene/Game';

/** The root of a scene that is drawn for another size than the rest of its game. As always, all of it fits. */
export abstract class BaseScene extends Component {
  protected abstract setDesignResolutionSize(): { width: number; height: number };

  override onLoad(): void {
    const { width, height } = this.setDesignResolutionSize();
    Game.running.screen.setDesignSize(width, height);
  }
}
