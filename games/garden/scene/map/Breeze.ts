import { Component } from '#engine/scene/Component';
import { Game } from '#engine/scene/Game';

/** Lets its node lean in the wind, which runs over the garden from left to right. */
export class Breeze extends Component {
  /** In degrees. */
  strength = 1.3;

  override update(): void {
    const { x, y } = this.node;
    const phase = Game.running.time * 1.5 - x / 170 + y / 260;
    this.node.angle = this.strength * (Math.sin(phase) + 0.4 * Math.sin(2.3 * phase));
  }
}
