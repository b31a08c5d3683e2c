import { Component } from '#engine/scene/Component';
import type { NodeSpec } from '#engine/view/build';

const DEGREES_A_SECOND = 15;

class Turning extends Component {
  override update(seconds: number): void {
    this.node.angle = (this.node.angle - DEGREES_A_SECOND * seconds) % 360;
  }
}

/** Slowly turning rays behind a prize. */
export const turningRays = (y: number, size: number, color = '#ffffff'): NodeSpec => ({
  name: 'Rays',
  y,
  size: [size, size],
  sprite: { frame: 'common/rays', color },
  with: [Turning],
});
