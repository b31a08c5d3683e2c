import { Component } from '#engine/scene/Component';
import { Game } from '#engine/scene/Game';

/** Has everything in its node light up and fade, one after another: the sun on water. */
export class Twinkle extends Component {
  seconds = 2.6;

  override update(): void {
    for (const [i, glint] of this.node.children.entries()) {
      const phase = (Game.running.time / this.seconds + i * 0.618) % 1;
      // Seen for half of its round only.
      const light = Math.max(0, Math.sin(phase * 2 * Math.PI));
      glint.opacity = 255 * light;
      glint.scale = 0.5 + 0.5 * light;
    }
  }
}
