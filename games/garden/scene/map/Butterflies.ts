import { Component } from '#engine/scene/Component';
import { Game } from '#engine/scene/Game';
import type { Node } from '#engine/scene/Node';

/** Has everything in its node flutter about the place where it began. */
export class Butterflies extends Component {
  private _homes: { butterfly: Node; x: number; y: number }[] = [];

  override onLoad(): void {
    this._homes = this.node.children.map((butterfly) => ({ butterfly, x: butterfly.x, y: butterfly.y }));
  }

  override update(): void {
    const { time } = Game.running;
    for (const [i, { butterfly, x, y }] of this._homes.entries()) {
      const t = time * 0.45 + i * 2.1;
      const ahead = Math.cos(t);
      butterfly.setPosition(
        x + 130 * Math.sin(t) + 24 * Math.sin(3.1 * t),
        y + 54 * Math.sin(1.7 * t) + 9 * Math.sin(9 * t),
      );
      butterfly.angle = -14 * ahead;
      // The beating of its wings, seen from above.
      butterfly.scaleX = 0.35 + 0.65 * Math.abs(Math.sin(time * 9 + i));
    }
  }
}
