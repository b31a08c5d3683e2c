import { Component } from '#engine/scene/Component';

/** After a stall the shadow goes on from where it was, without a jump. */
const LONGEST_STEP = 0.1;

/** Lets a fish's shadow sway around its place, once in six seconds, and beat its child "Tail". */
export class FishingShadowSwim extends Component {
  private _origin = { x: 0, y: 0, angle: 0 };
  private _elapsed = 0;

  override start(): void {
    const { x, y, angle } = this.node;
    this._origin = { x, y, angle };
  }

  override update(seconds: number): void {
    this._elapsed += Math.min(seconds, LONGEST_STEP);
    const phase = (this._elapsed * Math.PI) / 3;
    const { x, y, angle } = this._origin;
    this.node.setPosition(x + 8 * Math.sin(phase), y + 3 * Math.sin(2 * phase));
    this.node.angle = angle + 3 * Math.sin(phase);
    const tail = this.node.child('Tail');
    if (tail) tail.angle = 14 * Math.sin(4 * phase);
  }
}
