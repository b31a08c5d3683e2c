import { Component } from '#engine/scene/Component';
import { Game } from '#engine/scene/Game';

/** Lets everything in its node lean in the wind, which runs over the garden from left to right. */
export class Breeze extends Component {
  /** In degrees. */
  strength = 1.3;

  override update(): void {
    const { time } = Game.running;
    for (const plant of this.node.children) {
      const phase = time * 1.5 - plant.x / 170 + plant.y / 260;
      plant.angle = this.strength * (Math.sin(phase) + 0.4 * Math.sin(2.3 * phase));
    }
  }
}
