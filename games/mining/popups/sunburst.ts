import { Component } from '#engine/scene/Component';
import type { NodeSpec } from '#engine/view/build';

const DEGREES_A_SECOND = 14;

class Turning extends Component {
  override update(seconds: number): void {
    this.node.angle = (this.node.angle - DEGREES_A_SECOND * seconds) % 360;
  }
}

/** Slowly turning rays behind a prize. */
export const sunburst = (y: number, size: number): NodeSpec => ({
  name: 'Rays',
  y,
  size: [size, size],
  sprite: { frame: 'common/rays', color: '#ffd873' },
  with: [Turning],
});
